/*
 * Lets the player drag from a resting ball to shoot it, then watches it until it stops. OnFrame
 * goes by _hasStopped: while it is set, HandleInput follows the drag, and HitBall clears it; then
 * WaitForBallToStop runs until OnBallStopped sets it again. A ball that ends out of bounds goes
 * back to its last good place. Shots and stops are told through MiniGolfEvents, from which the
 * audio component picks the sound of a hit, while bumps reach it as contacts.
 */
#include "games/minigolf/MiniGolfBall.h"

#include "core/input/InputManager.h"
#include "engine/camera/Camera.h"
#include "engine/drawing/Renderer.h"
#include "engine/maths/Colours.h"
#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "engine/physics/Questions.h"
#include "engine/time/Time.h"
#include "framework/exit/ExitGamePanel.h"
#include "games/minigolf/MiniGolfCamera.h"
#include "games/minigolf/MiniGolfGame.h"

namespace Kelvex::Games::MiniGolf {

void DragIndicator::SetDragStart(Vec3 worldPosition, float maxDragDistance) {
    _dragStartPos = worldPosition;
    UpdateDrag(worldPosition, maxDragDistance);
    MiniGolfEvents::Instance().onBeginDrag();
}

void DragIndicator::UpdateDrag(Vec3 worldPosition, float maxDragDistance) {
    Vec3 way = worldPosition - _dragStartPos;
    float length = glm::length(way);
    // A drag longer than the limit is cut to it: 3 with a limit of 2 gives a vector of 2 and a
    // power of 1. The check for a tiny length avoids dividing by zero.
    _hitDirection = length > 1e-5f ? way * (std::min(length, maxDragDistance) / length) : Vec3(0);
    length = std::min(length, maxDragDistance);
    _power = length / maxDragDistance;
    indicator->SetActive(length > 0.05f);
    indicator->SetPosition(_dragStartPos + _hitDirection);
    if (length > 1e-5f) indicator->LookAt(_dragStartPos);
    indicator->SetLocalScale({1, 1, std::max(length, 0.01f)});
    if (indicatorVisual) indicatorVisual->OwnMaterial().Set("_Color", Mix(startColor, endColor, _power));
}

void MiniGolfBallController::Initialise(Vec3 tee, MiniGolfCourse& course, int shots) {
    _course = course;
    _isInHole = false;
    _remainingCourseShots = shots;
    Object().SetActive(true);
    // Undoes what DropInto left: the ball shrunk to 0.01, and a body that TeleportToPosition has
    // to set Free again.
    Object().SetLocalScale(1);
    TeleportToPosition(tee);
    _previousPosition = tee;
    _hasStopped = true;
    if (auto camera = World::Now().Find<MiniGolfCameraController>()) camera->LookAtNextWaypoint();
}

void MiniGolfBallController::TeleportToPosition(Vec3 position) {
    // Otherwise the slowing would go on setting the old velocity.
    _slowing.Stop();
    auto& body = Rolls();
    body.kind = BodyKind::Free;
    body.SetVelocity({0, 0, 0});
    body.SetSpin({0, 0, 0});
    Object().SetPosition(position);
}

void MiniGolfBallController::DropInto(Vec3 hole) {
    _slowing.Stop();
    auto& body = Rolls();
    body.SetVelocity({0, 0, 0});
    body.SetSpin({0, 0, 0});
    body.kind = BodyKind::Moved;
    constexpr float seconds = 0.25f;
    Animate::Position(Object(), hole, seconds, {.onComplete = {this, [this] { Animate::Scale(Object(), Vec3(0.01f), 0.2f); }}});
}

bool MiniGolfBallController::CanTakeShot() const {
    auto game = World::Now().Find<MiniGolfGame>();
    return !(game && game->IsQuestionTime()) && !_isInHole && !OutOfShots() && Rolls().IsAtRest();
}

void MiniGolfBallController::OnFrame() {
    // A drag once begun is followed to its release, even if a new shot would no longer be allowed
    // meanwhile.
    if (!_hasStopped) WaitForBallToStop();
    else if (_isDragging || (CanTakeShot() && !GamesFramework::ExitGamePanel::Visible())) HandleInput();
}

/// Felt slows a ball the more, the slower it rolls: it stops when one thinks that it has.
void MiniGolfBallController::OnFixedStep() {
    auto& body = Rolls();
    float speed = glm::length(body.Velocity());
    if (_hasStopped || speed == 0 || speed > slowBelow || std::abs(body.Velocity().y) > 0.1f) return;
    // The loss per step is the same at each speed, so a slow ball loses a greater share: a loss of
    // 0.02 leaves 0.95 of a speed of 0.4, but 0.8 of 0.1. Spin shrinks by the same share, to keep
    // in step with the rolling.
    float left = std::max(speed - feltFriction * Time::FixedStep(), 0.0f) / speed;
    body.SetVelocity(body.Velocity() * left);
    body.SetSpin(body.Spin() * left);
    if (left * speed < 0.05f) body.Rest();
}

void MiniGolfBallController::HandleInput() {
    using Core::Input::InputState;
    auto input = InputState::Get();
    auto pixel = Input::PointerPosition();
    auto point = PointOnGround(pixel);
    if (input.Started && point && !Core::Input::GraphicsRaycasts::OverUI(pixel) && glm::distance(*point, Object().Position()) < initialDragDistance) {
        _isDragging = true;
        dragIndicator->SetDragStart(Object().Position(), maxDragDistance);
    }
    if (!_isDragging) return;
    if (input.Held && point) dragIndicator->UpdateDrag(*point, maxDragDistance);
    if (input.Released) HitBall();
}

/// Where a pixel meets the plane on which the ball lies.
std::optional<Vec3> MiniGolfBallController::PointOnGround(Vec2 pixel) const {
    auto camera = Camera::Main();
    if (!camera) return {};
    auto ray = camera->RayThrough(pixel);
    if (std::abs(ray.along.y) < 1e-5f) return {};
    // From a height of 10 above the ball, with along.y at -0.5, this is 20; zero or less means
    // that the plane isn't in front of the camera.
    float distance = (Object().Position().y - ray.from.y) / ray.along.y;
    if (distance <= 0) return {};
    return ray.from + ray.along * distance;
}

void MiniGolfBallController::HitBall() {
    _isDragging = false;
    _hasStopped = false;
    --_remainingCourseShots;
    _stopTimer = 0;
    float power = ApplyPowerLinearly ? dragIndicator->DragPower() : powerCurve.At(dragIndicator->DragPower());
    Vec3 way = dragIndicator->HitDirection(), push = Vec3(way.x, 0, way.z) * power * maxForce;
    Rolls().Push(push);
    dragIndicator->EndDrag();
    MiniGolfEvents::Instance().onBallHit({power, way, push});
}

void MiniGolfBallController::WaitForBallToStop() {
    constexpr float stopDelay = 0.5f;
    bool isStill = Rolls().IsAtRest() || Rolls().Spin() == Vec3(0);
    // The half second must be unbroken: movement in between starts the count again.
    _stopTimer = isStill ? _stopTimer + Time::Step() : 0;
    if (_stopTimer >= stopDelay) OnBallStopped();
}

void MiniGolfBallController::OnBallStopped() {
    _hasStopped = true;
    _isInHole = _course && _course->Hole()->Reached();
    if (!_isInHole) {
        // Kept only when in bounds, so that there is a good place to go back to; Initialise puts
        // the tee there first.
        if (IsWithinBounds()) _previousPosition = Object().Position();
        else TeleportToPosition(_previousPosition);
    }
    MiniGolfEvents::Instance().onBallStopped(*this, _isInHole);
}

bool MiniGolfBallController::IsWithinBounds() const {
    auto below = Solid::Ray(Object().Position(), {0, -1, 0}, raycastCheckDistance, {.except = &Object()});
    // No ground found counts as within bounds; only the tag says otherwise.
    return !below || below->Object().Tag() != OUT_OF_BOUNDS_TAG;
}

void MiniGolfBallController::OnContactBegin(Contact& contact) {
    if (!contact.other || contact.other->Object().Tag() != OUT_OF_BOUNDS_TAG || _slowing.IsActive()) return;
    Vec3 rolls = Rolls().Velocity() * Vec3(1, 0, 1);
    auto& body = Rolls();
    // Takes the sideways speed at the touch down to 0, while the ball's own fall goes on. Another
    // touch meanwhile is ignored above, or the slowing would start anew.
    _slowing = Animate::Value(body, [] { return 1.0f; },
                              [&body, rolls](float part) { body.SetVelocity(rolls * part + Vec3(0, body.Velocity().y, 0)); }, 0, reduceVelocityEarlyDuration);
}

void MiniGolfBallAudio::OnStarted() {
    MiniGolfEvents::Instance().onBallHit.Add({this, [this](const MiniGolfBallHitInfo& hit) {
                                                  source->PlayOneShot(hit.progress > 0.8f ? hardHitSound : hit.progress > 0.4f ? mediumHitSound : lightHitSound);
                                              }});
}

float MiniGolfBallAudio::VolumeFor(float speed, float quietest, float loudest) {
    // With 1 as quietest and 5 as loudest, a speed of 3 gives 0.5. The two must differ.
    return std::clamp((speed - quietest) / (loudest - quietest), 0.0f, 1.0f);
}

void MiniGolfBallAudio::OnContactBegin(Contact& contact) {
    if (Time::Seconds() - _lastTime < audioCooldown) return;
    constexpr float floorLike = 0.7f;
    for (auto& point : contact.points) {
        // A normal within about 45 degrees of straight up is floor and makes no sound; the first
        // other point decides alone.
        if (point.normal.y > floorLike) continue;
        float volume = VolumeFor(glm::length(contact.speed), quietest, loudest);
        // A touch too soft to hear doesn't start the cooldown, so it can't swallow a louder one
        // right after it.
        if (volume > 0) {
            _lastTime = Time::Seconds();
            source->PlayOneShot(collisionSound, volume);
        }
        return;
    }
}

REGISTER_TYPE(DragIndicator)
REGISTER_TYPE(MiniGolfBallController)
REGISTER_TYPE(MiniGolfBallAudio)

}
