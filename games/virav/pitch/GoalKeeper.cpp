/*
 * Places the keeper by a sine of real time, so extra calls do no harm.
 */
#include "games/virav/pitch/GoalKeeper.h"

namespace Kelvex::Games::Virav {

void GoalKeeper::Strafe() {
    float aside = _strafingRange * float(std::sin(Time::RealSeconds() * _strafingSpeed));
    Object().SetPosition(_startPosition + Vec3(aside, 0, 0));
}

REGISTER_TYPE(GoalKeeper)

}
