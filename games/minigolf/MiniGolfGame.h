#pragma once
#include "core/timer/Timer.h"
#include "engine/ui/Canvas.h"
#include "framework/game/Game.h"
#include "framework/kit/tweaks/GameConfigPanel.h"
#include "games/minigolf/MiniGolfBall.h"
#include "games/minigolf/MiniGolfCourses.h"
#include "games/minigolf/MiniGolfMessages.h"
#include "games/minigolf/MiniGolfScore.h"

namespace Kelvex::Games::MiniGolf {

/// Five holes of mini golf. Each shot is earned by a right answer; a hole allows eight.
class MiniGolfGame : public Common::Game {
public:
    void AskQuestion();
    void OnCreated() override;
    void OnFrame() override;
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Common::Answer& answer) override;

private:
    void OnBallStopped(MiniGolfBallController& ball, bool reachedHole);
    /// Without results the child ran out of time.
    void FinishGame(int score, const MiniGolfCourseResultsContainer* results);

    Ref<MiniGolfBallController> miniGolfBall;
    Ref<MiniGolfCourseManager> courseManager;
    Ref<MiniGolfScorepad> scorepad;
    /// What steers the view; there while one plays.
    Ref<CanvasGroup> gameUICanvasGroup;
    /// In seconds.
    int gameLength = 480;
    float endScreenDelay = 5.5f;
    int numberOfHoles = 5;

    Common::Timer _timer;
    bool _initialised = false;
    DESCRIBE(MiniGolfGame, (Game), miniGolfBall, courseManager, scorepad, gameUICanvasGroup, gameLength, endScreenDelay, numberOfHoles)
};

/// Lets the tweak panel change how the ball rolls.
class MiniGolfGameConfigApplier : public GameConfigManager::GameConfigApplier {
public:
    void OnValueChanged(const std::string& elementId, const std::string& value) override;
    void OnDataNotFound(GameConfigManager::GameConfigElementBase& element, const std::string& elementId) override;

private:
    /// Null for an unknown one.
    float* ValueOf(const std::string& elementId) const;
    Ref<MiniGolfBallController> ball;
    DESCRIBE(MiniGolfGameConfigApplier, (GameConfigApplier), ball)
};

}
