/*
 * Plays the basketball game through a simulated child and checks the scoring, the turns, the
 * clock, the pooled things and the way the spots and the hoop change. The fixture enters a match
 * and stops the computer's player; a test then opens a turn where it needs one. Some tests report
 * baskets and misses straight to the score, others put balls or toasters in the air and let the
 * physics judge them. Much of what is checked is when something happens, so the lengths of the
 * waits matter.
 */
#include <gtest/gtest.h>

#include <random>
#include <set>

#include "core/clock/CountdownClock.h"
#include "core/tests/Ear.h"
#include "core/tests/The.h"
#include "engine/camera/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/object/World.h"
#include "engine/object/tests/SetFields.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/physics/SolidColliders.h"
#include "games/basketball/BasketballGame.h"
#include "games/basketball/court/UpdateLocation.h"
#include "games/basketball/players/BasketballBot.h"
#include "games/basketball/score/ScoreBasketball.h"
#include "games/basketball/shooting/ObjectPoolBasketball.h"
#include "games/basketball/shooting/Shooter.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::Basketball;
using Pool = ObjectPoolBasketball;

namespace {

/// A signed-in child on the court, with a match against the computer that has just begun.
class BasketballTest : public testing::Test {
protected:
    BasketballTest() {
        child.ComeHome();
        child.GoTo("Basketball");
        child.WaitToSee("Who will play");
        child.Press("Start now");
        child.Wait(1);
        // The computer's player stays out of it during the waits; where a test needs its throws,
        // it hands them to HandleBotResponse itself.
        The<BasketballBot>().SetPlaying(false);
    }
    static ScoreBasketball& Score() { return The<ScoreBasketball>(); }
    /// As a right answer does.
    void OpenTurn() {
        // This skips the question and goes straight to what follows a right answer. The half
        // second after it also runs off the clock, which the tolerances of the clock checks have
        // to cover.
        The<BasketballGame>().CorrectAnswerLockoutEnded({});
        child.Wait(0.5);
        child.PressIfThere("Okay");
    }
    static void Hit() {
        // The streak goes first because the points depend on it: the first basket then counts 1
        // and the second 2, which makes 3.
        Score().UpdateStreak(true);
        Score().UpdateScore(1);
    }
    static void Miss() {
        Score().UpdateStreak(false);
        Score().MissShot();
    }
    /// In the air, as if it had been thrown there.
    static SceneObject& Put(Pool::Kind kind, Vec3 place) {
        auto thing = The<Pool>().GetPooledObject(kind);
        thing->SetPosition(place);
        thing->SetActive(true);
        // A pooled thing may still have the speed of its last flight, so it is set to rest and
        // simply falls from its place.
        thing->Find<RigidBody>()->SetVelocity(Vec3(0));
        return *thing;
    }
    // A ball let go at the first place drops through the hoop; one let go at the second comes down
    // beside it.
    static constexpr Vec3 AboveHoop{0, 4, 6}, Aside{4, 1, 4};

    /// How many throws from a spot hit the hoop when each pull ends at another place, in parts of the screen from its middle.
    int Throw(const SceneObject& spot, Vec2 from, const std::vector<Vec2>& pulls) {
        auto& shooter = The<Shooter>();
        int before = Score().CurrentScore();
        std::vector<SceneObject*> balls;
        for (Vec2 to : pulls) {
            // Copies of one ball let all the throws from a spot fly at the same time, without
            // drawing on the pool.
            auto& ball = Copy(*The<Pool>().All(Pool::Balls).at(0));
            ball.SetLayerOfTree(Layers::Use("Many balls"));
            ball.SetPosition(spot.Position());
            ball.SetActive(true);
            Vec2 power = shooter.PowerOf(from, to);
            // Adding 0.5 counts from the screen's left edge instead of its middle. A pull that
            // ends in the middle gives 0.5 and no turn; one that ends a quarter of the width to
            // the side, at 0.25 or 0.75, gives the full 20 degrees, and the clamp stops it there.
            float turn = -glm::clamp(Shooter::Remap(to.x + 0.5f, 0.25f, 0.75f, -20, 20), -20.0f, 20.0f);
            Vec3 ahead = spot.Rotation() * glm::angleAxis(glm::radians(turn), Vec3(0, 1, 0)) * Vec3(0, 0, 1);
            ball.Find<RigidBody>()->Push(ahead * power.x + Vec3(0, power.y, 0));
            balls.push_back(&ball);
        }
        // A ball has to be through the hoop by now to count. The copies go before the next spot is
        // tried, or late ones would add to its hits.
        child.Wait(1.7);
        for (auto* ball : balls) Destroy(*ball);
        child.Wait(0.1);
        return Score().CurrentScore() - before;
    }
    Child child;
};

TEST_F(BasketballTest, ThreeOfFourThrowsHit) {
    int balls = Layers::Use("Many balls");
    // All 200 balls start from the same point at once and would knock each other off course if
    // they could touch.
    Physics::Ignore(balls, balls);
    SetFields(The<UpdateLocation>(), {{"hoopMoveWave", 99}});
    Destroy(*World::Now().Find("Holder")->Find<SphereCollider>());
    auto& camera = *Camera::Main();
    // How far a practised child pulls.
    const std::pair<const char*, float> spots[] = {
        {"Near", .06f},  {"Line", .1f},      {"Left", .09f},      {"Right", .13f},  {"Middle", .15f},
        {"Side", .17f},  {"Far left", .28f}, {"Far right", .28f}, {"Corner", .18f}, {"Farthest", .28f}};
    // A fixed seed repeats the same numbers, but the standard leaves it to each library how a
    // normal distribution uses them. Limits as wide as 130 to 180 hits of 200 leave room for that.
    std::mt19937 chance(1);
    // The finger is off by 3 % of the screen's height, as a mean over all directions.
    std::normal_distribution<float> error(0, 0.03f / std::sqrt(2.0f));
    for (auto& [name, pull] : spots) {
        auto& spot = *World::Now().Find(name);
        // The ball's place on the screen depends on the view, so the camera has to stand where the
        // player would before it is worked out.
        camera.Object().SetPosition(spot.Child(0).Position());
        camera.Object().SetRotation(spot.Child(0).Rotation());
        auto size = Vec2(Screen::Now().Size());
        Vec2 from = Vec2(camera.WorldToScreen(spot.Position())) / size - 0.5f;
        // The ball lies 0.2 of the height below the middle. The longest pull, .28, therefore ends
        // at about -0.48, just above the lower edge at -0.5.
        EXPECT_NEAR(from.y, -0.2f, 0.01f) << name;
        std::vector<Vec2> pulls;
        // The error is a part of the height, but x counts in parts of the width, hence the factor.
        // On a screen of 1600 by 800 an error of 0.02 becomes 0.01 across. The pull is subtracted
        // because y grows upwards.
        for (int i = 0; i < 200; ++i) pulls.push_back(from + Vec2(error(chance) * size.y / size.x, error(chance) - pull));
        int hits = Throw(spot, from, pulls);
        EXPECT_GE(hits, 130) << name;
        EXPECT_LE(hits, 180) << name;
    }
}

TEST_F(BasketballTest, ATapThrowsNothingAndThePullingHandStays) {
    OpenTurn();
    child.TheHands().Tap(1, child.PlaceOf("Ball"));
    child.Wait(0.5);
    EXPECT_TRUE(World::Now().Find("Holder"));
    EXPECT_TRUE(World::Now().Find("Pulling"));
    auto& hands = child.TheHands();
    hands.Hold(1, child.PlaceOf("Ball"));
    child.Wait(0.1);
    // Taking hold of the ball is enough to remove the hand; it doesn't wait for the throw.
    EXPECT_FALSE(World::Now().Find("Pulling"));
    hands.Pull(1, child.PlaceOf("Ball") - Vec2(0, 50));
    hands.LetGo(1);
    child.Wait(0.1);
    EXPECT_FALSE(World::Now().Find("Holder"));
    // Long enough to show that the hand doesn't come back after a real throw.
    child.Wait(4);
    EXPECT_FALSE(World::Now().Find("Pulling"));
}

TEST_F(BasketballTest, EachBasketInARowCountsOneMore) {
    // It has to listen before the streak begins, as it counts what it hears from here on.
    Ear ear("Basketball 10x Streak");
    Hit(), Hit();
    EXPECT_EQ(Score().Points(), 3);
    Miss();
    EXPECT_FALSE(Score().IsStreaking());
    Hit();
    EXPECT_EQ(Score().Points(), 4);
    // Three baskets are in before the loop, so CurrentScore is 10 only at its last round, and only
    // there a toaster is due. The streak is 1 here and 9 after the loop, one short of the message.
    for (int i = 2; i <= 9; ++i) {
        EXPECT_EQ(The<Shooter>().ThrowsToaster(), Score().CurrentScore() == 10);
        Hit();
    }
    child.Wait(0.1);
    EXPECT_EQ(ear.heard, 0);
    Hit(), Hit();
    child.Wait(0.1);
    // Both the tenth and the eleventh basket in a row send the message.
    EXPECT_EQ(ear.heard, 2);
    // The first two baskets gave 1 + 2 = 3; the eleven since the miss gave 1 + 2 + ... + 11 = 66.
    EXPECT_EQ(Score().Points(), 3 + 66);

    // So it goes for the computer
    auto& game = The<BasketballGame>();
    // Two hits give 1 + 2, the miss nothing, and the last hit starts again at 1, which makes 4.
    for (bool hits : {true, true, false, true}) game.HandleBotResponse(hits);
    EXPECT_TRUE(child.Sees("Challenger: 4"));
}

TEST_F(BasketballTest, MissesEndTheTurnAndLeadElsewhere) {
    auto& game = The<BasketballGame>();
    auto& clock = The<Kelvex::Common::UI::CountdownClock>();
    auto asked = [&] { return game.IsQuestionTime(); };
    auto spot = The<UpdateLocation>().Spot().Name();
    EXPECT_TRUE(asked());
    OpenTurn();
    EXPECT_TRUE(clock.IsOn());
    Miss(), Miss();
    EXPECT_TRUE(game.IsShooting());
    Miss();
    EXPECT_FALSE(game.IsShooting());
    // The question comes between 0.8 and 1.2 seconds after the third miss, not at once.
    child.Wait(0.8);
    EXPECT_FALSE(asked());
    child.Wait(0.4);
    EXPECT_TRUE(asked());
    EXPECT_FALSE(clock.IsOn());
    float left = clock.RemainingSeconds();
    child.Wait(5);

    OpenTurn();
    EXPECT_NEAR(clock.RemainingSeconds(), left, 0.8f) << "the clock stands while a question is asked";
    // These are the fourth and fifth misses without a basket and leave the spot as it was; the
    // sixth moves it.
    Miss(), Miss();
    EXPECT_TRUE(game.IsShooting());
    EXPECT_EQ(The<UpdateLocation>().Spot().Name(), spot);
    Miss();
    EXPECT_FALSE(game.IsShooting());
    EXPECT_NE(The<UpdateLocation>().Spot().Name(), spot);
    child.Wait(1.2);

    // A basket forgets them all
    OpenTurn();
    // The basket ends the turn although only two misses came before it, and the two misses of the
    // next turn don't add up with these.
    Miss(), Miss(), Hit();
    EXPECT_FALSE(game.IsShooting());
    child.Wait(3.2);
    EXPECT_TRUE(asked());
    OpenTurn();
    Miss(), Miss();
    EXPECT_TRUE(game.IsShooting());

    // The clock waits for who is asked whether to leave
    left = clock.RemainingSeconds();
    child.Press("Home");
    child.Wait(30);
    child.Press("Play on");
    EXPECT_NEAR(clock.RemainingSeconds(), left, 1.5f);

    // Whoever still pulls at the end throws nothing any more
    child.Wait(1);
    auto& hands = child.TheHands();
    hands.Hold(1, child.PlaceOf("Ball"));
    hands.Pull(1, child.PlaceOf("Ball") - Vec2(0, 50));
    child.WaitToSee("Time's up!", 120);
    hands.LetGo(1);
    EXPECT_FALSE(game.IsShooting());
    for (auto& ball : The<Pool>().All(Pool::Balls)) EXPECT_FALSE(ball->IsActive());
}

TEST_F(BasketballTest, EachThrowIsJudgedOnce) {
    auto& game = The<BasketballGame>();
    OpenTurn();
    // On the ground before it comes through the hoop
    auto& ball = Put(Pool::Balls, Aside);
    child.Wait(0.7);
    ball.SetPosition(AboveHoop);
    child.Wait(1);
    EXPECT_EQ(Score().CurrentScore(), 0);
    // From below
    Put(Pool::Balls, {0, 2, 6}).Find<RigidBody>()->SetVelocity({0, 3, 0});
    child.Wait(1);
    EXPECT_EQ(Score().CurrentScore(), 0);
    // One that never lands is a miss as well
    EXPECT_TRUE(game.IsShooting());
    // A body of this kind doesn't fall, so the ball hangs there until the game gives it up. That
    // is the third miss, and it ends the turn; had an earlier throw been judged twice, the turn
    // would already have been over.
    Put(Pool::Balls, {0, 8, 0}).Find<RigidBody>()->kind = BodyKind::Moved;
    child.Wait(6.5);
    EXPECT_FALSE(game.IsShooting());

    OpenTurn();
    Put(Pool::Balls, AboveHoop);
    child.Wait(0.7);
    EXPECT_EQ(Score().Points(), 1);
    EXPECT_FALSE(game.IsShooting());
    child.Wait(3);

    // A toaster that hits, one that misses, and one that stays up
    OpenTurn();
    Put(Pool::Toasters, AboveHoop);
    child.Wait(1);
    // The toaster is the second basket in a row and adds 2 to the 1 from the ball.
    EXPECT_EQ(Score().Points(), 3);
    child.Wait(3);
    OpenTurn();
    Put(Pool::Toasters, Aside);
    child.Wait(12);
    EXPECT_EQ(Score().CurrentScore(), 2);
    EXPECT_TRUE(game.IsShooting());
    Put(Pool::Toasters, {0, 8, 0}).Find<RigidBody>()->kind = BodyKind::Moved;
    // The game gives up a hanging toaster between 9.5 and 10.5 seconds after it appears.
    // CurrentScore then goes from 2 to 3 while the points stay at 3.
    child.Wait(9.5);
    EXPECT_TRUE(game.IsShooting());
    child.Wait(1);
    EXPECT_FALSE(game.IsShooting());
    EXPECT_EQ(Score().CurrentScore(), 3);
    EXPECT_EQ(Score().Points(), 3);
    child.Wait(3);
    // After the last wait everything has to be back in the pool, effects included.
    for (auto kind : {Pool::Balls, Pool::Shadows, Pool::Dust, Pool::Pops, Pool::Toasters})
        for (auto& thing : The<Pool>().All(kind)) EXPECT_FALSE(thing->IsActive()) << thing->Name();
}

TEST_F(BasketballTest, TheLastWaveComesAgainAndTheHoopWanders) {
    auto& location = The<UpdateLocation>();
    // Gives the spot that is being left, so joining the results lists the spots in the order of
    // play.
    auto next = [&] {
        auto name = location.Spot().Name();
        location.UpdatePlayerLocation();
        return name;
    };
    std::string way;
    for (int i = 0; i < 6; ++i) way += next() + ", ";
    EXPECT_EQ(way, "Near, Line, Left, Right, Middle, Side, ");
    auto& stand = *World::Now().Find("Stand");
    auto &pole = *World::Now().Find("Pole"), &hoop = *World::Now().Find("Hoop");
    auto aside = [&] {
        // Starting with the limits the wrong way round makes the first sample set both. The result
        // is how far each part travelled within 10 seconds: the stand sideways, the pole up and
        // down, the hoop sideways.
        Vec3 from(1e9f), to(-1e9f);
        for (int i = 0; i < 100; ++i) {
            child.Wait(0.1);
            Vec3 at = {stand.LocalPosition().x, pole.LocalPosition().y, hoop.LocalPosition().x};
            from = glm::min(from, at), to = glm::max(to, at);
        }
        return to - from;
    };
    EXPECT_EQ(aside(), Vec3(0)) << "it waits for 15 points";
    // Five in a row give 1 + 2 + 3 + 4 + 5 = 15 points.
    for (int i = 0; i < 5; ++i) Hit();
    std::set<std::string> orders;
    std::vector<Vec3> patterns;
    for (int round = 0; round < 4; ++round) {
        std::string order;
        EXPECT_EQ(location.Spot().Name(), "Far left");
        // Four steps make one wave, which begins at "Far left" each time; the order as a whole
        // must differ at least once in four rounds.
        for (int i = 0; i < 4; ++i) order += next();
        orders.insert(order);
        patterns.push_back(aside());
    }
    EXPECT_GT(orders.size(), 1u);
    // From side to side, up and down, along a path, and at rest
    EXPECT_NEAR(patterns[0].x, 3.6f, 0.1f);
    EXPECT_NEAR(patterns[1].y, 0.74f, 0.05f);
    EXPECT_GT(patterns[2].z, 2);
    child.Wait(3);
    EXPECT_EQ(stand.LocalPosition().x, 0);
}

}
