/*
 * Drives the countdown clock and the ticker through frames of chosen length, then reads the text,
 * its opacity and colour, and how often a callback came. Each clock test gets its clock from the
 * fixture, bound to a new text, and mostly starts it with a callback that counts into a shared
 * number. A time scale of 0 plays the paused game: the clock goes on through it, the ticker
 * stands.
 */
#include "core/clock/CountdownClock.h"
#include "core/clock/Ticker.h"
#include "engine/ui/tests/UiFixture.h"

namespace {

using Common::Components::Ticker;
using Kelvex::Common::UI::CountdownClock;

struct ClockTest : UiTest {
    Text* text = nullptr;
    int ended = 0;

    CountdownClock& Clock(Json fields = Json::object()) {
        text = &Element("time", *canvas, {200, 50}).Object().Add<Text>();
        // A red of its own lets a test see that the clock gives back the text's colour and not a
        // default one.
        text->SetColour({1, 0, 0, 1});
        fields["_clock"] = "time";
        return Add<CountdownClock>(SceneObject::Create("clock"), fields);
    }
    void Start(CountdownClock& clock, float seconds) {
        clock.StartClock(seconds, [this] { ++ended; });
    }
};

TEST_F(ClockTest, ShowsMinutesAndSecondsInItsPattern) {
    for (auto [pattern, seconds, shown] : std::vector<std::tuple<const char*, float, const char*>>{
             {"{0}:{1}", 59.9f, "0:59"}, {"{0}:{1}", 61, "1:01"}, {"{0}:{1}", 0.4f, "0:00"}, {"{0}:{1}", -3, "0:00"},
             {"{1}", 65, "5"}, {"{1} s", 0, "0 s"}}) {
        auto& clock = Clock({{"_timePattern", pattern}});
        clock.StartClock(seconds);
        EXPECT_EQ(text->GetText(), shown) << pattern << " " << seconds;
        // The next case makes another element called "time", so this one goes first and a frame
        // passes in between.
        Destroy(clock.Object());
        Destroy(text->Object());
        Frame();
    }
}

TEST_F(ClockTest, GoesOnWhileTheGameIsPausedButEndsOnceAfterwards) {
    auto& clock = Clock();
    Start(clock, 1);
    Time::SetScale(0);
    Pass(2);
    EXPECT_EQ(text->GetText(), "0:00");
    EXPECT_EQ(ended, 0);
    Time::SetScale(1);
    Pass(1);
    EXPECT_EQ(ended, 1);
    // Three seconds have passed on a clock of one, so about -2 remain; the pause counted in full.
    EXPECT_LT(clock.RemainingSeconds(), -1.9f);

    Start(clock, 1);
    clock.StopClock();
    Pass(2);
    EXPECT_EQ(ended, 1);
}

TEST_F(ClockTest, BlinksTowardsTheEndAndComesBackForTheNextRound) {
    auto& clock = Clock({{"_warningTime", 5}});
    Start(clock, 6);
    std::string blinks;
    // The looks fall at 0.25, 0.75, 1.25 seconds and so on, away from the moments of change. With
    // 5.75 and 5.25 seconds left the text is steady; from 4.75 on it is hidden in the first half
    // of each second and shown in the second.
    for (int half = 0; half < 7; ++half) {
        Pass(half == 0 ? 0.25f : 0.5f);
        blinks += text->Opacity() > 0 ? 'x' : '.';
    }
    EXPECT_EQ(blinks, "xx.x.x.");
    Start(clock, 60);
    EXPECT_EQ(text->GetColour(), (Colour{1, 0, 0, 1}));
}

TEST_F(ClockTest, StartedBeforeItIsShownItRuns) {
    auto& panel = SceneObject::Create("panel");
    panel.SetActive(false);
    auto& clock = Clock();
    clock.Object().SetParent(&panel);
    Start(clock, 1);
    panel.SetActive(true);
    Pass(1.2f);
    EXPECT_EQ(ended, 1);
}

TEST_F(ClockTest, LooksTiredWhileItStands) {
    auto& back = Element("back", *canvas, {200, 50}).Object().Add<Image>();
    auto& clock = Clock({{"_clockBackground", "back"},
                         {"hasPauseAndUnpausedTransitions", true},
                         {"pausedBackgroundColour", "808080"},
                         {"unpausedBackgroundColour", "FFFFFF"}});
    clock.StartClock(60, {}, true);
    Time::SetScale(0);
    clock.StopClock();
    // Longer than the 0.75 seconds of the transition, which runs although the game time stands.
    Pass(1);
    EXPECT_FLOAT_EQ(text->Opacity(), 0.5f);
    // 80 in hex is 128 of 255, about 0.502, hence the tolerance.
    EXPECT_NEAR(back.GetColour().r, 0.5f, 0.01f);
    clock.StartClock(60, {}, true);
    EXPECT_EQ(text->Opacity(), 1);
    EXPECT_EQ(back.GetColour(), Colour());
}

TEST_F(ClockTest, ATickerBeatsInOrderAndDropsWhatIsOver) {
    std::string beats;
    // Added from the longest to the shortest, so the order "12" can't come from the order of
    // adding.
    Ticker::OnTickAction_100().Add([&] { beats += "4"; });
    Ticker::OnTickAction_075().Add([&] { beats += "3"; });
    Ticker::OnTickAction_050().Add([&] { beats += "2"; });
    Ticker::OnTickAction_025().Add([&] { beats += "1"; });
    SceneObject::Create("ticker").Add<Ticker>();
    app->Frame(0.2);
    app->Frame(0.2);
    EXPECT_EQ(beats, "1");
    // The quarter timer began again from 0 at 0.4 seconds and now holds 0.2. Had it kept the 0.15
    // left over, it would hold 0.35 and beat a second time here.
    app->Frame(0.2);
    EXPECT_EQ(beats, "12");
    Time::SetScale(0);
    app->Frame(0.3);
    EXPECT_EQ(beats, "12");
}

}
