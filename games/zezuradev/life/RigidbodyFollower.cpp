/*
 * Each fixed step compares the body's position with the last one, to set the walking animation and
 * to turn the object by a limited angle towards its way.
 */
#include "games/zezuradev/life/RigidbodyFollower.h"

namespace Kelvex::Games::Zezuradev {

const int RigidbodyFollower::ANIMATION_PROPERTY_WALKING = Animator::Id("Walking");

bool RigidbodyFollower::IsMoving() const {
    return glm::distance(_rigidbody->Object().Position(), _lastPosition) > MOVEMENT_THRESHOLD;
}

void RigidbodyFollower::OnFixedStep() {
    // Asked first, since the exchange below overwrites the position it compares with.
    bool isMoving = IsMoving();
    if (_animator) _animator->SetBool(ANIMATION_PROPERTY_WALKING, isMoving);
    Vec3 position = _rigidbody->Object().Position(), way = position - std::exchange(_lastPosition, position);
    if (!isMoving || (way.x == 0 && way.z == 0)) return;
    float most = TURNING_SPEED * Time::Step(), angle = AngleBetween(Object().Euler().y, glm::degrees(std::atan2(way.x, way.z)));
    Object().TurnInWorld({0, std::clamp(angle, -most, most), 0});
}

REGISTER_TYPE(RigidbodyFollower)

}
