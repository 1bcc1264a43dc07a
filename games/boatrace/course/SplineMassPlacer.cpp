/*
 * Places copies by a chance of its own, drawn from the seed anew at each Place.
 */
#include "games/boatrace/course/SplineMassPlacer.h"

#include "engine/maths/Rotation.h"
#include "engine/random/Random.h"

namespace Kelvex::Games::BoatRace {

void SplineMassPlacer::OnCreated() {
    if (SpawnOnAwake) Place();
}

void SplineMassPlacer::Place() {
    auto spline = Object().Find<BezierSpline>();
    SeededRandom chance(seed);
    // From -range to +range: 0 gives -1, 10000 gives 0 and 20000 gives 1 times the range.
    auto within = [&](float range) { return range * (float(chance.Below(20001)) / 10000 - 1); };
    for (int i = 0; i < quantity; ++i) {
        // Drawn even where a range is 0, so that changing one range leaves the other two offsets
        // as they were.
        float up = within(randomness.y), ahead = within(randomness.z), left = within(randomness.x);
        // One alone lies at the start.
        float t = quantity > 1 ? float(i) / float(quantity - 1) : 0;
        Copy(*toPlace, spline->GetPoint(t) + Vec3(-left, up, ahead), LookRotation(spline->GetDirection(t)), &Object());
    }
}

REGISTER_TYPE(SplineMassPlacer)

}
