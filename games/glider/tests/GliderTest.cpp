#include <gtest/gtest.h>

#include <algorithm>

#include "engine/random/Random.h"
#include "games/glider/GliderGame.h"
#include "games/glider/city/Pathfinder.h"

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

}
