#pragma once
#include "engine/animation/Animate.h"
#include "engine/ui/Text.h"

namespace Kelvex::Common::UI {
using namespace Engine;

/// Counts down in minutes and seconds, in real time: it goes on while the game is paused, but never ends then. It blinks
/// when little time is left. It is on only while it runs.
///
///     _clock->StartClock(60, {this, &Assessment::TimeIsUp});
///
/// The template `core/Clock` is one to use.
class CountdownClock : public Component {
public:
    /// Starts, or starts again: only the latest callback is called.
    void StartClock(float seconds, Callback<> onEnd = {}, bool immediateTransition = false);
    /// Without the callback.
    void StopClock(bool immediateTransition = false);
    /// It stands with what is left until it resumes. Neither does anything twice, or once time is up.
    void Pause(bool immediateTransition = false);
    void Resume();
    /// Shows or hides it; it goes on all the same.
    void SetClockVisibility(bool visible);

    /// Before the callback is called.
    Event<> onTimeIsUp;

    // These go on after a stop, and what remains stands in a pause.
    float ElapsedSeconds() const;
    float RemainingSeconds() const;
    bool HasExpired() const { return RemainingSeconds() <= 0; }

    void OnCreated() override;
    void OnFrame() override;

private:
    void StartFor(float seconds) { StartClock(seconds); }
    Colour StartColour();
    void DisplayTime();
    void ChangeLook(bool paused, bool immediate);

    Ref<Text> _clock;
    Ref<Graphic> _clockBackground;
    /// With fewer seconds left it blinks.
    int _warningTime = 0;
    /// {0} is the minutes, {1} the seconds.
    std::string _timePattern = "{0}:{1}";
    bool disableOnAwake = true;

    /// Whether it looks another way while it stands.
    bool hasPauseAndUnpausedTransitions = false;
    float pauseTransitionDuration = 0.75f;
    Colour pausedBackgroundColour, unpausedBackgroundColour;
    float pausedTextAlpha = 0.5f, unpausedTextAlpha = 1;
    Ref<Graphic> noTimerImage;
    float pausedNoTimerAlpha = 0.85f, unpausedNoTimerAlpha = 0;

    Callback<> _onEndCallback;
    /// The text's own.
    std::optional<Colour> _startColour;
    /// In real seconds since the app started.
    double _startTime = 0, _endTime = 0;
    /// In a pause.
    std::optional<float> _left;
    Animation _textFade, _backgroundFade;
    DESCRIBE(CountdownClock, (Component), _clock, _clockBackground, _warningTime, _timePattern, disableOnAwake,
             hasPauseAndUnpausedTransitions, pauseTransitionDuration, pausedBackgroundColour, unpausedBackgroundColour,
             pausedTextAlpha, unpausedTextAlpha, noTimerImage, pausedNoTimerAlpha, unpausedNoTimerAlpha, onTimeIsUp, StartFor,
             StopClock, SetClockVisibility)
};

}
