/*
 * Pushes the body at random intervals: each push sets the time of the next, and draws size and
 * sign separately for x and z.
 */
#include "games/zezuradev/life/RandomRoller.h"

namespace Kelvex::Games::Zezuradev {

void RandomRoller::OnFrame() {
    if (Time::Seconds() > _nextPush) Push();
}

void RandomRoller::Push() {
    using GamesFramework::Utils::RandomExtension::Sign;
    _nextPush = Time::Seconds() + Random::Float(_pushPeriodMin, _pushPeriodMax);
    float x = Random::Float(_minimumForce, _maximumForce) * Sign(), z = Random::Float(_minimumForce, _maximumForce) * Sign();
    _rigidbody->Push({x, 0, z});
}

REGISTER_TYPE(RandomRoller)

}
