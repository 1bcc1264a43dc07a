#pragma once
#include "framework/game/Kit.h"
#include "games/animals/hybrids/Animal.h"

namespace Kelvex::Games::Animals {

class AnimalsDragController;
class AnimalsGameLifecycleController;
class AnimalsMultiplayer;
class AnimalsPlayerPanelController;

/// Everybody mixes an animal of two halves, to be the strongest, the cutest or whatever the round asks for. A right answer
/// brings turns: in each the child gets an animal and puts half of it on its own one, or on a friend's.
class AnimalsGame : public Common::Game {
public:
    void OnFrame() override { _timer.Tick(Time::Step()); }
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;
    void IncorrectAnswerLockoutEnded(const Answer& answer) override;

    /// From the lobby
    void LobbyComplete();

    // Turns
    /// Offers the next animal, or asks the next question.
    void StartNewTurn();
    /// One has been used.
    void EndTurn();

    // Rounds
    void ShowingScores();
    void StartingNewCategory();
    void CheckForAchievement();
    void EndGame();

    const std::vector<Animal>& Animals() const { return _animals; }

private:
    static constexpr int ACHIEVEMENT_SCORE = 60;
    void HideQuestionDuringScores();

    Ref<AnimalsMultiplayer> _multiplayer;
    /// Shows how it is done, until it has been done.
    Ref<SceneObject> _tutorialScreen;
    /// What is on offer.
    Ref<SpriteRenderer> _button;
    Ref<AnimalsDragController> _dragController;
    Ref<AnimalsGameLifecycleController> _gameLifecycleController;
    Ref<AnimalsPlayerPanelController> _playerPanelController;
    std::vector<Animal> _animals;

    Timer _timer;
    int _numTurns = 0;
    /// The last turn ended while points were shown.
    bool _shouldAskNewQuestionOnNewCategory = false;
    /// The first round needs no question of its own.
    bool _gameJustStarted = true;
    DESCRIBE(AnimalsGame, (Game), _multiplayer, _tutorialScreen, _button, _dragController, _gameLifecycleController, _playerPanelController,
             _animals)
};

}
