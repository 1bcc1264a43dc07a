/*
 * Counts down in real seconds, shows the time left and calls back at the end. StartClock fixes an
 * end time and switches the component on; OnFrame redraws from that time and handles expiry. Pause
 * keeps the remaining seconds in _left, which overrides the end time until Resume starts a new
 * countdown from it.
 */
#include "core/clock/CountdownClock.h"

#include "core/text/SafeString.h"
#include "engine/time/Time.h"

namespace Kelvex::Common::UI {

namespace {

constexpr Colour Hidden{0, 0, 0, 0};

}

float CountdownClock::ElapsedSeconds() const { return float(Time::RealSeconds() - _startTime); }
float CountdownClock::RemainingSeconds() const { return _left ? *_left : float(_endTime - Time::RealSeconds()); }

/// A clock without a text counts unseen.
Colour CountdownClock::StartColour() {
    if (!_startColour) _startColour = _clock ? _clock->GetColour() : Hidden;
    return *_startColour;
}

void CountdownClock::OnCreated() {
    StartColour();
    // A positive end time means StartClock came before creation, and switching off now would halt
    // that countdown.
    bool wasStarted = _endTime > 0;
    if (disableOnAwake && !wasStarted) SetOn(false);
}

void CountdownClock::StartClock(float seconds, Callback<> onEnd, bool immediateTransition) {
    _onEndCallback = std::move(onEnd);
    _startTime = Time::RealSeconds();
    _endTime = _startTime + seconds;
    _left.reset();
    // The last countdown may have ended its blinking just here.
    auto colour = StartColour();
    if (_clock && _clock->GetColour() == Hidden) _clock->SetColour(colour);
    SetOn(true);
    if (hasPauseAndUnpausedTransitions) ChangeLook(false, immediateTransition);
    DisplayTime();
}

void CountdownClock::StopClock(bool immediateTransition) {
    _left.reset();
    SetOn(false);
    if (_clock) _clock->SetColour(StartColour());
    if (hasPauseAndUnpausedTransitions) ChangeLook(true, immediateTransition);
    DisplayTime();
}

void CountdownClock::Pause(bool immediateTransition) {
    if (!IsOn()) return;
    float left = RemainingSeconds();
    StopClock(immediateTransition);
    // Set after StopClock, which clears it.
    _left = left;
}

void CountdownClock::Resume() {
    // Both arguments are passed by value, so StartClock can reset _left and replace the callback.
    // Elapsed time counts from here again.
    if (_left) StartClock(*_left, _onEndCallback);
}

void CountdownClock::SetClockVisibility(bool visible) {
    if (_clockBackground) _clockBackground->SetOn(visible);
    if (_clock) _clock->SetOn(visible);
}

void CountdownClock::OnFrame() {
    DisplayTime();
    // While game time stands still the display runs on, but the end is held back until time moves.
    if (!HasExpired() || Time::Scale() == 0) return;
    // Switched off before the callbacks, so one that starts the clock again leaves it on.
    SetOn(false);
    onTimeIsUp();
    // Called through a copy, because the callback may itself call StartClock, which replaces the
    // stored one.
    auto ended = _onEndCallback;
    ended();
}

void CountdownClock::DisplayTime() {
    if (!_clock) return;
    float left = std::max(RemainingSeconds(), 0.0f);
    auto seconds = std::to_string(int(std::fmod(left, 60.0f)));
    // Pads just where the pattern shows minutes: 65.4 seconds gives 1 and "05", while a pattern of
    // seconds alone shows "5".
    if (seconds.size() < 2 && _timePattern.find("{0}") != std::string::npos) seconds = "0" + seconds;
    _clock->SetText(::Utils::SafeString::Format(_timePattern, int(left / 60), seconds));
    if (left > 0 && left >= float(_warningTime)) return;
    // Blinks by half seconds: 4.7 left gives 9, odd and hidden; 4.3 gives 8 and shows. At 0 the
    // text is visible.
    bool hides = int(left * 2) % 2 == 1;
    _clock->SetColour(hides ? Hidden : StartColour());
}

void CountdownClock::ChangeLook(bool paused, bool immediate) {
    float duration = immediate ? 0 : pauseTransitionDuration;
    auto fade = [&](Graphic& graphic, Colour to) {
        return Animate::Value(graphic, &Graphic::GetColour, &Graphic::SetColour, to, duration, {.realTime = true});
    };
    // Running fades are stopped first, or they would go on writing colours against the new ones.
    _textFade.Stop();
    _backgroundFade.Stop();
    auto colour = _clock->GetColour();
    colour.a = paused ? pausedTextAlpha : unpausedTextAlpha;
    _textFade = fade(*_clock, colour);
    if (_clockBackground) _backgroundFade = fade(*_clockBackground, paused ? pausedBackgroundColour : unpausedBackgroundColour);
    if (noTimerImage) noTimerImage->SetOpacity(paused ? pausedNoTimerAlpha : unpausedNoTimerAlpha);
}

REGISTER_TYPE(CountdownClock)

}
