#pragma once
#include "core/clock/CountdownClock.h"
#include "engine/sound/AudioSource.h"
#include "games/animals/rounds/AnimalsScoreCategory.h"

namespace Kelvex::Games::Animals {
using namespace Engine;

class AnimalsGame;
class AnimalsMultiplayer;
class AnimalsPlayerPanelController;

enum class AnimalsGameLifecycleState { Before, Placement, Scores, End };

/// Leads through the rounds: each has a question for the animals, time to change them, and a moment to look at the points.
class AnimalsGameLifecycleController : public Component {
public:
    /// All devices of a room draw the same order of categories from the same seed; who plays alone gets another each time.
    void BeginLifecycle(int seed);
    AnimalsGameLifecycleState State() const { return _state; }
    AnimalsScoreCategory CurrentCategory() const { return _categories.at(std::size_t(_currentRound) % _categories.size()); }

    void OnCreated() override;

private:
    void StartNewCategory();
    void ShowScores();
    /// What others dropped before their round was over, which began a little later than this one.
    void CountLate();
    void ReportScores();

    Ref<Text> _currentRoundText, _categoryTitleText;
    Ref<Kelvex::Common::UI::CountdownClock> _countdownClock;
    Ref<AnimalsGame> _game;
    /// Holds what is on offer.
    Ref<SceneObject> _animalsButton;
    Ref<AnimalsPlayerPanelController> _playerPanelController;
    Ref<AnimalsMultiplayer> _multiplayer;
    int _numberOfRounds = 4;
    /// In seconds.
    float _roundLength = 45, _scoresLength = 8;
    /// {0} is the round, {1} how many there are.
    LocalisedText _currentRoundPattern;
    /// Heard as the points are shown.
    Ref<AudioSource> _scoresSound;

    int _currentRound = 0;
    std::vector<AnimalsScoreCategory> _categories;
    AnimalsGameLifecycleState _state = AnimalsGameLifecycleState::Before;
    DESCRIBE(AnimalsGameLifecycleController, (Component), _currentRoundText, _categoryTitleText, _countdownClock, _game, _animalsButton,
             _playerPanelController, _multiplayer, _numberOfRounds, _roundLength, _scoresLength, _currentRoundPattern, _scoresSound)
};

}
