/*
 * Runs a flight as a chain of events. PlayTimeStart pushes the glider off, leaving the pad calls
 * StartFlight, and touching the goal calls Land, after which StandStill ends the play time;
 * FailFlight instead puts the glider back above the roof it came from. `_flying` and
 * `_successfulGlide` decide which of these events still count, as several may arrive late or
 * repeatedly. `_goalTile` moves on with a landing and stays the same after a failure. The timer
 * holds the limits for launch, flight and landing.
 */
#include "games/glider/flight/GliderController.h"

#include <numeric>

#include "engine/drawing/Screen.h"
#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "engine/physics/SolidColliders.h"
#include "engine/time/Time.h"
#include "framework/exit/MayPlay.h"
#include "games/glider/GliderGame.h"
#include "games/glider/city/CityController.h"

namespace Kelvex::Games::Glider {

REGISTER_TYPE(GliderAudioController)
REGISTER_TYPE(GliderController)
REGISTER_TYPE(GliderFloor)

void GliderAudioController::OnFrame() {
    if (!_gliders->MyGlider) return;
    float spin = glm::radians(glm::length(_gliders->MyGlider->Object().Find<RigidBody>()->Spin()));
    _vols.push_back(std::clamp(spin * SWOOSHINES, 0.0f, 1.0f));
    while (int(_vols.size()) > _runningAverageSize) _vols.pop_front();
    // Divided by the full size even while fewer values are there, so the sound fades in: with a
    // size of 100, 25 frames at volume 1 give 0.25.
    _swooshSource->SetDesiredVolume(std::accumulate(_vols.begin(), _vols.end(), 0.0f) / float(_runningAverageSize));
}

void GliderFloor::OnCreated() {
    if (!gliderController) gliderController = World::Now().Find<GliderController>();
}

void GliderFloor::OnTriggerBegin(Contact& contact) {
    // Just the glider's box counts; other colliders with the same tag may touch the ground.
    if (gliderController && contact.other && contact.other->Object().Tag() == "Player" && dynamic_cast<BoxCollider*>(contact.other.Get()))
        gliderController->FailFlight();
}

void GliderController::OnCreated() {
    _gliders->MyPlayerReady.Add({this, &GliderController::OnPlayerCreated});
}

void GliderController::OnStarted() { ShowInstruments(false); }

void GliderController::OnPlayerCreated() {
    _gliders->MyGlider->TargetHit.Add({this, &GliderController::OnTargetHit});
    _gliders->MyGlider->LaunchedOffLandingPad.Add({this, &GliderController::StartFlight});
    _camera->LookAtFace(true);
    // The glider begins on the starting building, so its first goal is the one after. From here on
    // IsReady is true.
    _goalTile = _cityController->TheCity()->TargetBuildings.at(City::STARTING_BUILDING_INDEX + 1);
}

void GliderController::OnFrame() {
    // Comes first, because an event that is due may end the flight. The bar and the steering below
    // then see that at once, and the emptied bar isn't filled again.
    _timer.Tick(Time::Step());
    if (_flying) {
        _flightProgress -= Time::Step();
        _powerBar->SetProgress(_flightProgress / _flightPlayTimeDuration);
    }
    if (_controlsEnabled && GamesFramework::MayPlay()) HandleInput();
}

void GliderController::HandleInput() {
    auto& glider = *_gliders->MyGlider;
    // The first finger counts as the button.
    bool pointer = Input::ButtonIsDown(0);
    // While the pointer is down one half of the screen or the other is chosen, and the keys are
    // ignored.
    bool pointsRight = Input::PointerPosition().x > float(Screen::Now().Size().x) / 2;
    bool right = pointer ? pointsRight : Input::KeyIsDown(Key::D) || Input::KeyIsDown(Key::Right);
    bool left = pointer ? !pointsRight : Input::KeyIsDown(Key::A) || Input::KeyIsDown(Key::Left);
    // From the first touch on the learner steers alone.
    if ((right || left) && !std::exchange(_initialDestinationOverridden, true)) glider.SetDestination({});
    // With keys for both sides held, right wins. Without any, the turn fades over several frames.
    if (right) glider.TurnToRight();
    else if (left) glider.TurnToLeft();
    else glider.LevelOff();
    _animations->SetDirection(_gliders->Animator, right ? Direction::Right : left ? Direction::Left : Direction::Straight);
}

void GliderController::ShowInstruments(bool shown) {
    _arrowsContainer->SetActive(shown);
    if (!shown) _powerBar->SetProgress(0);
}

void GliderController::ChangeForce(float force, float duration, Easing easing) {
    // Two animations would otherwise write the same force. The new one starts from the present
    // force, so there is no jerk.
    _force.Stop();
    auto glider = _gliders->MyGlider;
    _force = Animate::Value(*glider, [glider] { return glider->Force(); }, [glider](float f) { glider->SetForce({0, 0, f}); }, force, duration,
                            {.easing = easing});
}

const TargetBuildingTile& GliderController::After(const TargetBuildingTile& target) const {
    auto& targets = _cityController->TheCity()->TargetBuildings;
    // Of eight targets, number 3 gives 4 and number 7 gives itself. OnTargetHit recognises the
    // last one by that.
    return *targets.at(std::min(target.Sequence + 1, int(targets.size()) - 1));
}

const TargetBuildingTile& GliderController::BeforeGoal() const {
    // Needs a goal with a number of at least 1. That holds from OnPlayerCreated until the last
    // target is reached, when the goal becomes null.
    return *_cityController->TheCity()->TargetBuildings.at(_goalTile->Sequence - 1);
}

void GliderController::PlayTimeStart(int numTurns) {
    _camera->LookAtFace(false);
    _successfulGlide = _initialDestinationOverridden = false;
    // With the default values 5 turns give 10 seconds to sink and 12 to fly. The number must be
    // above 0, as StartFlight divides by this duration.
    _flightDescentDuration = _secondsPerTurn * float(numTurns);
    _flightPlayTimeDuration = _flightDescentDuration * _flightPlayTimeMultiplier;
    _gliderAudio->TakeOff();
    _animations->Launch(_gliders->Animator);
    // Else an unfinished lowering from the last landing or failure would go on setting the
    // position during the launch.
    _lowering.Stop();
    ChangeForce(GLIDING_FORWARD_FORCE, LAUNCH_DURATION, Easing::OutQuad);
    // They are off after a failed flight.
    _gliders->MyGlider->EnableCollisions(true);
    // Harmless after an early landing: `_flying` is false again then, but FailFlight stops at
    // `_successfulGlide`.
    _timer.AddEvent(LAUNCH_PATIENCE, {this, [this] { if (!_flying) FailFlight(); }});
}

void GliderController::StartFlight() {
    // Leaving the pad also happens when the glider drifts about after a landing, or when there is
    // no goal any more.
    if (_flying || _successfulGlide || !_goalTile || !_game->IsGliding()) return;
    _flying = true;
    _flightProgress = _flightPlayTimeDuration;
    EnableControls(true);
    ShowInstruments(true);
    // While a target height is set, the glider works out its fall speed from it at each fixed step
    // and would overwrite the one set next.
    _gliders->MyGlider->SetTargetHeight({});
    // Sinks to the height of the goal within the descent time: 20 down in 10 seconds is a speed of
    // 2. The rest of the play time is left for finding the roof.
    _gliders->MyGlider->SetFallSpeed(HeightToNextBuilding() / _flightDescentDuration);
    _timer.AddEvent(_flightPlayTimeDuration, {this, &GliderController::FailFlight});
}

void GliderController::OnTargetHit(const std::shared_ptr<TargetBuildingTile>& target) {
    // The glider reports a hit again and again while it is over the pad. Land clears `_flying`, so
    // the first one counts.
    if (!_flying || target != _goalTile) return;
    Land(*target);
    if (&After(*target) != target.get()) {
        _goalTile = _cityController->TheCity()->TargetBuildings.at(target->Sequence + 1);
    } else if (!std::exchange(_crossedFinishLine, true)) {
        _game->FinishGame();
        _goalTile = nullptr;
    }
}

void GliderController::Land(const TargetBuildingTile& target) {
    auto& glider = *_gliders->MyGlider;
    _flying = false;
    _ringScorer->ApplyRingScore();
    ShowInstruments(false);
    _successfulGlide = true;
    EnableControls(false);
    glider.SetTorque(0);
    // Already the way to the next target, for StandStill to turn the glider towards. At the last
    // target it is a single square.
    _path = _cityController->Paths().GenerateRoute(target, After(target));
    ChangeForce(0, 3, Easing::InQuad);
    // The glider now hovers towards this height by itself, while its forward force fades within 3
    // seconds.
    glider.SetTargetHeight(float(target.Height()) + GlidersController::LAUNCH_HEIGHT);
    _pad = target.At(float(target.Height())) + Vec3(5, 0, 5);
    glider.SetDestination(_pad);
    // First the number, then the roof, which is marked by the new number.
    _gliders->SetPlayerTargetBuilding(_gliders->PlayerTargetBuilding() + 1);
    _cityController->MoveTargetRoofTo(_gliders->PlayerTargetBuilding());
    glider.DestinationReached.Add({this, &GliderController::StandStill});
    // One that circles round its place is taken there.
    _timer.AddEvent(LANDING_PATIENCE, {this, [this] {
        _lowering = Animate::Position(_gliders->MyGlider->Object(), _pad + Vec3(0, GlidersController::LAUNCH_HEIGHT, 0), 1);
        StandStill();
    }});
}

void GliderController::StandStill() {
    auto& glider = *_gliders->MyGlider;
    // Removed first, because a new destination is set below, and reaching that must not end the
    // play time again.
    glider.DestinationReached.Remove({this, &GliderController::StandStill});
    _game->EndPlayTime();
    // Before the force is set to 0, or the running animation would write its own value over it.
    _force.Stop();
    glider.SetForce(Vec3(0));
    glider.SetVelocity(Vec3(0));
    glider.SetFallSpeed(0);
    glider.SetTorque(0);
    glider.SetDestination({});
    // A shorter way has no square between the two roofs to look at.
    if (_path.size() >= 3) {
        Vec3 next = GlidersController::ReturnNextPathNode(glider, _path);
        glider.SetDestination(next);
        // At its own height, so that the glider turns on the spot and doesn't tip.
        next.y = glider.Object().Position().y;
        Animate::LookAt(glider.Object(), next, 1);
    }
    _gliderAudio->Land();
    _animations->Land(_gliders->Animator);
    _camera->LookAtFace(true);
}

void GliderController::FailFlight() {
    // Called by two timers and by the floor, so it may come after a landing or outside of a
    // flight.
    if (_successfulGlide || !_game->IsGliding()) return;
    _game->EndPlayTime();
    MoveBackToPreviousTarget();
}

// Limits that are still waiting, such as the one for landing, would otherwise go off later.
void GliderController::QuestionTimeStart() { _timer.ClearAllEvents(); }

void GliderController::MoveBackToPreviousTarget() {
    auto& glider = *_gliders->MyGlider;
    _flying = false;
    EnableControls(false);
    auto& previous = BeforeGoal();
    _tryAgain->Burst(_tryAgainMessage.DisplayMessage());
    ShowInstruments(false);
    _force.Stop();
    glider.EnableCollisions(false);
    glider.SetForce(Vec3(0));
    glider.SetTorque(0);
    glider.SetTargetHeight({});
    glider.SetFallSpeed(0);
    glider.SetVelocity(Vec3(0));
    float height = float(previous.Height());
    // Appears at three times the launch height above the roof and is then lowered to one within 2
    // seconds. PlayTimeStart switches the collisions on again.
    glider.Object().SetPosition(previous.At(height + 3 * GlidersController::LAUNCH_HEIGHT));
    // The way to the same goal as before; a destination makes the autopilot turn the glider there.
    glider.SetDestination(GlidersController::ReturnNextPathNode(glider, _cityController->Paths().GenerateRoute(previous, After(previous))));
    _lowering = Animate::Position(glider.Object(), previous.At(height + GlidersController::LAUNCH_HEIGHT), 2, {.easing = Easing::Linear});
    _camera->LookAtFace(true);
    // Worked out from the glider's new place, so it has to follow SetPosition.
    _camera->JumpTo(glider.Object().PointToWorld({0, 2, -5}));
    _animations->Land(_gliders->Animator);
}

}
