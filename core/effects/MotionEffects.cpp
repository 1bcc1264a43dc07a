/*
 * Holds the moving parts of some small scene components and registers them. The wobbler adds a
 * sine step to its position each frame, while the mover runs one tween at a time, whose completion
 * starts the next towards the other point.
 */
#include "core/effects/MotionEffects.h"

#include "engine/time/Time.h"

namespace Common::Components {

void ObjectWobbler::OnFrame() {
    // The step isn't scaled by the frame's time, so without this the object would go on drifting
    // in a paused game.
    if (Time::Scale() == 0) return;
    float s = float(std::sin(Time::Seconds()));
    Object().SetPosition(Object().Position() + s * Vec3(_xWobbleSpeed * _xWobbleDistance,
                                                        _yWobbleSpeed * _yWobbleDistance,
                                                        _zWobbleSpeed * _zWobbleDistance));
}

Vec3 PingPongMover::GetNewEndPos(Vec3 currentEnd) const {
    Vec3 off = currentEnd - pos1;
    // This is a squared distance: 1e-10 means within 1e-5 units of pos1.
    return glm::dot(off, off) < 1e-10f ? pos2 : pos1;
}

void PingPongMover::OnStarted() {
    if (startAtPos1) space == Space::World ? Object().SetPosition(pos1) : Object().SetLocalPosition(pos1);
    MoveTo(startAtPos1 ? pos2 : pos1);
}

void PingPongMover::MoveTo(Vec3 end) {
    _tween.Stop();
    // Two equal points, or no time between them: it stays there.
    if (glm::distance(pos1, pos2) < 1e-5f || speedOrDuration <= 0) return;
    auto move = space == Space::World ? Animate::Position : Animate::LocalPosition;
    _tween = move(Object(), end, speedOrDuration,
                  {.easing = ease, .bySpeed = isSpeedBased, .onComplete = {this, [this, end] { MoveTo(GetNewEndPos(end)); }}});
}

void PingPongMover::OnDisabled() {
    if (stopOnDisable) _tween.Stop();
}

REGISTER_TYPE(ObjectWobbler)
REGISTER_TYPE(PingPongMover)
REGISTER_TYPE(ParticleCleaner)

}

namespace Kelvex::Common::Effects {

REGISTER_TYPE(ForcedFocus)

}
