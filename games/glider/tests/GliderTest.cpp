/*
 * Plays the glider game through its interface as a child would, and checks the cities, the flights
 * and what is sent at the end. The fixture enters the game with a fixed seed and waits until it
 * can fly; then each flight is paid for and either steered by key or finger, or shortened by
 * setting the glider down at the rings and above the goal. Steered flights may fail, so the tests
 * allow more of them than are needed. Carried ones serve where the exact number of rings or
 * flights matters.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <ctime>

#include "avatars/look/AvatarVisualiser.h"
#include "engine/maths/Vectors.h"
#include "engine/object/World.h"
#include "engine/physics/Body.h"
#include "engine/random/Random.h"
#include "games/glider/GliderGame.h"
#include "games/glider/GliderScoreboard.h"
#include "games/glider/city/CityController.h"
#include "games/glider/flight/GliderController.h"
#include "games/glider/rings/RingController.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::Glider;

namespace {

TEST(GliderCityTest, InAThousandCitiesEveryTargetCanBeReached) {
    // The seed makes a failure repeatable with the same thousand cities.
    Random::Seed(3);
    CityPlanner planner;
    Pathfinder paths(planner);
    for (int i = 0; i < 1000; ++i) {
        planner.CreateCity();
        auto& city = *planner.TheCity();
        ASSERT_EQ(city.AllRoads.size(), 54u);
        ASSERT_EQ(city.AllBuildings.size(), 36u);
        ASSERT_EQ(std::count_if(city.AllRoads.begin(), city.AllRoads.end(), [](auto& r) { return r->Type == RoadType::Intersection; }), 12);
        ASSERT_EQ(city.TargetBuildings.size(), 8u);
        for (int k = 1; k < 8; ++k) {
            auto &from = *city.TargetBuildings.at(k - 1), &to = *city.TargetBuildings.at(k);
            // Roofs go down in steps of 20: the first is 160 high and the seventh 160 - 20 * 6 =
            // 40.
            EXPECT_EQ(from.Height(), 160 - 20 * (k - 1));
            auto route = paths.GenerateRoute(from, to);
            ASSERT_EQ(route.back().first, &to);
            // Four squares give two points for rings, the fewest with which RingController hangs
            // up any.
            ASSERT_GE(route.size(), 4u);
            EXPECT_EQ(route[1].second, float(from.Height()));
            EXPECT_EQ(route.back().second, float(to.Height()));
        }
    }
}

TEST(GliderScoreboardTest, TimesReadAsTenths) {
    EXPECT_EQ(GliderScoreboard::DurationText(834), "83.4s");
    // Below a second there is no 0 before the point.
    EXPECT_EQ(GliderScoreboard::DurationText(5), ".5s");
}

/// Flies over a city, paying for each flight as right answers do.
class GliderFlightTest : public testing::Test {
protected:
    explicit GliderFlightTest(Child::Start start = {}) : child(std::move(start)) {
        child.ComeHome();
        child.Press("Games");
        child.Wait(1);
        // The same city, however many games there are to choose from
        Random::Seed(1);
        child.Press("Glider");
        child.WaitToSee("Ready!");
        child.Press("Ready!");
        WaitForGlider();
    }
    // Apart from the constructor, because ASSERT_TRUE returns from its function and so needs one
    // that returns void. It also serves after a new sign-in.
    void WaitForGlider() {
        auto isReady = [] {
            auto flight = World::Now().Find<GliderController>();
            return flight && flight->IsReady();
        };
        for (int i = 0; i < 30 && !isReady(); ++i) child.Wait(1);
        ASSERT_TRUE(isReady());
    }
    static GliderController& Flight() { return *World::Now().Find<GliderController>(); }
    static GliderGame& Game() { return *World::Now().Find<GliderGame>(); }
    static GlidersController& Gliders() { return *World::Now().Find<GlidersController>(); }
    // Stands for one right answer that is worth that many turns. Both calls belong to it: the
    // answer itself and the end of the pause that follows it.
    void Pay(int turns) {
        Kelvex::Games::Common::Answer answer;
        answer.Value = turns;
        Game().QuestionAnsweredCorrectly(answer);
        Game().CorrectAnswerLockoutEnded(answer);
        child.Wait(0.5);
        // How to steer is told before the first flight.
        if (child.Sees("Okay")) child.Press("Okay");
    }
    /// Through the rings and to the goal, as one who looks ahead.
    void Steer() {
        auto& glider = Gliders().MyGlider->Object();
        auto& track = World::Now().Find<RingController>()->CurrentTrack();
        auto to = [&](std::size_t ring) {
            // Past the last ring the goal takes over. Height is left out, as steering only turns
            // the glider.
            Vec3 way = (ring < track.Rings.size() ? track.Rings[ring]->Object().Position() : track.EndPosition) - glider.Position();
            return Vec3(way.x, 0, way.z);
        };
        auto turnTo = [&](std::size_t ring) { return SignedAngle(glider.Forward(), to(ring), {0, 1, 0}); };
        // A ring that was missed is left behind, instead of circling round it.
        while (next < track.Rings.size() && (glm::length(to(next)) < 5 || (glm::length(to(next)) < 25 && std::abs(turnTo(next)) > 50))) ++next;
        // The spin is taken off beforehand, so that the key is let go before the nose swings past:
        // 10 degrees to go at a spin of 20 leaves 10 - 8 = 2, which is below 5 and needs no key.
        float turn = turnTo(next) - glider.Find<RigidBody>()->Spin().y * 0.4f;
        Hold(std::abs(turn) < 5 ? "" : turn > 0 ? "Right" : "Left");
    }
    /// An arrow key, or a finger on that half of the screen.
    void Hold(const std::string& way) {
        if (way == held) return;
        auto& hands = child.TheHands();
        // The old key or finger goes up before the new one goes down, so left and right are never
        // held together. On the upright screen, 720 wide, 600 is in the right half and 100 in the
        // left.
        if (!held.empty()) byTouch ? hands.LetGo(1) : hands.LetKeyGo(held);
        if (!way.empty()) byTouch ? hands.Hold(1, {way == "Right" ? 600 : 100, 600}) : hands.HoldKey(way);
        held = way;
    }
    void FlyToTheNextRoof() {
        // Index 0 is the arrow, which is not steered for.
        next = 1;
        // At most 300 steps of 0.1, so 30 seconds; a glider still in the air after that fails the
        // check below. Whether it landed on the roof or has to try again is left to the caller.
        for (int i = 0; i < 300 && Game().IsGliding(); ++i) {
            Steer();
            child.Wait(0.1);
        }
        // Without this the key would still be down when the next flight begins.
        Hold("");
        EXPECT_FALSE(Game().IsGliding());
        child.Wait(3);
    }
    void FlyDownToTheStreet() {
        // From target 3 to target 8 takes five landings, so up to seven of the twelve flights may
        // fail.
        for (int flight = 0; flight < 12 && Gliders().PlayerTargetBuilding() < 8; ++flight) {
            Pay(5);
            FlyToTheNextRoof();
        }
        EXPECT_EQ(Gliders().PlayerTargetBuilding(), 8);
        EXPECT_GT(World::Now().Find<RingScorer>()->Score, 10);
        child.WaitToSee("Well played!");
    }
    /// Takes the glider to the first rings of its way, as soon as it flies.
    void CarryThroughRings(std::size_t count) {
        for (int i = 0; i < 100 && !World::Now().Find("Arrows"); ++i) child.Wait(0.1);
        // Asked for only after the wait, since CurrentTrack gives the track of the flight before
        // until a new one is enabled.
        auto& track = World::Now().Find<RingController>()->CurrentTrack();
        for (std::size_t ring = 1; ring <= count && ring < track.Rings.size(); ++ring) {
            Gliders().MyGlider->Object().SetPosition(track.Rings[ring]->Object().Position());
            // Gives the physics time to notice the glider in the ring before it is moved on.
            child.Wait(0.1);
            EXPECT_TRUE(track.Rings[ring]->IsClaimed());
        }
    }
    void CarryToGoal() {
        auto& track = World::Now().Find<RingController>()->CurrentTrack();
        // Set down a little above the goal, so that it comes to the roof from the air.
        Gliders().MyGlider->Object().SetPosition(track.EndPosition + Vec3(0, 5, 0));
        child.Wait(0.2);
    }
    void FlyPerfectly() {
        Pay(5);
        // The maximum counts the arrow too, so this is enough for all the rings of any track.
        CarryThroughRings(RingController::MAXIMUM_RINGS);
        CarryToGoal();
        child.Wait(6);
    }
    int CountRequests(const std::string& which) {
        auto log = child.TheSchool().Log();
        return int(std::count_if(log.begin(), log.end(), [&](auto& entry) { return School::IsMeant(which, entry.method + " " + entry.path); }));
    }
    Child child;
    std::string held;
    bool byTouch = false;
    /// The ring that comes next; the first is an arrow.
    std::size_t next = 1;
};

TEST_F(GliderFlightTest, FiveFlightsLeadDownToTheStreet) { FlyDownToTheStreet(); }

struct UprightGliderTest : GliderFlightTest {
    UprightGliderTest() : GliderFlightTest({.screen = {720, 1280}}) { byTouch = true; }
};
TEST_F(UprightGliderTest, AFingerSteersToo) { FlyDownToTheStreet(); }

TEST_F(GliderFlightTest, AllRingsBringTheBadgeOnceAlsoAfterAFlightThatTouchedTheGround) {
    Pay(5);
    CarryThroughRings(2);
    auto scorer = World::Now().Find<RingScorer>();
    // Puts the glider just above a street, which ends the flight without a landing.
    Gliders().MyGlider->Object().SetPosition(World::Now().Find<CityController>()->TheCity()->AllRoads.front()->At(0.4f));
    child.Wait(0.5);
    EXPECT_FALSE(Game().IsGliding());
    child.ExpectToSee("Try again!");
    child.Wait(3);
    // Two rings were claimed, yet the total stays at 0, as only a landing adds them.
    EXPECT_EQ(scorer->Score, 0);
    for (int flight = 0; flight < 5; ++flight) {
        // Checked before each of the five flights, so the badge may not come before the last
        // landing.
        EXPECT_EQ(CountRequests("PUT /api/v2/badges/GliderBadge"), 0);
        FlyPerfectly();
    }
    // Holds only if the rings claimed in the failed flight could be claimed again, and if the
    // tracks before the starting roof are left out of the maximum.
    EXPECT_EQ(scorer->Score, scorer->MaximumPossibleScore());
    child.WaitToSee("Well played!");
    child.Wait(2);
    EXPECT_EQ(CountRequests("PUT /api/v2/badges/GliderBadge"), 1);
}

TEST_F(GliderFlightTest, ALandingAfterTheTimeOutChangesNothing) {
    for (int flight = 0; flight < 4; ++flight) FlyPerfectly();
    // Four landings lead from 3 to 7, which leaves one flight for the time to run out in.
    ASSERT_EQ(Gliders().PlayerTargetBuilding(), 7);
    child.Wait(480);
    // Long enough to be in the air when time is up.
    Pay(60);
    CarryThroughRings(1);
    child.WaitToSee("Not finished this time", 150);
    // The end of the time does not take the glider out of the air, so a late landing is possible
    // at all.
    EXPECT_TRUE(Game().IsGliding());
    CarryToGoal();
    // The landing still moves the target number on, but the message stays and no second result is
    // sent.
    EXPECT_EQ(Gliders().PlayerTargetBuilding(), 8);
    child.Wait(8);
    child.ExpectToSee("Not finished this time");
    child.ExpectRequest("POST /api/games/glider/best_scores", {{"score", "-1"}});
    EXPECT_EQ(CountRequests("POST /api/games/glider/best_scores"), 1);
}

TEST_F(GliderFlightTest, WhoSitsInAWheelchairFliesInIt) {
    // The first child has no wheelchair, so the glider found below must come from the change of
    // child.
    EXPECT_FALSE(Gliders().MyGlider->Object().Find<WheelchairGlider>());
    child.Open();
    child.HaveNothingToTell();
    child.WaitToSee("Sign in");
    child.Press("Sign in");
    child.Type("noah", "User name");
    child.Type("rocket", "Password");
    child.Type("willow", "School code");
    child.Press("Let's go!");
    child.WaitToSee("No thanks");
    child.GoTo("glider");
    WaitForGlider();
    auto& glider = Gliders().MyGlider->Object();
    ASSERT_TRUE(glider.Find<WheelchairGlider>());
    auto look = glider.FindBelow<Kelvex::Avatar3D::AvatarVisualiser>();
    ASSERT_TRUE(look);
    // The glider is the chair: no second one below it.
    auto* chair = look->AvatarItemReferences().Find(Kelvex::Avatar3D::AvatarItemCategory::Wheelchair);
    // Passes as well when there is no chair, or none that was made; only a visible one fails.
    EXPECT_FALSE(chair && chair->instance && chair->instance->IsActive());
    // Steering may miss the roof, so there are three tries for the one landing.
    for (int flight = 0; flight < 3 && Gliders().PlayerTargetBuilding() == 3; ++flight) {
        Pay(5);
        FlyToTheNextRoof();
    }
    EXPECT_EQ(Gliders().PlayerTargetBuilding(), 4);
}

TEST_F(GliderFlightTest, ACityIsBuiltInNoTime) {
    // Measures processor time, so that waiting for other programs does not count.
    auto begin = std::clock();
    World::Now().Find<CityController>()->OnStarted();
    double seconds = double(std::clock() - begin) / CLOCKS_PER_SEC;
#ifdef __SANITIZE_ADDRESS__
    // AddressSanitizer slows the program down a good deal, hence five times the limit.
    EXPECT_LT(seconds, 2.5);
#else
    EXPECT_LT(seconds, 0.5);
#endif
}

TEST_F(GliderFlightTest, WhoOnlyWaitsComesBackToTheRoof) {
    Vec3 start = Gliders().MyGlider->Object().Position();
    // Four turns do not start a flight, but two more do, so the turns of several answers add up.
    Pay(4);
    EXPECT_FALSE(Game().IsGliding());
    Pay(2);
    EXPECT_TRUE(Game().IsGliding());
    // Holding one key makes the glider circle and sink without reaching the next roof.
    child.TheHands().HoldKey("Right");
    child.Wait(30);
    EXPECT_FALSE(Game().IsGliding());
    ASSERT_EQ(Gliders().PlayerTargetBuilding(), 3);
    // The target is still 3, and the glider is back at the height it had before the first payment.
    EXPECT_NEAR(Gliders().MyGlider->Object().Position().y, start.y, 0.2f);
}

}
