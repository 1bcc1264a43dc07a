/*
 * Turns a pull of the pointer into a throw. While playing is allowed, Aim runs each frame and
 * leads from Press through Hold to Release, or to Cancel when the pull is broken off. Hold stores
 * the power and turns rotationPoint, and Shoot reads both to push a pooled ball. The ball reports
 * back through BringBall after landing and MoveOn after a basket, and both wait two seconds before
 * they act.
 */
#include "games/basketball/shooting/Shooter.h"

#include "engine/drawing/Screen.h"
#include "engine/input/Input.h"
#include "engine/input/PointerHooks.h"
#include "engine/physics/Body.h"
#include "engine/physics/Questions.h"
#include "games/basketball/BasketballGame.h"
#include "games/basketball/court/UpdateLocation.h"
#include "games/basketball/score/ScoreBasketball.h"
#include "games/basketball/shooting/ObjectPoolBasketball.h"
#include "games/basketball/shooting/SplineBasketball.h"

namespace Kelvex::Games::Basketball {

namespace {

/// The longest pull, in parts of the screen, and how far a finger moves that only taps.
constexpr float FullPull = 0.29f, Tap = 0.02f;

}

void Shooter::OnStarted() {
    // One unit beyond the near plane. Hold takes off twice the pull, at most 0.58, so the band's
    // end stays in view.
    _depth = camera->nearest + 1;
    spline->EnableAfterPuller(false);
    spline->EnablePuller(false);
    location->UpdatePlayerLocation();
    // The pool has to be filled by now, as the net only learns of the balls and toasters in it at
    // this moment.
    for (auto kind : {ObjectPoolBasketball::Balls, ObjectPoolBasketball::Toasters})
        for (auto& thing : opb->All(kind)) cloth->colliders.push_back(thing->Find<SpringCollider>());
}

void Shooter::OnFrame() {
    if (basketball->IsShooting() || !basketball->Object().IsActiveInScene()) Aim();
    else if (ballSelected) Cancel();
    hint->SetActive(basketball->IsShooting() && !ballSelected && !hasPulled);
    if (startedAudio || !basketball->MatchInProgress()) return;
    startedAudio = true;
    backgroundAudio->SetActive(true);
}

// Aiming

void Shooter::Aim() {
    if (!MayPlay()) {
        if (ballSelected) Cancel();
        return;
    }
    if (canPull && Input::ButtonWentDown(0) && Pointers::BeganInScene()) Press();
    if (!ballSelected) return;
    // Hold comes before Release, so the throw uses the pointer's place in this very frame. With
    // canPull off, the last power stays, but letting go still ends the pull.
    if (canPull) Hold();
    if (!Input::ButtonIsDown(0)) Release();
}

// The middle of the screen is 0 and its edges are -0.5 and 0.5, whatever the resolution.
Vec2 Shooter::PointerFraction() { return Input::PointerPosition() / Vec2(Screen::Now().Size()) - 0.5f; }

void Shooter::Press() {
    auto ray = camera->RayThrough(Input::PointerPosition());
    auto hit = Solid::Ray(ray.from, ray.along, camera->farthest);
    // The first thing the ray meets must carry this tag, or the press does nothing.
    if (!hit || hit->Object().Tag() != "Obstacle") return;
    ballSelected = true;
    spline->EnablePuller(true);
    spline->Start().SetPosition(shootPoint->Position() + shootPoint->Forward() * ballOffsetZ + Vec3(0, ballOffsetY, 0));
    mouseStart = PointerFraction();
}

Vec2 Shooter::PowerOf(Vec2 from, Vec2 to) const {
    // With the default limits, a press in the middle pulled 0.145 straight down gives 9.5 forwards
    // and 7.5 upwards. The height of the press is the lower end of both ranges, so the same pull
    // begun at -0.2 gives about 11.3 forwards. Pulling above the start makes the second value
    // negative.
    float pull = std::min(glm::distance(from, to), FullPull);
    float forwards = glm::clamp(Remap(pull, from.y, FullPull, powerZMin, powerZMax), 0.0f, powerZMax);
    float height = std::abs(to.y - from.y);
    height = height < to.y ? to.y : std::min(height, FullPull);
    float upwards = glm::clamp(Remap(height, from.y, FullPull, upForceMin, upForceMax), 0.0f, upForceMax);
    return {forwards, from.y < to.y ? -upwards : upwards};
}

void Shooter::Hold() {
    Vec2 now = PointerFraction(), power = PowerOf(mouseStart, now);
    currentPowerZ = power.x;
    currentUpForce = power.y;

    auto angles = rotationPoint->LocalEuler();
    angles.y = RotationAmount();
    rotationPoint->SetLocalEuler(angles);
    for (auto* point : {&spline->Start(), &spline->End()}) point->SetLocalEuler(angles);
    float pull = std::min(glm::distance(mouseStart, now), FullPull);
    spline->End().SetPosition(camera->ScreenToWorld(Vec3(Input::PointerPosition(), _depth - 2 * pull)));
    spline->UpdatePoints();
    // Needs three colours: the first below 0.1, the second up to 0.28, the third from there on and
    // also for no pull at all.
    spline->ChangeColourMat(colours.at(pull <= 0 || pull >= 0.28f ? 2 : pull < 0.1f ? 0 : 1));
}

void Shooter::Release() {
    // Who only taps the ball keeps it, and is still shown how to pull.
    if (glm::distance(mouseStart, PointerFraction()) < Tap) return Cancel();
    hasPulled = true;
    ballSelected = false;
    spline->EnablePuller(false);
    spline->EnableAfterPuller(true);
    // A pull too weak to throw leaves the ball waiting, yet it counts as pulled, so the hint stays
    // away.
    if (currentPowerZ >= powerZMin) Shoot();
    // Only after Shoot, which takes the direction from this rotation.
    rotationPoint->SetLocalEuler(Vec3(0));
}

void Shooter::Cancel() {
    ballSelected = false;
    spline->EnablePuller(false);
    spline->EnableAfterPuller(false);
    rotationPoint->SetLocalEuler(Vec3(0));
}

float Shooter::Remap(float val, float in1, float in2, float out1, float out2) {
    // Values outside the input range run on past the output range, so callers clamp. The two input
    // ends must differ.
    return (val - in1) * (out2 - out1) / (in2 - in1) + out1;
}

float Shooter::RotationAmount() const {
    auto& spot = location->Spot().Name();
    float across = PointerFraction().x + 0.5f + (spot == "1" ? 0.07f : spot == "3" ? -0.07f : 0);
    Vec2 clamp = location->RotationClamp();
    // With a clamp of -20 to 20, the pointer at 0.5 gives 0 and at 0.625 gives -10. Spots "1" and
    // "3" first shift it by 0.07.
    return -glm::clamp(Remap(across, 0.25f, 0.75f, clamp.x, clamp.y), clamp.x, clamp.y);
}

// Throwing

Vec3 Shooter::CalculateForce(float shotPower) const { return rotationPoint->Forward() * shotPower + Vec3(0, currentUpForce, 0); }

// Zero is left out because 0 % 10 is also 0, which would start the game with a toaster. Misses
// don't change the count, so a toaster comes again until one is counted.
bool Shooter::ThrowsToaster() const { return isToaster || (score->CurrentScore() != 0 && score->CurrentScore() % 10 == 0); }

void Shooter::ShowWaiting() {
    bool throwsToaster = ThrowsToaster();
    toaster->SetActive(throwsToaster);
    ball->SetActive(!throwsToaster);
    shootPoint->SetActive(true);
}

void Shooter::Shoot() {
    auto thrown = opb->GetPooledObject(ThrowsToaster() ? ObjectPoolBasketball::Toasters : ObjectPoolBasketball::Balls);
    // The ball stays where it is until one of those in the air is back.
    if (!thrown) return;
    shootPoint->SetActive(false);
    thrown->SetPosition(shootPoint->Position());
    thrown->SetRotation(rotationPoint->LocalRotation());
    // Switching it on runs BallRemove::OnEnabled, which frees the body, so the push has to come
    // after. The speed left from its last throw is cleared first, or it would add to this one.
    thrown->SetActive(true);
    auto body = thrown->Find<RigidBody>();
    body->SetVelocity(Vec3(0));
    body->Push(CalculateForce(currentPowerZ));
    shootPoint->SetLocalRotation(location->Spot().LocalRotation());
}

void Shooter::BringBall() {
    // Each bounce calls this; a wait already running is kept, not started anew.
    if (!_ballActive.IsRunning()) _ballActive = StartRoutine(*this, BallActive());
}

Routine Shooter::BallActive() {
    co_await Seconds(2);
    ShowWaiting();
}

Routine Shooter::UpdateLoc() {
    // In this class only SetCanPull allows pulling again.
    canPull = false;
    co_await Seconds(2);
    location->UpdatePlayerLocation();
}

REGISTER_TYPE(Shooter)

}
