/*
 * Moves its object each frame towards the negated top position: a top at y 4 gives y -4.
 */
#include "games/zirizizuri/tower/MatchTowerPlayField.h"

namespace Kelvex::Games::ZirizIzuri {

void MatchTowerPlayField::OnFrame() {
    if (!Tower || Time::Step() <= 0) return;
    Object().SetPosition(Follow(Object().Position(), -Tower->TowerTopLocalPosition(), _velocity, SmoothTime, Time::Step()));
}

REGISTER_TYPE(MatchTowerPlayField)

}
