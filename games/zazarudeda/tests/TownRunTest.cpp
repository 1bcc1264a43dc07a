/*
 * Plays the running game as a child at the screen would, and checks street, runner, camera, score,
 * clock and obstacles. The first test needs no game: it walks over the map along the cells the
 * segment generator hands out. The others share a fixture that signs a child in and opens the
 * game, so they start at a question. From there a test pays with turns, lets time pass through
 * child.Wait and reads the controllers between the steps. SetFields overwrites run length, speed
 * and obstacle settings, because the expected numbers follow from them.
 */
#include <gtest/gtest.h>

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "core/clock/CountdownClock.h"
#include "core/progress/ProgressBar.h"
#include "core/tests/Ear.h"
#include "core/tests/The.h"
#include "engine/camera/Camera.h"
#include "engine/input/Input.h"
#include "engine/log/Errors.h"
#include "engine/maths/Vectors.h"
#include "engine/object/tests/SetFields.h"
#include "engine/random/Random.h"
#include "games/zazarudeda/ScoreController.h"
#include "games/zazarudeda/ZazaruDedaGame.h"
#include "games/zazarudeda/runner/AvatarController.h"
#include "games/zazarudeda/runner/AvatarDisplacementController.h"
#include "games/zazarudeda/runner/CollisionController.h"
#include "games/zazarudeda/runner/ObstaclesController.h"
#include "online/user/User.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::ZazaruDeda;

namespace {

// Relies on the order of the CellObject values: whatever stands at DeadEnd or after it counts as
// one.
bool IsDeadEnd(const CellObjectModel& object) { return object.ObjectId >= CellObject::DeadEnd; }

TEST(TownRunStreetTest, AThousandStretchesNeverCrossNorSqueezeASideStreet) {
    for (int length : {7, 5, 1}) {
        SCOPED_TRACE(length);
        // The length is the seed, so a failure comes back with the same streets.
        Random::Seed(length);
        SegmentModelGenerator generator;
        auto direction = Direction::FORWARD;
        Vec3 at(0);
        std::deque<std::vector<Vec3>> stretches;
        // Carried over from one stretch to the next, so the last cell of one and the first of the
        // following count as neighbours.
        bool hadDeadEnd = false;
        for (int i = 0; i < 1000; ++i) {
            auto cells = generator.GenerateSegment(length).Cells;
            ASSERT_EQ(int(cells.size()), length);
            stretches.emplace_back();
            for (int k = 0; k < length; ++k) {
                auto& [objects, type] = cells[std::size_t(k)];
                // The last cell of a stretch is the bend, and the ones before it run straight.
                EXPECT_EQ(type != CellType::Line, k == length - 1);
                ASSERT_EQ(objects.size(), 3u);
                EXPECT_EQ(objects[0].ObjectId, CellObject::Road);
                bool hasDeadEnd = std::ranges::any_of(objects, IsDeadEnd);
                // With seven cells a side street may open at 1 to 4 or at the bend, 6, but not
                // right after a bend (0), right before one (5) or beside another. With one cell k
                // is 0, so there may be none.
                EXPECT_FALSE(hasDeadEnd && (hadDeadEnd || k == 0 || k == length - 2)) << k;
                hadDeadEnd = hasDeadEnd;
                // Bunting goes to a house without any.
                auto count = [&](CellObject what) { return std::ranges::count(objects, what, &CellObjectModel::ObjectId); };
                EXPECT_EQ(count(CellObject::WallBridge), count(CellObject::WallEmpty));
                at += direction.Vector;
                // Compares with the stretch being laid and up to three before it, so the street
                // may cross where it ran longer ago.
                for (auto& stretch : stretches) EXPECT_EQ(std::ranges::find(stretch, at), stretch.end());
                if (length > 1) stretches.back().push_back(at);
                // Turns after the step: the bend itself still lies in the old direction, and the
                // next cell is the first in the new one.
                direction = DirectionService::GetNextDirection(direction, type);
            }
            if (stretches.size() == 4) stretches.pop_front();
        }
    }
}

/// In the town, at the first question.
struct TownRunTest : testing::Test {
    Child child;

    TownRunTest() {
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("Yes please!");
        Go();
    }
    // Opens the game afresh. Tests call it again when the user's avatar has changed or a game is
    // over.
    void Go() {
        child.GoTo("zazarudeda");
        child.Wait(1.5);
    }
    static bool IsAsked() { return The<ZazaruDedaGame>().IsQuestionTime(); }
    static SceneObject& Path() { return *The<AvatarController>().ParentTransform(); }
    static float Sideways() { return The<AvatarController>().Character()->LocalPosition().x; }
    static float Pace() { return The<AvatarDisplacementController>().ForwardMovementFactor(); }

    static Kelvex::Games::Common::Answer Worth(int turns) {
        Kelvex::Games::Common::Answer answer;
        answer.Value = turns;
        return answer;
    }
    // Goes through both calls that follow a right answer, with the half second between them, and
    // puts away the instructions if they come up. Tests that look at what happens in between make
    // the two calls themselves.
    void Pay(int turns) {
        The<ZazaruDedaGame>().QuestionAnsweredCorrectly(Worth(turns));
        child.Wait(0.5);
        The<ZazaruDedaGame>().CorrectAnswerLockoutEnded(Worth(turns));
        child.Wait(0.1);
        child.PressIfThere("Okay");
    }
    void WaitToBeAsked() {
        // Gives up after 500 steps of 0.1, that is 50 seconds. The ASSERT leaves this helper only;
        // the test that called it goes on.
        for (int i = 0; i < 500 && !IsAsked(); ++i) child.Wait(0.1);
        ASSERT_TRUE(IsAsked());
    }
    /// With nothing in the way.
    void ClearTheStreet() { SetFields(The<ObstaclesController>(), {{"_firstObstacleDistanceFromPlayer", 1000}}); }
    // Meant for Pay(5): RunFor(60) makes a turn worth 12 seconds, and five of them 60.
    void RunFor(float seconds) { SetFields(The<ZazaruDedaGame>(), {{"_secondsPerTurn", seconds / 5}}); }
};

TEST_F(TownRunTest, RunnerAndViewTurnWithTheStreetAtAnySpeed) {
    ClearTheStreet();
    RunFor(60);
    int corners = 0;
    Vec3 corner(0);
    // Hands over the corner that lies ahead, which the check of the direction below relies on.
    The<AvatarDisplacementController>().CornerReached.Add([&](Vec3 next) { ++corners, corner = next; });
    for (float speed : {4.0f, 16.0f}) {
        SCOPED_TRACE(speed);
        SetFields(The<AvatarDisplacementController>(), {{"_playTimeMovementSpeed", speed}});
        corners = 0;
        std::set<bool> turnsRight;
        Pay(5);
        while (!IsAsked()) {
            Vec3 before = Path().Forward();
            child.Wait(1 / 30.0);
            Vec3 at = Path().Position(), way = Path().Forward();
            // Less than a degree in a frame is no turn. The sign, taken about the upward axis,
            // tells right from left, and the set must hold both in the end.
            if (Angle(before, way) > 1) turnsRight.insert(SignedAngle(before, way, {0, 1, 0}) > 0);
            // Streets lie on a grid of 5.5 metres. At x = 11.005 the nearest line is 2 * 5.5 = 11,
            // and 0.005 off is near enough. One of x and z has to be on a line, as the runner goes
            // along the other.
            auto isInTheMiddle = [](float x) { return std::abs(x - Round(x / 5.5f) * 5.5f) < 0.01f; };
            ASSERT_TRUE(isInTheMiddle(at.x) || isInTheMiddle(at.z));
            // Farther from the corner than half a cell, 2.75, the bend has not begun, so the
            // runner must head straight for it.
            if (corners > 0 && glm::distance(at, corner) > 2.76f) { ASSERT_LT(Angle(way, corner - at), 0.5f); }
        }
        // A stretch is 7 * 5.5 = 38.5 metres long. At speed 4 a minute makes 240 metres, 6.2
        // stretches, so at least 5 corners; at 16 it makes 960 metres and at least 23.
        EXPECT_GE(corners, int(speed * 60 / 38.5f) - 1);
        EXPECT_EQ(turnsRight.size(), 2u);
    }
}

TEST_F(TownRunTest, TheCameraKeepsTheChildInSightOnItsWayToTheOtherSide) {
    ClearTheStreet();
    RunFor(1);
    child.Wait(1);
    // Not Pay, as that would let half a second go by without a look at the picture.
    The<ZazaruDedaGame>().QuestionAnsweredCorrectly(Worth(5));
    for (int frame = 0; frame < 90; ++frame) {
        // The lockout ends after one second of the three, so the frames cover the answer, the run
        // of a second and the way back to the question.
        if (frame == 30) The<ZazaruDedaGame>().CorrectAnswerLockoutEnded(Worth(5));
        child.Wait(1 / 30.0);
        child.PressIfThere("Okay");
        // In the view the middle is 0.5, and a z above 0 lies before the camera. Up and down the
        // runner may stray more than sideways.
        Vec3 seen = Camera::Main()->WorldToView(Path().Position() + Vec3(0, 0.7f, 0));
        EXPECT_NEAR(seen.x, 0.5f, 0.1f) << frame;
        EXPECT_NEAR(seen.y, 0.5f, 0.3f) << frame;
        EXPECT_GT(seen.z, 0) << frame;
    }
    EXPECT_TRUE(IsAsked());
}

TEST_F(TownRunTest, MetresCountInARunOnlyAndNineHundredEarnTheBadgeOnce) {
    Ear ear("Ran 900m in Zazaru Deda");
    ClearTheStreet();
    RunFor(60);
    // .6 metres a frame
    SetFields(The<AvatarDisplacementController>(), {{"_playTimeMovementSpeed", 18}});
    auto score = [] { return The<ScoreController>().CurrentScore(); };
    // Three seconds at the question must add nothing, or the first score below would not be 0.
    child.Wait(3);
    The<ZazaruDedaGame>().QuestionAnsweredCorrectly(Worth(5));
    // Whole metres after .6, 1.2, 1.8 and 2.4. They count from the answer on, before the lockout
    // has ended.
    for (int expected : {0, 1, 1, 2}) {
        child.Wait(1 / 30.0);
        EXPECT_EQ(score(), expected);
    }
    The<ZazaruDedaGame>().CorrectAnswerLockoutEnded(Worth(5));
    child.Wait(0.1);
    child.PressIfThere("Okay");
    while (score() < 899) child.Wait(1 / 30.0);
    // Steps of .6 metres can't leap over a whole metre, so the loop stops at 899 exactly, one
    // short of the badge.
    EXPECT_EQ(score(), 899);
    EXPECT_EQ(ear.heard, 0);
    // Two seconds are 36 metres more, well past 900, and still the badge is heard once. The run of
    // 60 seconds has room for 1080.
    child.Wait(2);
    EXPECT_EQ(ear.heard, 1);
    WaitToBeAsked();
    int before = score();
    child.Wait(3);
    EXPECT_EQ(score(), before);
}

TEST_F(TownRunTest, AnswersFillTheBarAndWhatIsOverStaysInIt) {
    SetFields(The<ZazaruDedaGame>(), {{"_turnsPerBatch", 3}, {"_secondsPerTurn", 1}});
    auto& bar = The<Kelvex::Games::Loading::ProgressBar>();
    Pay(2);
    EXPECT_TRUE(IsAsked());
    EXPECT_NEAR(bar.Progress, 2 / 3.0f, 0.01f);
    // Two and two are four turns where three fill the bar: the run begins, and the fourth must
    // still be there as a third of the bar at the next question.
    Pay(2);
    EXPECT_FALSE(IsAsked());
    child.Wait(1.5);
    EXPECT_NEAR(bar.Progress, 0.5f, 0.1f);
    WaitToBeAsked();
    EXPECT_NEAR(bar.Progress, 1 / 3.0f, 0.01f);
}

TEST_F(TownRunTest, TimeThatRunsOutLeavesTheRunToItsEnd) {
    // A round of the loop below takes about 4.7 seconds: 0.5 and 0.1 in Pay, then 3.5 and 0.6. So
    // 5 seconds run out in the half second after the second answer, and 7 in the middle of the
    // second run.
    for (auto [when, gameLength] : {std::pair{"before the question has gone", 5}, {"in a run", 7}}) {
        SCOPED_TRACE(when);
        RunFor(4);
        SetFields(The<ZazaruDedaGame>(), {{"_gameLength", gameLength}});
        The<ZazaruDedaGame>().StartGame();
        for (int run : {1, 2}) {
            SCOPED_TRACE(run);
            ASSERT_TRUE(IsAsked());
            Pay(5);
            // Almost at the end of a run of four seconds. In the second round the time is up by
            // now, yet nothing may say so before the run is over.
            child.Wait(3.5);
            EXPECT_FALSE(IsAsked());
            child.ExpectNotToSee("Time's up!");
            child.Wait(0.6);
        }
        child.ExpectToSee("Time's up!");
        child.WaitToSee("Well played!", 4);
        child.ExpectToSeeIn(std::to_string(The<ScoreController>().CurrentScore()) + " m", "Results");
        // The game has ended, so the next case needs a new one.
        Go();
    }
}

TEST_F(TownRunTest, TheClockStandsInEveryPause) {
    auto pause = [&] {
        // Twenty seconds pass in the pause. A clock that went on would be far outside the 0.7
        // allowed for the moments around it.
        float left = The<Kelvex::Common::UI::CountdownClock>().RemainingSeconds();
        child.Press("Home");
        child.Wait(20);
        child.Press("Play on");
        child.Wait(0.1);
        EXPECT_TRUE(The<Kelvex::Common::UI::CountdownClock>().IsOn());
        EXPECT_NEAR(The<Kelvex::Common::UI::CountdownClock>().RemainingSeconds(), left, 0.7f);
    };
    // Between the answer and the run
    The<ZazaruDedaGame>().QuestionAnsweredCorrectly(Worth(5));
    child.Wait(0.1);
    pause();
    The<ZazaruDedaGame>().CorrectAnswerLockoutEnded(Worth(5));
    child.Wait(0.1);
    child.PressIfThere("Okay");
    pause();
    WaitToBeAsked();
    // At a question the clock stands anyway, and coming back from a pause must not set it going.
    child.Press("Home");
    child.Wait(1);
    child.Press("Play on");
    child.Wait(1);
    EXPECT_FALSE(The<Kelvex::Common::UI::CountdownClock>().IsOn());
}

TEST_F(TownRunTest, TwoThingsInTheWayThenAStarAndNoneInABend) {
    RunFor(60);
    Vec3 corner(0);
    The<AvatarDisplacementController>().CornerReached.Add([&](Vec3 next) { corner = next; });
    // Ids that were met already. A thing is judged once, where it first appears, and so is its
    // place in the order.
    std::set<int> seen;
    std::string order;
    std::set<float> lanes;
    Pay(5);
    while (!IsAsked()) {
        child.Wait(1 / 30.0);
        // Whoever has just stumbled is slow.
        The<AvatarDisplacementController>().SlowDown();
        for (auto& view : World::Now().FindAll<ObjectView>()) {
            if (!seen.insert(view->Object().Id()).second) continue;
            order += dynamic_cast<BoostView*>(view.Get()) ? '*' : '.';
            // How far to the right of the path it lies, rounded to whole metres; 0 is the centre
            // lane, closed to things marked DoNotSpawnInCentreLane.
            Vec3 from = view->Object().Position() - Path().Position();
            float lane = Round(glm::dot(from, Path().Right()));
            lanes.insert(lane);
            EXPECT_FALSE(lane == 0 && view->DoNotSpawnInCentreLane);
            // Nothing within half a cell, 2.75 metres, of the corner ahead. Until the first corner
            // is reported there is nothing to measure from.
            if (corner != Vec3(0)) { EXPECT_GT(glm::distance(view->Object().Position(), corner), 2.75f); }
        }
    }
    ASSERT_GT(order.size(), 12u);
    // Places 2, 5, 8 and so on hold a star, the two before each an obstacle.
    for (std::size_t i = 0; i < order.size(); ++i) EXPECT_EQ(order[i] == '*', i % 3 == 2) << order;
    EXPECT_EQ(lanes, (std::set<float>{-2, -1, 0, 1}));
    // When the question is up, what was left on the street has to be gone.
    child.Wait(0.1);
    EXPECT_TRUE(World::Now().FindAll<ObjectView>().empty());

    // Something has to fit in the middle of the street.
    auto& objects = The<ZazaruDedaObjects>();
    EXPECT_EQ(objects.FindFault(), "");
    // With the centre lane closed to each obstacle, FindFault must name the trouble that it didn't
    // find before.
    for (auto& view : objects.Obstacles()) view->DoNotSpawnInCentreLane = true;
    EXPECT_EQ(objects.FindFault(), "no obstacle may lie in the middle of the street");
}

TEST_F(TownRunTest, BumpsSlowDownStarsSpeedUpAndOneCanSteerRoundThem) {
    // All in the middle
    SetFields(The<ObstaclesController>(), {{"_maxHorizontalOffsetRatioFromTrackCenter", 0}});
    auto& collisions = The<CollisionController>();
    Pay(5);
    float slowest = 1;
    bool stumbles = false;
    // Stops at the first star. Two obstacles come before it, and as they lie in the middle, where
    // the runner starts, both are hit.
    while (collisions.BoostsCollected() == 0) {
        child.Wait(1 / 30.0);
        slowest = std::min(slowest, Pace());
        stumbles |= The<AvatarController>().TheAnimator()->IsIn("Stumble", 1);
    }
    EXPECT_TRUE(stumbles);
    EXPECT_EQ(collisions.ObstaclesHit(), 2);
    // Bumps bring the pace down to about 0.67 of full speed, and with the star it stands at about
    // 0.77.
    EXPECT_NEAR(slowest, 4 / 6.0f, 0.01f);
    EXPECT_NEAR(Pace(), 4.6f / 6, 0.01f);
    // As far as it goes; it stays there when the finger has gone.
    child.Tap(Vec2(30, 300));
    child.Wait(1);
    EXPECT_NEAR(Sideways(), -1.43f, 0.05f);
    int hit = collisions.ObstaclesHit(), caught = collisions.BoostsCollected();
    // At the edge one passes what lies in the middle: five seconds without a bump or a star.
    child.Wait(5);
    EXPECT_EQ(collisions.ObstaclesHit(), hit);
    EXPECT_EQ(collisions.BoostsCollected(), caught);
    // The finger that came last leads.
    auto& hands = child.TheHands();
    hands.Hold(1, Vec2(30, 300));
    hands.Hold(2, Vec2(1250, 300));
    child.Wait(1);
    EXPECT_GT(Sideways(), 1.3f);
    // The first finger is still down, so it leads again as soon as the second goes.
    hands.LetGo(2);
    child.Wait(1);
    EXPECT_LT(Sideways(), -1.3f);
    hands.LetGo(1);
    // A mouse needs no press.
    Input::FeedPointer({960, 300});
    child.Wait(1);
    EXPECT_NEAR(Sideways(), 0.75f, 0.01f);
    WaitToBeAsked();
    child.Wait(0.1);
    // At a question the runner is back in the middle, wherever the pointer is.
    EXPECT_EQ(Sideways(), 0);
}

TEST_F(TownRunTest, WhoeverRunsTheGameBegins) {
    using Kelvex::Avatar3D::AvatarAssetBundleLoader;
    auto isThere = [] { return bool(The<AvatarController>().ParentTransform()); };
    auto& user = *Common::User::Current();
    // The avatar comes late
    auto avatar = std::exchange(user.AvatarModel, std::nullopt);
    child.TheSchool().Obey({.which = "GET /api/avatar", .times = 1, .delay = 4});
    // Go waits 1.5 seconds and the answer takes 4, so there is no runner yet. Five seconds later
    // there must be one, and a question.
    Go();
    EXPECT_FALSE(isThere());
    child.Wait(5);
    EXPECT_TRUE(isThere());
    EXPECT_TRUE(IsAsked());
    // In a wheelchair
    avatar->EnforceWheelchair();
    user.AvatarModel = avatar;
    Go();
    SetFields(The<ObstaclesController>(), {{"_maxHorizontalOffsetRatioFromTrackCenter", 0}});
    Pay(5);
    // Waits three seconds at most for the first bump. Who sits wobbles where others stumble.
    for (int i = 0; i < 90 && The<CollisionController>().ObstaclesHit() == 0; ++i) child.Wait(1 / 30.0);
    child.Wait(0.1);
    EXPECT_TRUE(The<AvatarController>().TheAnimator()->IsIn("Wobble", 1));
    // It doesn't come at all
    user.AvatarModel = std::nullopt;
    // The request fails, and yet there has to be somebody who moves.
    child.TheSchool().Obey({.which = "GET /api/avatar", .status = 500});
    Go();
    child.Wait(3);
    EXPECT_TRUE(The<AvatarController>().TheAnimator());
    // No clothes to be had
    AvatarAssetBundleLoader::Instance()->Collection = nullptr;
    AvatarAssetBundleLoader::Instance()->Failed = true;
    // Announced before Go, as the error is logged while the game loads. A chicken then stands in
    // for the avatar, and it must get on, too.
    Log::ExpectError("[AvatarController] AvatarAssetBundleLoader.Collection is null.");
    Go();
    child.Wait(3);
    EXPECT_TRUE(The<AvatarController>().Character()->Child("Chicken")->IsActive());
    ClearTheStreet();
    Pay(5);
    child.Wait(2);
    EXPECT_GT(The<ScoreController>().CurrentScore(), 10);
}

}
