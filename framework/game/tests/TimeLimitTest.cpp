#include "framework/game/TimeLimit.h"

#include "engine/frame/Machine.h"
#include "engine/time/Time.h"
#include "engine/ui/tests/UiFixture.h"
#include "framework/practice/PracticeRound.h"

namespace {

using Kelvex::Games::Common::PracticeRound, Kelvex::Games::Common::TimeLimit;

struct TimeLimitTest : UiTest {
    int ended = 0;
    void Start(float seconds) {
        TimeLimit::Start(seconds, [this] { ++ended; });
    }
};

TEST_F(TimeLimitTest, EndsOnceInGameTimeAndNeverAfterTheGame) {
    auto& round = SceneObject::Create("round").Add<PracticeRound>();
    Start(2);
    Start(3);
    Pass(2.5f);
    EXPECT_EQ(ended, 0) << "only the latest start counts";
    Time::SetScale(0);
    Pass(5);
    EXPECT_EQ(ended, 0) << "nobody is hurried during a pause";
    Time::SetScale(1);
    Pass(5);
    EXPECT_EQ(ended, 1);

    Start(2);
    round.FinishPlaying(0, false);
    Pass(5);
    EXPECT_EQ(ended, 1);
}

TEST_F(TimeLimitTest, AClockStandsWhileTheChildIsInAnotherApp) {
    auto& clock = With<Kelvex::Common::UI::CountdownClock>("clock", *canvas, {100, 40});
    clock.Object().Add<Kelvex::Games::Common::GameClock>();
    clock.StartClock(10, [this] { ++ended; });
    Engine::TellAppPause(true);
    Pass(60);
    Engine::TellAppPause(false);
    Pass(9);
    EXPECT_EQ(ended, 0);
    Pass(2);
    EXPECT_EQ(ended, 1);
}

}
