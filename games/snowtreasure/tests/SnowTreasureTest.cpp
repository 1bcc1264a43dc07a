/*
 * Plays matches through a simulated child, with keys, presses and waiting, and checks what the
 * game's objects and the screen say afterwards. Begin leads to the time to play and puts the bear
 * to sleep; a test then sets the bear's next moves with Bear and walks. Waits build on each other,
 * so changing one shifts what the later steps of the same test meet. The second fixture adds
 * another app that leads the match and is driven by lines of script, to see that both apps agree
 * and that the bear goes on when a line is lost.
 */
#include <gtest/gtest.h>

#include "core/tests/Ear.h"
#include "engine/object/World.h"
#include "engine/object/tests/SetFields.h"
#include "games/snowtreasure/MatchTime.h"
#include "games/snowtreasure/SnowTreasureEvents.h"
#include "games/snowtreasure/SnowTreasureManager.h"
#include "games/snowtreasure/SnowTreasureSingleton.h"
#include "games/snowtreasure/players/Player.h"
#include "games/snowtreasure/players/SuperBubbleButton.h"
#include "games/snowtreasure/treasure/CollectionAreaManager.h"
#include "games/snowtreasure/watcher/WatcherController.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::SnowTreasure;

namespace {

/// A signed-in child with keys. `Begin` brings a match in which it may play, and the bear does what the test says.
class SnowTreasureTest : public testing::Test {
protected:
    SnowTreasureTest() {
        child.TheHardware().isChromebook = true;
        child.ComeHome();
    }
    void EnterLobby() {
        child.EnterLobby("snowtreasure");
    }
    void Begin(int friends = 0) {
        EnterLobby();
        // The manager is found in the scene, so this has to come after EnterLobby, and before the
        // press that starts the match.
        SetFields(*World::Now().Find<SnowTreasureManager>(), {{"turnDuration", 30}});
        for (int i = 1; i <= friends; ++i) child.TheFriends().Join(i);
        child.Wait(1);
        child.Press("Start now");
        child.Wait(2);
        // The computer might find something golden.
        if (!friends) Destroy(At(1).InputModule());
        Continue();
    }
    /// Answers until there is time to play.
    void Continue() {
        // One right answer need not be enough, so it asks the game itself whether play has begun.
        while (!Game().Game()->IsPlayTime()) {
            Answering::Right(child);
            child.Wait(2);
        }
        child.PressIfThere("Okay");
        // A minute of sleep keeps the bear out of the way until the test gives it other moves.
        Bear({{60, WatcherState::Sleeping}});
        child.Wait(0.5);
    }
    /// What the bear does in so many seconds.
    static void Bear(const std::vector<std::pair<double, WatcherState>>& next) {
        // Each time counts from now, not from the entry before: {1.3, awake}, {4, sleeping} is
        // awake for 2.7 seconds. endOfSleepTimestamp is left at its default, which
        // NobodySpeaksForAnother relies on.
        BehaviourSequence sequence;
        for (auto& [seconds, state] : next) sequence.events.push_back({MatchTime() + seconds, state});
        Game().Watcher()->OverrideSequence(sequence);
    }
    void Walk(const char* key, double seconds) {
        child.TheHands().HoldKey(key);
        child.Wait(seconds);
        child.TheHands().LetKeyGo(key);
    }
    static SnowTreasureSingleton& Game() { return *SnowTreasureSingleton::Instance(); }
    static Player& At(int place) { return *Game().Players().at(std::size_t(place)); }
    static Player& Own() { return *Game().LocalPlayer(); }
    Child child;
};

// The three parts share one match and go on from where the last left the child, so the box filled
// in the first is what is lost in the third.
TEST_F(SnowTreasureTest, TheBearCatchesWhoWalksOnAndNobodyElse) {
    Begin();
    constexpr auto sleeping = WatcherState::Sleeping, wakingUp = WatcherState::WakingUp, awake = WatcherState::Awake;
    {
        SCOPED_TRACE("who lets go as it stirs is not seen, even with both hands in the heap");
        Walk("Down", 4.6);
        ASSERT_EQ(Own().CurrentState(), Player::State::Collecting);
        // The key is already up when the bear stirs. The wait of 4.5 seconds covers its whole
        // waking, which ends at 4.
        Bear({{0, wakingUp}, {1.3, awake}, {4, sleeping}});
        child.Wait(4.5);
        EXPECT_FALSE(Own().Spotted());
        EXPECT_GT(Own().Receptacle()->Store(), 0);
    }
    {
        SCOPED_TRACE("a dream catches nobody");
        // The dream lasts 3 seconds. Two of them are walked through, and the wait below brings the
        // time to 3.5, past its end.
        Bear({{0, WatcherState::Feigning}, {3, sleeping}});
        Walk("Up", 2);
        EXPECT_FALSE(Own().Spotted());
        child.Wait(1.5);
    }
    {
        SCOPED_TRACE("who walks on loses all, flees, and goes on when the bear sleeps");
        // The bear looks from 0.1 on and the key is held until 0.8, so the child is still walking
        // when it is seen.
        Bear({{0, wakingUp}, {0.1, awake}, {6, sleeping}});
        int before = Own().Receptacle()->Store();
        ASSERT_GT(before, 0);
        Walk("Down", 0.8);
        EXPECT_TRUE(Own().Spotted());
        EXPECT_EQ(Own().Receptacle()->Store(), 0);
        child.Wait(4);
        EXPECT_EQ(Own().CurrentIncrementIndex(), 0);
        // About 4.8 seconds have passed and the bear sleeps only at 6, so this key press must do
        // nothing. Two seconds after it, the same press has to work.
        Walk("Down", 0.5);
        EXPECT_EQ(Own().CurrentIncrementIndex(), 0) << "it is still afraid";
        child.Wait(2);
        Walk("Down", 0.5);
        EXPECT_GT(Own().CurrentIncrementIndex(), 0);
        // The loot was lost on the way and not brought home.
        EXPECT_EQ(Own().Cache()->Store(), 0);
    }
}

// Finds are random, so it digs for up to thirty rounds and checks the alarm inside the event, at
// the moment of the draw.
TEST_F(SnowTreasureTest, AGoldenFindWakesTheBear) {
    Begin();
    int golden = 0;
    SnowTreasureEvents::Instance()->onPlayerCollectibleDrawn.Add([&](Player& player, bool special, int value) {
        EXPECT_EQ(value, special ? 5 : 1);
        if (!special || !player.IsLocal()) return;
        ++golden;
        // A failed ASSERT leaves only this handler, and the loop outside goes on.
        ASSERT_TRUE(Game().Watcher()->IsOverrideSequence());
        EXPECT_NEAR(Game().Watcher()->Sequence()->endOfSleepTimestamp, MatchTime() + 1, 0.1) << "as it drops into the box";
    });
    for (int round = 0; round < 30 && !golden; ++round) {
        // The bear's own rhythm is no early alarm.
        Game().Watcher()->GenerateAndStartBehaviourSequence_MasterClient();
        // A full box takes nothing more, which would end the search early.
        Own().Receptacle()->Empty(0);
        Walk("Down", 5);
        Continue();
    }
    // The loop ends after the first round with a find, so 1 also says that no second one came in
    // that same round.
    EXPECT_EQ(golden, 1);
}

TEST_F(SnowTreasureTest, AFullBoxIsSlowAndEarnsTheBadge) {
    Begin();
    Ear ear("Returned to base with MAX items in Divadida Dazudu");
    auto& box = *Own().Receptacle();
    Walk("Down", 2.5);
    // With a duration of 0 the treasure lands at once, so the store can be checked on the next
    // line.
    box.AddTo(0, false, 24, 1, {});
    EXPECT_FALSE(box.IsFull());
    // The box isn't full at 24 but is at 29. Landing adds the whole value and cuts nothing off at
    // the limit.
    box.AddTo(0, true, 5, 1, {});
    EXPECT_EQ(box.Store(), 29) << "who has room for a little gets all of it";
    EXPECT_TRUE(child.Sees("Full!"));
    Walk("Down", 2);
    EXPECT_EQ(box.Store(), 29) << "nothing more goes in";
    // Half as quick as with an empty one
    Walk("Up", 4);
    // Four seconds of walking up don't bring it home with a full box; the two that follow do.
    EXPECT_GT(Own().CurrentIncrementIndex(), 0);
    Walk("Up", 2);
    child.Wait(0.5);
    EXPECT_EQ(Own().Cache()->Store(), 29);
    EXPECT_EQ(ear.heard, 1);
    child.Wait(2);
    Walk("Down", 1);
    EXPECT_GT(Own().CurrentIncrementIndex(), 0) << "it can go again";

    // With one less there is no badge
    Walk("Up", 2);
    // The child is home already, so what lands in the box is brought in within the half second
    // below, with no further walk.
    box.AddTo(0, false, 24, 1, {});
    child.Wait(0.5);
    EXPECT_EQ(Own().Cache()->Store(), 29 + 24);
    // Still the one message from the full box.
    EXPECT_EQ(ear.heard, 1);
}

// Presses the button too early, then when it is full, and then measures the super mode in seconds
// of play with a question in between.
TEST_F(SnowTreasureTest, TheSuperBubbleLastsTenSecondsOfPlay) {
    Begin();
    auto button = World::Now().Find<SuperBubbleButton>();
    // Two answers worth 3 have been right at once.
    button->AddToFillAmount(0.3f);
    // Longer than the 1.5 seconds of the fill tween. The button is enabled only when that tween
    // completes, so a shorter wait would prove nothing about the press.
    child.Wait(2);
    child.Press("Super");
    EXPECT_FALSE(Own().IsInvulnerable()) << "it is not full yet";
    // Begin's own answers must have left about 0.6: 0.3 more is not yet full, and this last 0.1
    // makes it so.
    button->AddToFillAmount(0.1f);
    child.Wait(2);
    // A finger that reaches for it does not lead the child there
    child.TheHands().Hold(1, child.PlaceOf("Super"));
    child.Wait(0.5);
    EXPECT_EQ(Own().CurrentIncrementIndex(), 0);
    // The press counts on letting go, and from here the ten seconds run.
    child.TheHands().LetGo(1);
    child.Wait(0.2);
    ASSERT_TRUE(Own().IsInvulnerable());
    // The bear is awake from 0.1 to 3, which spans nearly all of the walk of 2.5 seconds.
    Bear({{0, WatcherState::WakingUp}, {0.1, WatcherState::Awake}, {3, WatcherState::Sleeping}});
    Walk("Down", 2.5);
    EXPECT_FALSE(Own().Spotted());
    EXPECT_GT(Own().CurrentIncrementIndex(), 5);
    auto lifecycle = World::Now().Find<Kelvex::Games::Common::IGameLifecycle>();
    lifecycle->AskQuestion();
    // Longer than the whole super mode, so it would be over if time with a question counted.
    child.Wait(15);
    EXPECT_TRUE(Own().IsInvulnerable()) << "it waits for the answer";
    lifecycle->HideQuestions();
    // Played so far: 0.2 + 2.5 + 6 = 8.7 seconds, still under ten. The 2 seconds after that make
    // 10.7, and it has to be over.
    child.Wait(6);
    EXPECT_TRUE(Own().IsInvulnerable());
    child.Wait(2);
    EXPECT_FALSE(Own().IsInvulnerable());
}

// Goes through three matches, because what the child has learned is carried from one to the next.
// Each tip must show when it is needed and go once the child has done what it says.
TEST_F(SnowTreasureTest, WhoIsNewGetsTipsAndWhoKnowsTheGameNone) {
    // One match is not enough to learn it.
    Begin();
    Begin();
    child.Wait(7);
    EXPECT_TRUE(child.Sees("Fetch some treasure from the heap!"));
    Walk("Down", 5);
    EXPECT_FALSE(child.Sees("Fetch some treasure from the heap!"));
    Own().Receptacle()->AddTo(0, false, 7, 1, {});
    Walk("Down", 1);
    EXPECT_TRUE(child.Sees("Bring it home before the bear wakes!"));
    // Being caught once is not enough for this tip: it is still missing at the start of the second
    // pass and shows only after it.
    for (int time = 0; time < 2; ++time) {
        Bear({{0, WatcherState::WakingUp}, {0.1, WatcherState::Awake}, {1, WatcherState::Sleeping}});
        EXPECT_FALSE(child.Sees("Stand still when the bear stirs, then it can't see you!"));
        Walk("Down", 0.6);
        ASSERT_TRUE(Own().Spotted());
        // Leaves time to flee. Continue then answers a question, should one be due, and puts the
        // bear back to sleep.
        child.Wait(4);
        Continue();
    }
    EXPECT_TRUE(child.Sees("Stand still when the bear stirs, then it can't see you!"));
    Own().Receptacle()->AddTo(0, false, 7, 1, {});
    child.Wait(3);
    Walk("Down", 1);
    child.Wait(0.5);
    // Three times the bear looks about while no key is held, which is what the tip asks for.
    for (int time = 0; time < 3; ++time) {
        Bear({{0, WatcherState::WakingUp}, {0.1, WatcherState::Awake}, {1, WatcherState::Sleeping}});
        child.Wait(1.5);
    }
    Walk("Up", 3);
    child.Wait(3);
    // It lands in the box at home, so that treasure is brought in once more.
    Own().Receptacle()->AddTo(0, false, 7, 1, {});
    child.Wait(3);

    Begin();
    // A second longer than the tip took to be there in the second match.
    child.Wait(8);
    EXPECT_FALSE(child.Sees("Fetch some treasure from the heap!"));
}

// Sends calls in the name of friends and checks who may change what: a player only itself, and the
// bear only through whoever leads the match or through a believable find.
TEST_F(SnowTreasureTest, NobodySpeaksForAnother) {
    auto& friends = child.TheFriends();
    Begin(2);
    // Calls are addressed by object name, so each place needs one that is known and its own.
    for (int place = 0; place < 4; ++place) At(place).Object().SetName("Player " + std::to_string(place));
    auto forge = [&](int who, const char* call, const Json& values, const char* object) {
        friends.Call(who, call, values, object);
        child.Wait(0.3);
    };
    double now = MatchTime();
    // Friend 2 speaks here for the child of this app and for friend 1. Neither may change.
    for (auto* victim : {"Player 0", "Player 1"}) {
        forge(2, "ActuallyMove", {-1.0, now}, victim);
        forge(2, "ActuallyCache", {500}, victim);
        forge(2, "OnSpotted", Json::array(), victim);
        forge(2, "OnSuperModeStart", Json::array(), victim);
    }
    for (int place : {0, 1}) {
        EXPECT_EQ(At(place).CurrentIncrementIndex(), 0);
        EXPECT_EQ(At(place).Cache()->Store(), 0);
        EXPECT_FALSE(At(place).Spotted());
        EXPECT_FALSE(At(place).IsInvulnerable());
    }
    // What is the friend's own counts, as far as it can be true
    forge(1, "ActuallyMove", {-1.0, now}, "Player 1");
    EXPECT_EQ(At(1).CurrentIncrementIndex(), 1);
    // The sender is the right one, but no find is worth a million, so nothing may land in the box.
    forge(1, "ActuallyCollect_RPC", {false, 1000000, 1, nullptr}, "Player 1");
    child.Wait(1);
    EXPECT_EQ(At(1).Receptacle()->Store(), 0);

    // Only who leads the match moves the bear, and only as a bear moves
    auto text = [&](double at, int state) {
        auto event = [](double when, int what) { return R"({"timestamp": )" + std::to_string(when) + R"(, "state": )" + std::to_string(what) + "}"; };
        return R"({"events": [)" + event(at, state) + ", " + event(at + 5, 0) + R"(], "endOfSleepTimestamp": )" + std::to_string(at) +
               R"(, "isOverride": true})";
    };
    // The sequence itself is well formed. It is refused because friend 1 doesn't lead, and the
    // bear sleeps on.
    forge(1, "LoadSequence_RPC", {text(now, 1)}, "Bear");
    EXPECT_EQ(Game().Watcher()->CurrentState(), WatcherState::Sleeping);
    // An unknown state, a time a million seconds ahead, and texts that are no sequence at all.
    for (auto& bad : {text(now, 7), text(now + 1e6, 1), std::string("null"), std::string("{"), std::string("[]"), std::string("{}")}) {
        // Set anew for each text. Bear leaves endOfSleepTimestamp at 0 while the forged ones with
        // events carry a time there, so a 0 below shows that they were not taken over.
        Bear({{60, WatcherState::Sleeping}});
        forge(1, "ActuallyCollect_RPC", {true, 5, 1, bad}, "Player 1");
        ASSERT_TRUE(Game().Watcher()->Sequence()) << bad;
        EXPECT_EQ(Game().Watcher()->Sequence()->endOfSleepTimestamp, 0) << "it goes on as before, not as in " << bad;
    }
    // The same call with a state and a time that can be true does wake the bear. The time is read
    // afresh, because the waits above have left `now` behind.
    forge(1, "ActuallyCollect_RPC", {true, 5, 1, text(MatchTime(), 1)}, "Player 1");
    EXPECT_EQ(Game().Watcher()->CurrentState(), WatcherState::WakingUp);
    child.Wait(1);

    // A find may be heard of before the last step is done
    friends.Call(1, "ActuallyMove", {-1.0, MatchTime()}, "Player 1");
    // Sent straight after the move, without the wait that forge adds, so it arrives while the step
    // is still under way.
    friends.Call(1, "ActuallyCollect_RPC", {false, 1, 1, nullptr}, "Player 1");
    child.Wait(0.7);
    EXPECT_EQ(At(1).CurrentState(), Player::State::Collecting);

    // Who can't be heard any more does not glow for ever
    forge(1, "OnSuperModeStart", Json::array(), "Player 1");
    EXPECT_TRUE(At(1).IsInvulnerable());
    // 0 is this app's own line, so nothing of friend 1 arrives from here on, not even the end of
    // its super mode.
    friends.Cut(0);
    child.Wait(1);
    EXPECT_FALSE(At(1).IsInvulnerable());
}

// Both friends leave before the start. Place 1 goes to the computer, which has to play and score
// there, and place 2 stays empty.
TEST_F(SnowTreasureTest, TheComputerTakesTheWholePlaceOfAClassmateWhoLeft) {
    EnterLobby();
    child.TheFriends().Join(1);
    child.TheFriends().Join(2);
    child.Wait(1);
    EXPECT_TRUE(At(1).IsRemote());
    child.TheFriends().Leave(1);
    child.TheFriends().Leave(2);
    child.Wait(1);
    child.Press("Start now");
    child.Wait(2);
    EXPECT_FALSE(At(1).IsRemote());
    EXPECT_FALSE(At(2).Object().IsActiveInScene()) << "nobody's ghost stands about";
    // Long enough for the computer to answer, fetch and bring something home.
    child.Wait(120);
    EXPECT_GT(At(1).Cache()->Store(), 0);
}

TEST_F(SnowTreasureTest, HeapsAndNumbersFollow) {
    Begin();
    auto& heap = *World::Now().Find<CollectionAreaManager>();
    auto height = [&] { return heap.Object().Child("Gold")->LocalPosition().y; };
    // Two players at 100 each.
    ASSERT_EQ(heap.TotalStore(), 200) << "for two";
    auto take = [&](int count) {
        // Raises the event itself, so the heap sinks without anyone having to dig.
        for (int i = 0; i < count; ++i) SnowTreasureEvents::Instance()->onPlayerCollectibleDrawn(At(1), false, 1);
        child.Wait(1);
    };
    // 125 of 200 are left, halfway between full and the quarter that stays, so the gold has sunk
    // by half its way.
    take(75);
    EXPECT_NEAR(height(), -0.55f / 2, 0.01f);
    // Now 50 of 200 are left, just the quarter at which it stops sinking.
    take(75);
    EXPECT_NEAR(height(), -0.55f, 0.01f);
    take(20);
    EXPECT_NEAR(height(), -0.55f, 0.01f) << "some always stays";

    auto& cache = *Own().Cache();
    cache.AddTo(5, 2);
    child.Wait(0.5);
    // Comes while the first two seconds of counting still run. The number and the height must end
    // at the sum of both, 35, and not at either part.
    cache.AddTo(30, 2);
    child.Wait(2.5);
    child.ExpectToSeeIn("35", "Lane 0");
    EXPECT_NEAR(cache.Object().Child("Gold")->LocalPosition().y, -0.8f + 0.8f * 0.35f, 0.01f);
}

// Lets the time run out at three different moments, with the key held and a bear about to wake,
// and checks for five seconds that no question, no catch and no tip comes after the end.
TEST_F(SnowTreasureTest, NothingBeginsAfterTheEnd) {
    constexpr double toAnswer = 0.5;
    struct {
        const char* when;
        int answers;
        /// Seconds from the last one to the end.
        double left;
    } cases[] = {{"a question waits", 0, 3}, {"an answer is being praised", 2, 0.3}, {"the child is on its way", 2, 4}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.when);
        EnterLobby();
        // Each case enters the lobby again, so the short match has to be set again too.
        SetFields(*World::Now().Find<SnowTreasureManager>(), {{"gameTime", 20}});
        child.Press("Start now");
        child.Wait(1);
        for (int answer = 0; answer < c.answers; ++answer) {
            // Waits so that `left` seconds remain after the last answer: with 12 on the clock and
            // 4 wanted, it waits 7.5 and the answer takes 0.5. Without answers this is not reached
            // and `left` has no effect.
            if (answer + 1 == c.answers) child.Wait(Game().CountdownClock()->RemainingSeconds() - c.left - toAnswer);
            Answering::Right(child);
            if (answer + 1 < c.answers) child.Wait(2);
        }
        // Only who gets to play is told how.
        if (c.answers && c.left > 1) child.WaitToSee("Okay"), child.Press("Okay");
        double end = Game().CountdownClock()->RemainingSeconds();
        // The bear would wake half a second after the end and look until 3 seconds after it, well
        // within the 5 seconds watched below.
        Bear({{0, WatcherState::WakingUp}, {end + 0.5, WatcherState::Awake}, {end + 3, WatcherState::Sleeping}});
        // Held past the end on purpose: the child has to stop although the key says go.
        child.TheHands().HoldKey("Down");
        child.WaitToSee("Time's up!");
        for (int tenth = 0; tenth < 50; ++tenth) {
            ASSERT_NE(Game().Watcher()->CurrentState(), WatcherState::Awake) << "it catches nobody any more";
            ASSERT_FALSE(Game().IsQuestionTime());
            ASSERT_TRUE(Game().LocalPlayerShouldStop());
            child.Wait(0.1);
        }
        child.TheHands().LetKeyGo("Down");
        child.ExpectNotToSee("Okay");
        child.WaitToSee("Well played!");
        child.ExpectNotToSee("Time's up!");
    }
}

/// Mia, in an app of her own, has opened the lobby and leads the match.
class SnowTreasureTogetherTest : public SnowTreasureTest {
protected:
    // Mia has to be in the lobby before the child goes there, since whoever opens it leads the
    // match.
    SnowTreasureTogetherTest() {
        mia(R"(do "sign in at school" with "mia" and "moon")");
        mia(R"(go to scene "snowtreasure")");
        mia(R"(wait 20 seconds to see "Who will play Snow Treasure?")");
        child.GoTo("snowtreasure");
        child.WaitToSee("Mia O");
        child.Wait(1);
    }
    void mia(const std::string& line) { child.TheFriends().Lead(1, line); }
    void Start() {
        mia(R"(press "Start now")");
        child.Wait(4);
        Answer();
        child.Wait(2);
        child.Press("Okay");
        mia(R"(press "Okay")");
    }
    /// Whatever is asked.
    void Answer() {
        for (int answer = 0; answer < 2; ++answer) {
            double before = child.Played();
            Answering::RightIfAsked(child);
            mia("answer right if asked");
            if (child.Played() > before) child.Wait(2);
        }
    }
    /// Until the bear stirs or looks about.
    void WaitForBear() {
        // Gives up after 600 waits of a tenth, a minute in all, so that a bear that never stirs
        // fails the test and doesn't hang it.
        for (int i = 0; i < 600 && !Game().Watcher()->IsLooking(); ++i) child.Wait(0.1);
        ASSERT_TRUE(Game().Watcher()->IsLooking());
    }
    /// It looks about for as long as it was going to, and stirs again later.
    void ExpectTheBearToGoOn() {
        // The last event is the one that ends the looking about.
        double end = Game().Watcher()->Sequence()->events.back().timestamp;
        // Stops 0.2 seconds short, as the end isn't met to the tenth. The 0.4 after the loop then
        // lead safely past it.
        while (MatchTime() < end - 0.2) {
            ASSERT_TRUE(Game().Watcher()->IsLooking());
            child.Wait(0.1);
        }
        child.Wait(0.4);
        EXPECT_FALSE(Game().Watcher()->IsLooking());
        // The old sequence is used up, so stirring again takes a new one, made after the leader or
        // the line was lost.
        WaitForBear();
    }
};

// Mia, who leads, disappears while the bear is looking, the moment at which a lost sequence would
// show.
TEST_F(SnowTreasureTogetherTest, TheBearGoesOnWithoutWhoLedIt) {
    Start();
    WaitForBear();
    child.TheFriends().Vanish(1);
    ExpectTheBearToGoOn();
}

// The other way round: Mia is still there, but this app no longer hears her.
TEST_F(SnowTreasureTogetherTest, TheBearGoesOnWhenTheOwnLineIsLost) {
    Start();
    WaitForBear();
    child.TheFriends().Cut(0);
    ExpectTheBearToGoOn();
}

// Both lines deliver unevenly, and yet each app must end up with the same boxes and scores once
// the messages have settled.
TEST_F(SnowTreasureTogetherTest, BoxesAndScoresAgreeOverWobblingLines) {
    for (int who : {0, 1}) child.TheFriends().LineOf(who).jitter = 0.4;
    Start();
    auto walk = [&](const char* key, const std::string& place) {
        // It has just fallen asleep, and nobody has a question to answer first.
        for (double before = 0; MatchTime() > before + 0.5;) {
            WaitForBear();
            while (Game().Watcher()->IsLooking()) child.Wait(0.1);
            // The moment it fell asleep. If answering takes more than half a second from here, too
            // much of the sleep is gone for a walk of 4 seconds, and the loop waits for the next
            // one.
            before = MatchTime();
            Answer();
        }
        mia("hold at " + place);
        Walk(key, 4);
        mia("let go");
        // Late messages need time to arrive before the numbers are compared.
        child.Wait(2);
    };
    walk("Down", "10, 700");
    EXPECT_GT(Own().Receptacle()->Store(), 0);
    // Takes the numbers from this app's objects and looks for them on Mia's screen, for both
    // places.
    auto agree = [&] {
        for (int place : {0, 1}) {
            auto lane = "\"Lane " + std::to_string(place) + "\"";
            mia("see \"" + std::to_string(At(place).Receptacle()->Store()) + "\" in " + lane);
            mia("see \"" + std::to_string(At(place).Cache()->Store()) + "\" in " + lane);
        }
    };
    agree();
    walk("Up", "10, 240");
    child.Wait(2);
    for (int place : {0, 1}) EXPECT_EQ(At(place).CurrentIncrementIndex(), 0);
    EXPECT_GT(At(0).Cache()->Store() + At(1).Cache()->Store(), 0);
    agree();
}

}
