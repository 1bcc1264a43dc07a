/*
 * Places the camera behind or in front of the glider. LookAtFace merely sets goals for height,
 * distance and angle; OnLateFrame moves the present values towards them, so changes of view are
 * gradual. Until Follow has been called nothing moves.
 */
#include "games/glider/flight/GliderCamera.h"

#include "engine/maths/Numbers.h"
#include "engine/maths/Rotation.h"
#include "engine/maths/Vectors.h"
#include "engine/physics/Questions.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::Glider {

REGISTER_TYPE(GliderCamera)

void GliderCamera::OnCreated() {
    KelvexCamera::OnCreated();
    _cameraDist = -5;
    _cameraHeight = 3;
}

void GliderCamera::Follow(KelvexGameObject& glider) {
    _glider = glider.Object();
    // Starts at the goal, so that the camera doesn't swing round first.
    _currentAngle = _glider->Euler().y + _goalAngle;
}

void GliderCamera::LookAtFace(bool face) {
    _goalHeight = face ? 1 : 3;
    // The distance stays negative in both views; it is the angle of 180 that brings the camera to
    // the front.
    _goalDistance = face ? -3 : -5;
    _goalAngle = face ? 180 : 0;
}

void GliderCamera::JumpTo(Vec3 place) {
    _jump.Stop();
    _jump = Animate::Jump(Object(), place, 100, 1, 2);
}

bool GliderCamera::IsWallAhead() const {
    return _goalAngle == 0 && Solid::Ray(_glider->Position(), _glider->Forward(), _wallDistance, {.layers = _walls});
}

Vec3 GliderCamera::OutsideOfWalls(Vec3 from, Vec3 place) const {
    // A ball is sent from the head to the wanted place. The camera stops where it hits, but at
    // least 1 away from the head.
    Vec3 way = place - from;
    constexpr float radius = 0.5f;
    auto wall = Solid::Ball(from, radius, Normalise(way), glm::length(way), {.layers = _walls});
    return wall ? from + Normalise(way) * std::max(wall->distance, 1.0f) : place;
}

void GliderCamera::OnLateFrame() {
    if (!_glider) return;
    float step = Time::Step();
    Vec3 seen = _glider->Position();
    _currentAngle = FollowAngle(_currentAngle, _glider->Euler().y + _goalAngle, _rotationVelocity, CameraRotationTime, step);
    Vec3 head = seen + Vec3(0, 1, 0), place = seen + Vec3(0, _cameraHeight, 0) + FromEuler({0, _currentAngle, 0}) * Vec3(0, 0, _cameraDist);
    // A jump sets the position itself until it ends.
    if (!_jump.IsPlaying()) Object().SetPosition(OutsideOfWalls(head, place));
    Object().LookAt(head);
    // Capped at 1, so that a long frame can't tilt it past the goal.
    _tilted += ((_goalAngle == 0 ? 0 : _tilt) - _tilted) * std::min(3 * step, 1.0f);
    _camera->Object().SetLocalEuler({_tilted, 0, 0});
    bool isBlocked = IsWallAhead();
    _cameraHeight += (_goalHeight + (isBlocked ? _aboveWalls : 0) - _cameraHeight) * step;
    // With a wall ahead the goals of 3 and -5 become 10 and -9 by default.
    _cameraDist += (_goalDistance - (isBlocked ? _behindWalls : 0) - _cameraDist) * step;
}

}
