/*
 * Plays the cannonball game through a simulated child and checks shots, damage, scoring, castles
 * and the end of the time. The fixture goes from home into the game and answers one question
 * rightly, so each test begins with shots in hand. Shots are fired by holding and letting go,
 * while several tests damage or kill blocks directly. Waiting is what lets the game go on, so the
 * lengths of the waits are part of what is checked.
 */
#include <gtest/gtest.h>

#include "core/tests/The.h"
#include "engine/physics/Body.h"
#include "games/cannonball/CannonBallGame.h"
#include "games/cannonball/cannon/Cannon.h"
#include "games/cannonball/castles/CastleManager.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::CannonBall;
using Ball = Kelvex::Games::CannonBall::CannonBall;

namespace {

/// On board, with three shots.
class CannonballTest : public testing::Test {
protected:
    CannonballTest() {
        child.ComeHome();
        child.GoTo("cannon-ball");
        child.Wait(4);
        Answering::Right(child);
        child.Wait(1);
        // This panel need not appear, so its absence is no failure.
        child.PressIfThere("Okay");
        child.Wait(1);
    }
    /// Those of the castle ahead that still stand.
    static std::vector<Ref<CastlePart>> Blocks() {
        std::vector<Ref<CastlePart>> blocks;
        // Only parts nearer than 8 to the target are taken, which leaves out any that stand
        // elsewhere.
        Vec3 ahead = World::Now().Find("Target")->Position();
        for (auto& block : World::Now().FindAll<CastlePart>())
            if (glm::distance(block->Object().Position(), ahead) < 8) blocks.push_back(block);
        return blocks;
    }
    // Reads the text on the screen rather than a counter in the game; stoi throws if it does not
    // begin with a number.
    static int Score() { return std::stoi(World::Now().Find("Score")->FindBelow<Text>()->GetText()); }
    // The hold lasts as long as the wait between touching and letting go, so the seconds given
    // here decide the strength of the shot.
    void Charge(const std::string& at, double seconds) {
        child.TheHands().Hold(1, child.PlaceOf(at));
        child.Wait(seconds);
        child.TheHands().LetGo(1);
    }
    Child child;
};

TEST_F(CannonballTest, AShotIsAsStrongAsItsChargeAndTheLastOneBringsAQuestion) {
    auto& game = The<CannonBallGame>();
    Charge("Target", 0.05);
    EXPECT_EQ(game.ShotsAvailable(), 3) << "a tap";
    for (auto [panel, close] : {std::pair{"Home", "Play on"}, {"Help", "Okay"}}) {
        // The first finger is still charging when the second opens a panel. Letting go under that
        // panel must not fire, nor may a shot go off once it is closed.
        child.TheHands().Hold(1, child.PlaceOf("Target"));
        child.Wait(0.5);
        child.TheHands().Tap(2, child.PlaceOf(panel));
        child.Wait(0.5);
        child.TheHands().LetGo(1);
        child.Press(close);
        child.Wait(0.5);
        EXPECT_EQ(game.ShotsAvailable(), 3) << panel;
    }
    // Held longer than the 0.43 seconds that fire a shot below, so it is the place of the touch,
    // not its length, that keeps the shot back.
    Charge("Home", 0.6);
    child.Press("Play on");
    child.Wait(0.2);
    EXPECT_EQ(game.ShotsAvailable(), 3) << "a finger on a button";

    // Looks the ball up at each call, so it measures the one that is there at that moment.
    auto speed = [&] { return glm::length(The<Ball>().Object().Find<RigidBody>()->Velocity()); };
    Charge("Target", 0.43);
    // About half the 22 that the hold of 2 seconds reaches further down.
    EXPECT_NEAR(speed(), 11, 1.5f);
    EXPECT_EQ(game.ShotsAvailable(), 2);
    // Nothing is charged while a ball flies.
    Charge("Target", 0.4);
    EXPECT_EQ(game.ShotsAvailable(), 2);
    child.Wait(3);
    // One into the sea.
    Charge("Far away", 2);
    EXPECT_NEAR(speed(), 22, 1);
    child.Wait(4);
    // Two of three shots are gone, so even a miss that has had 4 seconds to end brings no question
    // yet.
    EXPECT_FALSE(game.IsQuestionTime());
    // This uses the last shot. The question must still be away 1 second after it and be there
    // after 2.2, which leaves the ball time to land.
    Charge("Target", 1.2);
    child.Wait(1);
    EXPECT_FALSE(game.IsQuestionTime());
    child.Wait(1.2);
    EXPECT_TRUE(game.IsQuestionTime());
}

TEST_F(CannonballTest, ABallBurstsAtTheBlockThatItBreaks) {
    Ref<CastlePart> roof = World::Now().Find("Roof")->Find<CastlePart>();
    // Noted before the shot, because the block is broken by the time the ball's place is compared
    // with it.
    Vec3 place = roof->Object().Position();
    Charge("Roof", 1.2);
    child.Wait(1);
    EXPECT_FALSE(roof->IsAlive());
    EXPECT_TRUE(The<Ball>().IsDead());
    EXPECT_LT(glm::distance(The<Ball>().Object().Position(), place), 1.5f);
}

TEST_F(CannonballTest, BlocksCrackBreakAndCountOnce) {
    auto cracks = [](const CastlePart& part) { return part.Object().Find<Renderer>()->MaterialAt(0)->Number("_Threshold"); };
    Ref<CastlePart> block, other, third, cage;
    // Picks three different blocks that count, and a cage that does not. With counting blocks A,
    // B, C and D, block is A, other ends as D and third as C, as each new one pushes the former
    // other into third.
    for (auto& part : Blocks()) {
        if (!part->CountTowardsCompletion()) cage = part;
        else if (!block) block = part;
        else third = std::exchange(other, part);
    }
    EXPECT_EQ(cracks(*block), 0);
    // Half a point of damage shows as a threshold of 0.25. The next hit brings the damage to 2 and
    // a Kill follows, yet the score may rise by 1 only.
    block->TakeDamage(0.5f);
    EXPECT_FLOAT_EQ(cracks(*block), 0.25f);
    block->TakeDamage(1.5f);
    block->Kill();
    EXPECT_FALSE(block->IsAlive());
    EXPECT_EQ(Score(), 1);
    // Nobody hits this block: being moved 11 upwards is enough for it to count within a tenth of a
    // second.
    other->Object().SetPosition(other->Object().Position() + Vec3(0, 11, 0));
    child.Wait(0.1);
    EXPECT_EQ(Score(), 2) << "too far away";
    third->Object().SetPosition(third->Object().Position() + Vec3(0, 0, -7));
    // The body is woken so that physics takes hold of it at its new place and it falls. The score
    // is compared before any time passes, so the move by itself must not count.
    third->Object().Find<RigidBody>()->Wake();
    EXPECT_EQ(Score(), 2);
    child.Wait(2);
    EXPECT_FALSE(third->IsAlive()) << "fallen into the sea";

    // Its chicken flies up and off. A cage is worth nothing.
    ASSERT_TRUE(cage);
    // Fetched while the cage is whole, since the chicken has to be followed after the cage is
    // gone.
    auto chicken = cage->Object().FindBelow<Kelvex::Games::Common::CastleChicken>();
    float height = chicken->Object().Position().y;
    int before = Score();
    // Killed twice on purpose: neither call may add to the score.
    cage->Kill();
    cage->Kill();
    child.Wait(1);
    EXPECT_EQ(Score(), before);
    EXPECT_GT(chicken->Object().Position().y, height + 1);
}

TEST_F(CannonballTest, EveryCastleStandsAndTheTwentiethEarnsTheBadge) {
    for (int castle = 0; castle < 20; ++castle) {
        SCOPED_TRACE(castle);
        auto blocks = Blocks();
        ASSERT_GT(blocks.size(), 10u);
        // Castles stand a third of a turn apart: 0, 120 and 240 degrees, then 0 again for the
        // fourth.
        EXPECT_NEAR(The<PlayerPivot>().Object().Euler().y, 120 * (castle % 3), 0.1f);
        if (castle < 8) {
            std::vector<Vec3> places;
            // Sleeping bodies would stay in place whatever their support, so each is woken; the
            // pile then has to hold itself for 6 seconds, with no block straying 0.2 or more.
            for (auto& block : blocks) places.push_back(block->Object().Position()), block->Object().Find<RigidBody>()->Wake();
            child.Wait(6);
            for (std::size_t i = 0; i < blocks.size(); ++i) EXPECT_LT(glm::distance(places[i], blocks[i]->Object().Position()), 0.2f);
        }
        // Runs before the blocks of this round are killed, so in the last round it shows that
        // nineteen castles are not enough.
        EXPECT_FALSE(child.FindRequest("PUT /api/v2/badges/CannonballBadge"));
        // Even castles get one shot and odd ones two, which decides between the two messages
        // expected below.
        for (int shots = 0; shots <= castle % 2; ++shots) The<CastleManager>().ShotTaken();
        // With 20 blocks the gain has to stay below 20 * 7 / 10 = 14, although all 20 are killed.
        int before = Score();
        for (auto& block : blocks) block->Kill();
        child.Wait(0.2);
        child.ExpectToSee(castle % 2 ? "Splash!" : "With one shot!");
        // What breaks after the castle has fallen is worth nothing.
        EXPECT_LT(Score() - before, int(blocks.size()) * 7 / 10);
        child.Wait(3);
    }
    child.ExpectRequest("PUT /api/v2/badges/CannonballBadge", {{"achieved", true}});
}

TEST_F(CannonballTest, ACastleThatFallsAfterTheEndStillCountsItsBlocksDoNot) {
    child.Press("Home");
    // These 100 seconds pass behind the Home panel. If the clock ran on there, the 180 that follow
    // would bring the end too early.
    child.Wait(100);
    child.Press("Play on");
    child.Wait(180);
    EXPECT_FALSE(child.Sees("Time's up!"));
    while (The<Kelvex::Common::UI::CountdownClock>().RemainingSeconds() > 1.3f) child.Wait(0.1);
    // At most 1.3 seconds are left and the hold takes 1.1, so the ball leaves shortly before the
    // end and is still flying when the time is up.
    Charge("Target", 1.1);
    child.WaitToSee("Time's up!");
    EXPECT_FALSE(The<Ball>().IsDead());
    child.Wait(1);
    // Killed after the end, the blocks leave the score at 0, while the castle itself is still
    // counted as 1.
    for (auto& block : Blocks()) block->Kill();
    child.WaitToSee("Well played!");
    child.ExpectRequest("POST /api/games/cannonball/best_scores", {{"score", "0"}});
    EXPECT_EQ(child.Texts().at(6), "1") << "castles";
    EXPECT_FALSE(The<CannonBallGame>().IsQuestionTime());
}

}
