#include <gtest/gtest.h>

#include "engine/maths/Vectors.h"
#include "engine/object/World.h"
#include "engine/physics/Body.h"
#include "engine/random/Random.h"
#include "games/glider/GliderGame.h"
#include "games/glider/city/CityController.h"
#include "games/glider/flight/GliderController.h"
#include "games/glider/rings/RingController.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::Glider;

namespace {

TEST(GliderCityTest, InAThousandCitiesEveryTargetCanBeReached) {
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
            EXPECT_EQ(from.Height(), 160 - 20 * (k - 1));
            auto route = paths.GenerateRoute(from, to);
            ASSERT_EQ(route.back().first, &to);
            ASSERT_GE(route.size(), 4u);
            EXPECT_EQ(route[1].second, float(from.Height()));
            EXPECT_EQ(route.back().second, float(to.Height()));
        }
    }
}

TEST(GliderGameTest, TimesReadAsTenths) {
    EXPECT_EQ(GliderGame::DurationText(834), "83.4s");
    EXPECT_EQ(GliderGame::DurationText(5), ".5s");
}

/// Flies over a city, paying for each flight as right answers do.
class GliderFlightTest : public testing::Test {
protected:
    GliderFlightTest() {
        child.Open();
        child.SignIn("sa12", "apple");
        child.GoTo("glider");
        auto isReady = [] {
            auto flight = World::Now().Find<GliderController>();
            return flight && flight->IsReady();
        };
        for (int i = 0; i < 30 && !isReady(); ++i) child.Wait(1);
    }
    static GliderController& Flight() { return *World::Now().Find<GliderController>(); }
    static GliderGame& Game() { return *World::Now().Find<GliderGame>(); }
    static GlidersController& Gliders() { return *World::Now().Find<GlidersController>(); }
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
            Vec3 way = (ring < track.Rings.size() ? track.Rings[ring]->Object().Position() : track.EndPosition) - glider.Position();
            return Vec3(way.x, 0, way.z);
        };
        auto turnTo = [&](std::size_t ring) { return SignedAngle(glider.Forward(), to(ring), {0, 1, 0}); };
        // A ring that was missed is left behind, instead of circling round it.
        while (next < track.Rings.size() && (glm::length(to(next)) < 5 || (glm::length(to(next)) < 25 && std::abs(turnTo(next)) > 50))) ++next;
        float turn = turnTo(next) - glider.Find<RigidBody>()->Spin().y * 0.4f;
        Hold(std::abs(turn) < 5 ? "" : turn > 0 ? "Right" : "Left");
    }
    void Hold(const std::string& key) {
        if (key == held) return;
        if (!held.empty()) child.TheHands().LetKeyGo(held);
        if (!key.empty()) child.TheHands().HoldKey(key);
        held = key;
    }
    Child child;
    std::string held;
    /// The ring that comes next; the first is an arrow.
    std::size_t next = 1;
};

TEST_F(GliderFlightTest, FiveFlightsLeadDownToTheStreet) {
    ASSERT_TRUE(Flight().IsReady());
    for (int flight = 0; flight < 12 && Gliders().PlayerTargetBuilding() < 8; ++flight) {
        Pay(5);
        next = 1;
        for (int i = 0; i < 300 && Game().IsGliding(); ++i) {
            Steer();
            child.Wait(0.1);
        }
        Hold("");
        EXPECT_FALSE(Game().IsGliding());
        child.Wait(3);
    }
    EXPECT_EQ(Gliders().PlayerTargetBuilding(), 8);
    EXPECT_GT(World::Now().Find<RingScorer>()->Score, 10);
    child.WaitToSee("Well played!");
}

TEST_F(GliderFlightTest, WhoOnlyWaitsComesBackToTheRoof) {
    Vec3 start = Gliders().MyGlider->Object().Position();
    Pay(4);
    EXPECT_FALSE(Game().IsGliding());
    Pay(2);
    EXPECT_TRUE(Game().IsGliding());
    child.TheHands().HoldKey("Right");
    child.Wait(30);
    EXPECT_FALSE(Game().IsGliding());
    ASSERT_EQ(Gliders().PlayerTargetBuilding(), 3);
    EXPECT_NEAR(Gliders().MyGlider->Object().Position().y, start.y, 0.2f);
}

}
