/*
 * Counts the shown score up in a routine while the text is enlarged. A new score cuts the running
 * count short, shows that count's goal at once and goes on from there; when a count finishes, the
 * text shrinks back.
 */
#include "games/pegboard/score/PegboardScoreUI.h"

namespace Kelvex::Games::Pegboard {

void PegboardScoreUI::OnCreated() { startScale = scoreText->Object().LocalScale(); }

void PegboardScoreUI::UpdateScoreText(int score) {
    countTextRoutine.Stop();
    auto& shown = scoreText->Object();
    if (!expandSequence.IsPlaying()) {
        if (despandSequence.IsActive()) {
            despandSequence.Stop();
            // Shrinking was cut off midway, so growth begins from the normal size.
            shown.SetLocalScale(startScale);
        }
        expandSequence = Animate::Scale(shown, scaleSizeExpand, scaleSpeedExpand);
    }
    Show(previousScore);
    int from = std::exchange(previousScore, score);
    if (IsLive()) countTextRoutine = StartRoutine(*this, CountTo(from, score));
}

Routine PegboardScoreUI::CountTo(int from, int score) {
    // For a score of 100 a step is 2 / 1000 = 0.002 seconds. The count only goes up, so from must
    // not be above score.
    float step = tweenTime / (float(score) * 10);
    while (from != score) {
        Show(++from);
        co_await Seconds(step);
    }
    expandSequence.Stop();
    despandSequence = Animate::Scale(scoreText->Object(), startScale, scaleSpeedDespand);
}

REGISTER_TYPE(PegboardScoreUI)

}
