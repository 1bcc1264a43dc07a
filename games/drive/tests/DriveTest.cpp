/*
 * Plays Drive through a simulated child who presses, taps and waits, then checks the car, the
 * track and the screen. Begin opens a match and fills the pointers that the tests share, so Fuel,
 * Gone and AddCar work only after it. Fuel hands over points for driving time, and AddCar puts
 * another car on a lane. The needle test at the end needs no match.
 */
#include <gtest/gtest.h>

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "core/tests/Ear.h"
#include "engine/log/Errors.h"
#include "engine/object/World.h"
#include "engine/object/tests/SetFields.h"
#include "framework/game/IGameLifecycle.h"
#include "games/drive/DriveGame.h"
#include "games/drive/route/DriveTrack.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::Drive;
using Kelvex::Games::Common::Answer;

namespace {

/// A match on empty streets, against the computer unless friends join.
class DriveTest : public testing::Test {
protected:
    DriveTest() {
        child.ComeHome();
    }
    // May be called again within a test: each call looks up the objects of the match that has just
    // begun.
    void Begin(int friends = 0) {
        child.EnterLobby("drive");
        for (int who = 1; who <= friends; ++who) child.TheFriends().Join(who);
        child.Press("Start now");
        child.Wait(0.5);
        game = World::Now().Find<DriveGame>();
        car = World::Now().Find("Mine")->Find<DriveVehicle>();
        track = World::Now().Find<DriveTrack>();
        traffic = World::Now().Find<TrafficGenerator>();
        SetFields(*traffic, {{"_cellCount", 0}});
        traffic->Clear();
        child.Wait(0.1);
    }
    /// As if a question worth so much had been answered.
    void Fuel(int value) {
        // Calls the game's handler directly, so no question has to be solved. A box with "Okay" is
        // closed at once, as it would hold up the driving time.
        game->CorrectAnswerLockoutEnded({.Correct = true, .Value = value});
        child.Wait(0.3);
        child.PressIfThere("Okay");
    }
    bool IsAsked() const { return game->IsQuestionTime(); }
    // Lanes differ in length because of the bends, so a distance means something only together
    // with its lane.
    float Gone() const { return car->LaneDistances()[std::size_t(car->CurrentLane)]; }
    /// One that stands still unless its engine is started.
    DriveVehicle& AddCar(int lane, float ahead) {
        auto& copy = Copy(*traffic->Object().Child("Taxi Car"));
        copy.SetActive(true);
        auto& other = *copy.Find<DriveVehicle>();
        // The gap counts from the player's own distance on that same lane, so 0 puts the car
        // beside him and 25 puts it 25 ahead.
        other.SetTrackAndDistance(lane, *track->Lanes()[std::size_t(lane)], car->LaneDistances()[std::size_t(lane)] + ahead);
        child.Wait(0.1);
        return other;
    }

    Child child;
    Ref<DriveGame> game;
    Ref<DriveVehicle> car;
    Ref<DriveTrack> track;
    Ref<TrafficGenerator> traffic;
};

// Checks a hundred routes for unbroken steps, changing turns at crossings, the order of the lanes
// and the speed hints, then the finish line and the city's refusal of bad sizes.
TEST_F(DriveTest, EveryWayLeadsThroughTheCity) {
    Begin();
    auto& city = *World::Now().Find<CityGenerator>();
    ASSERT_EQ(city.Width(), 16);
    ASSERT_EQ(city.HorizontalRoads().size(), 6u);
    EXPECT_EQ(city.HorizontalRoads()[0].Direction, RoadDirection::WestEast);
    EXPECT_EQ(city.HorizontalRoads()[1].Direction, RoadDirection::EastWest);
    EXPECT_EQ(city.VerticalRoads()[0].Direction, RoadDirection::SouthNorth);
    EXPECT_FALSE(city.GetRoad(1, 2));

    for (int seed = 0; seed < 100; ++seed) {
        SCOPED_TRACE(seed);
        track->Generate(0, 0, seed);
        auto& route = track->Route();
        ASSERT_EQ(route.size(), 60u);
        // Where a crossing was left to, the last time
        std::map<const CityRoad*, Vec3> left;
        // The last tile has no successor, so the loop stops one before it.
        for (std::size_t i = 0; i + 1 < route.size(); ++i) {
            Vec3 way = route[i + 1]->Position() - route[i]->Position();
            ASSERT_FLOAT_EQ(glm::length(way), 30);
            if (!route[i]->IsIntersection) continue;
            Vec3 place = route[i]->Position();
            // Tiles lie 30 apart and the city is 16 wide, so the last column is at 15 * 30 = 450,
            // on the negative side of x. At the edge a crossing may have to be left the same way
            // twice.
            bool isAtEdge = place.x == 0 || place.z == 0 || place.x == -450 || place.z == 450;
            auto before = left.find(route[i].Get());
            EXPECT_TRUE(before == left.end() || isAtEdge || before->second != way);
            left[route[i].Get()] = way;
        }
        // The lanes lie beside each other, the first one on the right
        for (float part : {0.3f, 0.7f}) {
            auto &right = *track->Lanes()[0], &next = *track->Lanes()[1];
            auto [place, curve] = right.GetPointAndCurveIndexAtDistance(right.Length * part);
            Vec3 ahead = right.GetDirectionAtDistance(right.Length * part);
            // The point is sought on the same curve of the next lane, so the vector leads straight
            // across the street and not along it.
            Vec3 across = next.GetPointAtDistance(next.GetDistanceAtPoint(place, curve)) - place;
            EXPECT_NEAR(glm::length(across), 3, 0.8f);
            // The driving direction turned by a quarter points to the side where the next lane
            // must be: (0, 0, 1) becomes (-1, 0, 0). Of the lane width of 3, more than 2 must lie
            // that way.
            EXPECT_GT(glm::dot(across, Vec3(-ahead.z, 0, ahead.x)), 2);
        }
        float slowest = 1, fastest = 0;
        for (int lane = 0; lane < 4; ++lane) slowest = std::min(slowest, track->GetSpeedHint(lane, 1)), fastest = std::max(fastest, track->GetSpeedHint(lane, 1));
        EXPECT_EQ(fastest, 1);
        EXPECT_GT(slowest, 0.3f);
    }
    // It never lies on a crossing
    ASSERT_TRUE(track->Route()[51]->IsIntersection);
    SetFields(*track, {{"_trackLength", 51}});
    track->Generate(0, 0, 99);
    EXPECT_EQ(&track->FinishLineTile(), track->Route()[50].Get());
    // A curve index beyond the end gives the full speed of 1.
    EXPECT_EQ(track->GetSpeedHint(2, 1000), 1);

    for (auto& [field, value, fault] : {std::tuple{"_width", 4, "odd number"}, {"_blockHeight", 0, "at least one block"}}) {
        // Back to a valid width first, or the 4 of the first case would still be there and hide
        // the fault of the second.
        SetFields(city, {{"_width", 5}});
        SetFields(city, {{field, value}});
        try {
            city.Generate();
            ADD_FAILURE() << field;
        } catch (const std::invalid_argument& error) {
            EXPECT_NE(std::string(error.what()).find(fault), std::string::npos) << error.what();
        }
    }
}

// Four points are not enough and the fifth starts the drive. It must still run about 14.3 seconds
// later, counting the 0.3 in Fuel, and be over after about 15.8.
TEST_F(DriveTest, MoreThanFourPointsBringTimeToDriveEvenWithoutAvatars) {
    Kelvex::Avatar3D::AvatarAssetBundleLoader::Instance()->Failed = true;
    // Announced before Begin, so that an error logged while the match is being set up is already
    // expected.
    Log::ExpectError("[DriveGame] AvatarAssetBundleLoader.Collection is null.");
    Begin();
    Fuel(4);
    EXPECT_TRUE(IsAsked());
    EXPECT_TRUE(car->Cruising);
    // While a question is asked the car cruises, and the keys don't steer it.
    child.PressKey("Left");
    EXPECT_EQ(car->CurrentLane, 0);
    Fuel(1);
    EXPECT_FALSE(IsAsked());
    child.Wait(14);
    EXPECT_FALSE(IsAsked());
    EXPECT_NEAR(car->Speed, 22, 0.1);
    child.Wait(1.5);
    EXPECT_TRUE(IsAsked());
    EXPECT_LE(car->Speed, 6);
    // Had the five points been kept, three more would start a drive at once.
    Fuel(3);
    EXPECT_TRUE(IsAsked()) << "the points were spent";
}

// The car must be moving while the box is still open after 20 seconds, longer than a turn of 15.
// Yet 14 seconds after "Okay" the drive still runs, so reading has used up none of it.
TEST_F(DriveTest, FriendsDontWaitForWhoReadsHowToSteerButNoDrivingIsLost) {
    Begin(1);
    // With a threshold of 0 a single right answer is enough, whatever it is worth.
    SetFields(*game, {{"_playTimeThreshold", 0}, {"_turnDuration", 15}});
    Answering::Right(child);
    child.Wait(20);
    EXPECT_GT(car->Speed, 0);
    child.Press("Okay");
    child.Wait(14);
    EXPECT_FALSE(IsAsked());
    EXPECT_GT(car->Speed, 20);
}

TEST_F(DriveTest, ACarKeepsItsDistanceAndChangesLanesWhereThereIsRoom) {
    Begin();
    Fuel(90);
    child.Wait(2);
    {
        SCOPED_TRACE("Blocked, it backs away, and goes on once the way is free");
        auto& other = AddCar(0, 25);
        child.WaitToSee("Too close!", 3);
        float least = 0;
        // Looks every 0.05 seconds for 1.5 seconds and keeps the lowest speed, since the backing
        // away is brief and one look at the end could miss it.
        for (int i = 0; i < 30; ++i) child.Wait(0.05), least = std::min(least, car->Speed);
        EXPECT_LT(least, 0);
        EXPECT_GE(least, -22);
        EXPECT_LT(Gone(), other.LaneDistances()[0] - 4);
        Destroy(other.Object());
        child.Wait(2);
        EXPECT_GT(car->Speed, 15);
        EXPECT_FALSE(child.Sees("Too close!"));
    }
    // The lane number must change at once; the wait afterwards gives the car time to get there
    // before the next key.
    auto press = [&](const char* key, int lane) {
        child.PressKey(key);
        EXPECT_EQ(car->CurrentLane, lane) << key;
        child.Wait(0.5);
    };
    // Lane 0 is the rightmost, so a press to the right leaves the car where it is.
    press("Right", 0);
    press("Left", 1);
    press("d", 0);
    press("a", 1);
    {
        SCOPED_TRACE("Not towards a car beside it");
        auto& other = AddCar(2, 0);
        // Both cars get the same speed, so that the other one stays alongside and keeps the lane
        // blocked.
        other.Speed = car->Speed;
        SetFields(other, {{"_speedRacing", 22}});
        other.StartEngine();
        child.Wait(0.1);
        press("Left", 1);
        // In a bend one of them falls behind.
        other.SetTrackAndDistance(2, *track->Lanes()[2], car->LaneDistances()[2]);
        child.Wait(0.1);
        child.Press("Go left");
        EXPECT_EQ(car->CurrentLane, 1);
        Destroy(other.Object());
        child.Wait(0.2);
    }
    child.Press("Go left");
    // If the press also counted as a tap on the street, the car would be on lane 3.
    EXPECT_EQ(car->CurrentLane, 2) << "a press on an arrow is no press on the street as well";
    child.Wait(0.3);
    auto& hands = child.TheHands();
    // A tap on the street at 600 steers left and one at 700 steers right, so the two halves meet
    // somewhere between.
    hands.Tap(1, child.PlaceAt({600, 300}));
    EXPECT_EQ(car->CurrentLane, 3);
    child.Wait(0.3);
    hands.Tap(1, child.PlaceAt({700, 300}));
    EXPECT_EQ(car->CurrentLane, 2);
    child.Wait(0.3);
    hands.Hold(1, child.PlaceAt({600, 300}));
    hands.Tap(2, child.PlaceAt({700, 300}));
    hands.LetGo(1);
    EXPECT_EQ(car->CurrentLane, 2) << "two fingers";
    child.Press("Home");
    // After "Home" the key must no longer steer, so the lane stays 2.
    press("Left", 2);
}

// At a speed of 22 the first bolt, 20 ahead, is reached after about 0.9 seconds, and the second,
// 30 further, about a second later. At 3.1 seconds the first boost would be over, so only a fresh
// start by the second explains that it still runs. At 4.6 both are over.
TEST_F(DriveTest, LightningMakesFasterForTwoSecondsFromTheLastOne) {
    Begin();
    // No other bolts may lie about, or they would lengthen the boost.
    SetFields(*World::Now().Find<BoostController>(), {{"_boostsPerBatch", 0}});
    Fuel(90);
    child.Wait(2);
    auto lay = [&](float ahead) {
        auto bolt = World::Now().FindInMemory<Kelvex::Games::Common::HarvestableObject>().front();
        Copy(bolt->Object(), track->Lanes()[0]->GetPointAtDistance(Gone() + ahead), Quat(1, 0, 0, 0));
    };
    lay(20);
    lay(50);
    child.Wait(1.1);
    EXPECT_TRUE(car->IsBoosting());
    child.Wait(2);
    EXPECT_GT(car->Speed, 31);
    EXPECT_TRUE(car->IsBoosting()) << "the second one begins anew";
    child.Wait(1.5);
    EXPECT_FALSE(car->IsBoosting());
    EXPECT_LE(car->Speed, 22);
    {
        SCOPED_TRACE("Not even lightning leads through another car");
        auto& other = AddCar(0, 45);
        other.StartEngine();
        lay(15);
        for (int i = 0; i < 30; ++i) {
            child.Wait(0.1);
            // Compares the places of the two car bodies at each of 30 looks, so that passing
            // through between start and end would be noticed too.
            ASSERT_GT(glm::distance(car->Object().Child("Frame")->Position(), other.Object().Child("Frame")->Position()), 4.2f);
        }
        Destroy(other.Object());
        child.Wait(1);
    }
    // Cruise control is the state the car is in while a question is asked.
    car->EnableCruiseControl();
    lay(8);
    for (int i = 0; i < 20; ++i) {
        child.Wait(0.1);
        ASSERT_FALSE(car->IsBoosting()) << "not while a question is asked";
    }
}

// Each case plays a whole match with its own duration. The score is in tenths, cut off and not
// rounded: 95.37 seconds give 953. Quickness is judged by the exact time, as 120 and 120.05 both
// score 1200 but only the first is quick.
TEST_F(DriveTest, TheFinishEndsItAll) {
    struct {
        double seconds;
        int score;
        bool isQuick;
    } cases[] = {{95.37, 953, true}, {120, 1200, true}, {120.05, 1200, false}, {200.1, 2001, false}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.seconds);
        Begin();
        Ear ear("Finished Drive in less than 120 seconds");
        // Emptied in each round, so that the request expected below can't be one from an earlier
        // case.
        child.TheSchool().ClearLog();
        // Starting anew just before the clock is moved keeps the waits in Begin out of the
        // measured time.
        game->StartGame();
        DateTime::SetUniversalNow(DateTime::UniversalNow() + TimeSpan::FromSeconds(c.seconds));
        game->CrossFinishLine();
        // Crossing the line a second time must change nothing.
        game->CrossFinishLine();
        // An answer that was given just before
        Fuel(9);
        EXPECT_FALSE(IsAsked());
        EXPECT_FALSE(World::Now().Find("Arrows"));
        child.Wait(1.5);
        EXPECT_EQ(car->Speed, 0);
        EXPECT_EQ(ear.heard, c.isQuick);
        child.WaitToSee("Well played!");
        child.ExpectToSee(std::to_string(c.score / 10) + "." + std::to_string(c.score % 10) + " s");
        child.ExpectRequest("POST /api/games/drive/best_scores", {{"score", std::to_string(c.score)}});
    }
}

// Up to 1 the needle turns 261 degrees per unit, so 0.5 gives 360 - 130.5 = 229.5. Below 0 it
// rests at 360. Above 1 it turns more slowly: the last 0.45 take only 43.55 degrees.
TEST(DriveUITest, TheNeedleFollowsTheSpeed) {
    for (auto [ratio, angle] : {std::pair{-0.5f, 360.0f}, {0, 360}, {0.5f, 229.5f}, {1, 99}, {1.45f, 55.45f}})
        EXPECT_FLOAT_EQ(DriveUIController::AngleFor(ratio), angle) << ratio;
}

}
