/*
 * Tests the throwing of pods, the scoring, the end of the game and the paint. The first test
 * checks the pull's arithmetic alone; the others play in a loaded yard, where the fixture has
 * answered the first question, so that a pod is waiting. Several of them launch with exact forces
 * instead of a drag, and read the outcome from the score, the screen or the requests sent.
 */
#include <gtest/gtest.h>

#include <set>

#include "core/tests/The.h"
#include "engine/physics/Body.h"
#include "engine/physics/SolidColliders.h"
#include "games/dozeved/DozevedGame.h"
#include "games/dozeved/pods/DragLaunch.h"
#include "games/dozeved/pods/ForceLaunch.h"
#include "games/dozeved/pods/WallHole.h"
#include "games/dozeved/yard/DecalPainter.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::Dozeved;

namespace {

TEST(DozevedLaunchTest, TheForceGrowsWithThePullAndSidewaysShotsFlyShorter) {
    constexpr Vec3 start = DragLaunch::BallStartPosition;
    struct Case {
        Vec3 drawn, pod, force;
    };
    // In the last case the pod hangs 0.9 m to the side, which is past 0.8 m, so the force has 900
    // across but only 800 forward.
    for (auto& [drawn, pod, force] : {Case{{0, -0.2f, 0}, {0, -0.1f, 0}, {0, 82.5f, 825}}, Case{{0, -1.6f, 0}, {0, -0.8f, 0}, {0, 800, 1000}},
                                      Case{{0, -9, 0}, {0, -1, 0}, {0, 1000, 1000}}, Case{{-1.8f, 0, 0}, {-0.9f, 0, 0}, {900, 0, 800}}}) {
        Vec3 place = DragLaunch::PulledBy(drawn), flies = DragLaunch::LaunchVector(place);
        EXPECT_LT(glm::distance(place, start + pod), 1e-4f) << drawn.x << " " << drawn.y;
        EXPECT_LT(glm::distance(flies, force), 0.1f) << drawn.x << " " << drawn.y;
    }
}

/// In the yard, with the first question answered.
class DozevedTest : public testing::Test {
protected:
    DozevedTest() {
        child.ComeHome();
        child.GoTo("dozeved-scene");
        child.Wait(3);
        Answering::Right(child);
        child.Wait(1);
        child.PressIfThere("Okay");
        child.Wait(1);
    }
    static int& Score() { return The<BallManager>().Score; }
    /// No placard comes any more.
    static void KeepTargetsDown() {
        The<TargetManager>().SetOn(false);
        Destroy(*World::Now().Find("PlacardHolder"));
    }
    /// Sends the waiting pod off, and waits until it has popped.
    void Fling(Vec3 force, double seconds = 1.6) {
        auto& pod = The<DragLaunch>();
        // Does what letting go does: launch, then remove the DragLaunch, so that the next search
        // for one finds the next pod and not the flying one.
        pod.Object().Find<ForceLaunch>()->Launch(force);
        Destroy(pod);
        child.Wait(seconds);
    }
    Child child;
};

TEST_F(DozevedTest, EachSideOfTheYardHasItsPointsAndAHundredEarnTheBadge) {
    KeepTargetsDown();
    The<BallManager>().StartPlayTime(99);
    Destroy(The<DragLaunch>().Object());
    child.Wait(0.1);
    std::set<int> moods;
    struct Case {
        const char* where;
        Vec3 force;
        int points;
    };
    for (auto& [where, force, points] : {Case{"floor", {0, 0, 600}, 1}, Case{"left", {-900, 300, 500}, 1}, Case{"right", {900, 300, 500}, 1},
                                         Case{"back", {0, 300, 1000}, 2}, Case{"over the wall", {0, 1000, 1000}, 0}}) {
        int before = Score(), splats = The<DecalPainter>().Object().ChildCount();
        Fling(force, 4);
        EXPECT_EQ(Score() - before, points) << where;
        EXPECT_EQ(The<DecalPainter>().Object().ChildCount() > splats, points > 0) << where;
        moods.insert(World::Now().Find("Cat")->Find<Animator>()->StateOf());
    }
    EXPECT_GT(moods.size(), 1u) << "the cat on the wall is to mind what flies by";
    // 97 and 2 for the back wall make 99, one short of the badge; the floor then adds the 1 that
    // earns it.
    Score() = 97;
    Fling({0, 300, 1000});
    EXPECT_EQ(Score(), 99);
    child.Wait(1);
    EXPECT_FALSE(child.FindRequest("PUT /api/v2/badges/DozevedBadge"));
    Fling({0, 0, 600});
    child.Wait(1);
    child.ExpectRequest("PUT /api/v2/badges/DozevedBadge", {{"achieved", true}});
}

TEST_F(DozevedTest, APlacardIsWorthTenAndAnotherOneFollows) {
    auto& manager = The<BallManager>();
    int before = Score();
    // Called as if a pod had popped on a placard, with no throw that could miss. TargetsHit rises
    // only if a placard has been up before.
    manager.BallDestroyed("Placard", {0, 1, 5});
    EXPECT_EQ(Score() - before, 10);
    EXPECT_EQ(The<TargetManager>().TargetsHit, 1);
    child.ExpectToSee("+ 10");
    child.Wait(2);
    child.ExpectNotToSee("+ 10");
}

TEST_F(DozevedTest, AnAnswerWorthNothingGivesOnePodAndTheFifteenthEndsTheGame) {
    KeepTargetsDown();
    auto& manager = The<BallManager>();
    Destroy(The<DragLaunch>().Object());
    // Zero turns still give one pod, and once that has popped the next question is due.
    manager.StartPlayTime(0);
    child.Wait(0.1);
    Fling({0, 0, 600}, 3);
    EXPECT_TRUE(The<DozevedGame>().IsQuestionTime());
    while (manager.BallCount() > 1) manager.DecrementBalls();
    Answering::Right(child);
    child.Wait(2);
    // Read before the last pod, which lands on the floor for 1 point; the posted score must hold
    // that point too.
    int score = Score();
    Fling({0, 0, 600});
    child.WaitToSee("Well played!");
    child.ExpectRequest("POST /api/games/dozeved/best_scores", {{"score", std::to_string(score + 1)}});
}

TEST_F(DozevedTest, TimeUpWithAPodInHandShowsWhatWasPosted) {
    Score() = 42;
    child.Wait(290);
    child.TheHands().Hold(1, child.PlaceOf("Sling"));
    child.WaitToSee("Time's up!", 20);
    // The finger pulls after time is up, so the pod must not fly and 42 must stay.
    child.TheHands().Pull(1, child.PlaceOf("Sling") - Vec2(0, 80));
    child.TheHands().LetGo(1);
    child.WaitToSee("Well played!");
    child.ExpectToSee("42");
    child.ExpectRequest("POST /api/games/dozeved/best_scores", {{"score", "42"}});
}

TEST_F(DozevedTest, TimeUpOverAQuestionOrJustBeforeItEndsTheGameWithoutAnother) {
    KeepTargetsDown();
    auto& game = The<DozevedGame>();
    Destroy(The<DragLaunch>().Object());
    The<BallManager>().StartPlayTime(1);
    child.Wait(0.1);
    // Long enough for the pod to pop, but not for the next question to come. The 1.5 s after
    // EndGame then show that it stays away.
    Fling({0, 0, 600}, 0.9);
    ASSERT_FALSE(game.IsQuestionTime());
    game.EndGame();
    child.Wait(1.5);
    EXPECT_FALSE(game.IsQuestionTime());
    child.WaitToSee("Well played!");

    // The other half: nobody answers the first question, and the time runs out over it.
    child.GoTo("dozeved-scene");
    child.Wait(3);
    EXPECT_TRUE(The<DozevedGame>().IsQuestionTime());
    child.WaitToSee("Well played!", 310);
}

TEST_F(DozevedTest, OldPaintMakesRoomForNewAndPlacardsStayClean) {
    KeepTargetsDown();
    child.Wait(0.1);
    auto& painter = The<DecalPainter>();
    auto first = painter.Paint({0, 0, 3}, {0, 1, 0}, 1, 0);
    ASSERT_EQ(first.size(), 1u);
    // Counts what was really painted, as fewer splats than asked for may find a place. With 999
    // after the first the pool is full and the first is still there; one more pushes it out.
    for (int left = 999; left > 0;) left -= int(painter.Paint({0, 0, 3}, {0, 1, 0}, std::min(left, 50), 0).size());
    child.Wait(0.1);
    EXPECT_TRUE(first[0]);
    EXPECT_EQ(painter.Paint({0, 0, 3}, {0, 1, 0}, 1, 0).size(), 1u);
    child.Wait(0.1);
    EXPECT_FALSE(first[0]);

    // Paint flies to all sides.
    std::set<std::pair<bool, bool>> sides;
    // Slants of 0.00001 count as none; if they chose a side, all paint would fly into one quarter
    // instead of four.
    for (auto& splat : painter.Paint({0, 0, 3}, {1e-5f, 1, -1e-5f}, 40, 0)) sides.emplace(splat->Position().x > 0, splat->Position().z > 3);
    EXPECT_EQ(sides.size(), 4u);

    auto& board = SceneObject::Create("Board");
    board.SetTag("Placard");
    board.SetPosition({0, 0, 3});
    board.Add<BoxCollider>().SetSize({12, 1, 12});
    child.Wait(0.1);
    EXPECT_TRUE(painter.Paint({0, 0, 3}, {0, 1, 0}, 20, 0).empty());
}

TEST_F(DozevedTest, PodsPassThroughTheHoleOfAWall) {
    KeepTargetsDown();
    auto& wall = SceneObject::Create("Wall");
    wall.SetPosition({0, 2.5f, 0});
    wall.Add<BoxCollider>().SetSize({8, 5, 0.5f});
    auto& hole = SceneObject::Create("Hole", &wall);
    auto& room = hole.Add<BoxCollider>();
    room.SetTrigger(true);
    // Three metres deep, the trigger begins 1.25 m before the wall's face, so the pod ignores the
    // wall before it gets there.
    room.SetSize({2, 2, 3});
    hole.Add<WallHole>();
    int before = Score();
    Fling({0, 300, 1000});
    EXPECT_EQ(Score() - before, 2);
}

}
