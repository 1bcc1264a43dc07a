/*
 * Flies one drone with a small state machine: Begin stores where a flight starts and ends, OnFrame
 * blends between the two, and at full progress Arrive or Rest takes over. The own drone sets off
 * in MoveToWindow, which also tells the other devices; remote and computer drones come in through
 * RemoteMoveWindow, which checks sender and indices first. CurrentWindow changes at take-off, so
 * during a flight it is already the destination.
 */
#include "games/zavivire/drones/Drone.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/log/Log.h"
#include "engine/maths/Rotation.h"
#include "games/zavivire/ZaviVireGame.h"
#include "games/zavivire/ZaviVireMultiplayer.h"

namespace Kelvex::Games::ZaviVire {

void Drone::OnCreated() {
    _view = Object().Find<Network::NetworkView>();
    _audioSource = Object().Find<AudioSource>();
}

// Who flies it

void Drone::Assign(PilotType pilot, float lane) {
    Object().SetActive(true);
    _pilot = pilot;
    _lane = lane;
    SetColour(_playerSlotColour);
}

void Drone::AssignAvatar(SceneObject& avatar) {
    // Backwards, so that we see its face.
    avatar.SetLocalEuler({0, 180, 0});
    _avatarAnim = avatar.Find<Animator>();
    if (!_avatarAnim) Log::Error("[Drone] The avatar has no animator.");
}

void Drone::RemoveAvatar() {
    Pilot().RemoveAvatar();
    _avatarAnim = nullptr;
    Object().SetActive(false);
}

void Drone::SetColour(Colour colour) { _droneBodyRenderer->OwnMaterial().Set("_Tint", colour); }

void Drone::Grimace() {
    if (_avatarAnim) _avatarAnim->SetTrigger("AnswerIncorrect");
}

// Flying

void Drone::MoveToWindow(Window& window) {
    Hear(_climb);
    FlyTo(window);
    if (_view->IsMine() && !_view->Connection().IsOffline())
        _view->Call(Network::To::Others, "RemoteMoveWindow", {window.Storey, window.RoomIndex});
}

void Drone::RemoteMoveWindow(int storey, int roomIndex) {
    if (!MayBeMovedBySender())
        return Log::Info("[Drone] RemoteMoveWindow did not come from the pilot of drone " + std::to_string(_playerSlot));
    // GetWindow itself would turn room 16 into room 0 and a storey too high into the top one, so
    // indices out of range must stop here or they would still move the drone.
    if (storey < 0 || storey >= _windows->Storeys() || roomIndex < 0 || roomIndex >= _windows->WindowsPerFloor())
        return Log::Info(Format("[Drone] There is no window ({0},{1})", {storey, roomIndex}));
    FlyTo(*_windows->GetWindow(storey, roomIndex));
}

bool Drone::MayBeMovedBySender() const {
    auto sender = _view->Sender();
    // A computer's move is a plain call on this device and has no sender; one with a sender came
    // over the network.
    if (_pilot == PilotType::AI) return !sender;
    // The own drone gives false here, so no call moves it. Without the check for a sender, none
    // would equal the none that PlayerAt gives for a computer's place.
    return _pilot == PilotType::Remote && sender && sender == _game->Multiplayer()->PlayerAt(_playerSlot);
}

void Drone::FlyTo(Window& window) {
    CurrentWindow = window;
    Vec3 outward = window.Object().Forward(), before = -Object().Forward();
    // Begin clears the detour, so it is set afterwards. Along one side the dot product is 1 and
    // the way is straight; round a corner it is 0 and the drone swings out diagonally. Opposite
    // sides give -1 and no detour, as their sum is zero and has no direction.
    Begin(State::Moving, _moveDuration, window.Object().Position() + outward * _lane + _windowPositionOffset, LookRotation(-outward));
    // Straight on it would scrape along the edge between two sides.
    if (std::abs(glm::dot(outward, before)) < 0.5f) _stateDetour = glm::normalize(outward + before) * _cornerDistance;
}

// Starts from wherever the drone is now, so a new move may cut a flight short; the earlier one
// then never arrives.
void Drone::Begin(State state, float duration, Vec3 end, Quat rotation) {
    _state = state;
    _stateProgress = 0;
    _stateDuration = duration;
    _stateStartPosition = Object().Position();
    _stateEndPosition = end;
    _stateDetour = Vec3(0);
    _stateStartRotation = Object().Rotation();
    _stateEndRotation = rotation;
    PlayBoosters();
}

void Drone::OnFrame() {
    if (_state == State::Idle) return;
    _stateProgress = std::min(_stateProgress + Time::Step() / _stateDuration, 1.0f);
    float part = _state == State::Moving ? SmoothStep(0, 1, _stateProgress) : _stateProgress;
    // The detour's factor is 0 at both ends, 0.75 at a quarter and 1 half-way, so start and end
    // stay exact.
    Object().SetPosition(glm::mix(_stateStartPosition, _stateEndPosition, part) + _stateDetour * (4 * part * (1 - part)));
    Object().SetRotation(glm::slerp(_stateStartRotation, _stateEndRotation, part));
    if (_stateProgress < 1) return;
    _state == State::Moving ? Arrive() : Rest();
}

void Drone::Arrive() {
    if (IsOwn() && CurrentWindow->HasBoost()) return TakeBoost();
    // Rest comes first: at the top FinishedMoving begins the ending flight, which a later Rest
    // would stop.
    Rest();
    _game->FinishedMoving(*this, *CurrentWindow);
}

void Drone::TakeBoost() {
    if (_cameraShaker) _cameraShaker->StartShaking();
    Hear(_boost);
    if (_avatarAnim) {
        _avatarAnim->SetNumber("ClimbAnimation", float(Random::Int(1, 3)));
        _avatarAnim->SetTrigger("Climb");
    }
    // Kept before ConsumeBoost clears it.
    auto target = CurrentWindow->BoostTarget;
    CurrentWindow->ConsumeBoost();
    MoveToWindow(*target);
}

void Drone::PlayEndGameAnimation() {
    HasWon = true;
    Begin(State::Ending, _outroRiseDuration, Object().Position() + Vec3(0, _outroFinalHeight, 0), Object().Rotation());
    if (_avatarAnim) _avatarAnim->SetTrigger("EndGame");
}

void Drone::Rest() {
    _state = State::Idle;
    for (auto& booster : _boosters) booster->Stop();
}

void Drone::PlayBoosters() {
    for (auto& booster : _boosters) booster->Play();
}

void Drone::Hear(const AssetRef<AudioClip>& sound) {
    if (_audioSource && sound) _audioSource->PlayOneShot(sound);
}

REGISTER_TYPE(Drone)

}
