#pragma once
#include "core/splines/BezierSpline.h"
#include "engine/drawing/Renderer.h"

namespace Kelvex::Utils::Splines {

/// A road, a rail or whatever else runs along a spline: its bands and paths take their points from there.
///
///     BezierSpline: {through: [[0, 0, 0], [9, 0, 2], [14, 0, 9]]}
///     SplineShape:
///       parts:
///         - {kind: band, width: 4, height: .02, colour: 8C86AC}
///         - {kind: band, width: .25, height: .12, aside: 2.1, colour: F1E4D6}
///
/// After the spline was flattened anew, call `Rebuild`.
class SplineShape : public Shape {
public:
    /// The one on its own object unless set.
    Ref<BezierSpline> Spline;
    DESCRIBE(SplineShape, (Shape), Spline)

protected:
    /// The spline knows its way in the world, so it is laid out before anything moves.
    void OnEnabled() override;
    std::vector<FigureJoint> Prepare(std::vector<ShapePart>& all) const override;
};

}
