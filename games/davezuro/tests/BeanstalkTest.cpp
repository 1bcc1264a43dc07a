/*
 * Plays the whole game through a simulated child who presses, drags and reads the screen. The
 * fixture opens the game, Play starts a way of playing, and helpers move the bean directly to
 * finish or fall without climbing. Pay stands in for a right answer, so play time can be had at
 * will. Climber really plays, steering with the keys from what the leaves and the jumps tell it.
 */
#include <gtest/gtest.h>

#include "core/tests/Ear.h"
#include "core/tests/The.h"
#include "engine/drawing/Screen.h"
#include "engine/maths/Vectors.h"
#include "engine/object/tests/SetFields.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"
#include "games/davezuro/BounceGameController.h"
#include "games/davezuro/BounceGameInstance.h"
#include "games/davezuro/BounceGameSingleton.h"
#include "games/davezuro/bean/Player.h"
#include "games/davezuro/bean/RotateLevel.h"
#include "games/davezuro/modes/BounceGameDifficultyManager.h"
#include "games/davezuro/stalk/LevelGenerator.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::DaveZuro;

namespace {

/// In the game, at its first question.
struct BeanstalkTest : testing::Test {
    Child child;

    BeanstalkTest() {
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("Yes please!");
        child.GoTo("davezuro");
        child.Wait(1);
    }
    static SceneObject& Bean() { return The<Player>().Object(); }
    static SceneObject& Stalk() { return The<RotateLevel>().Object(); }
    static const std::vector<Ref<Platform>>& Leaves() { return The<PlatformGenerator>().Platforms(); }
    static bool IsAsked() { return The<BounceGameInstance>().IsQuestionTime(); }
    static int Top() { return The<LevelGenerator>().FinishLineHeight(); }

    /// Three seconds of play each.
    void Pay(int turns) {
        // The answer is handed over directly, without a question being solved; 5 turns give 15
        // seconds.
        Kelvex::Games::Common::Answer answer;
        answer.Value = turns;
        The<BounceGameInstance>().CorrectAnswerLockoutEnded(answer);
        child.Wait(0.1);
    }
    // The turns last until the next question, gameTime for the whole game. With 50 turns, 150
    // seconds, a short gameTime runs out before any question comes.
    void Play(const std::string& way, int turns, int gameTime = 180) {
        SetFields(The<BounceGameInstance>(), {{"gameTime", gameTime}});
        The<BounceGameInstance>().StartGame();
        Pay(turns);
        child.PressIfThere("Okay");
        child.Press(way);
        child.Wait(0.1);
    }
    /// Puts the bean in front of the stalk.
    void Lift(float height) {
        Bean().SetPosition({0, height, -1.3f});
        child.Wait(0.1);
    }
    // One metre above the finish line: 43 for a stalk of 42.
    void Finish() { Lift(float(Top()) + 1); }
    /// Off the stalk.
    void Fall(float height) {
        // Left with the speed of its jump, the bean would rise above the given height, and the
        // results would show more.
        Bean().Find<RigidBody>()->SetVelocity(Vec3(0));
        Bean().SetPosition({9, height, 0});
        child.Wait(1.2);
        EXPECT_FALSE(Bean().IsActive());
    }
    /// It can't get any higher.
    static void LeaveOneLeaf() {
        // The bean then keeps jumping on the first leaf, as nothing above can catch it.
        for (auto& leaf : Leaves()) leaf->Object().SetActive(leaf == Leaves()[0]);
    }
    void TryAgain() {
        child.WaitToSee("Try again!");
        child.Press("Try again!");
    }
    /// Until its time is over, in the air.
    void UseTime() {
        while (The<BounceGameInstance>().IsPlayTime()) child.Wait(0.03);
        ASSERT_FALSE(The<Player>().HasStoppedMoving());
    }
    void WaitToBeAsked() {
        // Waits ten seconds at most.
        for (int i = 0; i < 100 && !IsAsked(); ++i) child.Wait(0.1);
        ASSERT_TRUE(IsAsked());
    }
};

TEST_F(BeanstalkTest, TheStalkTurnsAsFarAsTheFingerWhateverTheScreen) {
    Play("Normal", 9);
    for (Int2 size : {Int2(1280, 720), Int2(2560, 1440)}) {
        Screen::Now().Resize(size);
        child.Wait(0.1);
        auto& hands = child.TheHands();
        // Keeps the drag the same share of the screen: from 900 to 800 on the small one, from 1800
        // to 1600 on the large one. Both have to turn the stalk by 20 degrees.
        float before = Stalk().Euler().y, pixels = float(size.x) / 1280;
        hands.Hold(1, Vec2(900, 400) * pixels);
        hands.Pull(1, Vec2(800, 300) * pixels);
        EXPECT_NEAR(Stalk().Euler().y - before, 20, 0.1f);
        // A second finger changes nothing, also when it stays alone.
        hands.Hold(2, Vec2(300, 300) * pixels);
        hands.LetGo(1);
        child.Wait(0.1);
        EXPECT_NEAR(Stalk().Euler().y - before, 20, 0.1f);
        hands.LetGo(2);
    }
}

TEST_F(BeanstalkTest, TimeToPlayThatEndsInTheAirLetsTheBeanLand) {
    Play("Normal", 5);
    UseTime();
    EXPECT_FALSE(IsAsked());
    WaitToBeAsked();
    EXPECT_TRUE(The<Player>().HasStoppedMoving());
    child.Wait(0.5);
    // The leaf has turned to the viewer, and it jumps off it again.
    float height = Bean().Position().y;
    // The bean waits at the leaf's stop point, so their heights tell which leaf it landed on.
    auto leaf = std::ranges::find_if(Leaves(), [&](auto& one) { return std::abs(one->StopTf()->Position().y - height) < 0.01f; });
    ASSERT_NE(leaf, Leaves().end());
    // The viewer looks from negative z, the side on which Lift puts the bean too.
    EXPECT_NEAR((*leaf)->Object().Forward().z, -1, 0.01f);
    Pay(5);
    child.Wait(0.5);
    EXPECT_GT(Bean().Position().y, height + 1);
    EXPECT_FALSE(IsAsked());
}

TEST_F(BeanstalkTest, TimeToPlayThatEndsInAFallOrAtTheFinishWaitsForTheNextTry) {
    Play("Normal", 5);
    UseTime();
    Fall(12);
    child.WaitToSee("Try again!");
    // Long enough for a question to show up, if the fall alone let one through.
    child.Wait(3);
    EXPECT_FALSE(IsAsked());
    TryAgain();
    WaitToBeAsked();
    // Still the first stalk: 30 leaves, 1.4 m apart.
    EXPECT_EQ(Top(), 42);

    Pay(5);
    UseTime();
    Finish();
    child.WaitToSee("Next stalk!");
    EXPECT_FALSE(IsAsked());
    child.PressKey("Space");
    WaitToBeAsked();
    // The next stalk is five leaves higher: 35 * 1.4.
    EXPECT_EQ(Top(), 49);
}

TEST_F(BeanstalkTest, TimeUpCountsTheBestHeightOfAStalkAndAFinishedOneOnce) {
    // The plays are plain function pointers, so they capture nothing and are handed the test
    // instead.
    struct Case {
        const char* what;
        void (*play)(BeanstalkTest&);
        const char* height;
    };
    for (auto& [what, play, height] : {
             Case{"jumping on the first leaf", [](BeanstalkTest&) { LeaveOneLeaf(); }, "5m"},
             Case{"after a fall", [](BeanstalkTest& t) { t.Fall(20.4f); }, "20m"},
             Case{"lower at the second try", [](BeanstalkTest& t) { t.Fall(20.4f), t.TryAgain(), LeaveOneLeaf(); }, "20m"},
             Case{"after a finished stalk", [](BeanstalkTest& t) { t.Finish(); }, "42m"},
         }) {
        SCOPED_TRACE(what);
        // Six seconds for the whole game, so each case ends by time and not by a question.
        Play("Normal", 50, 6);
        play(*this);
        child.WaitToSee("Time's up!");
        child.WaitToSee("Well played!");
        child.ExpectToSeeIn(height, "Results");
        child.GoTo("davezuro");
        child.Wait(1);
    }
}

TEST_F(BeanstalkTest, ANewStalkKeepsItsBeanAndNoneComesBeforeTheChoiceOrAfterTheEnd) {
    auto press = [] { BounceGameEvents::Instance()->onRefreshButtonPressed(); };
    press();
    // Before a way of playing is chosen, a new stalk must not be grown.
    EXPECT_TRUE(Leaves().empty());
    Play("Normal", 50, 8);
    // Before the bean of the finished one has gone away.
    Finish();
    press();
    child.Wait(2);
    // The finished bean's leaving must not take the new one with it.
    EXPECT_TRUE(Bean().IsActive());
    child.WaitToSee("Time's up!");
    auto last = Leaves()[0];
    press();
    // A new stalk would have made new leaves, so the same first leaf shows that nothing was grown.
    EXPECT_EQ(Leaves()[0], last);
}

TEST_F(BeanstalkTest, EachStalkIsHarderThanTheOneBefore) {
    Play("Normal", 50);
    auto& configs = The<BounceGameSingleton>().Config().difficultyConfigs;
    auto& difficulties = The<BounceGameDifficultyManager>();
    // With as many configs as stalks, each stalk gets the one of its own number.
    for (int stalk = 0; stalk < 3; ++stalk) EXPECT_EQ(difficulties.ReturnDifficultyConfig(stalk, 3), configs[std::size_t(stalk)]);
    // Beyond the last one, and where there is no end.
    EXPECT_EQ(difficulties.ReturnDifficultyConfig(3, 3), configs[2]);
    EXPECT_EQ(difficulties.ReturnDifficultyConfig(2, 1), configs[0]);
}

TEST_F(BeanstalkTest, TheLastOfThreeLivesEndsIt) {
    Play("Hard", 50);
    for (int lives : {2, 1, 0}) {
        // The falls start at 12, 11 and 10 m, so the 12m in the results has to come from the best
        // try and not from the last.
        Fall(10 + float(lives));
        EXPECT_EQ(The<BounceGameSingleton>().LivesRemaining(), lives);
        if (lives == 0) break;
        // By itself, after a while.
        child.WaitToSee("Try again!");
        // Nothing is pressed here; the bean has to be back after ten seconds.
        child.Wait(10.1);
        EXPECT_TRUE(Bean().IsActive());
    }
    child.WaitToSee("No hearts left!");
    child.WaitToSee("Well played!");
    child.ExpectToSeeIn("12m", "Results");
}

TEST_F(BeanstalkTest, ThreeHardStalksWithoutAFallEarnTheBadgeAndABonus) {
    Ear ear("Complete hard mode with three lives left in Dave Zuro");
    Play("Hard", 50);
    for (int stalk : {1, 2, 3}) {
        Finish();
        // The third finish ends the game, so no next stalk is offered.
        if (stalk == 3) break;
        child.WaitToSee("Next stalk!");
        child.Press("Next stalk!");
        child.Wait(0.5);
    }
    child.WaitToSee("You reached the top!");
    child.WaitToSee("Well played!");
    // The three stalks add up: 42 + 49 + 56.
    child.ExpectToSeeIn("147m", "Results");
    child.ExpectToSeeIn("397", "Results");
    EXPECT_EQ(ear.heard, 1);
}

TEST_F(BeanstalkTest, EndlessStalksGoOnTillTimeIsUp) {
    Play("Endless", 50, 40);
    for (int stalk = 0; stalk < 4; ++stalk) {
        // 30, 35, 40 and then 45 leaves.
        EXPECT_EQ(Leaves().size(), 30 + 5 * stalk);
        Finish();
        child.ExpectToSee("You reached the top!");
        child.WaitToSee("Next stalk!");
        child.Press("Next stalk!");
        child.Wait(0.5);
    }
    child.WaitToSee("Well played!", 50);
    // Things fall as usual in what comes next.
    child.GoTo("start");
    // Gravity and step hold for the whole engine, so values set for this game would stay on in the
    // next scene unless put back.
    EXPECT_EQ(Physics::Now().gravity.y, -9.81f);
    EXPECT_EQ(Time::FixedStep(), 0.02f);
}

TEST_F(BeanstalkTest, AFlowerFlingsItUpEightLeavesWithASomersault) {
    Play("Normal", 50);
    // One in one, so the somersault is sure to come.
    SetFields(The<Player>(), {{"backFlipChance", 1}});
    LeaveOneLeaf();
    LeafConfig flower{.type = LeafType::Bouncy};
    // The look is read only during the call, so a local one will do.
    Leaves()[0]->Initialise(false, &flower, 1);
    float highest = 0;
    bool turnsOver = false;
    for (int i = 0; i < 90; ++i) {
        child.Wait(0.03);
        highest = std::max(highest, Bean().Position().y);
        turnsOver |= Bean().FindBelow<Animator>()->IsIn("Backflip");
    }
    // Between 11.2 and 14 m, which is why Climber aims eight leaves up from a flower.
    EXPECT_GT(highest, 8 * 1.4f);
    EXPECT_LT(highest, 10 * 1.4f);
    EXPECT_TRUE(turnsOver);
}

TEST_F(BeanstalkTest, AnOldLeafBreaksAndGrowsBack) {
    Play("Hard", 50);
    auto& leaf = *Leaves()[0];
    LeafConfig old{.type = LeafType::Fragile};
    leaf.Initialise(false, &old, 1);
    auto& solid = *leaf.Object().Child("Solid");
    auto whole = solid.LocalScale();
    // Gives the bean up to three seconds to land on it.
    for (int i = 0; i < 60 && solid.IsActive(); ++i) child.Wait(0.05);
    EXPECT_FALSE(solid.IsActive());
    // While it grows it carries the bean, but does not break again.
    child.Wait(5.1);
    EXPECT_TRUE(solid.IsActive());
    // Five seconds broken and about 0.1 of the 0.5 seconds of growth: it is there, but still
    // small.
    EXPECT_LT(solid.LocalScale().x, whole.x);
    leaf.ProcessBounce({});
    child.Wait(0.6);
    EXPECT_TRUE(solid.IsActive());
    // Had the bounce broken it again, the small scale would have been kept as the whole one.
    EXPECT_EQ(solid.LocalScale(), whole);
}

TEST_F(BeanstalkTest, EveryStalkCanBeClimbed) {
    Play("Hard", 50);
    // However far the bean gets meanwhile.
    The<BounceGameController>().SetOn(false);
    auto& generator = The<LevelGenerator>();
    auto difficulty = The<BounceGameSingleton>().Difficulty();
    // The leaves are random, so the rules are checked on 60 different stalks, the same ones at
    // each run.
    for (int seed = 0; seed < 60; ++seed) {
        Random::Seed(seed);
        generator.GenerateLevel(30, *difficulty);
        auto& leaves = Leaves();
        // None is left out here, so a leaf's place in the list is also its number, which the
        // limits 27 and 28 below rely on.
        ASSERT_EQ(leaves.size(), 30);
        EXPECT_EQ(Top(), 42);
        auto hasGem = [&](std::size_t i) { return leaves[i]->Object().Child("Gem")->IsActive(); };
        EXPECT_FALSE(hasGem(0));
        EXPECT_EQ(leaves[0]->Type(), LeafType::Standard);
        for (std::size_t i = 1; i < leaves.size(); ++i) {
            // The angle has no sign, so turns to the left and to the right are measured alike.
            float turn = Angle(leaves[i - 1]->Object().Forward(), leaves[i]->Object().Forward());
            EXPECT_GE(turn, float(difficulty->rotationMin) - 0.1f);
            EXPECT_LT(turn, float(difficulty->rotationMax));
            EXPECT_FALSE(hasGem(i) && (hasGem(i - 1) || leaves[i]->Type() != LeafType::Standard));
            EXPECT_FALSE(leaves[i]->Type() == LeafType::Bouncy && i >= 27);
            EXPECT_FALSE(leaves[i]->Type() == LeafType::Fragile && i >= 28);
        }
        // The trunk reaches through the finish line.
        child.Wait(0.03);
        auto trunk = Stalk().Child("Stalk");
        EXPECT_GT(trunk->ChildCount(), 20);
        // The top is placed last, so it is the last child.
        EXPECT_NEAR(trunk->Child(trunk->ChildCount() - 1).Position().y, 40.3f, 0.3f);
    }
}

/// It looks for a third of a second after each jump, then turns the next leaf below the bean with the keys.
class Climber {
public:
    explicit Climber(BeanstalkTest& test) : _test(test) {
        // The listener holds its own share of the jump, so it can still write there after the
        // climber is gone.
        BounceGameEvents::Instance()->onPlayerJumped.Add([jump = _jump](Vec3 at) { *jump = {at.y, 0}; });
    }
    // A key left down would go on turning the stalk.
    ~Climber() { Hold(""); }
    void Step() {
        constexpr double frame = 1 / 30.0;
        _test.child.Wait(frame);
        _jump->since += frame;
        Hold(_jump->since < 0.35 ? "" : Wanted());
    }

private:
    // Finds the highest leaf below where the last jump began, then the key that brings the next
    // one round. A jump at 3 m with leaves at 0, 1.4, 2.8 and 4.2 began on the third, so the
    // fourth is wanted. There must be at least one leaf.
    std::string Wanted() const {
        auto& leaves = BeanstalkTest::Leaves();
        std::size_t on = 0;
        while (on + 1 < leaves.size() && leaves[on + 1]->Object().Position().y < _jump->height) ++on;
        // Near the top the last leaf is the goal, even if a flower would carry further.
        std::size_t next = std::min(on + (leaves[on]->Type() == LeafType::Bouncy ? 8 : 1), leaves.size() - 1);
        float turn = SignedAngle(leaves[next]->Object().Forward(), {0, 0, -1}, {0, 1, 0});
        // Within 7 degrees no key is held, or it would swing to and fro around the middle.
        return std::abs(turn) < 7 ? "" : turn > 0 ? "Right" : "Left";
    }
    // Holds at most one key, and none for an empty name. The old one is let go before the new one
    // goes down, and an unchanged one is left alone.
    void Hold(const std::string& key) {
        if (key == _held) return;
        if (!_held.empty()) _test.child.TheHands().LetKeyGo(_held);
        if (!key.empty()) _test.child.TheHands().HoldKey(key);
        _held = key;
    }
    BeanstalkTest& _test;
    std::string _held;
    /// The last one; the scene goes on telling of them when nobody climbs any more.
    struct Jump {
        float height = 0;
        double since = 0;
    };
    std::shared_ptr<Jump> _jump = std::make_shared<Jump>();
};

TEST_F(BeanstalkTest, HowToTurnTheStalkIsShownUntilTheChildClimbs) {
    Play("Normal", 9);
    child.Wait(4);
    child.ExpectToSee("Drag to turn the stalk!");
    Climber climber(*this);
    // Three seconds of climbing, at 30 steps a second.
    for (int i = 0; i < 90; ++i) climber.Step();
    child.ExpectNotToSee("Drag to turn the stalk!");
}

TEST_F(BeanstalkTest, AChildClimbsThreeStalksInTime) {
    for (int game = 0; game < 3; ++game) {
        SCOPED_TRACE(game);
        // Makes each game's stalks the same at every run.
        Random::Seed(game);
        Play("Normal", 6);
        {
            // The climber lives only inside this block, so its key is up before the results are
            // looked at.
            Climber climber(*this);
            auto& controller = The<BounceGameController>();
            while (!controller.IsGameOver()) {
                climber.Step();
                // 18 seconds of play at a time, so questions may come in the middle of a climb.
                if (IsAsked()) Pay(6);
                if (controller.IsPlayerActive()) continue;
                while (!controller.IsPlayerActive() && !controller.IsGameOver()) child.PressKey("Space");
            }
            // The game must have ended with a finished stalk, not because time ran out on the way
            // up.
            EXPECT_TRUE(controller.HasPlayerFinishedCurrentTower());
        }
        child.WaitToSee("Well played!");
        child.GoTo("davezuro");
        child.Wait(1);
    }
}

}
