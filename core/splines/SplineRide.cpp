/*
 * Works out the distance anew each frame from a running total, wrapped to the spline's length.
 */
#include "core/splines/SplineRide.h"

#include "engine/time/Time.h"

namespace Kelvex::Utils::Splines {

REGISTER_TYPE(SplineRide)

void SplineRide::OnFrame() {
    if (!Spline || Spline->Length <= 0) return;
    _gone += double(speed) * Time::Step();
    double along = std::fmod(start + _gone, double(Spline->Length));
    // fmod keeps the sign: at length 10 a total of -13 gives -3, which becomes 7.
    float distance = float(along < 0 ? along + Spline->Length : along);
    Vec3 place = Spline->GetPointAtDistance(distance), ahead = Spline->GetDirectionAtDistance(distance);
    Object().SetPosition(place);
    if (ahead != Vec3(0)) Object().LookAt(place + ahead);
}

}
