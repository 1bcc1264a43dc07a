/*
 * Checks how the spline measures itself, how handles follow their anchors and how a walker moves
 * along it. Each test gets its own machine with an empty scene and adds components to it. Pass
 * steps time by hand in frames of 0.1 seconds, so the distances expected can be reckoned frame by
 * frame.
 */
#include <gtest/gtest.h>

#include "core/splines/SplineDistanceWalker.h"
#include "engine/frame/Machine.h"
#include "engine/object/tests/SetFields.h"
#include "engine/scenes/Scenes.h"

namespace {

using namespace Engine;
using namespace Kelvex::Utils::Splines;
using Mode = BezierControlPointMode;

struct SplineTest : testing::Test {
    SplineTest() {
        // Must come before the machine is made, since its setup names this scene as the first.
        Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<SceneObject>>(); });
        app.emplace(Engine::Setup{.firstScene = "empty", .driven = true});
    }
    template <class T>
    T& Add(const Json& fields = Json::object()) {
        return AddWith<T>(SceneObject::Create("Thing"), fields);
    }
    void Pass(float seconds) {
        // Rounded, not cut, so that a product just under a whole number does not lose a frame.
        for (int frames = int(std::lround(seconds * 10)); frames-- > 0;) app->Frame(0.1);
    }
    std::optional<Machine> app;
};

TEST_F(SplineTest, AStraightCurveIsMeasuredAlongItsWaypoints) {
    auto& line = Add<BezierSpline>();
    // With no fields given there is one straight curve from x = 1 to x = 4, hence 3 metres.
    EXPECT_NEAR(line.Length, 3, 1e-4);
    EXPECT_EQ(line.GetWaypointsForCurve(1).size(), 1u) << "the end stands alone";
    for (auto& waypoint : line.GetWaypointsForCurve(0))
        EXPECT_TRUE(waypoint.WaypointIndex == 0 || waypoint.DistanceFromPreviousPoint >= 0.75f);
    EXPECT_EQ(line.GetPointAtDistance(-5), Vec3(1, 0, 0));
    EXPECT_EQ(line.GetPointAtDistance(8), Vec3(4, 0, 0));
    EXPECT_NEAR(line.GetPointAtDistance(1).x, 2, 1e-4);
    float beforeEnd = line.Waypoints()[std::size_t(line.WaypointCoint()) - 2].DistanceFromStart;
    // Just past the last waypoint but one, the place is already the very end.
    EXPECT_EQ(line.GetPointAtDistance(beforeEnd + 0.01f), Vec3(4, 0, 0));
    EXPECT_EQ(line.GetWaypointIndexForDistance(9), line.WaypointCoint());

    line.Object().SetPosition({0, 5, 0});
    line.Object().SetLocalScale(2);
    EXPECT_EQ(line.GetPointAtDistance(0), Vec3(1, 0, 0)) << "until it is flattened anew";
    EXPECT_EQ(line.GetDirection(0.5f), Vec3(1, 0, 0));
    line.FlattenWaypoints();
    // Scale 2 takes x from 1 to 2, the object's position adds 5 to y, and the length doubles from
    // 3 to 6.
    EXPECT_EQ(line.GetPointAtDistance(0), Vec3(2, 5, 0));
    EXPECT_NEAR(line.Length, 6, 1e-4);
}

TEST_F(SplineTest, HandlesFollowTheirAnchorAndItsMode) {
    auto& spline = Add<BezierSpline>();
    spline.AddCurve();
    spline.SetControlPoint(3, {4, 1, 0});
    EXPECT_EQ(spline.GetControlPoint(2), Vec3(3, 1, 0));
    EXPECT_EQ(spline.GetControlPoint(4), Vec3(5, 1, 0));
    spline.SetControlPoint(4, {4, 3, 0});
    EXPECT_EQ(spline.GetControlPoint(2), Vec3(3, 1, 0)) << "free";
    // Handle 4 stays, 2 above the anchor at (4, 1, 0), and handle 2 swings to the opposite side.
    // Aligned keeps its own length of 1, giving y = 0; Mirrored takes over the length of 2, giving
    // y = -1.
    spline.SetControlPointMode(4, Mode::Aligned);
    EXPECT_EQ(spline.GetControlPoint(2), Vec3(4, 0, 0));
    spline.SetControlPointMode(4, Mode::Mirrored);
    EXPECT_EQ(spline.GetControlPoint(2), Vec3(4, -1, 0));

    spline.SetLoop(true);
    // Two curves have points 0 to 6, and on a loop both ends are one anchor, so moving either must
    // move the other.
    for (int anchor : {0, 6}) {
        spline.SetControlPoint(anchor, {0, 0, float(anchor) + 1});
        EXPECT_EQ(spline.GetControlPoint(0), spline.GetControlPoint(6));
    }
    spline.AddCurve();
    EXPECT_EQ(spline.GetControlPoint(0), spline.GetControlPoint(9));
    // Four removals are asked of three curves, more than can be granted.
    for (int anchor : {3, 0, 1, 0}) spline.RemoveAnchor(anchor);
    EXPECT_EQ(spline.CurveCount(), 1) << "the last curve stays";
}

TEST_F(SplineTest, EveryCurveHasAWaypointHoweverShortItIs) {
    // The middle curves are only 0.1 long, far below the 0.75 at which waypoints are otherwise
    // kept.
    auto& spline = Add<BezierSpline>({{"through", {{0, 0, 0}, {5, 0, 0}, {5.1, 0, 0}, {5.2, 0, 0}, {9, 0, 0}}}});
    for (int curve = 0; curve <= spline.CurveCount(); ++curve) EXPECT_GE(spline.GetCurveLength(curve), 0) << curve;
    // Only waypoints are compared, so either end of the curve from 5.1 to 5.2 may win; the
    // tolerance covers both.
    EXPECT_NEAR(spline.GetDistanceAtPoint({5.15f, 1, 0}, 2), 5.2f, 0.11f);
    // With all points in one place the velocity is zero, and making it length 1 would divide by
    // zero.
    spline.points.assign(4, Vec3(1));
    EXPECT_EQ(spline.GetDirection(0.5f), Vec3(0));
}

TEST_F(SplineTest, AWalkerGoesAtItsPaceChangesLanesAndComesToRest) {
    auto& track = Add<BezierSpline>({{"through", {{0, 0, 0}, {10, 0, 0}, {30, 0, 0}}}});
    auto& lane = Add<BezierSpline>({{"through", {{0, 0, 2}, {30, 0, 2}}}});
    auto& walker = Add<SplineDistanceWalker>({{"BaseDuration", 10}, {"LookForward", true}});
    walker.StartWalking();
    Pass(0.1f);
    EXPECT_EQ(walker.Object().Position(), Vec3(0)) << "it has no spline";
    auto& car = Add<SplineDistanceWalker>({{"BaseDuration", 10}, {"LookForward", true}});
    // Set before the first frame, so that the start finds a length: 30 metres in 10 seconds is 3 a
    // second.
    car.Spline = track;
    car.StartWalking();
    Pass(1);
    EXPECT_NEAR(car.Object().Position().x, 3, 0.05f);
    EXPECT_NEAR(car.Object().Forward().x, 1, 1e-3f);
    car.SetSpeedModifier(0.5f);
    Pass(1);
    // 3 metres from the first second, then 3 * 1.5 = 4.5 more.
    EXPECT_NEAR(car.Object().Position().x, 7.5f, 0.05f);
    car.ResetSpeedModifier();
    car.ChangeSpline(lane, car.Object().Position(), 0);
    // The car lands on the nearest waypoint, not on the nearest point of the line, hence the wide
    // tolerance.
    EXPECT_NEAR(car.Object().Position().x, 7.5f, 0.5f);
    EXPECT_NEAR(car.Object().Position().z, 2, 1e-4f);

    float from = car.CurrentDistanceAlongSpline;
    car.StopWalkingAfterSlowingDown(1);
    Pass(3);
    // The ten slowing frames run at 0.9 down to 0 of the speed, 4.5 in sum: 4.5 * 0.1 * 3 = 1.35.
    // The other two seconds add nothing.
    EXPECT_NEAR(car.CurrentDistanceAlongSpline, from + 1.35f, 0.1f);
    float stands = car.CurrentDistanceAlongSpline;
    car.StartWalking();
    Pass(0.5f);
    EXPECT_EQ(car.CurrentDistanceAlongSpline, stands) << "a slow-down is never taken back";
}

}
