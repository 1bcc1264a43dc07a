/*
 * Joins cubic curves end to end in one list of points: every index divisible by 3 is an anchor,
 * the two between are handles, and neighbouring curves share an anchor. Edits keep the handles in
 * line with one mode per anchor and, in a loop, keep both ends together. Distances come from
 * samples in world space that FlattenWaypoints takes. The editing methods do not renew these, so
 * it has to run after them before distances are asked for.
 */
#include "core/splines/BezierSpline.h"

#include "core/splines/Bezier.h"
#include "engine/maths/Vectors.h"

namespace Kelvex::Utils::Splines {

REGISTER_TYPE(BezierSpline)

void BezierSpline::OnCreated() {
    if (!through.empty()) GoThrough(std::exchange(through, {}));
    // One curve needs four points; with fewer, the subtraction in CurveAt would wrap around.
    if (points.size() < 4) Reset();
    modes.resize(std::size_t(AnchorCount()));
    // Closing the loop can move points, so it comes before the samples are taken.
    EnforceLoop();
    FlattenWaypoints();
}

// Points by parameter

std::pair<std::size_t, float> BezierSpline::CurveAt(float t) const {
    if (t >= 1) return {points.size() - 4, 1};
    // With 3 curves, t = 0.5 gives 1.5: halfway along curve 1, whose points start at index 3.
    float along = std::max(t, 0.0f) * float(CurveCount());
    // Rounding can lift a t just below 1 to the full count, so the index is held at the last
    // curve.
    int curve = std::min(int(along), CurveCount() - 1);
    return {std::size_t(curve) * 3, along - float(curve)};
}

Vec3 BezierSpline::GetPoint(float t) const {
    auto [i, along] = CurveAt(t);
    return Object().PointToWorld(Bezier::GetPoint(points[i], points[i + 1], points[i + 2], points[i + 3], along));
}

Vec3 BezierSpline::GetVelocity(float t) const {
    auto [i, along] = CurveAt(t);
    // A derivative is an offset and not a place. Taking the object's position off again leaves
    // only the effect of its turn and scale.
    return Object().PointToWorld(
               Bezier::GetFirstDerivative(points[i], points[i + 1], points[i + 2], points[i + 3], along)) -
           Object().Position();
}

Vec3 BezierSpline::GetDirection(float t) const { return Normalise(GetVelocity(t)); }

int BezierSpline::GetCurveIndex(float t) const {
    // Unlike in CurveAt, the very end gets an index of its own, one past the last curve. With 2
    // curves, 0.5 gives 1 and 1 gives 2.
    return t >= 1 ? CurveCount() : int(std::max(t, 0.0f) * float(CurveCount()));
}

// Changes

void BezierSpline::SetControlPoint(int index, Vec3 point) {
    int last = ControlPointCount() - 1;
    Vec3 moved = point - GetControlPoint(index);
    auto move = [&](int handle) {
        if (handle >= 0 && handle <= last) points[std::size_t(handle)] += moved;
    };
    // An anchor carries its handles along, so the shape around it is kept. In a loop both ends are
    // one anchor, whose handles are the second point and the last but one.
    if (index % 3 == 0) {
        bool isEnd = loop && (index == 0 || index == last);
        move(isEnd ? 1 : index + 1);
        move(isEnd ? last - 1 : index - 1);
        if (isEnd) points.front() = points.back() = point;
    }
    points[std::size_t(index)] = point;
    EnforceMode(index);
}

void BezierSpline::SetControlPointMode(int index, BezierControlPointMode mode) {
    auto anchor = std::size_t(GetAnchorIdxOfPoint(index));
    modes.at(anchor) = mode;
    if (loop && (anchor == 0 || anchor + 1 == modes.size())) modes.front() = modes.back() = mode;
    EnforceMode(index);
}

/// Lays the handle on the other side of the anchor as its mode wants it.
void BezierSpline::EnforceMode(int index) {
    int anchor = GetAnchorIdxOfPoint(index), last = ControlPointCount() - 1;
    auto mode = modes.at(std::size_t(anchor));
    // At the ends of an open spline there is no handle on the other side to lay.
    if (mode == BezierControlPointMode::Free || (!loop && (anchor == 0 || anchor == CurveCount()))) return;
    // Handles wrap around at the ends of a loop. With 7 points, anchor 0 has the handles 5 and 1,
    // and so has anchor 2 at index 6.
    int middle = 3 * anchor, before = middle - 1 < 0 ? last - 1 : middle - 1, after = middle + 1 > last ? 1 : middle + 1;
    // The handle that was just edited stays and the opposite one gives way. An anchor itself
    // counts with the handle before it.
    bool keepsFirst = index <= middle;
    Vec3 centre = points[std::size_t(middle)], fixed = points[std::size_t(keepsFirst ? before : after)];
    Vec3& enforced = points[std::size_t(keepsFirst ? after : before)];
    Vec3 tangent = centre - fixed;
    // Aligned takes only the direction and keeps the moved handle's own distance; otherwise the
    // handle is mirrored. With the fixed one 2 away and the other 5 away, the other ends up at 5
    // or at 2.
    if (mode == BezierControlPointMode::Aligned) tangent = Normalise(tangent) * glm::distance(centre, enforced);
    enforced = centre + tangent;
}

void BezierSpline::SetLoop(bool value) {
    loop = value;
    if (!loop) return;
    modes.back() = modes.front();
    // Setting the first point to where it already is shifts no handles, but it brings the last
    // point onto it and applies the mode copied just before.
    SetControlPoint(0, points.front());
}

void BezierSpline::EnforceLoop() {
    if (loop) SetLoop(true);
}

void BezierSpline::AddCurve() {
    // Copied, since push_back may move the storage that a reference would point into.
    Vec3 end = points.back();
    for (float x : {1.0f, 2.0f, 3.0f}) points.push_back(end + Vec3(x, 0, 0));
    modes.push_back(modes.back());
    // The old end now has a curve on both sides, so its mode starts to matter. Going from 4 to 7
    // points, it is index 3.
    EnforceMode(ControlPointCount() - 4);
    if (!loop) return;
    points.back() = points.front();
    modes.back() = modes.front();
    EnforceMode(0);
}

void BezierSpline::Reset() {
    points = {{1, 0, 0}, {2, 0, 0}, {3, 0, 0}, {4, 0, 0}};
    modes = {BezierControlPointMode::Free, BezierControlPointMode::Free};
}

void BezierSpline::RemoveAnchor(int anchorIdx) {
    // One curve is the least that a spline can be.
    if (CurveCount() < 2) return;
    int last = ControlPointCount() - 1, middle = 3 * anchorIdx;
    // Three neighbouring points go, which is exactly one curve, and the rest still alternates
    // properly. Of 10 points, anchor 0 takes 0 to 2, anchor 1 takes 2 to 4 and anchor 3 takes 7 to
    // 9.
    int first = anchorIdx == 0 ? 0 : anchorIdx == CurveCount() ? last - 2 : middle - 1;
    RemovePoints({first, first + 1, first + 2});
    RemoveMode(anchorIdx);
    // If an end was removed, the new ends of a loop have to be joined again.
    EnforceLoop();
}

void BezierSpline::RemovePoints(const std::vector<int>& indices) {
    std::vector<Vec3> kept;
    for (int i = 0; i < ControlPointCount(); ++i)
        if (std::find(indices.begin(), indices.end(), i) == indices.end()) kept.push_back(points[std::size_t(i)]);
    points = std::move(kept);
}

void BezierSpline::RemoveMode(int index) { modes.erase(modes.begin() + index); }

void BezierSpline::GoThrough(const std::vector<Vec3>& anchors) {
    auto all = anchors;
    if (all.size() < 2) return Reset();
    // A list that already returns to its start gets no second closing anchor, which would add a
    // curve of no length.
    if (loop && !AreNear(all.front(), all.back())) all.push_back(all.front());
    int last = int(all.size()) - 1;
    auto at = [&](int i) {
        // The last entry repeats the first, so indices wrap at last and not at the size. With 5
        // entries, -1 gives entry 3 and 5 gives entry 1.
        if (loop) return all[std::size_t((i + last) % last)];
        // An open end stands in for its missing neighbour, so its handle points along the line to
        // the only one it has.
        return all[std::size_t(glm::clamp(i, 0, last))];
    };
    points.clear();
    for (int i = 0; i <= last; ++i) {
        // Handles a third of the way to the next anchor, along the line between both neighbours.
        Vec3 along = Normalise(at(i + 1) - at(i - 1));
        // The first anchor gets no handle before it and the last none after it, so 4 anchors make
        // 10 points.
        if (i > 0) points.push_back(all[std::size_t(i)] - along * glm::distance(at(i), at(i - 1)) / 3.0f);
        points.push_back(all[std::size_t(i)]);
        if (i < last) points.push_back(all[std::size_t(i)] + along * glm::distance(at(i), at(i + 1)) / 3.0f);
    }
    modes.assign(all.size(), BezierControlPointMode::Aligned);
}

// Distances

void BezierSpline::FlattenWaypoints() {
    _flattenedPoints.clear();
    _flattenedDistances.clear();
    // The extra slot takes the sample at t = 1, whose curve index is one past the last curve.
    _curveWaypoints.assign(std::size_t(CurveCount()) + 1, {});
    Length = 0;
    for (int j = 0; j <= FLATTEN_ITERATIONS; ++j) {
        float t = float(j) / FLATTEN_ITERATIONS;
        FlattenedWaypoint sample{.Position = GetPoint(t), .CurveIndex = GetCurveIndex(t)};
        auto& ofCurve = _curveWaypoints[std::size_t(sample.CurveIndex)];
        if (j > 0) {
            float away = glm::distance(sample.Position, _flattenedPoints.back().Position);
            // A curve shorter than the resolution keeps its end.
            bool isLastOfCurve = GetCurveIndex(float(j + 1) / FLATTEN_ITERATIONS) != sample.CurveIndex;
            // Samples too close to the last kept one are skipped, and the next distance is
            // measured from that kept one. On a straight line with a resolution of 0.5 and steps
            // of 0.2, the first one kept after the start is at 0.6. The final sample is kept at
            // whatever distance.
            if (away < FlattenResolution && j < FLATTEN_ITERATIONS && !(isLastOfCurve && ofCurve.empty())) continue;
            sample.DistanceFromPreviousPoint = away;
            sample.DistanceFromStart = Length += away;
        }
        sample.Direction = GetDirection(t);
        sample.WaypointIndex = int(_flattenedPoints.size());
        _flattenedPoints.push_back(sample);
        _flattenedDistances.push_back(sample.DistanceFromStart);
        ofCurve.push_back(sample);
    }
}

int BezierSpline::GetWaypointIndexForDistance(float distance) const {
    // Finds the first sample at or beyond the distance. With samples at 0, 2 and 4, a distance of
    // 3 gives 2 and one of 9 gives 3, the count. The search needs rising distances, which holds
    // because each sample adds a length that is not negative.
    return int(std::lower_bound(_flattenedDistances.begin(), _flattenedDistances.end(), distance) -
               _flattenedDistances.begin());
}

FlattenedWaypoint BezierSpline::At(float distance) const {
    int index = GetWaypointIndexForDistance(distance);
    if (index == 0) return _flattenedPoints.front();
    if (index >= WaypointCoint() - 1) return _flattenedPoints.back();
    auto& next = _flattenedPoints[std::size_t(index)];
    auto at = _flattenedPoints[std::size_t(index) - 1];
    // Between samples at 2 and 4, a distance of 3 gives (3 - 2) / 2 = 0.5.
    float part = glm::clamp((distance - at.DistanceFromStart) / next.DistanceFromPreviousPoint, 0.0f, 1.0f);
    // Only position and direction are blended; the other fields stay those of the sample before.
    at.Position = glm::mix(at.Position, next.Position, part);
    at.Direction = glm::mix(at.Direction, next.Direction, part);
    return at;
}

const std::vector<FlattenedWaypoint>& BezierSpline::GetWaypointsForCurve(int curveIndex) const {
    return _curveWaypoints.at(std::size_t(curveIndex));
}

float BezierSpline::GetCurveLength(int curveIndex) const {
    auto& curve = GetWaypointsForCurve(curveIndex);
    return curve.back().DistanceFromStart - curve.front().DistanceFromStart;
}

float BezierSpline::GetDistanceAtPoint(Vec3 point, int curveIndex) const {
    auto& curve = GetWaypointsForCurve(curveIndex);
    // The nearest sample decides, so the answer is as coarse as the sampling. The point has to be
    // in world space, as the samples are.
    return std::min_element(curve.begin(), curve.end(), [&](auto& a, auto& b) {
               return glm::distance(a.Position, point) < glm::distance(b.Position, point);
           })->DistanceFromStart;
}

}
