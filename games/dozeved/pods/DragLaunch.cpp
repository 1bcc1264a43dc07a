/*
 * Turns the drag of one finger into a pull on the waiting pod, and the pull into a force. Pressing
 * claims the pointer and remembers where it began, holding moves pod and sling by the way since
 * then, and letting go hands the force to ForceLaunch and removes this component, so a pod flies
 * once. When play is not allowed, or nothing was pulled, the pod goes back instead and can be
 * pressed again.
 */
#include "games/dozeved/pods/DragLaunch.h"

#include "engine/camera/Camera.h"
#include "engine/object/Layers.h"
#include "engine/physics/Body.h"
#include "games/dozeved/pods/ForceLaunch.h"
#include "games/dozeved/pods/HintArrow.h"
#include "games/dozeved/pods/TrajectoryArrow.h"

namespace Kelvex::Games::Dozeved {

namespace {

/// Where the bands meet while nothing draws them.
constexpr Vec3 SlingAtRest{0, 2.5f, -4.4f};

}

Vec3 DragLaunch::PulledBy(Vec3 way) {
    // A way of zero length takes the first branch, so zero is never a divisor.
    float length = glm::length(way);
    return BallStartPosition + (length <= 2 ? way / 2.0f : way / length);
}

Vec3 DragLaunch::LaunchVector(Vec3 podPosition) {
    Vec3 back = BallStartPosition - podPosition;
    // Full speed is reached at 0.8 m: 0.1 m gives 825, 0.8 m gives 1000, and 1 m would give 1050
    // but is capped.
    float speed = std::min(SPEED_MULTIPLIER * glm::length(back) + SPEED_MINIMUM, SPEED_MAXIMUM);
    return {speed * back.x, speed * back.y, std::abs(back.x) < 0.8f ? speed : 0.8f * speed};
}

void DragLaunch::OnCreated() {
    Object().Find<RigidBody>()->kind = BodyKind::Moved;
    Object().SetLayer(Layers::Use("Waiting pod"));
    _trajectoryArrow = Object().Find<TrajectoryArrow>();
    _hintArrow = Object().FindBelow<HintArrow>(Also::Inactive);
    _sling = World::Now().Find("Sling");
}

Vec3 DragLaunch::PointerInWorld(const PointerEvent& event) const { return Camera::Main()->ScreenToWorld(Vec3(event.position, _depth)); }

void DragLaunch::OnPointerDown(PointerEvent& event) {
    if (!MayPlay() || _couldBeSwipe || !event.CanPress()) return;
    // The depth comes first, as PointerInWorld needs it to put the finger at the pod's distance.
    _depth = Camera::Main()->WorldToScreen(Object().Position()).z;
    _couldBeSwipe = true;
    _pointer = event.pointer;
    _mouseStart = PointerInWorld(event);
    if (_sling) Animate::StopAllOf(*_sling);
    _trajectoryArrow->Show();
    _trajectoryArrow->UpdateArrow(LaunchVector(Object().Position()));
    _hintArrow->Hide();
}

void DragLaunch::OnPointerHeld(PointerEvent& event) {
    if (!_couldBeSwipe || event.pointer != _pointer) return;
    if (!MayPlay()) return GoBack();
    MoveTo(PulledBy(PointerInWorld(event) - _mouseStart));
    _trajectoryArrow->UpdateArrow(LaunchVector(Object().Position()));
}

void DragLaunch::OnPointerUp(PointerEvent& event) {
    if (!_couldBeSwipe || event.pointer != _pointer) return;
    if (!MayPlay() || Object().Position() == BallStartPosition) return GoBack();
    _trajectoryArrow->Hide();
    if (_sling) Animate::Position(*_sling, SlingAtRest, 0.7f, {.easing = Easing::OutBack});
    Object().Find<ForceLaunch>()->Launch(LaunchVector(Object().Position()));
    Destroy(*this);
}

void DragLaunch::MoveTo(Vec3 position) {
    Object().SetPosition(position);
    if (_sling) _sling->SetPosition(position + SlingAtRest - BallStartPosition);
}

void DragLaunch::GoBack() {
    _couldBeSwipe = false;
    _trajectoryArrow->Hide();
    _hintArrow->ShowAfter(5);
    MoveTo(BallStartPosition);
}

REGISTER_TYPE(DragLaunch)

}
