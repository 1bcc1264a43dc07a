/*
 * Walks a shown number one by one to its new value in a routine, or sets it at once without a
 * duration or on an inactive object.
 */
#include "games/snowtreasure/treasure/SnowTreasureScoreDisplay.h"

namespace Kelvex::Games::SnowTreasure {

void SnowTreasureScoreDisplay::UpdateScore(int score, float duration, int scoreLimit) {
    // Two counts at a time would pull it to and fro for ever.
    _counting.Stop();
    bool isMost = scoreLimit > 0 && score >= scoreLimit;
    if (duration <= 0 || !Object().IsActiveInScene()) return Show(score, isMost);
    constexpr float longest = 0.2f;
    // The larger number, not the difference, divides the duration: 90 to 100 in 1 second waits
    // 0.01 a step, about 0.1 in all. The 1 avoids dividing by 0.
    float wait = std::min(duration / float(std::max({_currentScore, score, 1})), longest);
    _counting = StartRoutine(*this, Count(score, wait, isMost));
}

Routine SnowTreasureScoreDisplay::Count(int score, float wait, bool isMost) {
    while (_currentScore != score) {
        Show(_currentScore + (score > _currentScore ? 1 : -1), isMost);
        co_await RealSeconds(wait);
    }
}

void SnowTreasureScoreDisplay::Show(int number, bool isMost) {
    _currentScore = number;
    scoreText->SetText(isMost ? maxScoreMessage.Text() : std::to_string(number));
}

REGISTER_TYPE(SnowTreasureScoreDisplay)

}
