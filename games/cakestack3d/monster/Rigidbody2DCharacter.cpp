/*
 * Moves a flat physics body by small steps or pushes, and keeps the list of floors it touches,
 * which contact begins and ends feed. Walk and Jump do nothing while that list holds no living
 * floor. Landed is raised by the first floor after none, LeftGround when a contact's end leaves
 * the list empty.
 */
#include "games/cakestack3d/monster/Rigidbody2DCharacter.h"

#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::CakeStack3D {

void Rigidbody2DCharacter::OnCreated() {
    _rigidbody = Object().Find<FlatBody>();
    _characterCollider = Object().Find<Collider>();
}

bool Rigidbody2DCharacter::IsStill() const {
    Vec3 velocity = _rigidbody->Velocity();
    // Compares squared speed, so the limit is a speed of 0.00001.
    return glm::dot(velocity, velocity) < 1e-10f;
}

void Rigidbody2DCharacter::Walk(Vec2 velocity) {
    if (IsGrounded() && IsStill()) _rigidbody->GoTo(Object().Position() + Vec3(velocity * Time::Step(), 0));
}

void Rigidbody2DCharacter::Jump(Vec2 force) {
    if (IsGrounded()) _rigidbody->Push(Vec3(force, 0));
}

void Rigidbody2DCharacter::MakeKinematic() {
    _rigidbody->kind = BodyKind::Moved;
    _rigidbody->gravity = GRAVITY_OFF;
    _rigidbody->SetVelocity(Vec3(0));
    _rigidbody->SetSpin(Vec3(0));
}

void Rigidbody2DCharacter::MakeDynamic() {
    _rigidbody->kind = BodyKind::Free;
    _rigidbody->gravity = GRAVITY_ON;
}

Ref<Collider> Rigidbody2DCharacter::GroundCollider() const {
    // Newest first; a floor that was destroyed leaves an empty Ref and is passed over.
    for (auto floor = _floors.rbegin(); floor != _floors.rend(); ++floor)
        if (*floor) return *floor;
    return nullptr;
}

bool Rigidbody2DCharacter::IsFloor(const Contact& contact) const {
    return std::any_of(contact.points.begin(), contact.points.end(), [this](auto& point) {
        return std::abs(SignedAngle({0, 1, 0}, point.normal, {0, 0, 1})) < MaximumFloorAngle;
    });
}

void Rigidbody2DCharacter::OnContactBegin(Contact& contact) {
    if (IsFloor(contact)) {
        _floors.push_back(contact.other);
        // A second floor touched while standing neither stops the body nor raises Landed again.
        if (!std::exchange(_wasGrounded, true)) {
            _rigidbody->SetVelocity(Vec3(0));
            _rigidbody->SetSpin(Vec3(0));
            Landed();
        }
    }
    HitSomething(contact);
}

void Rigidbody2DCharacter::OnContactEnd(Contact& contact) {
    // Destroyed floors go too, or they would keep the list from emptying.
    std::erase_if(_floors, [&](auto& floor) { return !floor || floor == contact.other; });
    if (_floors.empty() && std::exchange(_wasGrounded, false)) LeftGround();
}

REGISTER_TYPE(Rigidbody2DCharacter)

}
