/*
 * Checks in six games that a control has no effect while a panel lies over the game and works
 * again once the panel is closed. Each control names a scene, an input and a function that reads
 * one number from the running game. The fixture brings a child into that scene and past its
 * opening panel; the test then compares that number before and after the input. Begin and End
 * belong together, as End releases what Begin took hold of.
 */
#include <gtest/gtest.h>

#include "core/tests/The.h"
#include "engine/time/Time.h"
#include "framework/game/IGameLifecycle.h"
#include "games/drive/cars/DriveVehicle.h"
#include "games/minigolf/ball/MiniGolfBallController.h"
#include "games/snowtreasure/SnowTreasureSingleton.h"
#include "games/snowtreasure/players/Player.h"
#include "games/towerdefense/players/TowerDefensePlayerInfo.h"
#include "games/zevuro/ZeVuroMultiplayer.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games;

namespace {

/// One way to play: a key that is held, or something that a finger drags.
struct Control {
    const char* scene;
    bool isMatch;
    // If key has a first character, that key is held and the other two go unused; if not, a finger
    // drags thing to to. Begin and End read that character, so key may be empty but not null.
    const char *key, *thing, *to;
    /// Which it changes.
    float (*state)();
    // With 10, an open game must change by at least 10, and a covered one has to stay below 5.
    float byAtLeast;
};

const Control controls[] = {
    {"drive", true, "Left", "", "", [] { return float(World::Now().Find("Mine")->Find<Drive::DriveVehicle>()->CurrentLane); }, 1},
    {"zevuro-scene", true, "Left", "", "", [] { return The<ZeVuro::ZeVuroMultiplayer>().MyCart->Object().Euler().y; }, 10},
    {"snowtreasure", true, "Down", "", "",
     [] { return SnowTreasure::SnowTreasureSingleton::Instance()->LocalPlayer()->Object().Position().z; }, 0.1f},
    {"zodaverezazevar", true, "", "Waiting", "Basket 0",
     [] { return float(TowerDefense::TowerDefensePlayersInfoHandler::GetPlayerInfoData(0)->Score); }, 1},
    {"animals", true, "", "Offer", "OverFront", [] { return float(World::Now().Find("Mine")->Below("Front")->ChildCount()); }, 1},
    {"minigolf", false, "Space", "", "", [] { return float(The<MiniGolf::MiniGolfBallController>().IsBallMoving()); }, 1},
};

struct Panel {
    const char *opens, *closes;
};

/// A child with keys and two fingers that has just got to play, in a match with a friend if it is one.
struct MayPlayTest : testing::TestWithParam<std::tuple<Control, Panel>> {
    const Control& control = std::get<0>(GetParam());
    Child child;

    MayPlayTest() {
        child.TheHardware().isChromebook = true;
        child.ComeHome();
        if (control.isMatch) {
            child.EnterLobby(control.scene);
            child.TheFriends().Join(1);
            child.Wait(1);
            child.Press("Start now");
        } else {
            child.GoTo(control.scene);
        }
        // Questions may come before the panel, so each of at most ten rounds answers one if asked,
        // until "Okay" can be seen.
        for (int i = 0; i < 10 && !child.Sees("Okay"); ++i) {
            child.Wait(1);
            Answering::RightIfAsked(child);
        }
        child.Press("Okay");
        child.Wait(0.5);
    }
    void Begin() {
        auto& hands = child.TheHands();
        *control.key ? hands.HoldKey(control.key) : hands.Hold(1, child.PlaceOf(control.thing));
    }
    void End() {
        auto& hands = child.TheHands();
        child.Wait(0.4);
        if (*control.key) return hands.LetKeyGo(control.key);
        hands.Pull(1, child.PlaceOf(control.to));
        hands.LetGo(1);
    }
    float ChangeSince(float before) {
        child.Wait(0.2);
        return std::abs(control.state() - before);
    }
};

TEST_P(MayPlayTest, NobodyPlaysUnderneathWhatLiesOverTheGame) {
    auto [opens, closes] = std::get<1>(GetParam());
    Begin();
    // A second finger opens the panel while the first control is still held, so what began before
    // the panel also ends beneath it.
    child.TheHands().Tap(2, child.PlaceOf(opens));
    child.Wait(0.5);
    // In a match time runs on, so there it can't be the standing clock that keeps the input out.
    EXPECT_EQ(Time::Scale() > 0, control.isMatch);
    float before = control.state();
    End();
    // This time the control is both begun and ended beneath the panel.
    Begin();
    End();
    // The change is measured only after closing, so that input which was merely held back would
    // show too.
    child.Press(closes);
    EXPECT_LT(ChangeSince(before), control.byAtLeast / 2);
    before = control.state();
    Begin();
    End();
    EXPECT_GE(ChangeSince(before), control.byAtLeast);
}

INSTANTIATE_TEST_SUITE_P(Games, MayPlayTest, testing::Combine(testing::ValuesIn(controls), testing::Values(Panel{"Home", "Play on"}, Panel{"Help", "Okay"})),
                         [](auto& info) {
                             std::string name = std::string(std::get<0>(info.param).scene) + std::get<1>(info.param).opens;
                             // GoogleTest takes no hyphens in test names: "zevuro-scene" with
                             // "Help" becomes "zevurosceneHelp".
                             std::erase(name, '-');
                             return name;
                         });

}
