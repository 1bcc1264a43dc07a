#include <gtest/gtest.h>

#include "core/clock/CountdownClock.h"
#include "core/tests/The.h"
#include "engine/object/tests/SetFields.h"
#include "games/animals/rounds/AnimalsGameLifecycleController.h"
#include "games/zezovadavevoza/ZezovadaVevozaGame.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games;

namespace {

struct InstructionsTest : testing::Test {
    Child child;
    InstructionsTest() { child.ComeHome(); }
    static bool HasHelp() { return bool(World::Now().Find("Help")); }
};

TEST_F(InstructionsTest, TheyOpenOnceWhenAChildFirstGetsToPlay) {
    child.EnterLobby("animals");
    auto& rounds = The<Animals::AnimalsGameLifecycleController>();
    SetFields(rounds, {{"_roundLength", 5}});
    child.Press("Start now");
    auto waitFor = [&](Animals::AnimalsGameLifecycleState state) {
        while (rounds.State() != state) child.Wait(0.1);
        child.Wait(0.5);
    };
    // A round ends without an answer, and its question comes back.
    waitFor(Animals::AnimalsGameLifecycleState::Scores);
    child.ExpectNotToSee("Okay");
    waitFor(Animals::AnimalsGameLifecycleState::Placement);
    EXPECT_FALSE(HasHelp());
    Answering::Right(child);
    child.WaitToSee("Okay", 2);
    child.Press("Okay");
    EXPECT_TRUE(HasHelp());
    child.EnterLobby("animals");
    child.Press("Start now");
    Answering::Right(child);
    child.Wait(2);
    child.ExpectNotToSee("Okay");
}

TEST_F(InstructionsTest, WhoReadsThemAloneLosesNoTimeAndWithFriendsTimeGoesOn) {
    for (bool isAlone : {true, false}) {
        child.EnterLobby("zezovadavevoza");
        if (!isAlone) child.TheFriends().Join(1);
        child.Wait(1);
        child.Press("Start now");
        Answering::Right(child);
        child.Wait(1);
        child.PressIfThere("Okay");
        child.Press("Help");
        auto& clock = The<Kelvex::Common::UI::CountdownClock>();
        float before = clock.RemainingSeconds();
        child.Wait(5);
        child.Press("Okay");
        EXPECT_NEAR(before - clock.RemainingSeconds(), isAlone ? 0 : 5, 0.5f);
    }
}

TEST_F(InstructionsTest, NobodyReadsThemWhenTheTimeIsUp) {
    child.EnterLobby("zezovadavevoza");
    SetFields(The<ZezovadaVevoza::ZezovadaVevozaGame>(), {{"_gameLength", 9}});
    child.TheFriends().Join(1);
    child.Wait(1);
    child.Press("Start now");
    Answering::Right(child);
    child.WaitToSee("Okay", 2);
    child.WaitToSee("Time's up!", 9);
    child.ExpectNotToSee("Okay");
    EXPECT_FALSE(HasHelp());
}

}
