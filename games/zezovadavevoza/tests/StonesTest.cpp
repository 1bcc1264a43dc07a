/*
 * Plays whole races through a simulated child and looks at scores, stones, positions and what is
 * on the screen. Each test enters the lobby first and mostly goes through Begin, then answers
 * questions through the game or moves the racers directly. The waits follow the length of a hop,
 * 1.6 seconds, and of the computer's delay, so they have to change along with those. Friends are
 * played by sending their remote calls, right ones and wrong ones.
 */
#include <gtest/gtest.h>

#include "core/clock/CountdownClock.h"
#include "core/tests/Ear.h"
#include "core/tests/The.h"
#include "engine/object/tests/SetFields.h"
#include "framework/game/GameManager.h"
#include "games/zezovadavevoza/ZezovadaVevozaGame.h"
#include "games/zezovadavevoza/stoners/BotStonerController.h"
#include "games/zezovadavevoza/stoners/StonersController.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::ZezovadaVevoza;

namespace {

/// A signed-in child who races.
class StonesTest : public testing::Test {
protected:
    StonesTest() {
        child.ComeHome();
    }
    void EnterLobby(const std::string& scene = "zezovadavevoza", int place = 0) {
        child.EnterLobby(scene, place);
    }
    /// Up to the first question.
    void Begin() {
        child.Press("Start now");
        child.Wait(3.2);
    }
    static Stoner& Racer(int index) { return The<StonersController>()[index]; }
    // Needs a child in the lobby, since LocalStoner is empty until AddLocalPlayer has run.
    static Stoner& Me() { return *The<StonersController>().LocalStoner(); }
    static int StoneCount() { return int(The<SteppingStoneController>().Stones.size()); }
    static bool IsAsked() { return The<ZezovadaVevozaGame>().IsQuestionTime(); }
    /// As an answer that is worth so much does.
    void Answer(int value) {
        Kelvex::Games::Answer answer{.Correct = true, .Value = value};
        The<ZezovadaVevozaGame>().QuestionAnsweredCorrectly(answer);
        child.Wait(.5);
        The<ZezovadaVevozaGame>().CorrectAnswerLockoutEnded(answer);
        // How to play, before the first hops
        child.Wait(.1);
        child.PressIfThere("Okay");
    }
    Child child;
};

TEST_F(StonesTest, AnAnswerIsWorthItsHopsAndOneQuestionFollows) {
    EnterLobby();
    Begin();
    int asked = 0;
    auto manager = World::Now().Find<Kelvex::Games::Common::GameManager>();
    manager->onQuestionTimeStarted.Add({manager.Get(), [&] { ++asked; }});
    EXPECT_EQ(StoneCount(), 2) << "the computer starts beside the child";
    Answer(3);
    EXPECT_FALSE(IsAsked());
    // Long enough for the third hop to begin but not to end, so the score is already full while
    // the next question still has to wait.
    child.Wait(1.6 * 2 - .4);
    EXPECT_EQ(Me().Score, 3) << "a hop counts when it starts";
    EXPECT_FALSE(IsAsked());
    child.Wait(1.7);
    EXPECT_EQ(asked, 1);
    // The two first stones and one for each of the three hops; the computer has not answered yet.
    EXPECT_EQ(StoneCount(), 5);
    // The height is taken out, because a stone may lie above or below 0 while the racer lands at
    // 0.
    EXPECT_EQ(Me().Position(), The<SteppingStoneController>().Stones.back()->EndPosition() * Vec3(1, 0, 1));
    // Three hops of 1 from the start at 0.5.
    EXPECT_FLOAT_EQ(Me().Position().z, -2.5f);

    // Neither what is worth nothing nor a mistake moves anybody, and the game goes on
    Answer(0);
    EXPECT_TRUE(IsAsked());
    Answering::Wrong(child);
    child.Wait(3);
    EXPECT_TRUE(IsAsked());
    EXPECT_EQ(Me().Score, 3);
    EXPECT_FALSE(Me().IsMoving());
}

TEST_F(StonesTest, StonesLieApartInTheirLanesWhileThereIsRoom) {
    EnterLobby();
    Begin();
    auto& stones = The<SteppingStoneController>();
    auto& me = Me();
    for (int i = 0; i < 20; ++i) {
        // Beside each place two neighbours lie close to the lane
        float z = me.Position().z - 1;
        // Lane 0 goes from -4.2 to -2.1. Each neighbour blocks 0.8 around itself, which leaves
        // about -3.5 to -2.8 for the hop.
        for (float x : {-4.3f, -2.0f}) stones.PlaceStone(1, {x, 0, z});
        me.JumpBetweenStones(1);
        auto last = stones.Stones.back();
        for (auto& stone : stones.Stones) {
            if (stone == last) continue;
            EXPECT_GE(glm::distance(stone->EndPosition() * Vec3(1, 0, 1), last->EndPosition() * Vec3(1, 0, 1)), .8f);
        }
        EXPECT_GE(last->EndPosition().x, -4.2f);
        EXPECT_LE(last->EndPosition().x, -2.1f);
        // A little more than one hop, so that the next place is measured from where the racer has
        // landed.
        child.Wait(1.7);
    }
    // One that finds no room comes all the same
    for (float x = -4.2f; x < -2; x += .3f) stones.PlaceStone(1, {x, 0, me.Position().z - 1});
    int score = me.Score;
    me.JumpBetweenStones(1);
    EXPECT_EQ(me.Score, score + 1);
}

TEST_F(StonesTest, FiftyHopsOfTheChildsOwnEarnTheBadge) {
    for (auto [scene, feat, badge] : {std::tuple{"zezovadavevoza", "Scored 50 points or more in Zezovada Vevoza", "ZezovadaVevozaBadge"},
                                      {"cavejump", "Scored 50 points or more in Ruda Dere", "StoneJumpBadge"}}) {
        SCOPED_TRACE(scene);
        Ear ear(feat);
        EnterLobby(scene);
        Begin();
        // Well past fifty, but not the child's own, so its hop must not be heard.
        Racer(1).Score = 60;
        Racer(1).JumpBetweenStones(1);
        // The next hop makes 49, one too few; the two after it make 50 and 51.
        Me().Score = 48;
        Me().JumpBetweenStones(1);
        child.Wait(1.8);
        EXPECT_EQ(ear.heard, 0);
        Me().JumpBetweenStones(2);
        // Only the first of the two has begun, and it counts at once.
        child.Wait(.1);
        EXPECT_EQ(ear.heard, 1);
        child.Wait(3.2);
        // The 51st hop publishes the feat a second time.
        EXPECT_EQ(ear.heard, 2);
        child.ExpectRequest(std::string("PUT /api/v2/badges/") + badge, {{"achieved", true}});
    }
}

TEST_F(StonesTest, TheLaneAfterTheLastIsTheFirst) {
    EnterLobby("zezovadavevoza", 3);
    Begin();
    EXPECT_EQ(Me().Lane(), 3);
    // Lane 3 begins at 3 * 2.1 - 4.2 = 2.1.
    EXPECT_GT(Me().Position().x, 2.1f);
    EXPECT_EQ(The<BotStonerController>().Stoner().Get(), &Racer(0));
    for (int i : {1, 2}) EXPECT_FALSE(Racer(i).Assigned);
    // Time for about four answers of the computer. At 0.8 each, all four being wrong has a chance
    // of only 0.0016.
    child.Wait(11 * 4);
    EXPECT_GT(The<BotStonerController>().Score, 0);
    // Its answers are worth 1 at most, so each right one is a single hop and both counts go up
    // together.
    EXPECT_EQ(The<BotStonerController>().Score, Racer(0).Score);
}

TEST_F(StonesTest, WhoIsInTheAirWhenTheTimeIsUpHasItsPointAndNothingMore) {
    EnterLobby();
    SetFields(The<ZezovadaVevozaGame>(), {{"_gameLength", 6}});
    // Right every time and worth one hop, so its score at a given moment is known; within the 6
    // seconds it answers once.
    SetFields(The<BotStonerController>(), {{"_answerDelay", 4}, {"_correctAnswerFrequency", 1}, {"_maxQuestionValue", 1}});
    Begin();
    Answer(3);
    child.Wait(1.3);
    EXPECT_EQ(Me().Score, 2);
    EXPECT_EQ(Racer(1).Score, 1);
    // Of equals the first one cheers
    Racer(1).Score = 2;
    child.Wait(2);
    // The third hop was still queued when the time ran out and was dropped.
    EXPECT_EQ(Me().Score, 2);
    EXPECT_FALSE(IsAsked());
    EXPECT_TRUE(Me().Animator->IsIn("Cheer"));
    EXPECT_FALSE(Racer(1).Animator->IsIn("Cheer"));
    child.WaitToSee("Well played!");
    child.Wait(1);
    child.ExpectToSee("2 stones");
    // The tie was made on the Stoner alone; the computer's own count is still 1.
    child.ExpectToSee("1 stone");
    child.ExpectToSee("Challenger");
}

TEST_F(StonesTest, WhoNeverHoppedIsNotToldHowWhenTheTimeIsUp) {
    EnterLobby();
    SetFields(The<ZezovadaVevozaGame>(), {{"_gameLength", 5}});
    Begin();
    child.WaitToSee("Time's up!", 3);
    child.ExpectNotToSee("Okay");
    child.WaitToSee("Well played!", 6);
}

TEST_F(StonesTest, FriendsHopWhereTheySayAndNobodySpeaksForAnother) {
    // Whose avatar never comes races all the same
    child.TheSchool().Obey({.which = "GET /api/v2/users/*", .delay = -1});
    EnterLobby();
    child.TheFriends().Join(1);
    child.TheFriends().Join(2);
    child.Wait(2);
    child.Press("Start now");
    child.Wait(1);
    EXPECT_FALSE(Racer(1).Animator);
    auto& stones = The<SteppingStoneController>();
    // Sends a hop as friend who to the racer of the given lane. The two differ on purpose in some
    // calls.
    auto hop = [&](int who, int lane, Json place, int index = 0, float turn = 90) {
        child.TheFriends().Call(who, "JumpToNextStoneRemote", {place, true, index, turn}, "Player " + std::to_string(lane));
        child.Wait(.1);
    };
    int before = StoneCount();
    // The places themselves fit: -3, 1.2 and 3.3 lie in lanes 0, 2 and 3. Only the sender is
    // wrong, as friend 1 has lane 1.
    for (int lane : {0, 2, 3}) hop(1, lane, {lane * 2.1 - 3, 0, -.5});
    // From here the sender is right and each call breaks one other rule: outside the lane, too far
    // ahead, too high, an index past the list, one below 0, and a turn beyond 360.
    hop(1, 1, {-3, 0, -.5});
    hop(1, 1, {-1, 0, -5.5});
    hop(1, 1, {-1, 9, -.5});
    hop(1, 1, {-1, 0, -.5}, 99);
    hop(1, 1, {-1, 0, -.5}, -1);
    hop(1, 1, {-1, 0, -.5}, 0, 1e9f);
    EXPECT_EQ(StoneCount(), before);
    for (int lane : {0, 1, 2}) EXPECT_EQ(Racer(lane).Score, 0);

    hop(1, 1, {-1.5, 0, -.5}, 1);
    // The next one is quicker on its way
    hop(1, 1, {-.5, 0, -1.5});
    EXPECT_EQ(Racer(1).Score, 2);
    EXPECT_EQ(StoneCount(), before + 2);
    EXPECT_EQ(stones.Stones.back()->EndPosition().x, -.5f);
    // The stone's own small turn is added to the 90 that was sent, hence the margin.
    EXPECT_NEAR(stones.Stones.back()->Object().LocalEuler().y, 90, 5);
    // About 1.2 seconds have gone by since the first hop was sent, which is its turn of 0.4 and
    // its flight of 0.8.
    child.Wait(1);
    EXPECT_NEAR(Racer(1).Position().x, -1.5f, .05f) << "it lands on each";
    child.Wait(2);
    EXPECT_EQ(Racer(1).Position(), Vec3(-.5f, 0, -1.5f));
    child.Wait(6);
    ASSERT_TRUE(Racer(1).Animator) << "one of the presets stands in";
    // The wrong friend goes first, so that a slip still showing from the right one cannot be taken
    // for his.
    for (int who : {2, 1}) {
        child.TheFriends().Call(who, "SlipRemote", Json::array(), "Player 1");
        child.Wait(.3);
        EXPECT_EQ(Racer(1).Animator->IsIn("Wobble") || Racer(1).Animator->IsIn("Skid"), who == 1);
    }

    child.TheFriends().Leave(1);
    child.Wait(.5);
    EXPECT_FALSE(Racer(1).Assigned);
    // Its score is not 0, so Unassign leaves even the first stone.
    EXPECT_EQ(StoneCount(), before + 2) << "what it hopped on stays";
    Answer(1);
    child.Wait(2);
    EXPECT_TRUE(IsAsked());
}

TEST_F(StonesTest, WhoSitsSwaysWhenSlipping) {
    EnterLobby();
    Begin();
    auto model = Me().Figure()->Model();
    model.EnforceWheelchair();
    // Shown again because the wheelchair is noticed only in OnPlaced.
    Me().Figure()->Show(model);
    child.Wait(.5);
    // Angles may be given as 0 to 360; this turns 355 into -5.
    auto tilt = [] { return std::remainder(Me().Character->LocalEuler().z, 360.0f); };
    Me().Slip();
    for (float expected : {-5, 5, -5}) {
        child.Wait(.25);
        EXPECT_NEAR(tilt(), expected, 1.5f);
    }
    // The last swing back to upright takes only 0.125 seconds.
    child.Wait(.3);
    EXPECT_NEAR(tilt(), 0, .01f);
}

}
