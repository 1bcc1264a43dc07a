/*
 * Plays the kitchen as a child would, with presses, holds and pulls, and reads the outcome from
 * the scene and the screen. The fixture signs in, each test then goes to the kitchen by itself.
 * Order and Put go round the questions and the menu to set up an exact cake, while AnswerRight,
 * Take and Carry go the child's whole way. Friends stand for other players: they either send
 * single messages or are whole apps that are led line by line.
 */
#include <gtest/gtest.h>

#include "core/tests/Ear.h"
#include "engine/camera/Camera.h"
#include "engine/object/World.h"
#include "engine/object/tests/SetFields.h"
#include "framework/game/IGameLifecycle.h"
#include "games/vazurudode/CakeBakersGame.h"
#include "games/vazurudode/bakers/CakeBakersBot.h"
#include "games/vazurudode/cake/CakeController.h"
#include "games/vazurudode/cake/CakeRotation.h"
#include "games/vazurudode/cake/Spawners.h"
#include "games/vazurudode/toppings/ToppingController.h"
#include "games/vazurudode/toppings/ToppingDragController.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::VazuRudode;

namespace {

/// A signed-in child in the kitchen, with a computer that only watches.
class CakeBakersTest : public testing::Test {
protected:
    CakeBakersTest() {
        child.Open();
        child.WaitToSee("Sign in");
        child.SignIn("sa12", "apple");
        child.Wait(3);
    }
    void EnterLobby() {
        child.EnterLobby("cakebakers");
    }
    void Begin() {
        // So long a delay keeps the computer from adding toppings of its own, which would upset
        // the counts.
        SetFields(*World::Now().Find<CakeBakersBot>(Also::Inactive), {{"_actionDelayTime", 1000}});
        child.Press("Start now");
        child.Wait(2);
    }
    static CakeBakersGame& Game() { return *World::Now().Find<CakeBakersGame>(); }
    static CakeController& Cake() { return *Game().Cake(); }
    static float Speed() { return World::Now().Find<CakeRotation>()->Speed(); }
    static bool MenuIsOpen() { return World::Now().Find<ToppingController>()->IsOpen(); }
    static bool IsAsked() { return World::Now().Find<Kelvex::Games::Common::IGameLifecycle>()->IsQuestionTime(); }
    static int Held() { return int(World::Now().FindAll<Topping>().size()); }
    static int OnCake() {
        int count = 0;
        for (int i = 0; i < Cake().ToppingsAnchor().ChildCount(); ++i) count += Cake().ToppingsAnchor().Child(i).IsActive();
        return count;
    }

    static void Order(const std::string& cake) {
        Cake().DeletePreviousCake();
        // The assignment gives the game and the controller the same cake. The previous one has to
        // go first, or two would stand on the table.
        Cake().InitializeCake(Game().CurrentCake = Game().GameConfiguration().CakeMadeFrom(cake));
    }
    void Put(const std::string& topping) {
        // The template's name is the topping's with "Topping" behind it. It is made above the
        // cake, and the wait lets it land.
        ToppingSpawner::SpawnToppingTemplate(topping + "Topping", {3, 4, 17}, {1, 0, 0, 0});
        child.Wait(0.6);
    }
    void ExpectScore(int score) { child.ExpectToSeeIn(std::to_string(score), "Score"); }

    void AnswerRight() {
        Answering::Right(child);
        child.Wait(0.7);
        child.PressIfThere("Okay");
        child.Wait(0.4);
    }
    void Take(const std::string& topping, int finger = 1) {
        child.TheHands().Hold(finger, child.PlaceOf(topping + " button"));
        // This has to outlast the button's hold time, or the press would count as a tap.
        child.Wait(0.45);
    }
    /// Over the cake, or beside it.
    void Carry(float x = 3) {
        // A finger moves on the screen, so the place in the kitchen is turned into a screen
        // position first.
        child.TheHands().Pull(1, Vec2(Camera::Main()->WorldToScreen({x, 5, 17})));
        child.Wait(1);
    }
    Child child;
};

// Five toppings land and bring nothing while the cherries are missing. The sixth completes the
// cake: 50 points, an empty anchor and a new cake on the table.
TEST_F(CakeBakersTest, ACakeIsDoneWhenAllThatWasOrderedIsOnIt) {
    EnterLobby();
    Begin();
    ASSERT_TRUE(Cake().HasCake());
    // Two strawberries and cherries, in any order; more of them, and other things, do no harm and no good
    Order("BerryCake");
    for (auto* topping : {"Strawberry", "Lemon", "Strawberry", "Strawberry", "PinkIcing"}) Put(topping);
    EXPECT_EQ(OnCake(), 5);
    ExpectScore(0);
    Put("Cherries");
    ExpectScore(50);
    EXPECT_EQ(OnCake(), 0);
    EXPECT_TRUE(Cake().HasCake());

    // The fifth cake is a feat, and each one after it
    Ear ear("Made 5 cakes in one game of Vazu Rudode");
    // One cake is done already, so the count starts at 2. The fourth gives max(4 - 4, 0) = 0
    // feats, the fifth 1 and the sixth 2, at 300 points.
    for (int cakes = 2; cakes <= 6; ++cakes) {
        Order("PeachCake");
        Put("Cherries");
        Put("Candy");
        ExpectScore(50 * cakes);
        EXPECT_EQ(ear.heard, std::max(cakes - 4, 0));
    }
}

TEST_F(CakeBakersTest, EachRightAnswerBringsOneTopping) {
    EnterLobby();
    Begin();
    Order("ForestCake");
    EXPECT_EQ(Speed(), 25);
    // Each wrong answer adds 5 to the 25 at the start. The sixth finds the table at its limit and
    // leaves it at 50.
    for (float speed : {30, 35, 40, 45, 50, 50}) {
        Game().QuestionAnsweredIncorrectly({});
        EXPECT_EQ(Speed(), speed);
    }
    EXPECT_FALSE(MenuIsOpen());
    AnswerRight();
    // A right answer takes 5 off again, from 50 to 45.
    EXPECT_EQ(Speed(), 45);
    ASSERT_TRUE(MenuIsOpen());
    EXPECT_EQ(World::Now().Find("Hint")->Parent()->Name(), "Cherries button") << "the hand shows something that is wanted";

    // A tap takes nothing, and the next press elsewhere takes only one
    child.Tap(child.PlaceOf("Cookie button"));
    Take("Cherries");
    EXPECT_EQ(Held(), 1);
    EXPECT_FALSE(MenuIsOpen());
    // Beside the cake
    Carry(-9);
    EXPECT_NEAR(World::Now().Find<Topping>()->Object().Position().x, -2.2f, 0.2f);
    child.TheHands().LetGo(1);
    child.Wait(0.8);
    // A miss costs nothing: the menu is still shut after 0.8 seconds and open again 0.4 later,
    // without a new question.
    EXPECT_FALSE(MenuIsOpen());
    child.Wait(0.4);
    EXPECT_TRUE(MenuIsOpen());
    EXPECT_FALSE(IsAsked());
    EXPECT_EQ(OnCake() + Held(), 0);

    // Asked whether to leave with one in the hand, and with two hands at once
    Take("Cherries");
    // The first finger still holds the topping here. It has to be gone before that finger lets go.
    child.TheHands().Tap(2, child.PlaceOf("Home"));
    child.Wait(0.2);
    EXPECT_EQ(Held(), 0);
    child.TheHands().LetGo(1);
    child.Press("Play on");
    child.Wait(0.3);
    ASSERT_TRUE(MenuIsOpen());
    // Both fingers press long enough, yet only one topping may come of it, since each button asks
    // CanTake in every frame.
    child.TheHands().Hold(2, child.PlaceOf("Lemon button"));
    Take("Cherries");
    EXPECT_EQ(Held(), 1);
    child.TheHands().LetGo(2);

    // The cake is done by others while it glides down
    Carry();
    // ForestCake wants three cherries. Two land during their waits, and the third is still on its
    // way when the child lets go 0.3 seconds later. It completes the cake first, so the child's
    // own finds its cake gone and the menu opens again.
    for (int i = 0; i < 2; ++i) Put("Cherries");
    ToppingSpawner::SpawnToppingTemplate("CherriesTopping", {3, 4, 17}, {1, 0, 0, 0});
    child.Wait(0.3);
    child.TheHands().LetGo(1);
    child.Wait(0.6);
    ExpectScore(50);
    EXPECT_TRUE(MenuIsOpen());
    EXPECT_FALSE(IsAsked());
    EXPECT_EQ(OnCake() + Held(), 0);

    Take("Cherries");
    Carry();
    child.TheHands().LetGo(1);
    child.Wait(1.5);
    EXPECT_EQ(OnCake(), 1);
    // The topping has landed, but the next question comes only within the 0.6 seconds that follow.
    EXPECT_FALSE(IsAsked());
    child.Wait(0.6);
    EXPECT_TRUE(IsAsked());
    EXPECT_FALSE(MenuIsOpen());

    // The time runs out with one in the hand
    AnswerRight();
    Take("Cherries");
    // The finger never lets go, so the end of the game itself has to clear the hand and shut the
    // menu.
    child.WaitToSee("Well played!", 200);
    EXPECT_EQ(Held(), 0);
    EXPECT_FALSE(MenuIsOpen());
}

TEST_F(CakeBakersTest, NobodyElseDecidesForTheMaster) {
    auto& friends = child.TheFriends();
    EnterLobby();
    friends.Join(1);
    child.Wait(1);
    Begin();
    Order("ForestCake");
    child.Wait(0.2);
    int number = Cake().CakeNumber();
    // Player 1 is not the master. Neither the fitting score nor the huge one may count, nor may
    // the unknown part, the streamed speed or the second cake change anything.
    friends.Call(1, "CompleteCurrentCake", {50, 3}, "CakePlace");
    friends.Call(1, "CompleteCurrentCake", {1'000'000, 3}, "CakePlace");
    friends.Call(1, "SetLatestCollisionPoint", {99}, "CakePlace");
    friends.Stream(1, {50.0}, "Turning");
    friends.Make(1, "ZooCake", {});
    child.Wait(1);
    ExpectScore(0);
    EXPECT_EQ(Cake().CakeNumber(), number);
    EXPECT_EQ(World::Now().FindAll<CakeModel>().size(), 1u);
    EXPECT_EQ(Speed(), 25);
    // Everybody's answers count for the table, and everybody's toppings for the cake that they were meant for
    friends.Call(1, "ApplyIncreaseSpeed", School::Json::array(), "Turning");
    // The value is the cake's number, as ToppingSpawner sends it. The middle one names an earlier
    // cake and is not let on, so two of the three cherries count and Put brings the last.
    friends.Make(1, "CherriesTopping", {number});
    friends.Make(1, "CherriesTopping", {number - 1});
    friends.Make(1, "CherriesTopping", {number});
    child.Wait(1);
    EXPECT_EQ(Speed(), 30);
    EXPECT_EQ(OnCake(), 2);
    ExpectScore(0);
    Put("Cherries");
    ExpectScore(50);
}

/// Mia has opened the kitchen, and three others bake along, over lines that wobble.
TEST_F(CakeBakersTest, FourAppsBakeTheSameCakes) {
    auto& friends = child.TheFriends();
    std::array ways{R"(do "sign in at school" with "mia" and "moon")", R"(do "sign in at school" with "zara" and "tiger")",
                    R"(do "sign in at school" with "noah" and "rocket")"};
    // Whose scores are still compared; player 1 is struck off on vanishing.
    std::set<int> present{1, 2, 3};
    auto lead = [&](int who, const std::string& line) { friends.Lead(who, line); };
    auto all = [&](const std::string& line) {
        for (int who : present) lead(who, line);
    };
    for (int who : {1, 2, 3}) lead(who, ways[std::size_t(who - 1)]);
    lead(1, R"(go to scene "cakebakers")");
    lead(1, R"(wait 20 seconds to see "Who will play")");
    lead(2, R"(go to scene "cakebakers")");
    lead(3, R"(go to scene "cakebakers")");
    lead(3, "wait 2 seconds");
    // Noah hears three seconds later that all are there, and begins then
    friends.LineOf(3).down = 3;
    child.GoTo("cakebakers");
    child.WaitToSee("Mia O");
    child.Wait(4);
    friends.LineOf(3).down = 0;
    // Number 0 is the child's own line.
    for (int who : {0, 1, 2, 3}) friends.LineOf(who).jitter = 0.3;

    // A name comes as often as the cake wants it, in the order of its data.
    auto wanted = [] {
        std::vector<std::string> names;
        for (auto& topping : World::Now().Find<CakeModel>()->CakeData()->ToppingsToMatch()) names.push_back(topping->Name());
        return names;
    };
    /// Up to the moment when it hangs above the cake.
    auto hold = [&](int who, const std::string& topping) {
        if (!who) {
            AnswerRight();
            Take(topping);
            return Carry();
        }
        // The same steps and waits as AnswerRight, Take and Carry, for an app that is led from
        // outside.
        for (auto line : {std::string("answer right"), std::string("wait 0.7 seconds"), std::string(R"(press "Okay" if it is there)"),
                          std::string("wait 0.4 seconds"), "hold \"" + topping + " button\"", std::string("wait 0.45 seconds"),
                          std::string(R"(pull to "Upper")"), std::string("wait 1 second")})
            lead(who, line);
    };
    auto drop = [&](int who) { who ? lead(who, "let go") : child.TheHands().LetGo(1); };
    auto expect = [&](int score) {
        SCOPED_TRACE(score);
        ExpectScore(score);
        all("see \"" + std::to_string(score) + "\" in \"Score\"");
    };

    int turn = 0;
    // `done` skips what is on the cake already. `turn` runs on from cake to cake, so with bakers
    // 0, 2 and 3 a turn of 4 gives 4 % 3 = 1, which is player 2.
    auto finish = [&](std::vector<int> bakers, std::size_t done = 0) {
        auto order = wanted();
        for (auto i = done; i < order.size(); ++i) {
            int who = bakers[std::size_t(turn++) % bakers.size()];
            hold(who, order[i]);
            drop(who);
            child.Wait(2.5);
        }
    };
    finish({0, 1, 2, 3});
    expect(50);

    // Two drop the last one at once: the cake counts once, and both go on
    auto order = wanted();
    // Here `i` is the baker as well as the topping, so with players 0 to 3 a cake may want five
    // things at most.
    for (std::size_t i = 0; i + 1 < order.size(); ++i) {
        hold(int(i), order[i]);
        drop(int(i));
        child.Wait(2.5);
    }
    // Both hang above the cake before either lets go. A score of 100 and not 150 shows that it
    // counted once.
    hold(0, order.back());
    hold(2, order.back());
    drop(0);
    drop(2);
    child.Wait(3);
    expect(100);

    // The master vanishes with a cake half done
    hold(0, wanted().front());
    drop(0);
    child.Wait(1);
    friends.Vanish(1);
    present.erase(1);
    child.Wait(2);
    // The child's topping is on the cake already, hence the 1. The score reaches 150 only if the
    // half-done cake outlives its master.
    finish({0, 2, 3}, 1);
    expect(150);

    // The child's line breaks with a topping in the air
    hold(0, wanted().front());
    drop(0);
    friends.Cut(0);
    child.Wait(3);
    // The child bakes on alone and gets to 200, while the others, who hear nothing of it, stay at
    // 150.
    finish({0}, 1);
    ExpectScore(200);
    all(R"(see "150" in "Score")");
}

}
