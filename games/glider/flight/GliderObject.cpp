/*
 * Steers the glider in fixed steps. Callers set torque, destination, target height and fall speed;
 * OnFixedStep turns them into spin and velocity, and the triggers collect walls to avoid and
 * report landing on and leaving a pad. OnCreated must have run before the first step, which uses
 * the body and `_physics` unchecked.
 */
#include "games/glider/flight/GliderObject.h"

#include <algorithm>

#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "games/glider/city/CityController.h"

namespace Kelvex::Games::Glider {

REGISTER_TYPE(GliderObject)

namespace {

/// Rings, landing places and gliders are no walls.
bool IsWall(const Collider& collider) {
    auto& object = collider.Object();
    return !collider.IsTrigger() && !object.Name().starts_with("Ring Track ") && object.Name().find("Target") == std::string::npos &&
           object.Tag().find("Player") == std::string::npos;
}

}

void GliderObject::OnCreated() {
    _rigidbody = Object().Find<RigidBody>();
    _physics.emplace(Object());
}

void GliderObject::OnFixedStep() {
    Vec3 place = Object().Position();
    // Above the target height this is positive and the glider sinks, below it negative and it
    // rises, more slowly the nearer it gets.
    if (_targetHeight) _fallSpeed = (place.y - *_targetHeight) * HEIGHT_SENSITIVITY;
    float turning = _torque + _physics->CalculateCollisionTorque(_inCollider) + _physics->CalculateAutopilotTorque(_dest);
    _rigidbody->torque = {0, turning, 0};
    _rigidbody->SetSpin(_rigidbody->Spin() * _spinDrag);
    // Measured on the ground plan; the height doesn't matter.
    if (_dest && glm::length(Vec2(_dest->x - place.x, _dest->z - place.z)) < REACHED) {
        // Before the event, because a listener may set the next destination, as StandStill does.
        _dest.reset();
        DestinationReached();
    }
    Vec3 speed = Object().DirectionToLocal(_rigidbody->Velocity());
    // The drag slows it sideways and forwards, while the vertical speed is replaced, whatever
    // other forces did to it.
    _rigidbody->SetVelocity(Object().DirectionToWorld({speed.x * Drag.x, -_fallSpeed, speed.z * Drag.z}));
    if (_leaning) _leaning->SetLocalEuler({0, 0, -2 * BASE_TORQUE * _torque / MaximumTorque});
}

void GliderObject::TurnToRight() {
    // A turn to the other side is first taken back to 0 and then built up at the same rate.
    if (_torque < 0) LevelOff();
    else _torque = std::min(_torque + SteeringTorquePerSecond * Time::Step(), MaximumTorque);
}

void GliderObject::TurnToLeft() {
    if (_torque > 0) LevelOff();
    else _torque = std::max(_torque - SteeringTorquePerSecond * Time::Step(), -MaximumTorque);
}

void GliderObject::LevelOff() {
    // Small rests are set to exactly 0.
    _torque = std::abs(_torque) > MIN_TORQUE ? MoveTowards(_torque, 0.0f, SteeringTorquePerSecond * Time::Step()) : 0;
}

void GliderObject::OnTriggerBegin(Contact& contact) {
    if (contact.other && IsWall(*contact.other) && std::find(_inCollider.begin(), _inCollider.end(), contact.other) == _inCollider.end())
        _inCollider.push_back(contact.other);
}

void GliderObject::OnTriggerEnd(Contact& contact) {
    // Drops colliders that no longer exist as well.
    std::erase_if(_inCollider, [&](auto& known) { return !known || known == contact.other; });
}

void GliderObject::OnTriggerStay(Contact& contact) {
    auto roof = contact.other ? contact.other->Object().Find<BuildingMultiTargetRoofObject>() : nullptr;
    if (!roof) return;
    Vec3 way = Object().Position() - roof->Object().Position();
    float distance = glm::length(Vec2(way.x, way.z));
    // Repeats for as long as the glider is over the pad, so listeners must cope with many hits.
    // Leaving is reported once, and just while the trigger is still touched: it has to reach
    // farther than `_landingRadius`.
    if (way.y < 20 && distance < _landingRadius) {
        _landed = true;
        TargetHit(roof->TargetBuildingTile);
    } else if (_landed && distance > _landingRadius) {
        _landed = false;
        LaunchedOffLandingPad();
    }
}

}
