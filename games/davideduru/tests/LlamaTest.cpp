/*
 * Plays whole rounds of the llama game through a simulated child and checks time, score, streak,
 * steering, faces and camera. A round begins with Answer, which gets the questions out of the way,
 * and ends when WaitForQuestion sees play stop. In between, Drop places single things so that the
 * truck's chance throws don't disturb the counts. Times are in seconds of play, and the margins
 * allow for waiting in steps of 0.1.
 */
#include <gtest/gtest.h>

#include "core/tests/The.h"
#include "engine/camera/Camera.h"
#include "engine/object/tests/SetFields.h"
#include "framework/game/GameManager.h"
#include "games/davideduru/LlamaDashGame.h"
#include "games/davideduru/food/VegetableMovement.h"
#include "games/davideduru/llama/ScoreManager.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::DavidEduru;

namespace {

/// In the desert, at the first question. The truck throws nothing unless it is told to.
class LlamaTest : public testing::Test {
protected:
    LlamaTest() {
        child.ComeHome();
        child.GoTo("llamadash");
        child.Wait(3);
        // A zone without width has the same left and right edge, so each position of the truck
        // counts as outside and LaunchVegetables returns early.
        SetLaunchZone(0);
    }
    static SceneObject& Thing(const char* name) { return *World::Now().Find(name); }
    static float X() { return Thing("Llama").Position().x; }
    static void SetLaunchZone(float width) {
        Thing("Launch zone").Find<BoxCollider>()->SetSize({width, 2, 2});
    }
    static bool IsPlaying() { return The<LlamaDashGame>().isPlaying(); }

    /// Answers this round's questions, the wrong ones first.
    void Answer(int wrong) {
        auto& game = The<LlamaDashGame>();
        for (int i = 0; i < wrong; ++i) game.QuestionAnsweredIncorrectly({});
        for (int i = 0; i < 3; ++i) {
            // Play must not begin before the third right answer has had its lockout ended.
            ASSERT_FALSE(IsPlaying());
            game.QuestionAnsweredCorrectly({});
            game.CorrectAnswerLockoutEnded({});
        }
        child.Wait(0.1);
        child.PressIfThere("Okay");
    }
    /// Lets something fall there, which takes two seconds or so.
    void Drop(float x, bool isGarbage = false) {
        The<ObjectsPool>().Extract()->Find<VegetableMovement>()->Initialize({x, 3, 0}, {x, 0.25f, 0},
                                                                            isGarbage);
    }
    /// How long this round of play still lasts.
    double WaitForQuestion() {
        // Gives up after 60 seconds, so a round that doesn't end fails the caller's check instead
        // of hanging the test.
        double begin = child.Played();
        while (IsPlaying() && child.Played() < begin + 60) child.Wait(0.1);
        return child.Played() - begin;
    }
    Child child;
};

TEST_F(LlamaTest, WhoNeedsTwiceAsManyAnswersHasHalfTheTime) {
    // Two wrong and three right make five answers, which still earn the full 18 seconds; three
    // wrong make six, twice the three needed, and earn 9.
    Answer(2);
    EXPECT_NEAR(WaitForQuestion(), 18, 0.4);
    Answer(3);
    EXPECT_NEAR(WaitForQuestion(), 9, 0.4);
}

TEST_F(LlamaTest, ARoundEndsWithTheLastThingInTheAir) {
    Answer(0);
    child.Wait(17.3);
    // Let go about 17.3 seconds into a round of 18, so it is still falling at 18.4, when play has
    // to go on.
    Drop(X());
    child.Wait(1.1);
    EXPECT_TRUE(IsPlaying()) << "though the bar is empty";
    child.Wait(1.3);
    child.ExpectToSeeIn("1", "Score");
    EXPECT_NEAR(WaitForQuestion(), 0.3, 0.5) << "what was caught adds time";

    // On the ground it makes the time run faster, and ends the round as well.
    Answer(0);
    // Four metres to the side the llama doesn't catch it, so the score must still be 1 at the end.
    Drop(X() - 4);
    child.Wait(16.2);
    Drop(X() - 4);
    Drop(X() - 3);
    // The last two set off after 16.2 seconds and need two or so to land, which puts the end near
    // 18.4.
    EXPECT_NEAR(WaitForQuestion(), 2.2, 0.5);
    EXPECT_EQ(The<ObjectsPool>().GetActiveObjects(), 0);
    child.ExpectToSeeIn("1", "Score");
}

TEST_F(LlamaTest, TinsComeToWhoIsGoodAndCostTimeAndStreak) {
    auto& game = The<LlamaDashGame>();
    Answer(0);
    auto tins = [&] {
        int count = 0;
        // Only asks the game 200 times what the next throw would be; nothing is thrown.
        for (int i = 0; i < 200; ++i) count += game.GetIfLauchShouldBeGarbage();
        return count;
    };
    // Three steps of streak bring no tins yet. The fourth does, about 40 in 200 or one in five,
    // and the margin of 25 leaves room for chance.
    for (int i = 0; i < 3; ++i) game.IncreaseStreak();
    EXPECT_EQ(tins(), 0);
    game.IncreaseStreak();
    EXPECT_NEAR(tins(), 40, 25);
    Drop(X(), true);
    child.Wait(2.4);
    EXPECT_EQ(game.GetStreak(), 2);
    child.ExpectToSeeIn("0", "Score");
    // Of the 18 seconds, 2.4 have been waited and the tin costs another 2.
    EXPECT_NEAR(WaitForQuestion(), 18 - 2.4 - 2, 0.4);
}

TEST_F(LlamaTest, ItRunsToTheFingerUnlessAKeySaysOtherwise) {
    Answer(0);
    Drop(-3, true);
    child.Wait(0.1);
    EXPECT_EQ(Thing("Hand").Position().x, -3) << "it shows where to press";
    auto& hands = child.TheHands();
    float start = X();
    Vec2 llama = child.PlaceOf("Llama");
    // So little to the side of the llama that it needn't move for it.
    hands.Hold(1, llama + Vec2(40, 0));
    child.Wait(0.5);
    EXPECT_EQ(X(), start) << "it is there already";
    // The key wins over the finger that is still down: half a second to the left makes 2.5 metres.
    // Once the key is up, the finger calls the llama back to where it began.
    hands.HoldKey("Left");
    child.Wait(0.5);
    EXPECT_NEAR(X(), start - 2.5f, 0.3f);
    hands.LetKeyGo("Left");
    child.Wait(1);
    EXPECT_NEAR(X(), start, 0.5f);
    // Thumbs take turns.
    hands.Hold(2, llama - Vec2(300, 0));
    // The second finger came down while the first was held, and must take over as soon as that one
    // is lifted.
    hands.LetGo(1);
    child.Wait(0.3);
    EXPECT_LT(X(), start - 1);
    hands.LetGo(2);
    EXPECT_FALSE(World::Now().Find("Hand"));

    // A finger on a button steers nothing, and in a pause nothing moves.
    start = X();
    hands.Hold(1, child.PlaceOf("Home"));
    child.Wait(0.5);
    hands.LetGo(1);
    hands.HoldKey("Left");
    child.Wait(20);
    EXPECT_EQ(X(), start);
    hands.LetKeyGo("Left");
    child.Press("Play on");
    // The 20 seconds of pause don't count; about 3.3 seconds of play are gone.
    EXPECT_NEAR(WaitForQuestion(), 18 - 3.3, 0.6);
}

TEST_F(LlamaTest, ACactusThrowsItBackAlsoAsTheRoundEnds) {
    auto& hands = child.TheHands();
    Answer(0);
    auto hit = [&] {
        // Close enough to the cactus that 0.3 seconds to the right run into it.
        Thing("Llama").SetPosition({5, 0, 0});
        hands.HoldKey("Right");
        child.Wait(0.3);
        hands.LetKeyGo("Right");
    };
    hit();
    hands.HoldKey("Right");
    child.Wait(0.8);
    float back = X();
    // It meets the cactus at about 5.7 and is thrown back some 2.4, although the key is held.
    EXPECT_NEAR(back, 5.7f - 2.4f, 0.3f);
    child.Wait(0.2);
    EXPECT_EQ(X(), back) << "it is dazed";
    child.Wait(0.4);
    EXPECT_GT(X(), back);
    hands.LetKeyGo("Right");

    // The waits up to here add up to 17.5 seconds, so the second hit falls just before the end of
    // the round, and the throw back runs into the question time.
    child.Wait(15.8);
    hit();
    WaitForQuestion();
    child.Wait(2);
    Answer(0);
    float start = X();
    hands.HoldKey("Left");
    child.Wait(0.3);
    EXPECT_LT(X(), start - 1) << "it has come round";
    hands.LetKeyGo("Left");
    // The second round is already under way, so this ends rounds two to five, and no questions are
    // answered after the fifth.
    for (int round = 2; round <= 5; ++round) {
        WaitForQuestion();
        if (round < 5) Answer(0);
    }
    child.WaitToSee("Well played!");
    child.ExpectToSee("2");
    EXPECT_FALSE(IsPlaying());
}

TEST_F(LlamaTest, FiftyVegetablesEarnTheBadge) {
    Answer(0);
    auto& bag = The<ScoreManager>();
    // Scores straight through the bag, which passes each new score on to the game, so nothing has
    // to be caught. The badge must wait for the fiftieth.
    for (int i = 0; i < 49; ++i) bag.IncreaseScore();
    child.Wait(1);
    EXPECT_FALSE(child.FindRequest("PUT /api/v2/badges/LlamaDashBadge"));
    bag.IncreaseScore();
    child.Wait(1);
    child.ExpectRequest("PUT /api/v2/badges/LlamaDashBadge", {{"achieved", true}});
}

TEST_F(LlamaTest, TheTruckThrowsSomethingEachTimeItComes) {
    auto& truck = The<TruckMovement>();
    auto& pool = The<ObjectsPool>();
    // As long as nothing is free it keeps its load.
    while (pool.Extract()) {
    }
    // SpawnVegetable returns before it counts the load down when the pool gives nothing.
    for (int i = 0; i < 9; ++i) truck.SpawnVegetable();
    pool.InsertAll();
    // A long way, so that everything would be thrown.
    SetFields(truck,
              {{"speedLimit", {20, 20}}, {"launchPorbability", 0}, {"minSecondsBetweenLaunches", 0.1}});
    Answer(0);
    SetLaunchZone(22);
    // At chance 0 only the overdue throw is left, so exactly one thing is expected. At chance 1
    // each interval throws until the load of at most 4 is gone.
    for (float chance : {0.0f, 0.0f, 1.0f, 1.0f, 1.0f, 1.0f}) {
        SetFields(truck, {{"launchPorbability", chance}});
        truck.SetPosition({-5, 0, 4}, 1);
        child.Wait(1);
        int thrown = pool.GetActiveObjects();
        EXPECT_GE(thrown, 1);
        EXPECT_LE(thrown, chance > 0 ? 4 : 1);
        pool.InsertAll();
    }
}

TEST_F(LlamaTest, TheFaceShowsWhatHappensUnlessItIsLocked) {
    auto& face = The<FaceSwap>();
    // A reference, so it follows the face, while neutral and sad below are copies to compare with.
    auto& shown = face.Object().Find<SpriteRenderer>()->sprite;
    auto neutral = shown;
    The<LlamaDashGame>().QuestionAnsweredIncorrectly({});
    child.Wait(0.5);
    auto sad = shown;
    EXPECT_NE(sad, neutral);
    // Both ways of showing a face must be ignored while it is locked, and nothing may be made up
    // for later.
    face.SetState(FaceState::Locked);
    face.ShowExpresion(Expresions::Happy, true);
    face.ShowExpresion(Expresions::Happy, 1, true, Expresions::Neutral);
    child.Wait(2);
    EXPECT_EQ(shown, sad);
    face.SetState(FaceState::Unlocked);
    face.ShowExpresion(Expresions::Excited, 0.5f, true, Expresions::Neutral);
    EXPECT_NE(shown, sad);
    child.Wait(0.7);
    EXPECT_EQ(shown, neutral);
    // With no happy face to choose from, the one shown stays.
    SetFields(face, {{"happyFace", Json::array()}});
    face.ShowExpresion(Expresions::Happy, true);
    EXPECT_EQ(shown, neutral);
}

TEST_F(LlamaTest, TheCameraSeesAllOfTheFieldIfItCan) {
    for (Vec3 limit : {Vec3(9.5f, 1, 0), Vec3(0, 1, -40)}) {
        child.GoTo("llamadash");
        ASSERT_FALSE(The<Kelvex::Games::Common::GameManager>().GameStarted());
        // Has to be moved before the game starts, as the assertions on either side of the wait
        // make sure.
        Thing("Limit").SetPosition(limit);
        child.Wait(3);
        ASSERT_TRUE(The<Kelvex::Games::Common::GameManager>().GameStarted());
        // The point at the side can be brought into view and the one at depth -40 can't; the game
        // must start in both cases.
        EXPECT_EQ(LlamaDashGame::IsInFrustrum(Thing("Limit"), *Camera::Main()), limit.z == 0);
    }
}

}
