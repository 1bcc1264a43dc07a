/*
 * Plays whole rounds the way a child would, by tapping at the stand, and checks orders, judging,
 * time, worms, layout and friends. Each test enters the lobby; most then call Begin, which starts
 * a round without worms or a working opponent, and Answer, which brings burgers. Wanted reads the
 * order, Stack taps it together and Ring has it judged and waits for the next. The helpers look
 * things up in the current world, so they work only after EnterLobby, and the waits are tuned to
 * the game's own times.
 */
#include <gtest/gtest.h>

#include "core/tests/Ear.h"
#include "engine/camera/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/object/World.h"
#include "engine/object/tests/SetFields.h"
#include "framework/game/IGameLifecycle.h"
#include "games/chef/ChefGame.h"
#include "games/chef/burger/Burger.h"
#include "games/chef/players/ChefAIController.h"
#include "games/chef/players/ChefPlayer.h"
#include "games/chef/recipes/IngredientProgression.h"
#include "games/chef/recipes/RecipeManager.h"
#include "games/chef/trays/WormController.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::Chef;

namespace {

/// A signed-in child at the stand, against the computer, whose cook never gets anything done.
class ChefTest : public testing::Test {
protected:
    ChefTest() {
        child.ComeHome();
    }
    void EnterLobby() {
        child.EnterLobby("chef");
    }
    // The length and the worm chance are set before the round starts, so that it begins with them.
    // At a chance of 0 the test `Random::Float() >= _wormChance` sends every burger away without
    // worms, until a test sets another chance.
    void Begin(int seconds = 240) {
        SetFields(*World::Now().Find<ChefGame>(), {{"_gameLength", seconds}});
        SetFields(*Worms(), {{"_wormChance", 0}});
        child.Press("Start now");
        child.Wait(1);
        // The cook can only be stopped once the round is running. Its score then stays at 0, which
        // the end screen is later expected to show.
        World::Now().Find<ChefAIController>()->Stop();
    }
    /// An answer worth so many burgers; the first one comes onto the counter.
    void Answer(int value) {
        // Goes straight to the game as if a question had been solved. With the two waits, about
        // 1.2 seconds of the burger's ride are gone when this returns, which matters to the tests
        // that count seconds.
        World::Now().Find<ChefGame>()->CorrectAnswerLockoutEnded({.Correct = true, .Value = value});
        child.Wait(0.2);
        child.PressIfThere("Okay");
        child.Wait(1);
    }
    static RecipeManager& Kitchen() { return *World::Now().Find<RecipeManager>(); }
    // Reset switches the worms' object off, so a search among active things alone would miss them
    // while they are away.
    static Ref<WormController> Worms() { return World::Now().Find<WormController>(Also::Inactive); }
    static bool IsAsked() { return World::Now().Find<Kelvex::Games::Common::IGameLifecycle>()->IsQuestionTime(); }
    static int Score(int player = 0) { return World::Now().Find("Place " + std::to_string(player))->FindBelow<ChefPlayer>()->Score(); }

    // The place is looked up for each tap, so a tray that worms or a turned screen have moved is
    // still hit.
    void Tap(const std::string& name) { child.Tap(child.PlaceOf(name)); }
    void TapFor(const std::string& ingredient) {
        // Recipes name the thing, the scene names its tray. A new ingredient needs an entry here,
        // or `at` throws.
        static const std::map<std::string, const char*> trays{{"Patty", "Patties"}, {"Cheese", "Cheeses"}, {"Lettuce", "Lettuces"}, {"Tomato", "Tomatoes"},
                                                              {"Egg", "Eggs"}, {"Onion", "Onions"}, {"Bacon", "Rashers"}};
        Tap(trays.at(ingredient));
    }
    // Copies the names, so that a test can still compare them after the order has changed.
    static std::vector<std::string> Wanted() {
        std::vector<std::string> names;
        for (auto& ingredient : Kitchen().CurrentRecipe()) names.push_back(ingredient->Object().Name());
        return names;
    }
    // Taps from the bottom up, as the order of things counts. A burger must be in progress and the
    // trays open, or the taps are ignored.
    void Stack() {
        for (auto& name : Wanted()) TapFor(name);
    }
    /// Until the next burger is there.
    void Ring() {
        Tap("Finish");
        child.Wait(1.2);
    }
    Child child;
};

// Fixes how orders grow with the burgers done: one thing at first, two from 1 done, three from 4,
// four from 8 and five from 12.
TEST_F(ChefTest, BurgersGrowUpToTheBiggest) {
    EnterLobby();
    Ear ear("Biggest Burger Complete");
    Begin();
    Answer(300);
    auto& progression = *World::Now().Find<IngredientProgression>();
    for (int done = 0; done < 25; ++done) {
        SCOPED_TRACE(done);
        int size = done < 1 ? 1 : done < 4 ? 2 : done < 8 ? 3 : done < 12 ? 4 : 5;
        auto wanted = Wanted();
        ASSERT_EQ(int(wanted.size()), size);
        EXPECT_TRUE(std::count(wanted.begin(), wanted.end(), "Patty"));
        // One more is available than the order is long, and after that one more for every four
        // burgers: with 12 done 5 + 1 + 0 = 6, with 16 done 7, with 20 done 8, where it stops.
        EXPECT_EQ(progression.AvailableIngredients(), std::min(size + 1 + std::max(0, done / 4 - 3), 8));
        // Looked at before this burger is stacked. With 12 done the first order of five is only
        // being shown, so nothing was heard yet; with 13 done it has been heard once.
        EXPECT_EQ(ear.heard, std::max(0, done - 12));
        Stack();
        Ring();
        ASSERT_EQ(Score(), done + 1);
    }
}

TEST_F(ChefTest, OnlyWhatTheCardShowsCounts) {
    EnterLobby();
    Begin();
    Answer(300);
    Stack();
    Ring();
    // An order of two different things
    while (Wanted() != std::vector<std::string>{"Patty", "Cheese"}) Ring();
    int score = Score();
    // The burgers rung empty on the way to this order all failed, so only the stacked one has
    // counted.
    ASSERT_EQ(score, 1);
    // Rings at least once, even if the order already fits, and lets unwanted orders fail empty.
    // That leaves the score alone.
    auto again = [&] {
        do Ring();
        while (Wanted() != std::vector<std::string>{"Patty", "Cheese"});
    };
    // Two of the cases pass, which takes the score from 1 to 3. Orders grow to three things at 4,
    // so the order of two can still come up after each case.
    struct {
        const char* how;
        std::vector<const char*> taps;
        bool passes;
    } cases[] = {{"one missing", {"Patties"}, false},
                 {"the other way round", {"Cheeses", "Patties"}, false},
                 {"one too many", {"Patties", "Cheeses", "Cheeses"}, false},
                 {"one taken off again", {"Patties", "Patties", "Bun", "Cheeses"}, true},
                 {"a lid tapped on the way", {"Patties", "Eggs", "Cheeses"}, true}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.how);
        // The one before it is out of sight by then
        child.Wait(2);
        for (auto* name : c.taps) Tap(name), child.Wait(0.1);
        Tap("Finish");
        child.Wait(0.1);
        // `passes` adds 1 or 0, so `score` stays the expected total for the cases that follow.
        EXPECT_EQ(Score(), score += c.passes);
        // Nothing more comes onto what has been judged
        Tap("Patties");
        child.Wait(1.1);
        if (Wanted() != std::vector<std::string>{"Patty", "Cheese"}) again();
    }
}

TEST_F(ChefTest, AnAnswerBuysSoManyBurgersAndWhoIsSlowIsJudgedAtTheEdge) {
    EnterLobby();
    Begin();
    // For 0 and 1 the inner loop does not run, and a single ring must lead to the next question.
    // For 3 it runs twice without a question, and the third ring brings one.
    for (int value : {0, 1, 3}) {
        SCOPED_TRACE(value);
        Answer(value);
        for (int i = 1; i < value; ++i) {
            Ring();
            EXPECT_FALSE(IsAsked());
        }
        Ring();
        EXPECT_TRUE(IsAsked());
    }
    // It rides for 16 seconds; one that is judged just before rides on, and does not fail the next
    Answer(3);
    // Answer has used about 1.2 seconds, so the burger is looked at after some 15.7 seconds, and
    // again after some 16.2, on either side of the edge.
    child.Wait(14.5);
    EXPECT_TRUE(Kitchen().BurgerIsInProgress());
    child.Wait(0.5);
    EXPECT_FALSE(Kitchen().BurgerIsInProgress());
    child.Wait(0.8 + 14);
    Tap("Patties");
    Ring();
    // Every burger before this one was empty, so this is the first point. It would be missing if
    // the burger judged at the edge had failed this one too.
    EXPECT_EQ(Score(), 1);
    child.Wait(3);
    EXPECT_TRUE(Kitchen().BurgerIsInProgress());
    EXPECT_EQ(World::Now().FindAll<Burger>().size(), 1u);
}

TEST_F(ChefTest, TheLastBurgerMayBeFinished) {
    EnterLobby();
    // Starting and answering take about 2.2 of the 6 seconds. After 4 more the time is up while
    // the first burger is still on the counter, so the end has to wait for it.
    Begin(6);
    Answer(3);
    child.Wait(4);
    EXPECT_TRUE(child.Sees("Finish your burger!"));
    EXPECT_FALSE(child.Sees("Well played!"));
    Tap("Patties");
    Tap("Finish");
    child.WaitToSee("Well played!");
    // Three burgers were bought, but the two that had not come yet are dropped when the time is
    // up.
    child.ExpectToSee("1 burger");
    // Nobody is said to be still playing
    child.ExpectToSee("0 burgers");

    // With no burger on the counter nothing holds up the end.
    EnterLobby();
    Begin(6);
    child.Wait(9);
    child.ExpectToSee("Well played!");
}

TEST_F(ChefTest, WormsNeverKeepAnybodyFromWhatIsNeeded) {
    EnterLobby();
    Begin();
    Answer(300);
    auto worms = Worms();
    // The burger on the counter came without worms, so it is finished first and the new chance
    // holds from the next one on.
    SetFields(*worms, {{"_wormChance", 1}});
    auto& trays = *World::Now().Find("Trays");
    std::map<std::string, Vec3> places;
    // Noted before any worms have come, as the measure for where each tray belongs.
    for (int i = 0; i < trays.ChildCount(); ++i) places[trays.Child(i).Name()] = trays.Child(i).LocalPosition();
    Stack();
    Ring();
    int seen = 0, moved = 0;
    for (int burger = 0; burger < 10; ++burger) {
        SCOPED_TRACE(burger);
        // Even at a chance of 1 they stay away when every open tray is needed, as with a patty and
        // a cheese while only those two are open.
        if (worms->IsLive()) {
            ++seen;
            moved += trays.Child("Patties")->LocalPosition() != places["Patties"];
        }
        // The device is turned while they sit there
        bool turns = worms->IsLive() && seen == 3;
        if (turns) child.Turn(), child.Wait(0.5);
        int score = Score();
        Stack();
        Tap("Finish");
        child.Wait(0.1);
        EXPECT_EQ(Score(), score + 1);
        // Turned back before comparing, since the places were noted with the device held the first
        // way.
        if (turns) child.Turn(), child.Wait(0.5);
        for (int i = 0; i < trays.ChildCount() - 1; ++i) {
            EXPECT_EQ(trays.Child(i).LocalPosition(), places[trays.Child(i).Name()]);
            EXPECT_TRUE(trays.Child(i).IsActive());
        }
        child.Wait(1.1);
    }
    // More than three also proves that the turn took place.
    EXPECT_GT(seen, 3);
    // Patties are in each order, so their tray is never the one hidden; it moves when the worms
    // take its place.
    EXPECT_GT(moved, 0);
    while (!worms->IsLive()) Ring();
    int score = Score();
    Stack();
    // The burger is complete and would have passed, so the unchanged score is due to the worms
    // alone.
    Tap("Worms");
    child.Wait(0.2);
    EXPECT_FALSE(Kitchen().BurgerIsInProgress());
    EXPECT_EQ(Score(), score);
}

TEST_F(ChefTest, AllTraysAreInSightOnAnyScreen) {
    EnterLobby();
    for (Int2 size : {Int2(1280, 720), {1024, 768}, {768, 1024}, {720, 1280}, {720, 1600}}) {
        SCOPED_TRACE(std::to_string(size.x) + " x " + std::to_string(size.y));
        Screen::Now().Resize(size);
        child.Wait(0.1);
        for (auto name : {"Patties", "Rashers", "Finish"})
            for (float x : {-0.75f, 0.75f}) {
                // Two corners on one side of each tray are enough here. They must lie between the
                // left and right edges and above the lower one; the upper edge is not checked.
                auto corner = Camera::Main()->WorldToView(World::Now().Find("Trays")->Child(name)->PointToWorld({x, 0, -0.75f}));
                EXPECT_TRUE(corner.x > 0 && corner.x < 1 && corner.y > 0) << name;
            }
    }
}

TEST_F(ChefTest, NobodySpeaksForAnother) {
    EnterLobby();
    auto& friends = child.TheFriends();
    friends.Join(1);
    friends.Join(2);
    child.Wait(1);
    // Whoever leaves the lobby takes the cook along, also one whose avatar is still on its way
    EXPECT_EQ(World::Now().FindAll<ChefPlayer>().size(), 3u);
    friends.Leave(2);
    child.Wait(3);
    EXPECT_EQ(World::Now().FindAll<ChefPlayer>().size(), 2u);
    Begin();
    // The last number is the place the score is for. The friend at place 1 is not heard for place
    // 0, and is heard for its own.
    friends.Call(1, "HandleScoreOnCup", {7, true, 0}, "Game");
    friends.Call(1, "HandleScoreOnCup", {3, true, 1}, "Game");
    child.Wait(0.5);
    EXPECT_EQ(Score(0), 0);
    EXPECT_EQ(Score(1), 3);
    friends.Call(1, "HandleScoreOnCup", {3, false, 1}, "Game");
    friends.Leave(1);
    child.Wait(1);
    // A score that was reported outlasts the friend who leaves in the middle of the round.
    EXPECT_EQ(Score(1), 3);
}

}
