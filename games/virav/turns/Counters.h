/*
 * Keeps two tallies of a match: goals made at the first attempt, and the score with its text. Both
 * are driven from outside, and a shot must be reported before its goal.
 */
#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Virav {
using namespace Engine;

/// Counts goals that took one shot only.
class PerfectShotCounter : public Component {
public:
    void ShotTaken() { ++_shotsSinceGoal; }
    void GoalScored() {
        // Any goal starts the count over, but just a count of 1 is perfect: a miss and a goal make
        // 2, and a goal right after that makes 1.
        if (std::exchange(_shotsSinceGoal, 0) == 1) ++_perfectGoals;
    }
    int PerfectGoals() const { return _perfectGoals; }

private:
    int _shotsSinceGoal = 0, _perfectGoals = 0;
    DESCRIBE(PerfectShotCounter, (Component))
};

/// The goals, and where they are shown.
class ScoreHandler : public Component {
public:
    int Score() const { return _score; }
    void UpdateScore(int score) {
        _score = score;
        _scoreText->SetText(SafeString::Format(_scoreTextFormat, score));
    }
    // Leaves the place empty until the first UpdateScore.
    void OnCreated() override { _scoreText->SetText(""); }

private:
    Ref<Text> _scoreText;
    LocalisedText _scoreTextFormat{"Games/virav_Score_Format", ""};
    /// Below 0 before play begins.
    int _score = -1;
    DESCRIBE(ScoreHandler, (Component), _scoreText, _scoreTextFormat)
};

}
