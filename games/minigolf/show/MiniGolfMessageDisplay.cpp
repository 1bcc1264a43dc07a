/*
 * Shows a message after each hole and one more at the end of the game. The logged result starts a
 * chain of delayed calls: wait, show, wait, hide, and after the final hole wait again, announce
 * the end, show the total and hide. The chain keeps its pending step in _messageTween, so a new
 * result cancels what was still to come. Show and Hide work through two transitions, one for the
 * text and one for the background, each with its own handle.
 */
#include "games/minigolf/show/MiniGolfMessageDisplay.h"

#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "engine/object/World.h"
#include "games/minigolf/MiniGolfConstants.h"
#include "games/minigolf/score/MiniGolfScoreManager.h"

using namespace Engine;
using namespace Kelvex::Games::MiniGolf;

REGISTER_TYPE(MiniGolfMessageDisplay)

void MiniGolfMessageDisplay::OnStarted() {
    Hide();
    MiniGolfEvents::Instance()->onCourseResultsLogged.Add({this, &MiniGolfMessageDisplay::OnCourseResultsLogged});
}

void MiniGolfMessageDisplay::OnCourseResultsLogged(const Entry& entry) {
    DisplayEndOfRoundMessage(entry, MiniGolfConstants::Timings::SHOW_COURSE_MESSAGE_DURATION);
}

void MiniGolfMessageDisplay::DisplayEndOfRoundMessage(const Entry& courseResults, float showDuration) {
    _messageTween.Stop();
    // The entry is captured by value, as the reference may be gone by the time the delayed call
    // runs.
    _messageTween = Animate::Call(*this, showResultsDelay, {this, [this, entry = courseResults, showDuration] {
        Show(entry, false);
        _messageTween = Animate::Call(*this, showDuration, {this, [this, entry] {
            Hide();
            // Only the final hole leads on to the closing message, which takes over the handle for
            // its own delay.
            if (entry.IsFinalHole) DisplayEndOfGameMessage(entry);
        }});
    }});
}

void MiniGolfMessageDisplay::DisplayEndOfGameMessage(const Entry& courseResults) {
    _messageTween.Stop();
    _messageTween = Animate::Call(*this, endOfGameMessageDelay, {this, [this, entry = courseResults] {
        // Listeners hear of this before the text appears; the fireworks are launched by it.
        MiniGolfEvents::Instance()->onEndOfGameMessageShown();
        Show(entry, true);
        if (endOfGameAudioSource) endOfGameAudioSource->Play();
        _messageTween = Animate::Call(*this, MiniGolfConstants::Timings::SHOW_COURSE_MESSAGE_DURATION, {this, &MiniGolfMessageDisplay::Hide});
    }});
}

void MiniGolfMessageDisplay::Show(const Entry& entry, bool isFinalScreen) {
    SetPerformanceText(entry.ShotsTaken, entry.ReachedGoal, isFinalScreen);
    SetScoringText(entry.ShotsTaken, entry.Par, entry.Score, entry.ReachedGoal, isFinalScreen);
    DoBackgroundTransition(backgroundActiveColour, true, backgroundFadeInDuration);
    DoTextTransition(textActiveScale, true, textFadeInDuration, textFadeInEase, {});
}

void MiniGolfMessageDisplay::Hide() {
    // The background's turn is handed over as the completion call, so it follows once the text has
    // shrunk.
    DoTextTransition(textInactiveScale, false, textFadeOutDuration, textFadeOutEase,
                     {this, [this] { DoBackgroundTransition(backgroundInactiveColour, false, backgroundFadeOutDuration); }});
}

void MiniGolfMessageDisplay::DoBackgroundTransition(Colour colour, bool show, float duration) {
    if (!backgroundGraphic) return;
    // Stopped first, so that two fades do not set the colour against each other.
    _backgroundTransitionTween.Stop();
    backgroundGraphic->Object().SetActive(show);
    _backgroundTransitionTween = Animate::Value(*backgroundGraphic, &Graphic::GetColour, &Graphic::SetColour, colour, duration);
}

void MiniGolfMessageDisplay::DoTextTransition(Vec3 scale, bool showing, float duration, Easing ease, Callback<> onComplete) {
    if (!textRt) return;
    _textTween.Stop();
    // Active in both directions, or the text could not be seen shrinking; whether it stays active
    // is settled at the end.
    textRt->SetActive(true);
    _textTween = Animate::Scale(*textRt, scale, duration, {.easing = ease, .onComplete = {this, [this, showing, onComplete] {
        textRt->SetActive(showing);
        onComplete();
    }}});
}

// Show passes isFinalScreen as the last argument, so the last hole's own message is still worded
// like any other hole's, and only the closing one takes the end-of-game text.
void MiniGolfMessageDisplay::SetPerformanceText(int shotsUsed, bool goalReached, bool isFinalHole) {
    namespace Terms = ScriptLocalization::Minigolf;
    if (!performanceText) return;
    auto holeIn = [&](const std::string& number) { return Utils::SafeString::Format(performanceTextFormat, number); };
    // The order matters: failure is tested before the shots, so a ball that stayed out after three
    // is not called a hole in three. Five shots or more get the fallback.
    performanceText->SetText(isFinalHole       ? endOfGamePerformanceText.Text()
                             : !goalReached    ? performanceFailureMessage.Text()
                             : shotsUsed <= 1  ? holeIn(Terms::Popup_HoleIn_One())
                             : shotsUsed == 2  ? holeIn(Terms::Popup_HoleIn_Two())
                             : shotsUsed == 3  ? holeIn(Terms::Popup_HoleIn_Three())
                             : shotsUsed == 4  ? holeIn(Terms::Popup_HoleIn_Four())
                                               : performanceFallbackMessage.Text());
}

void MiniGolfMessageDisplay::SetScoringText(int shotsUsed, int par, int score, bool goalReached, bool isFinalHole) {
    if (!scoringText) return;
    if (isFinalHole) {
        auto scores = World::Now().Find<MiniGolfScoreManager>();
        if (!scores) return;
        // The total replaces the last hole's score. It already includes that hole, because the
        // score manager stores the entry before it announces it.
        score = scores->ResultsContainer().TotalScore();
    }
    auto noun = [](const char* key, int number) {
        return Kelvex::Localization::KelvexLocalizationHelpers::ReturnQuantityMutatedNoun(key, number);
    };
    // Every format is given the same five values in this order. A par 3 done in two gives 7, the
    // noun for 7, 1, 2 and the noun for 2. The difference has no sign, so the chosen format has to
    // say whether it is over or under.
    scoringText->SetText(Utils::SafeString::Format(ReturnScoringMessageFormat(shotsUsed, par, goalReached, isFinalHole), score,
                                                   noun("points", score), std::abs(shotsUsed - par), shotsUsed, noun("shots", shotsUsed)));
}

const LocalisedText& MiniGolfMessageDisplay::ReturnScoringMessageFormat(int shotsUsed, int par, bool goalReached, bool isFinalHole) const {
    if (isFinalHole) return endOfGameScoringMessageFormat;
    if (!goalReached) return didNotFinishMessageFormat;
    // Tested before par, so one shot on a par 3 is a hole in one and not merely under par.
    if (shotsUsed == 1) return holeInOneMessageFormat;
    return shotsUsed < par ? underParMessageFormat : shotsUsed == par ? onParMessageFormat : overParMessageFormat;
}
