/*
 * Adds the game time of each frame to four timers and calls a process-wide event when one is full.
 * The timers belong to the component but the events are shared, so two running tickers would both
 * call the same listeners.
 */
#include "core/clock/Ticker.h"

#include "engine/base/ProcessWide.h"
#include "engine/time/Time.h"

namespace Common::Components {

namespace {

struct Beats {
    Event<> quarter, half, threeQuarters, whole;
};
ProcessWide<Beats> beats;

/// What is over the time in the frame of the beat is dropped.
void Count(float& timer, float time, const Event<>& beat) {
    timer += Time::Step();
    if (timer < time) return;
    // A frame of 1 second gives one quarter beat, not four.
    timer = 0;
    beat();
}

}

Event<>& Ticker::OnTickAction_025() { return beats->quarter; }
Event<>& Ticker::OnTickAction_050() { return beats->half; }
Event<>& Ticker::OnTickAction_075() { return beats->threeQuarters; }
Event<>& Ticker::OnTickAction_100() { return beats->whole; }

// Shorter beats come first when several fall in one frame.
void Ticker::OnFrame() {
    Count(_tickerTimer_025, TickTime_025, OnTickAction_025());
    Count(_tickerTimer_050, TickTime_050, OnTickAction_050());
    Count(_tickerTimer_075, TickTime_075, OnTickAction_075());
    Count(_tickerTimer_100, TickTime_100, OnTickAction_100());
}

REGISTER_TYPE(Ticker)

}
