/*
 * Plays the game in a signed-in session and checks scoring, turns, falls and the end of a round.
 * The fixture fixes the jump speed and pays for three jumps without a question; Hold then plays
 * one whole jump, and WaitFor steps time until a state comes.
 */
#include <gtest/gtest.h>

#include "core/tests/Ear.h"
#include "engine/object/World.h"
#include "engine/object/tests/SetFields.h"
#include "games/kiteboarding/KiteboardingGame.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::Kiteboarding;
using enum KiteboarderState;

namespace {

/// Every jump takes two seconds.
struct KiteboardingTest : testing::Test {
    Child child;

    KiteboardingTest() {
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("Yes please!");
        child.GoTo("kiteboarding");
        child.Wait(1);
        // Equal limits leave nothing to chance: with a gravity of 5, a jump lasts 5 * 2 / 5 = 2
        // seconds.
        SetFields(Game(), {{"_minJumpImpulse", 5}, {"_maxJumpImpulse", 5}});
        Pay(3);
        child.PressIfThere("Okay");
        child.Wait(0.1);
    }
    static KiteboardingGame& Game() { return *World::Now().Find<KiteboardingGame>(); }
    static bool Sprays() { return Game().Rider()->Object().Below("spray")->IsActive(); }
    void Pay(int jumps) {
        Kelvex::Games::Common::Answer answer;
        answer.Value = jumps;
        Game().CorrectAnswerLockoutEnded(answer);
        child.Wait(0.5);
    }
    void WaitFor(KiteboarderState state) {
        for (int i = 0; i < 1000 && Game().State() != state; ++i) child.Wait(0.02);
        ASSERT_EQ(Game().State(), state);
    }
    /// Lands, unless the trick is held for too long.
    void Hold(double seconds) {
        WaitFor(IdleWater);
        Game().StartTrick();
        child.Wait(seconds);
        Game().EndTrick();
        WaitFor(IdleWater);
        child.Wait(0.1);
    }
};

TEST_F(KiteboardingTest, TheLongerItIsHeldTheMoreItCountsAndTwiceAboveTheWater) {
    Hold(0.02);
    child.ExpectToSeeIn("1", "Score");
    Hold(0.8);
    child.ExpectToSeeIn("6", "Score");
    EXPECT_FALSE(Game().IsQuestionTime());
    Hold(1.85);
    child.ExpectToSeeIn("26", "Score");
    child.ExpectToSee("Perfect landing!");
    EXPECT_TRUE(Game().IsQuestionTime());
    child.ExpectNotToSee("Trick!");
}

// 2.5 seconds outlast the jump, so EndTrick finds no trick to count. The spray stays off until the
// next landing.
TEST_F(KiteboardingTest, WhoHoldsItTooLongFallsIn) {
    Hold(2.5);
    child.ExpectToSeeIn("0", "Score");
    EXPECT_FALSE(Sprays());
    Hold(0.5);
    EXPECT_TRUE(Sprays());
}

TEST_F(KiteboardingTest, APressInATurnJumpsWhenItIsOverUnlessItIsLetGoBefore) {
    WaitFor(Turning);
    Game().StartTrick();
    child.Wait(0.3);
    Game().EndTrick();
    WaitFor(IdleWater);
    child.Wait(0.1);
    EXPECT_EQ(Game().State(), IdleWater);

    WaitFor(Turning);
    Game().StartTrick();
    Game().StartTrick();
    WaitFor(PerformingTrick);
    Game().EndTrick();
    WaitFor(IdleWater);
    child.Wait(0.3);
    EXPECT_EQ(Game().State(), IdleWater);
}

TEST_F(KiteboardingTest, ItTurnsOnOneSideAndThenOnTheOther) {
    WaitFor(Turning);
    for (int i = 0; i < 3; ++i) {
        float before = Game().Direction();
        WaitFor(IdleWater);
        WaitFor(Turning);
        float side = Game().Rider()->Object().Position().x * before;
        // Turns are drawn between 4 and 7; the extra 0.2 covers what the rider still goes before
        // the turn is seen.
        EXPECT_GE(side, 4);
        EXPECT_LE(side, 7.2f);
        EXPECT_EQ(Game().Direction(), -before);
    }
}

TEST_F(KiteboardingTest, TimeThatEndsInTheAirLetsTheRiderLand) {
    SetFields(Game(), {{"_gameDuration", 2}});
    Game().StartGame();
    Pay(1);
    WaitFor(IdleWater);
    Game().StartTrick();
    // With the half second in Pay this passes the clock's 2 seconds, but not the jump's.
    child.Wait(1.7);
    child.ExpectNotToSee("Well played!");
    EXPECT_TRUE(Game().IsInAir());
    // It doesn't count any more.
    Game().EndTrick();
    child.WaitToSee("Well played!");
    child.ExpectToSeeIn("0", "Results");
}

TEST_F(KiteboardingTest, TheBadgeTakes350Points) {
    Ear ear("Scored 350 in Kiteboarding");
    // Equal limits clamp the first trick to 349 points and the second to 1, and half a second is
    // too short for doubling: 349 stays silent, 350 is heard.
    SetFields(Game(), {{"_minBasicScore", 349}, {"_maxBasicScore", 349}});
    Hold(0.5);
    EXPECT_EQ(ear.heard, 0);
    SetFields(Game(), {{"_minBasicScore", 1}, {"_maxBasicScore", 1}});
    Hold(0.5);
    EXPECT_EQ(ear.heard, 1);
}

}
