#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Utils::Splines {
using namespace Engine;

/// What the two handles beside an anchor have to do with each other.
enum class BezierControlPointMode {
    Free,
    Aligned,  // in one line
    Mirrored  // and equally long
};
DESCRIBE_ENUM(BezierControlPointMode, Free, Aligned, Mirrored)

/// A place on a spline, in the world.
struct FlattenedWaypoint {
    Vec3 Position{0}, Direction{0};
    float DistanceFromStart = 0, DistanceFromPreviousPoint = 0;
    int WaypointIndex = 0, CurveIndex = 0;
};

/// A smooth way for tracks, roads and flights: a chain of curves from anchor to anchor, each anchor with a handle on
/// either side. In a scene the anchors alone are enough:
///
///     - name: Track
///       BezierSpline: {through: [[0, 0, 0], [4, 0, 3], [9, 0, 0]]}
///
///     auto [place, curve] = track->GetPointAndCurveIndexAtDistance(12);
///
/// It is sampled once, when it is created. Whoever changes its points calls `FlattenWaypoints` afterwards; until then
/// distances go by the old way. A parameter t from 0 to 1 goes over the whole spline, with an equal share for each
/// curve.
class BezierSpline : public Component {
public:
    /// So that distances are known to all who are created along with it.
    static constexpr int order = -100;
    static constexpr int FLATTEN_ITERATIONS = 10000;

    /// Anchor, handle, handle, anchor, … in the object's own space.
    std::vector<Vec3> points;
    /// One for each anchor.
    std::vector<BezierControlPointMode> modes;
    /// The last anchor is the first one.
    bool loop = false;
    /// The least distance between the waypoints that are kept, in metres.
    float FlattenResolution = 0.75f;
    float Length = 0;
    /// In place of `points`: anchors that it goes through as smoothly as it can.
    std::vector<Vec3> through;

    int ControlPointCount() const { return int(points.size()); }
    int CurveCount() const { return std::max(0, (ControlPointCount() - 1) / 3); }
    int AnchorCount() const { return CurveCount() + 1; }
    int WaypointCoint() const { return int(_flattenedPoints.size()); }
    static int GetAnchorIdxOfPoint(int index) { return (index + 1) / 3; }

    Vec3 GetPoint(float t) const;
    Vec3 GetVelocity(float t) const;
    /// Of length 1, or zero where the spline stands still.
    Vec3 GetDirection(float t) const;
    /// One past the last curve at the very end.
    int GetCurveIndex(float t) const;

    Vec3 GetControlPoint(int index) const { return points.at(std::size_t(index)); }
    /// Moving an anchor takes its handles along.
    void SetControlPoint(int index, Vec3 point);
    BezierControlPointMode GetControlPointMode(int index) const {
        return modes.at(std::size_t(GetAnchorIdxOfPoint(index)));
    }
    void SetControlPointMode(int index, BezierControlPointMode mode);
    bool Loop() const { return loop; }
    void SetLoop(bool value);
    void EnforceLoop();

    /// Goes on for another three metres.
    void AddCurve();
    /// One straight curve.
    void Reset();
    void RemovePoint(int pointIdx) { RemoveAnchor(GetAnchorIdxOfPoint(pointIdx)); }
    void RemoveAnchor(int anchorIdx);
    void RemovePoints(const std::vector<int>& indices);
    void RemoveMode(int index);
    /// Lays it smoothly through these anchors.
    void GoThrough(const std::vector<Vec3>& anchors);

    void FlattenWaypoints();
    /// The first waypoint that is not before that distance; their number when there is none.
    int GetWaypointIndexForDistance(float distance) const;
    Vec3 GetPointAtDistance(float distance) const { return At(distance).Position; }
    Vec3 GetDirectionAtDistance(float distance) const { return At(distance).Direction; }
    std::pair<Vec3, int> GetPointAndCurveIndexAtDistance(float distance) const {
        auto at = At(distance);
        return {at.Position, at.CurveIndex};
    }
    const std::vector<FlattenedWaypoint>& GetWaypointsForCurve(int curveIndex) const;
    float GetCurveLength(int curveIndex) const;
    /// How far along the curve's waypoint is that lies nearest to the point.
    float GetDistanceAtPoint(Vec3 point, int curveIndex) const;
    const std::vector<FlattenedWaypoint>& Waypoints() const { return _flattenedPoints; }

protected:
    void OnCreated() override;

private:
    /// The first control point of the curve at t, and how far along that curve it is.
    std::pair<std::size_t, float> CurveAt(float t) const;
    FlattenedWaypoint At(float distance) const;
    void EnforceMode(int index);

    std::vector<FlattenedWaypoint> _flattenedPoints;
    std::vector<std::vector<FlattenedWaypoint>> _curveWaypoints;
    std::vector<float> _flattenedDistances;
    DESCRIBE(BezierSpline, (Component), points, modes, loop, FlattenResolution, through, AddCurve, Reset,
             FlattenWaypoints)
};

}

// The same classes without their namespace, for scenes and code that know them so.
using Kelvex::Utils::Splines::BezierControlPointMode;
using Kelvex::Utils::Splines::BezierSpline;
using Kelvex::Utils::Splines::FlattenedWaypoint;
