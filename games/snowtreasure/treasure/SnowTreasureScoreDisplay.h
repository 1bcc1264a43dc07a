#pragma once
#include "engine/routines/Routine.h"
#include "engine/ui/Text.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

/// A number in the snow that counts up or down to its new value.
class SnowTreasureScoreDisplay : public Component {
public:
    /// From the limit on it shows a message; without one the limit is 0.
    void UpdateScore(int score, float duration, int scoreLimit = 0);

private:
    Routine Count(int score, float wait, bool isMost);
    void Show(int number, bool isMost);

    Ref<Text> scoreText;
    LocalisedText maxScoreMessage{"SnowTreasure/Full"};
    int _currentScore = 0;
    RunningRoutine _counting;
    DESCRIBE(SnowTreasureScoreDisplay, (Component), scoreText, maxScoreMessage)
};

}
