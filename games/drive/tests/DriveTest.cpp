#include <gtest/gtest.h>

#include <chrono>

#include "core/tests/SetFields.h"
#include "engine/object/World.h"
#include "games/drive/DriveGame.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::Drive;

namespace {

class DriveTest : public testing::Test {
protected:
    void SignIn(int chance = 1) {
        child.SetChance(chance);
        child.Open();
        child.WaitToSee("Sign in");
        child.SignIn("sa12", "apple");
        child.WaitToSee("Yes please!");
        child.Press("Yes please!");
        child.WaitToSee("City");
    }
    void Begin() {
        child.GoTo("drive");
        child.WaitToSee("Who will play");
        child.Wait(1);
        child.Press("Start now");
        child.Wait(.5);
        car = World::Now().Find("Mine")->Find<DriveVehicle>();
    }
    Child child;
    Ref<DriveVehicle> car;
};

TEST_F(DriveTest, DISABLED_Statistics) {
    for (double pace : {getenv("PACE") ? atof(getenv("PACE")) : 9.0}) {
        std::vector<double> times;
        for (int chance = getenv("CHANCE") ? atoi(getenv("CHANCE")) : 1, last = getenv("CHANCE") ? chance : 12; chance <= last; ++chance) {
            SignIn(chance);
            Begin();
            double begin = child.Played(), next = begin + pace;
            double stuck = 0, most = 0;
            while (!child.Sees("Well played!") && child.Played() - begin < 600) {
                child.PressIfThere("Okay");
                if (child.Played() > next) Answering::RightIfAsked(child), next = child.Played() + pace - 1;
                child.Wait(.25);
                stuck = car->Speed < 3 ? stuck + .25 : 0;
                most = std::max(most, stuck);
                if (car->Cruising) continue;
                auto free = [&](int lane) {
                    float gap = 100;
                    if (lane < 0 || lane > 3) return -1.0f;
                    for (auto& other : World::Now().FindAll<DriveVehicle>())
                        if (other != car && other->EngineRunning && other->CurrentLane == lane) {
                            float d = other->LaneDistances()[std::size_t(lane)] - car->LaneDistances()[std::size_t(lane)];
                            if (d > 0) gap = std::min(gap, d);
                        }
                    return gap;
                };
                static double slow = 0;
                slow = car->Speed < 12 ? slow + .25 : std::max(0.0, slow - .1);
                if (getenv("WHY") && slow > 4) {
                    slow = 0;
                    auto d = car->LaneDistances();
                    std::printf("t %.1f me lane %d at %.0f curve %d speed %.1f %s\n", child.Played() - begin, car->CurrentLane, d[std::size_t(car->CurrentLane)], car->CurrentCurveIndex(), car->Speed, car->EmergencyStopping() ? "blocked" : "");
                    for (auto& other : World::Now().FindAll<DriveVehicle>())
                        if (other != car && other->EngineRunning) {
                            auto lane = std::size_t(other->CurrentLane);
                            std::printf("   lane %d +%.0f speed %.1f bonus %.0f %s (%.0f %.0f) away %.0f\n", other->CurrentLane, other->LaneDistances()[lane] - d[lane], other->Speed, other->SpeedBonus, other->EmergencyStopping() ? "blocked" : "", other->Position().x, other->Position().z, glm::distance(other->Position(), car->Position()));
                        }
                }
                int best = car->CurrentLane;
                for (int lane : {car->CurrentLane - 1, car->CurrentLane + 1, car->CurrentLane - 2, car->CurrentLane + 2, car->CurrentLane - 3, car->CurrentLane + 3})
                    if (free(best) < 30 && free(lane) > free(best) + 10) best = lane;
                if (best != car->CurrentLane) child.PressKey(best > car->CurrentLane ? "Left" : "Right");
            }
            times.push_back(child.Played() - begin);
            std::printf("pace %g chance %d: %.1f s, stuck %.2f\n", pace, chance, times.back(), most);
            std::fflush(stdout);
        }
    }
}

TEST_F(DriveTest, DISABLED_Routes) {
    SignIn();
    Begin();
    auto track = World::Now().Find<DriveTrack>();
    auto before = std::chrono::steady_clock::now();
    for (int seed = 0; seed < 1000; ++seed) track->Generate(0, 0, seed);
    std::printf("%g ms\n", std::chrono::duration<double>(std::chrono::steady_clock::now() - before).count());
}

}
