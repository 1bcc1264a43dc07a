#pragma once
#include "games/virav/pitch/KickConfiguration.h"

namespace Kelvex::Games::Virav {
using namespace Engine;

/// Goals lead to harder spots: the first level takes one goal, each next one takes one more.
class LevelHandler : public Component {
public:
    void StartGame();
    void GoalScored();
    /// The last one goes on for ever.
    const DifficultyLevel& CurrentDifficultyLevel() const;

    void OnCreated() override { _levelText->SetText(""); }

private:
    void HandleLevelIncrease();
    void UpdateLevelText() { _levelText->SetText(CurrentDifficultyLevel().Name()); }

    Ref<Text> _levelText;
    std::vector<Ref<DifficultyLevel>> _difficultyLevels;
    int _startLevel = 0;

    int _level = 0, _goalsScoredInLevel = 0;
    DESCRIBE(LevelHandler, (Component), _levelText, _difficultyLevels, _startLevel)
};

}
