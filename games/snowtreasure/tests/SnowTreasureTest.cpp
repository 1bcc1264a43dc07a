#include <gtest/gtest.h>

#include "core/instructions/InstructionsLogManager.h"
#include "core/messaging/MessageBroker.h"
#include "core/tests/SetFields.h"
#include "engine/object/World.h"
#include "games/snowtreasure/MatchTime.h"
#include "games/snowtreasure/SnowTreasureManager.h"
#include "games/snowtreasure/SnowTreasureSingleton.h"
#include "games/snowtreasure/input/AIInputModule.h"
#include "games/snowtreasure/players/Player.h"
#include "games/snowtreasure/watcher/WatcherController.h"
#include "online/user/User.h"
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
        child.Open();
        child.WaitToSee("Sign in");
        child.SignIn("sa12", "apple");
        child.WaitToSee("Yes please!");
        child.Press("Yes please!");
        child.WaitToSee("City");
    }
    void EnterLobby() {
        child.GoTo("snowtreasure");
        child.WaitToSee("Who will play");
        child.Wait(1);
    }
    void Begin(int friends = 0) {
        EnterLobby();
        for (int i = 1; i <= friends; ++i) child.TheFriends().Join(i);
        child.Wait(1);
        child.Press("Start now");
        child.Wait(2);
        Continue();
    }
    /// Answers until there is time to play.
    void Continue() {
        while (!Game().Game()->IsPlayTime()) {
            Answering::Right(child);
            child.Wait(2);
        }
        child.PressIfThere("Okay");
        Bear({{60, WatcherState::Sleeping}});
        child.Wait(0.5);
    }
    /// What the bear does in so many seconds.
    static void Bear(const std::vector<std::pair<double, WatcherState>>& next) {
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
    /// As if it had walked there.
    void PutAtHeap() { Walk("Down", 4); }
    Child child;
};

TEST_F(SnowTreasureTest, TheBearCatchesWhoWalksOnAndNobodyElse) {
    Begin();
    constexpr auto sleeping = WatcherState::Sleeping, wakingUp = WatcherState::WakingUp, awake = WatcherState::Awake;
    {
        SCOPED_TRACE("who lets go as it stirs is not seen, even with both hands in the heap");
        Walk("Down", 4.6);
        ASSERT_EQ(Own().CurrentState(), Player::State::Collecting);
        Bear({{0, wakingUp}, {1.3, awake}, {4, sleeping}});
        child.Wait(4.5);
        EXPECT_FALSE(Own().Spotted());
        EXPECT_GT(Own().Receptacle()->Store(), 0);
    }
    {
        SCOPED_TRACE("a dream catches nobody");
        Bear({{0, WatcherState::Feigning}, {3, sleeping}});
        Walk("Up", 2);
        EXPECT_FALSE(Own().Spotted());
        child.Wait(1.5);
    }
    {
        SCOPED_TRACE("who walks on loses all, flees, and goes on when the bear sleeps");
        Bear({{0, wakingUp}, {0.1, awake}, {6, sleeping}});
        int before = Own().Receptacle()->Store();
        ASSERT_GT(before, 0);
        Walk("Down", 0.8);
        EXPECT_TRUE(Own().Spotted());
        EXPECT_EQ(Own().Receptacle()->Store(), 0);
        child.Wait(4);
        EXPECT_EQ(Own().CurrentIncrementIndex(), 0);
        Walk("Down", 0.5);
        EXPECT_EQ(Own().CurrentIncrementIndex(), 0) << "it is still afraid";
        child.Wait(2);
        Walk("Down", 0.5);
        EXPECT_GT(Own().CurrentIncrementIndex(), 0);
        EXPECT_EQ(Own().Cache()->Store(), 0);
    }
}

}
