/*
 * Enters a body in the flat or the other simulation while it is live, and keeps the speeds, pushes
 * and goals it is given in fields.
 */
#include "engine/physics/Body.h"

#include "engine/physics/Simulation.h"

namespace Engine {

void Body::OnEnabled() { Simulation::Of(IsFlat()).Join(*this); }
void Body::OnDisabled() { Simulation::Of(IsFlat()).Leave(*this); }

void Body::Wake() {
    _wakes = true;
    _atRest = false;
}

void Body::Rest() {
    _velocity = _spin = _twist = Vec3(0);
    _blows.clear();
    _atRest = true;
    _wakes = false;
}

void Body::SetVelocity(Vec3 value) {
    _velocity = value;
    Wake();
}
void Body::SetSpin(Vec3 value) {
    _spin = glm::radians(value);
    Wake();
}
// A push of 6 on a mass of 2 adds 3 to the speed.
void Body::Push(Vec3 push) { SetVelocity(_velocity + push / Weight()); }
void Body::Push(Vec3 push, Vec3 at) {
    _blows.push_back({push, at});
    Push(push);
}
void Body::Twist(Vec3 twist) {
    _twist += twist;
    Wake();
}

void Body::GoTo(Vec3 position) { GoTo(position, _goal ? _goal->rotation : Object().Rotation()); }
void Body::GoTo(Vec3 position, Quat rotation) {
    // A goal that isn't sound is ignored, and an earlier one stays.
    if (Pose goal{position, rotation}; goal.IsSound()) _goal = goal;
}

REGISTER_TYPE(RigidBody)
REGISTER_TYPE(FlatBody)

}
