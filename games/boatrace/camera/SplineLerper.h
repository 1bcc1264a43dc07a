#pragma once
#include "core/splines/BezierSpline.h"

namespace Kelvex::Games::BoatRace {
using namespace Engine;

/// Flies its object along a spline, and leaves it at the end.
class SplineLerper : public Component {
public:
    /// Also while it flies along another one.
    void StartAnimation(BezierSpline& spline, float duration);
    void OnCreated() override { SetOn(false); }
    void OnFrame() override;

private:
    Ref<BezierSpline> spline;
    float duration = 0;
    double startTime = 0;
    DESCRIBE(SplineLerper, (Component))
};

}
