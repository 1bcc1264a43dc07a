/*
 * Turns a pointer drag or a held key into a shot, then follows the ball until it rests.
 * _hasStopped separates the two states: a resting ball takes input, a rolling one is only timed.
 * Both kinds of input go through BeginDrag, DrawTo and HitBall, which raises onBallHit;
 * OnBallStopped ends the roll and raises onBallStopped. Initialise must place the ball before
 * play, since that also finds the body which the other methods use unchecked.
 */
#include "games/minigolf/ball/MiniGolfBallController.h"

#include "core/input/InputManager.h"
#include "engine/input/Input.h"
#include "engine/input/PointerHooks.h"
#include "engine/maths/Vectors.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "framework/exit/MayPlay.h"
#include "games/minigolf/MiniGolfDebug.h"
#include "games/minigolf/ball/DragIndicator.h"
#include "games/minigolf/courses/MiniGolfHole.h"
#include "games/minigolf/view/MiniGolfCameraController.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(MiniGolfBallController)

Ref<MiniGolfBallController> MiniGolfBallController::Instance() {
    return World::Now().Find<MiniGolfBallController>(Also::Inactive);
}

void MiniGolfBallController::OnStarted() {
    _previousPosition = Object().Position();
    if (nonTriggerCollider && bouncePreventionMode == PreventionMode::Simple) nonTriggerCollider->contactGap = ignoreContactAmount;
}

void MiniGolfBallController::Initialise(SceneObject& startPosTf, Ref<MiniGolfHole> hole, int remainingCourseShots) {
    _needsReset = false;
    _currentHole = hole;
    _remainingCourseShots = remainingCourseShots;
    TeleportToPosition(startPosTf.Position());
    _hasStopped = true;
    Object().SetActive(true);
    // A first shot that goes out of bounds comes back here.
    _previousPosition = startPosTf.Position();
    if (auto camera = World::Now().Find<MiniGolfCameraController>()) camera->LookAtNextWaypoint();
}

void MiniGolfBallController::TeleportToPosition(Vec3 position) {
    // A slowing still under way would go on writing its speed to the ball at its new place.
    _reduceVelocityEarlyTween.Stop();
    if (!_rb) _rb = Object().Find<RigidBody>();
    _rb->SetVelocity(Vec3(0));
    _rb->SetSpin(Vec3(0));
    Object().SetPosition(position);
}

void MiniGolfBallController::OnFrame() {
    if (!_hasStopped) return WaitForBallToStop();
    // It lies where it lies: what turns beside it, such as a sail, must not keep it from being shot.
    if (_rb->Spin() != Vec3(0)) {
        _rb->SetVelocity(Vec3(0));
        _rb->SetSpin(Vec3(0));
    }
    if (!GamesFramework::MayPlay()) CancelDrag();
    else if (CanTakeShot()) HandleInput();
}

bool MiniGolfBallController::CanTakeShot() {
    if (!_game) _game = World::Now().Find<MiniGolfGame>(Also::Inactive);
    // After a holed ball _needsReset bars further shots until Initialise clears it.
    return !(_game && _game->IsQuestionTime()) && !_needsReset && !OutOfShots() && _rb->Spin() == Vec3(0);
}

void MiniGolfBallController::WaitForBallToStop() {
    if (IsDragging) return;
    _rollTimer += Time::Step();
    // Only unbroken rest counts: one step with spin starts it again from 0. The roll timer never
    // pauses, so a ball that will not settle is stopped too.
    _stopTimer = _rb->Spin() == Vec3(0) ? _stopTimer + Time::Step() : 0;
    if (_stopTimer >= STOP_DELAY || _rollTimer >= LONGEST_ROLL) OnBallStopped();
}

void MiniGolfBallController::HandleInput() {
    HandleKey();
    // While the key is pulling, the pointer is ignored.
    if (_keyPull) return;
    auto pointer = Core::Input::InputState::Get();
    auto point = pointer.Started || IsDragging ? TryGetPointOnGround(Input::PointerPosition()) : std::nullopt;
    if (pointer.Started && point && Pointers::BeganInScene() && glm::distance(*point, Object().Position()) < initialDragDistance)
        BeginDrag(*point);
    // Also where it lets go: after a long frame, all of a short pull comes at once.
    if (IsDragging && point) DrawTo(*point);
    // Needs no point on the ground: let go over the sky, the ball is shot with the last pull
    // drawn.
    if (IsDragging && pointer.Released) HitBall();
}

void MiniGolfBallController::HandleKey() {
    auto camera = Camera::Main();
    if (!camera || !dragIndicator) return;
    if (Input::KeyWentDown(Key::Space) && !IsDragging) {
        // Zero means a pull that has just begun; an empty value means the key is not in use.
        _keyPull = 0;
        BeginDrag(Object().Position());
    }
    if (!_keyPull) return;
    // Grows evenly and stops at the limit: half of KEY_PULL_SECONDS gives half of maxDragDistance.
    _keyPull = std::min(maxDragDistance, *_keyPull + Time::Step() * maxDragDistance / KEY_PULL_SECONDS);
    Vec3 ahead = camera->Object().Forward();
    // Pulled against the level view direction, because the ball flies opposite to the pull and so
    // goes where the camera looks.
    DrawTo(Object().Position() - Normalise(Vec3(ahead.x, 0, ahead.z)) * *_keyPull);
    if (Input::KeyIsDown(Key::Space)) return;
    _keyPull.reset();
    HitBall();
}

void MiniGolfBallController::CancelDrag() {
    // Ends the drag without a shot, so none is used up.
    if (!std::exchange(IsDragging, false)) return;
    _keyPull.reset();
    if (dragIndicator) dragIndicator->EndDrag();
}

void MiniGolfBallController::BeginDrag(Vec3 from) {
    IsDragging = true;
    // The pull is measured from the pressed point, but the stick starts at the ball. Pressing a
    // little beside the ball is therefore not yet a pull.
    _pullStart = from;
    _pulled = 0;
    if (dragIndicator) dragIndicator->SetDragStart(Object().Position(), maxDragDistance);
}

void MiniGolfBallController::DrawTo(Vec3 point) {
    float before = std::exchange(_pulled, glm::distance(point, _pullStart));
    // Raised on crossing the threshold, so going back below it and out again raises it once more.
    if (before < LEAST_PULL && _pulled >= LEAST_PULL) MiniGolfEvents::Instance()->onBeginDrag();
    if (dragIndicator) dragIndicator->UpdateDrag(point, maxDragDistance);
}

std::optional<Vec3> MiniGolfBallController::TryGetPointOnGround(Vec2 screenPoint) {
    auto camera = Camera::Main();
    if (!camera) return {};
    auto ray = camera->RayThrough(screenPoint);
    // Meets the ray with a level plane near the ball's height. From 5 above the plane with along.y
    // = -0.5, that is -5 / -0.5 = 10 along the ray. A ray almost level or leading away from the
    // plane gives no point.
    float height = Object().Position().y + InputPlaneOffset.y - ray.from.y;
    if (std::abs(ray.along.y) < 1e-6f || height / ray.along.y < 0) return {};
    return ray.At(height / ray.along.y);
}

void MiniGolfBallController::HitBall() {
    IsDragging = false;
    if (!dragIndicator) return;
    dragIndicator->EndDrag();
    // Too short a pull is dropped: no shot is counted and no event raised.
    if (_pulled < LEAST_PULL) return;
    float power = ApplyPowerLinearly ? dragIndicator->DragPower : powerCurve.At(dragIndicator->DragPower);
    Vec3 way = dragIndicator->HitDirection();
    // The direction is already as long as the drag, and the power grows with it too. With linear
    // power, half a level pull therefore gives a quarter of the impulse.
    Vec3 impulse = Vec3(way.x, 0, way.z) * power * maxForce;
    _rb->Push(impulse);
    Debug::Log("Force applied: ({0}, {1}, {2})", impulse.x, impulse.y, impulse.z);
    _hasStopped = false;
    // Left over from the last roll, these would end the new one too early.
    _stopTimer = _rollTimer = 0;
    --_remainingCourseShots;
    MiniGolfEvents::Instance()->onBallHit({power, way, impulse, this});
}

void MiniGolfBallController::OnBallStopped() {
    bool isWithin = IsWithinBounds();
    Debug::Log("OnBallStopped");
    Debug::Log(isWithin ? "IsWithinBounds = true" : "IsWithinBounds = false");
    if (isWithin) _previousPosition = Object().Position();
    else TeleportToPosition(_previousPosition);
    // By now the ball lies on valid ground or is back at its last valid place; the shot stays
    // spent either way.
    _stopTimer = 0;
    _hasStopped = true;
    _needsReset = _currentHole && _currentHole->Reached;
    MiniGolfEvents::Instance()->onBallStopped(*this, _needsReset);
}

bool MiniGolfBallController::IsWithinBounds() const {
    auto below = Solid::Ray(Object().Position(), {0, -1, 0}, raycastCheckDistance,
                            {.layers = outOfBoundsDetectionMask, .except = &Object()});
    // Nothing below within reach counts as inside; only ground with the tag is outside.
    if (!below) return true;
    auto& ground = below->Object();
    if (ground.Tag() == OUT_OF_BOUNDS_TAG) return false;
    Debug::Log("Not out of bounds. {0}, tag = {1}", ground.Name(), ground.Tag());
    return true;
}

void MiniGolfBallController::OnContactBegin(Contact& contact) {
    // Further contacts during the slowing must not start it afresh.
    if (contact.other && contact.other->Object().Tag() == OUT_OF_BOUNDS_TAG &&
        !_reduceVelocityEarlyTween.IsActive())
        ReduceVelocityEarly();
}

void MiniGolfBallController::ReduceVelocityEarly() {
    Debug::Log("Ending velocity early");
    Vec3 speed = _rb->Velocity();
    // Upward and downward speed goes at once, the rest fades over the duration. The spin is
    // cleared at the end because WaitForBallToStop judges rest by spin alone.
    _rb->SetVelocity({speed.x, 0, speed.z});
    _reduceVelocityEarlyTween =
        Animate::Value(*_rb, &Body::Velocity, &Body::SetVelocity, Vec3(0), reduceVelocityEarlyDuration,
                       {.onComplete = {this, [this] { _rb->SetSpin(Vec3(0)); }}});
}

}
