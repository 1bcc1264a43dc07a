/*
 * Each flight counts from its own start time: one second into a flight of 2 seconds t is 0.5, and
 * from 1 on the component is off until StartAnimation wakes it.
 */
#include "games/boatrace/camera/SplineLerper.h"

#include "engine/time/Time.h"

namespace Kelvex::Games::BoatRace {

void SplineLerper::StartAnimation(BezierSpline& along, float seconds) {
    spline = along, duration = seconds, startTime = Time::Seconds();
    SetOn(true);
}

void SplineLerper::OnFrame() {
    float t = float(Time::Seconds() - startTime) / duration;
    if (t >= 1) SetOn(false);
    else Object().SetPosition(spline->GetPoint(t));
}

REGISTER_TYPE(SplineLerper)

}
