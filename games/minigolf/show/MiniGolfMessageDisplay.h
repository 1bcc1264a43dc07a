/*
 * Declares a component that shows results as two texts over a coloured background. Entries come in
 * through a logged course result or a direct Show, and the end of a round and the end of the game
 * have separate functions. The background changes by colour and the text by scale, each with its
 * own resting value, shown value and durations, so that either can be tuned without the other.
 */
#pragma once
#include "engine/animation/Animate.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "games/minigolf/MiniGolfEvents.h"

/// Sums up each hole in the middle of the screen, and the whole game at its end.
class MiniGolfMessageDisplay : public Engine::Component {
public:
    using Entry = Kelvex::Games::MiniGolf::MiniGolfCourseResultsEntry;

    void DisplayEndOfRoundMessage(const Entry& courseResults, float showDuration);
    void DisplayEndOfGameMessage(const Entry& courseResults);
    void Show(const Entry& courseResults, bool isFinalScreen);
    void Hide();

    void OnStarted() override;

private:
    void OnCourseResultsLogged(const Entry& entry);
    void SetPerformanceText(int shotsUsed, bool goalReached, bool isFinalHole);
    void SetScoringText(int shotsUsed, int par, int score, bool goalReached, bool isFinalHole);
    // The result is a reference, so the chosen format must outlive the call, as the format members
    // below do; a text built on the spot would not.
    const Engine::LocalisedText& ReturnScoringMessageFormat(int shotsUsed, int par, bool goalReached, bool isFinalHole) const;
    void DoBackgroundTransition(Engine::Colour colour, bool show, float duration);
    void DoTextTransition(Engine::Vec3 scale, bool showing, float duration, Engine::Easing ease, Engine::Callback<> onComplete);

    Engine::Ref<Engine::Graphic> backgroundGraphic;
    // The resting colour is white with no opacity. The active colour has no value here and is set
    // through the described fields.
    Engine::Colour backgroundInactiveColour{1, 1, 1, 0}, backgroundActiveColour;
    float backgroundFadeInDuration = 0.5f, backgroundFadeOutDuration = 0.25f;
    Engine::Ref<Engine::SceneObject> textRt;
    Engine::Vec3 textInactiveScale{0}, textActiveScale{1};
    float textFadeInDuration = 0.5f, textFadeOutDuration = 0.25f;
    // OutBack carries the text a little past its full scale before it settles, while InQuad starts
    // the shrinking slowly and then speeds up.
    Engine::Easing textFadeInEase = Engine::Easing::OutBack, textFadeOutEase = Engine::Easing::InQuad;
    Engine::Ref<Engine::Text> performanceText, scoringText;
    Engine::LocalisedText performanceTextFormat, performanceFallbackMessage, performanceFailureMessage, endOfGamePerformanceText,
        endOfGameScoringMessageFormat;
    Engine::LocalisedText holeInOneMessageFormat, underParMessageFormat, onParMessageFormat, overParMessageFormat,
        didNotFinishMessageFormat;
    float showResultsDelay = 0.2f, endOfGameMessageDelay = 0.5f;
    Engine::Ref<Engine::AudioSource> endOfGameAudioSource;
    // Run-time state, so left out of DESCRIBE. With three handles, one animation can be stopped
    // while the others run on.
    Engine::Animation _messageTween, _backgroundTransitionTween, _textTween;
    DESCRIBE(MiniGolfMessageDisplay, (Engine::Component), backgroundGraphic, backgroundInactiveColour, backgroundActiveColour,
             backgroundFadeInDuration, backgroundFadeOutDuration, textRt, textInactiveScale, textActiveScale, textFadeInDuration,
             textFadeOutDuration, textFadeInEase, textFadeOutEase, performanceText, performanceTextFormat, performanceFallbackMessage,
             performanceFailureMessage, endOfGamePerformanceText, endOfGameScoringMessageFormat, scoringText, holeInOneMessageFormat,
             underParMessageFormat, onParMessageFormat, overParMessageFormat, didNotFinishMessageFormat, showResultsDelay,
             endOfGameMessageDelay, endOfGameAudioSource)
};
