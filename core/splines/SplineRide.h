#pragma once
#include "core/splines/BezierSpline.h"

namespace Kelvex::Utils::Splines {

/// Goes along a spline for ever, and begins again at its start: trains, planes and other decoration. Games steer a
/// `SplineDistanceWalker` instead.
///
///     SplineRide: {Spline: Track, speed: 1.5, start: 2}
class SplineRide : public Component {
public:
    Ref<BezierSpline> Spline;
    /// In metres a second.
    float speed = 1;
    /// How far along it begins, in metres.
    float start = 0;

    void OnFrame() override;
    DESCRIBE(SplineRide, (Component), Spline, speed, start)

private:
    double _gone = 0;
};

}
