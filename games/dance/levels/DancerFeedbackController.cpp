/*
 * Turns the accuracy of a finished track into a verdict, hands it to the caller and then shows it
 * through notices, sound and the local dancer. A passing verdict also moves the danceometer.
 */
#include "games/dance/levels/DancerFeedbackController.h"

#include "games/dance/DanceGame.h"
#include "games/dance/dancers/Dancer.h"
#include "games/dance/levels/DancerLevelController.h"
#include "games/dance/show/DanceAudioController.h"
#include "games/dance/show/DanceLights.h"

namespace Kelvex::Games::Dance {

// Levels count from 1 and titles from 0; at() throws if a level has no title.
void DancerFeedbackController::OnPlayTimeStart() { levelTitles.at(std::size_t(levelController->CurrentLevel - 1))->Burst(); }

void DancerFeedbackController::DisplayGameplayTip() {
    gameplayTip->Burst();
    if (gameplayHint) gameplayHint->Show();
}

bool DancerFeedbackController::TrackContainedBeats() const { return levelController->VisibleBeats > 0; }

Feedback DancerFeedbackController::GetFeedbackForAccuracy(float accuracy) {
    if (accuracy <= PASSING_ACCURACY) return Feedback::KeepTrying;
    // Level 2 of 4 fills the meter to 0.5. CurrentLevel is read as it stands, so raising the level
    // beforehand would add a quarter too much.
    danceometer->SetLevel(float(levelController->CurrentLevel) / float(DancerLevelController::TOTAL_LEVELS));
    // With fewer than 100 stars a single miss already means GoodJob: 19 of 20 is 0.95.
    return accuracy < PERFECT_ACCURACY ? Feedback::GoodJob : Feedback::Perfect;
}

void DancerFeedbackController::OnPlayTimeEnd(const Callback<Feedback>& judged) {
    if (!TrackContainedBeats()) return;
    auto verdict = GetFeedbackForAccuracy(levelController->Accuracy());
    // The callback runs before the accuracy is read again below, so it must not reset the hit
    // count; otherwise each failed dance would look like one without hits.
    judged(verdict);
    auto dancer = danceGame->LocalDancer();
    if (verdict == Feedback::Perfect) {
        feedbackPerfect->Burst();
        audioController->PlayCelebrateEffect();
        if (dancer) dancer->Celebrate();
    } else if (verdict == Feedback::GoodJob) {
        feedbackImperfect->Burst();
    } else {
        feedbackFailed->Burst();
        if (levelController->Accuracy() == 0 && dancer) dancer->Disappointed();
    }
}

REGISTER_TYPE(DancerLevelController)
REGISTER_TYPE(DancerFeedbackController)

}
