/*
 * Turns a filled part into a height between two ends and animates the visual there, in place of
 * any move still running.
 */
#include "games/snowtreasure/treasure/TreasureHeight.h"

namespace Kelvex::Games::SnowTreasure {

void TreasureHeight::SetFilled(float part, float duration) {
    _rising.Stop();
    Vec3 place = useLocalPos ? visualTf->LocalPosition() : visualTf->Position();
    place.y = std::lerp(depletedHeight, filledHeight, part);
    _rising = useLocalPos ? Animate::LocalPosition(*visualTf, place, duration) : Animate::Position(*visualTf, place, duration);
}

REGISTER_TYPE(TreasureHeight)

}
