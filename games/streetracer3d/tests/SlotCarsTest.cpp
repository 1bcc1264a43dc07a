/*
 * Plays races through a simulated child and checks what the cars, the clock and the requests do.
 * Nearly all tests enter the lobby, begin the race and then let time pass with Wait. Speeds are
 * relative to a car's own pace: 1 is plain driving, 2 boosted and .5 slowed. Measuring a speed
 * itself takes time, so the order and length of the measurements are part of each timeline.
 */
#include <gtest/gtest.h>

#include "games/streetracer3d/PlayerController.h"
#include "games/streetracer3d/StreetRacer3DGame.h"
#include "games/streetracer3d/start/CountdownController.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::StreetRacer3D;
using Kelvex::Games::Answer;

namespace {

/// A signed-in child who races.
class SlotCarsTest : public testing::Test {
protected:
    SlotCarsTest() {
        child.ComeHome();
    }
    void EnterLobby(int place = 0) {
        child.EnterLobby("racing3D", place);
    }
    /// Up to the first question.
    void Begin() {
        child.Press("Start now");
        child.Wait(3.2);
    }
    static PlayerController& Cars() { return *World::Now().Find<PlayerController>(); }
    static SplineCar& Car(int slot) { return *Cars().PlayerCars.at(std::size_t(slot)); }
    static SplineDistanceWalker& Walker(int slot) { return *Car(slot).Object().Find<SplineDistanceWalker>(); }
    static float Gone(int slot) { return Walker(slot).CurrentDistanceAlongSpline; }
    /// How much of what it goes by itself a car went in so many seconds.
    float Speed(int slot, double seconds) {
        // With a BaseDuration of 50 and a spline of 100, a car that goes 10 in 5 seconds gets 10 /
        // 5 * 50 / 100 = 1.
        float before = Gone(slot);
        child.Wait(seconds);
        return (Gone(slot) - before) / float(seconds) * Walker(slot).BaseDuration / Walker(slot).SplineLength();
    }
    // The remainder brings angles into -180 to 180, so that 358 degrees count as a wobble of 2.
    static float Wobble(int slot) { return std::abs(std::remainder(Car(slot).SlowWobblePivot->LocalEuler().y, 360.0f)); }
    Child child;
};

TEST_F(SlotCarsTest, AllLanesEndAtTheFinishAfterTheSameTime) {
    EnterLobby();
    auto gantry = World::Now().Find("Gantry");
    for (int slot = 0; slot < 4; ++slot) {
        auto& lane = *Walker(slot).Spline;
        float rest = Car(slot).FinishLineDistanceFromSplineEnd;
        // The finish lies the same share of the length before each spline's end, so lanes of
        // different length take equally long at equal relative speed.
        EXPECT_NEAR(rest / lane.Length, 0.02f, 0.0002f) << lane.Length * 0.02f;
        // A local z near 0 means that the finish point lies in the plane of the gantry.
        EXPECT_NEAR(gantry->PointToLocal(lane.GetPointAtDistance(lane.Length - rest)).z, 0, 0.3f) << slot;
    }
}

TEST_F(SlotCarsTest, AnAnswerIsWorthItsBoostsAndAMistakeComesAfterThem) {
    EnterLobby();
    Begin();
    auto& game = *World::Now().Find<StreetRacer3DGame>();
    EXPECT_TRUE(game.IsQuestionTime());
    EXPECT_NEAR(Speed(0, 1), 1, .01f);
    // Counted from here, three boosts hold speed 2 until at least 5.9 seconds. The mistake, though
    // reported at once, shows from 6.3 to 7.8, and by 8.4 the car is back at 1.
    game.QuestionAnsweredCorrectly({.Correct = true, .Value = 3});
    game.QuestionAnsweredIncorrectly({});
    child.Wait(.1);
    EXPECT_NEAR(Speed(0, 5.8), 2, .01f);
    EXPECT_EQ(Wobble(0), 0);
    child.Wait(.4);
    EXPECT_NEAR(Speed(0, .5), .5f, .01f);
    EXPECT_GT(Wobble(0), 2);
    EXPECT_NEAR(Speed(0, 1), .5f, .01f);
    child.Wait(.6);
    EXPECT_NEAR(Speed(0, 1), 1, .01f);
    EXPECT_EQ(Wobble(0), 0);
}

TEST_F(SlotCarsTest, TheTimeCountsInTenthsAndLessThanFiftySecondsEarnTheBadge) {
    for (auto [seconds, score, badge] : {std::tuple{50.0, "500", false}, {49.9, "499", true}}) {
        SCOPED_TRACE(seconds);
        EnterLobby();
        Begin();
        Car(0).Boost(9);
        // The clock already runs after Begin, so only the rest is waited for.
        child.Wait(seconds - Cars().MyScore());
        // One unit before the end of its own spline the car finishes almost at once, which fixes
        // the time to be scored.
        Walker(0).ChangeSpline(*Walker(0).Spline, Walker(0).SplineLength() - 1);
        child.Wait(1.1);
        float time = Cars().MyScore();
        // Both the car and its clock have to stand still after the finish.
        EXPECT_EQ(Speed(0, 1), 0);
        EXPECT_EQ(Cars().MyScore(), time);
        child.WaitToSee("Well played!");
        child.ExpectRequest("POST /api/games/streetracer3d/best_scores", {{"score", score}});
        EXPECT_EQ(bool(child.FindRequest("PUT /api/v2/badges/StreetRacerBadge")), badge);
    }
}

TEST_F(SlotCarsTest, TheComputerDrivesWhatIsLeftOver) {
    EnterLobby(3);
    child.TheFriends().Join(1);
    child.Wait(3);
    EXPECT_TRUE(Car(0).HasHead()) << "she got the first free place";
    child.TheFriends().Leave(1);
    child.Wait(.2);
    EXPECT_FALSE(Car(0).HasHead());
    Begin();
    float slowest = 9, quickest = 0;
    for (int slot = 0; slot < 4; ++slot) {
        EXPECT_TRUE(Car(slot).HasHead()) << slot;
        EXPECT_EQ(Car(slot).AutoPilot()->Activated, slot != 3);
    }
    // 80 samples of half a second watch the three computer cars in turn for 40 seconds, long
    // enough to catch both a slowed and a boosted one.
    for (int i = 0; i < 80; ++i) {
        float speed = Speed(i % 3, .5);
        slowest = std::min(slowest, speed), quickest = std::max(quickest, speed);
    }
    EXPECT_NEAR(slowest, .5f, .1f);
    EXPECT_NEAR(quickest, 2, .1f);
    EXPECT_EQ(&Cars().LocalCar()->Object(), &Car(3).Object());
    // The child answers nothing, so her car goes evenly and needs 87 seconds for its spline:
    // halfway means 43.5 on the clock.
    EXPECT_NEAR(Gone(3) / Walker(3).SplineLength() * 87, Cars().MyScore(), .1f);
}

TEST_F(SlotCarsTest, NobodyMovesAnothersCar) {
    // An avatar that never comes keeps nobody from racing
    child.TheSchool().Obey({.which = "GET /api/v2/users/*", .delay = -1});
    EnterLobby();
    auto& friends = child.TheFriends();
    friends.Join(1);
    friends.Join(2);
    child.Wait(2);
    // Begin is written out here so that a call can arrive between the press and the start.
    child.Press("Start now");
    // What comes before the race has begun here is not lost
    friends.Call(1, "ApplyBoost", {1}, "Car 1");
    child.Wait(3.2);
    EXPECT_NEAR(Speed(1, 1.5), 2, .01f);
    child.Wait(.5);
    // Friend 1 drives car 1 and friend 2 car 2, so none of these calls may have an effect.
    for (int slot : {0, 2, 3}) friends.Call(1, "ApplyBoost", {3}, "Car " + std::to_string(slot));
    for (int slot : {0, 1, 3}) friends.Call(2, "ApplySlow", Json::array(), "Car " + std::to_string(slot));
    // Even for the sender's own car, a negative or huge count must change nothing.
    for (int boosts : {-1, 2'000'000'000}) friends.Call(1, "ApplyBoost", {boosts}, "Car 1");
    child.Wait(.2);
    for (int slot : {0, 1, 2}) EXPECT_NEAR(Speed(slot, .5), 1, .01f) << slot;
    // The same call for the sender's own car does work, which shows that the ones above were
    // refused for their target.
    friends.Call(2, "ApplySlow", Json::array(), "Car 2");
    child.Wait(.2);
    EXPECT_NEAR(Speed(2, .5), .5f, .01f);

    // Who leaves rolls out and stays there
    friends.Leave(1);
    child.Wait(1.5);
    EXPECT_EQ(Speed(1, 1), 0);
    child.Wait(10);
    for (int slot : {1, 2}) EXPECT_TRUE(Car(slot).HasHead()) << "one of the presets stands in";
}

TEST(SlotCarsCountdown, TheLastStepStartsTheRaceAndThenGoesAway) {
    for (auto& [steps, expected] : {std::pair{3, "2 1 0 go -1 "}, {1, "0 go -1 "}}) {
        Kelvex::Games::Timer timer;
        std::string seen;
        CountdownController countdown(steps, 1, timer, {[&](int step) { seen += std::to_string(step) + " "; }});
        countdown.StartCountdown({[&] { seen += "go "; }});
        EXPECT_EQ(seen.find("go") != seen.npos, steps == 1) << "the first step shows at once";
        // 50 ticks make 5 seconds, more than three steps need, so a step reported after -1 would
        // show up in the string.
        for (int i = 0; i < 50; ++i) timer.Tick(.1f);
        EXPECT_EQ(seen, expected);
    }
}

}
