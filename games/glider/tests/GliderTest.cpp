#include <gtest/gtest.h>

#include "engine/maths/Vectors.h"
#include "engine/object/World.h"
#include "engine/random/Random.h"
#include "games/glider/GliderGame.h"
#include "games/glider/city/CityController.h"
#include "games/glider/flight/GliderController.h"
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
        child.WaitToSee("Sign in");
        child.Press("Sign in");
        child.Type("sa12", "User name");
        child.Type("apple", "Password");
        child.Press("Let's go!");
        child.WaitToSee("Yes please!");
        child.Press("Yes please!");
        child.WaitToSee("Hello");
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
    /// Through the rings and to the goal.
    void Steer() {
        auto& glider = Gliders().MyGlider->Object();
        auto& track = World::Now().Find<RingController>()->CurrentTrack();
        Vec3 goal = track.EndPosition;
        for (std::size_t i = track.Rings.size(); i-- > 1;) {
            if (track.Rings[i]->IsClaimed()) break;
            goal = track.Rings[i]->Object().Position();
        }
        Vec3 way = goal - glider.Position();
        way.y = 0;
        float turn = SignedAngle(glider.Forward(), way, {0, 1, 0});
        Hold(std::abs(turn) < 6 ? "" : turn > 0 ? "Right" : "Left");
    }
    void Hold(const std::string& key) {
        if (key == held) return;
        if (!held.empty()) child.TheHands().LetKeyGo(held);
        if (!key.empty()) child.TheHands().HoldKey(key);
        held = key;
    }
    Child child;
    std::string held;
};

TEST_F(GliderFlightTest, DISABLED_FiveFlightsLeadDownToTheStreet) {
    ASSERT_TRUE(Flight().IsReady());
    for (int flight = 0; flight < 12 && Gliders().PlayerTargetBuilding() < 8; ++flight) {
        Pay(5);
        for (int i = 0; i < 300 && Game().IsGliding(); ++i) {
            Steer();
            child.Wait(0.1);
        }
        Hold("");
        EXPECT_FALSE(Game().IsGliding());
        child.Wait(3);
    }
    EXPECT_EQ(Gliders().PlayerTargetBuilding(), 8);
    child.WaitToSee("Well played!");
}

TEST_F(GliderFlightTest, DISABLED_WhoOnlyWaitsComesBackToTheRoof) {
    Vec3 start = Gliders().MyGlider->Object().Position();
    Pay(4);
    EXPECT_FALSE(Game().IsGliding());
    Pay(2);
    EXPECT_TRUE(Game().IsGliding());
    child.TheHands().HoldKey("Right");
    child.Wait(30);
    EXPECT_FALSE(Game().IsGliding());
    if (Gliders().PlayerTargetBuilding() == 3) EXPECT_NEAR(Gliders().MyGlider->Object().Position().y, start.y, 0.2f);
}

}
