/*
 * Tries parts of the course one by one in small worlds built by hand, without the game around
 * them. Frames moves the driven clock and runs components, while Step from the physics fixture
 * lets bodies fall and triggers notice them; a test that needs both calls both. SetFields fills in
 * private fields by name and finds objects by theirs, so what a field refers to must be created
 * first.
 */
#include "engine/animation/Animate.h"
#include "engine/object/tests/SetFields.h"
#include "engine/physics/tests/PhysicsFixture.h"
#include "framework/game/LobbyObject.h"
#include "games/boatrace/LobbyDestroyer.h"
#include "games/boatrace/camera/CameraRigs.h"
#include "games/boatrace/camera/SplineLerper.h"
#include "games/boatrace/course/SectionManager.h"
#include "games/boatrace/course/SplineMassPlacer.h"
#include "games/boatrace/effects/Effects.h"

using namespace Engine;
using namespace Kelvex::Games::BoatRace;

namespace {

struct BoatCourseTest : PhysicsTest {
    // The clock then moves only as Frames tells it to, which makes the positions below exact.
    BoatCourseTest() { Time::Drive(true); }
    static void Frames(int count, float seconds = 0.1f) {
        for (int i = 0; i < count; ++i) {
            Time::BeginFrame(seconds);
            // Starts come before frames, as in a running game, and destruction last, so that what
            // a frame destroys is gone when Frames returns.
            World::Now().RunStarts();
            World::Now().RunFrames();
            World::Now().RunDestruction();
        }
    }
    static BezierSpline& MakeWay(const char* name, Vec3 from, Vec3 to) {
        auto& spline = Create(name, Vec3(0)).Add<BezierSpline>();
        // With the inner points at the thirds a cubic curve runs evenly: half of t is half of the
        // way.
        spline.points = {from, glm::mix(from, to, 1 / 3.0f), glm::mix(from, to, 2 / 3.0f), to};
        spline.FlattenWaypoints();
        return spline;
    }
    static void ExpectNear(Vec3 is, Vec3 should) { EXPECT_LT(glm::distance(is, should), 1e-3f) << is.x << " " << is.y << " " << is.z; }
};

TEST_F(BoatCourseTest, ThingsAreLaidFromTheStartOfASplineToItsEnd) {
    auto& way = MakeWay("Way", {1, 0, 0}, {1, 0, 12});
    Create("Gem", Vec3(0));
    auto& placer = way.Object().Add<SplineMassPlacer>();
    SetFields(placer, {{"toPlace", "Gem"}, {"quantity", 4}});
    placer.Place();
    // Four things on 12 metres lie at t = 0, 1/3, 2/3 and 1, so 4 metres apart with one on each
    // end.
    for (int i = 0; i < 4; ++i) ExpectNear(way.Object().Child(i).Position(), {1, 0, i * 4});

    // Off the spline, but the same each time, and chance elsewhere goes its own way.
    SetFields(placer, {{"randomness", {1, 0, 0}}});
    // Seeded twice alike: if Place drew from the common chance, the number after it would differ
    // from the one noted here.
    Random::Seed(5);
    float next = Random::Float();
    Random::Seed(5);
    placer.Place(), placer.Place();
    EXPECT_EQ(Random::Float(), next);
    // The first four children are from the even row. 4 to 7 and 8 to 11 are the two scattered
    // rows, which must match one by one.
    auto x = [&](int i) { return way.Object().Child(i).Position().x; };
    EXPECT_NE(x(4), x(5));
    for (int i = 4; i < 8; ++i) {
        EXPECT_EQ(x(i), x(i + 4));
        EXPECT_NEAR(x(i), 1, 1);
    }
    SetFields(placer, {{"quantity", 1}, {"randomness", {0, 0, 0}}});
    placer.Place();
    ExpectNear(way.Object().Child(12).Position(), {1, 0, 0});
}

TEST_F(BoatCourseTest, AFlightMayBeginAnewOnAnotherWay) {
    auto& one = MakeWay("One", {0, 0, 0}, {0, 0, 10});
    auto& other = MakeWay("Other", {5, 0, 0}, {5, 10, 0});
    auto& flight = Create("Eye", {7, 7, 7}).Add<SplineLerper>();
    // Nothing has started a flight, so it must stay off and leave its object alone.
    Frames(2);
    ExpectNear(flight.Object().Position(), {7, 7, 7});
    flight.StartAnimation(one, 1);
    // Half a second of one second is the middle of the way, z = 5.
    Frames(5);
    ExpectNear(flight.Object().Position(), {0, 0, 5});
    flight.StartAnimation(other, 2);
    // Half a second of two is a quarter, y = 2.5. If the old start time were kept, it would be
    // further on.
    Frames(5);
    ExpectNear(flight.Object().Position(), {5, 2.5f, 0});
    Frames(20);
    EXPECT_FALSE(flight.IsOn());
    // The last place is set by the last frame before the end, about 1.9 of 2 seconds and so y =
    // 9.5.
    EXPECT_GT(flight.Object().Position().y, 9);
}

TEST_F(BoatCourseTest, TheCameraKeepsLevelWithTheBoatAndChangesOver) {
    MakeWay("Way", {0, 0, 0}, {0, 0, 100});
    MakeWay("Turn off", {0, 0, 50}, {100, 0, 50});
    auto& boat = Create("Boat", {3, 0, 50});
    boat.SetTag("Player");
    auto& dolly = Create("Dolly", Vec3(0)).Add<SplineFollower>();
    SetFields(dolly, {{"spline", "Way"}, {"target", "Boat"}});
    // Not even a very slow frame takes it past the boat.
    Frames(2, 1 / 3.0f);
    EXPECT_LT(dolly.Object().Position().z, 50);
    Frames(60);
    ExpectNear(dolly.Object().Position(), {0, 0, 50});

    auto& gate = AddBox("Gate", {3, 0, 60}, {9, 9, 1});
    gate.SetTrigger(true);
    SetFields(gate.Object().Add<DollyPathSwopper>(), {{"spline", "Turn off"}, {"splineFollower", "Dolly"}});
    // Without a camera it has nothing to do.
    gate.Object().Add<CameraPriorityTrigger>();
    boat.Add<BoxCollider>().SetSize(Vec3(1));
    // Without gravity the boat stays at the height of the gate while physics runs.
    boat.Add<RigidBody>().gravity = 0;
    // One step outside the gate first, so that the move into it counts as entering.
    Step();
    boat.SetPosition({3, 0, 60});
    Step(2);
    Frames(60);
    // The boat is now at x = 3 and z = 60. On the spline that runs along x this is level with x =
    // 3, however far aside the boat lies.
    ExpectNear(dolly.Object().Position(), {3, 0, 50});
    ExpectNear(dolly.Object().Forward(), {1, 0, 0});
}

TEST_F(BoatCourseTest, OneStuckCarIsPushedOnce) {
    for (const char* name : {"Kerb", "Wall"}) {
        auto& box = AddBox(name, {name[0] == 'K' ? 0 : 20, 0, 0}, Vec3(2));
        // Multiplied by the fixed step again when it is applied, so the push is 5 whatever the
        // step is.
        SetFields(box.Object().Add<IntersectionCollisionFix>(), {{"force", {0, 0, 5 / Time::FixedStep()}}});
    }
    auto drop = [&](const char* name, float x) -> RigidBody& {
        auto& thing = AddBox(name, {x, 1.6f, 0}, Vec3(1));
        auto& body = thing.Object().Add<RigidBody>();
        Step(40);
        return body;
    };
    // A duck isn't pushed and doesn't use up the push either, or the car after it would stay where
    // it is.
    EXPECT_LT(drop("Duck", 0).Velocity().z, 0.1f);
    EXPECT_GT(drop("Car", 0.2f).Object().Position().z, 1);
    // Another box, but the same push for all of them, and the first car has had it.
    EXPECT_LT(drop("Car", 20).Object().Position().z, 0.1f);
}

TEST_F(BoatCourseTest, ASceneCanBeginWithoutALobby) {
    auto& lobby = Create("Lobby", Vec3(0));
    lobby.Add<Kelvex::GamesFramework::Tracking::LobbyTracker>();
    SetFields(lobby.Add<Kelvex::GamesFramework::Manager::LobbyObject>(), {{"_lobbyTracker", "Lobby"}});
    Create("Start", Vec3(0)).Add<LobbyDestroyer>();
    Frames(1);
    EXPECT_FALSE(World::Now().Find("Lobby"));
    // With the lobby gone already there is nothing to destroy, and the frame must pass all the
    // same.
    Create("Once more", Vec3(0)).Add<LobbyDestroyer>();
    Frames(1);
}

TEST_F(BoatCourseTest, EverySectionLeadsToAnotherAndTheLastOneToTheFinish) {
    Create("Open", Vec3(0)).SetActive(false);
    auto& ended = Create("Ended", Vec3(0));
    ended.SetActive(false);
    ended.Add<SectionEnd>();
    auto& course = SceneObject::Create("Course");
    // Inactive while it has no sections yet: laying out the first one would ask an empty list for
    // it and throw.
    course.SetActive(false);
    auto& sections = course.Add<SectionManager>();
    // Each inner list holds the templates of one section, in the order of the course.
    auto fault = [&](const Json& ways) {
        Json list = Json::array();
        for (auto& way : ways) list.push_back({{"PossibleSections", way}});
        SetFields(sections, {{"sections", list}});
        return sections.FindFault();
    };
    EXPECT_EQ(fault({{"Ended"}, {"Ended", "Ended"}, {"Open"}}), "");
    EXPECT_NE(fault({{"Ended"}, {"Ended"}}).find("no section follows"), std::string::npos);
    // One way without an end is enough for a fault, even beside a good one, since chance may pick
    // it.
    EXPECT_NE(fault({{"Ended", "Open"}, {"Open"}}).find("needs a SectionEnd"), std::string::npos);
    EXPECT_NE(fault({Json::array(), {"Open"}}), "");
    EXPECT_NE(fault(Json::array()), "");
}

}
