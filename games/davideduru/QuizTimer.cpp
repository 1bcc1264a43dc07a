/*
 * Counts the remaining seconds down and shows them on the bar as a share of the starting time. A
 * tick either lets added time flow in or counts down, not both, so the countdown pauses during a
 * refill.
 */
#include "games/davideduru/QuizTimer.h"

#include "engine/time/Time.h"

namespace Kelvex::Games::DavidEduru {

void QuizTimer::StartTimer(float seconds) {
    elapsedTime = startTime = seconds;
    accumulatedTime = 0;
    timerFinished = isFillingUp = false;
}

void QuizTimer::Tick() {
    if (isFillingUp)
        FillUp();
    else
        TimerCountdown();
}

void QuizTimer::TimerCountdown() {
    if (timerFinished) return;
    ShowTime();
    if (elapsedTime > 0) {
        elapsedTime -= Time::Step() * depletionSpeed;
        return;
    }
    elapsedTime = 0;
    // Set before the callback, because the game's listener asks TimerFinished and would otherwise
    // do nothing.
    timerFinished = true;
    Callback();
}

void QuizTimer::FillUp() {
    if (accumulatedTime <= 0) {
        isFillingUp = false;
        return;
    }
    float step = Time::Step() * fillSpeedFactor;
    elapsedTime += step;
    accumulatedTime -= step;
    ShowTime();
}

void QuizTimer::AddTime(float seconds) {
    if (seconds == 0) return;
    if (fillDelay <= 0) {
        elapsedTime += seconds;
        return;
    }
    timerFinished = false;
    isFillingUp = true;
    accumulatedTime += seconds;
    // Spreads all that is still owed over the full delay again: 0.4 over 0.5 seconds flows at 0.8
    // a second, and another 0.4 with 0.2 left makes it 1.2.
    fillSpeedFactor = accumulatedTime / fillDelay;
}

}
