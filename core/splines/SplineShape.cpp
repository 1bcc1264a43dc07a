/*
 * Hands the spline's waypoints, turned into the object's own space, to the band and path parts.
 */
#include "core/splines/SplineShape.h"

namespace Kelvex::Utils::Splines {

REGISTER_TYPE(SplineShape)

void SplineShape::OnEnabled() {
    Shape::OnEnabled();
    DrawnMesh();
}

std::vector<FigureJoint> SplineShape::Prepare(std::vector<ShapePart>& all) const {
    auto spline = Spline ? Spline : Object().Find<BezierSpline>();
    if (!spline) return {};
    std::vector<Vec3> line;
    for (auto& waypoint : spline->Waypoints()) line.push_back(Object().PointToLocal(waypoint.Position));
    // On a loop the last waypoint lies on the first, and closed already joins the ends.
    if (spline->loop && !line.empty()) line.pop_back();
    for (auto& part : all)
        if (part.kind == ShapeKind::Band || part.kind == ShapeKind::Path)
            part.points.list = line, part.closed = spline->loop;
    return {};
}

}
