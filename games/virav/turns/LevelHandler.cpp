/*
 * Moves from level to level by counting goals, shows the level's name and announces a legendary
 * one.
 */
#include "games/virav/turns/LevelHandler.h"

#include "engine/scenes/Scenes.h"

namespace Kelvex::Games::Virav {

void LevelHandler::StartGame() {
    _level = _startLevel;
    _goalsScoredInLevel = 0;
    UpdateLevelText();
}

const DifficultyLevel& LevelHandler::CurrentDifficultyLevel() const {
    // The level number may run past the list: with 6 levels, number 7 still gives the one at index
    // 5.
    return *_difficultyLevels.at(std::min(std::size_t(_level), _difficultyLevels.size() - 1));
}

void LevelHandler::GoalScored() {
    ++_goalsScoredInLevel;
    HandleLevelIncrease();
    UpdateLevelText();
}

void LevelHandler::HandleLevelIncrease() {
    // Level 0 is left after 1 goal; level 2 stays for two goals and is left with the third.
    if (_goalsScoredInLevel <= _level) return;
    ++_level;
    _goalsScoredInLevel = 0;
    if (Scenes::ActiveName() == "Virav" && CurrentDifficultyLevel().IsLegendary())
        MessageBroker::Instance().PublishMessage(Message("LegendStatusInVirav"));
}

REGISTER_TYPE(LevelHandler)

}
