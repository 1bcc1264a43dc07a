#pragma once
#include "framework/game/Kit.h"
#include "games/bubblegum3d/sweets/CandyGameObject.h"

namespace Kelvex::Games::Bubblegum3D {

class DetonatorController;
class GumDraggingController;
class HintController;
class LevelLoader;
class StarRatingController;

/// Towers of sweets that are blown up with gum. Right answers give turns: each gum takes one, and so does the blast.
class Bubblegum3DGame : public Common::Game {
public:
    int TurnsRemaining() const { return _turnsRemaining; }
    /// From the blast until the next tower stands.
    bool Detonating() const { return _detonating; }
    void OnDetonated();

    void OnCreated() override;
    void OnFrame() override { _timer.Tick(Time::Step()); }
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;

private:
    static constexpr int TARGET_ACHIEVEMENT_SCORE = 20;
    /// In seconds.
    static constexpr float GAME_LENGTH = 480;

    void EnterQuestionTime();
    void UseTurn(float delay);
    void GumPositioned();
    void LoadedNewLevel();
    void IncreaseScore(int stars);
    void OnRatingAnimationsDone();
    void OnGameEnd();

    Ref<LevelLoader> _levelController;
    Ref<StarRatingController> _ratingEvents;
    Ref<DetonatorController> _detonatorController;
    Ref<HintController> _hintController;
    Ref<GumDraggingController> _gumButtonController;
    Ref<Text> _scoreText;
    /// In seconds, from a blast that took the last turn.
    float _detonationQuestionDelay = 7;
    int _gameLevelCount = 8;

    int _turnsRemaining = 0, _levelsRemaining = 0, _score = 0;
    Timer _timer;
    bool _detonating = false;
    DESCRIBE(Bubblegum3DGame, (Game), _levelController, _ratingEvents, _detonatorController, _hintController, _gumButtonController, _scoreText,
             _detonationQuestionDelay, _gameLevelCount)
};

}
