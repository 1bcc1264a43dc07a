/*
 * Camera movements that follow a target along a spline, on an arm or freely, worked out anew in
 * each frame.
 */
#include "games/boatrace/camera/CameraRigs.h"

#include "engine/maths/Numbers.h"
#include "engine/maths/Rotation.h"
#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::BoatRace {

void SplineFollower::OnFrame() {
    // Bit by bit, or a slow frame would take it past its target.
    for (float steps = Time::Step() / Time::FixedStep(); steps > 0; --steps) {
        Vec3 way = target->Position() - spline->GetPoint(currentPosition);
        float behind = glm::dot(spline->GetDirection(currentPosition), way);
        // A frame of 2.5 fixed steps moves by 1, 1 and 0.5 steps. A target behind gives a negative
        // number and pulls it back.
        currentPosition += sensitivity * behind * std::min(steps, 1.0f);
    }
    Object().SetPosition(spline->GetPoint(currentPosition));
    Object().SetRotation(LookRotation(spline->GetDirection(currentPosition)));
}

// The sideways part is dropped, so only the target moves the arm to the side.
void CameraArm::OnStarted() { offset = Object().LocalPosition() * Vec3(0, 1, 1); }

void CameraArm::OnFrame() {
    auto parent = Object().Parent();
    Vec3 way = parent->DirectionToLocal(target->Position() - parent->Position());
    Object().SetLocalPosition(offset + Vec3(way.x * offsetMultiplier.x, way.y * offsetMultiplier.y, 0));
    Vec3 here = Object().Position(), boat = target->Position();
    Vec3 ahead = boat + LookRotation(boat - here) * cameraLookOffset;
    Vec3 turn = Object().Euler();
    // Only the pitch comes from looking at the boat; the other two angles stay.
    Object().SetEuler({ToEuler(LookRotation(ahead - here)).x, turn.y, turn.z});
}

void RuvuveDevodCameraFollow::OnFrame() {
    float step = Time::Step();
    Object().SetPosition(Follow(Object().Position(), target->Position(), velocity, smoothTime, step));
    Vec3 turn = Object().Euler(), wanted = target->Euler();
    // Each angle needs its own speed, kept from frame to frame, for the smoothing to continue.
    for (int i = 0; i < 3; ++i) turn[i] = FollowAngle(turn[i], wanted[i], rotationVelocity[i], rotationSmoothTime, step);
    Object().SetEuler(turn);
}

REGISTER_TYPE(SplineFollower)
REGISTER_TYPE(DollyPathSwopper)
REGISTER_TYPE(CameraArm)
REGISTER_TYPE(RuvuveDevodCameraFollow)
REGISTER_TYPE(CameraPriorityTrigger)

}
