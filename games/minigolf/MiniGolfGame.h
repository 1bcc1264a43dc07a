#pragma once
#include "engine/ui/Canvas.h"
#include "framework/game/Game.h"
#include "games/minigolf/MiniGolfEvents.h"

class MiniGolfMessageDisplay;

namespace Kelvex::Games::MiniGolf {

class MiniGolfCourseManager;
class MiniGolfScorepad;

/// Mini golf: five holes, at most eight shots at each, and every shot is earned by a right answer.
class MiniGolfGame : public Common::Game {
public:
    /// Whether the parts of the game write lines for developers.
    static inline bool EditorDebugLogsEnabled = true;

    void OnCreated() override;
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Common::Answer& answer) override;

    /// Does nothing before the start.
    void AskQuestion();

private:
    void OnBallStopped(MiniGolfBallController& ball, bool reachedHole);
    void OnResultsPropagated(const MiniGolfCourseResultsContainer& container);
    void GameTimeout() { FinishGame(-1, nullptr); }
    /// Without results the game was not finished.
    void FinishGame(int score, const MiniGolfCourseResultsContainer* container);
    static std::vector<Common::ResultData> GetResultData(const MiniGolfCourseResultsContainer& container);
    void ShowControls(bool shown);

    Ref<MiniGolfBallController> miniGolfBall;
    Ref<MiniGolfCourseManager> courseManager;
    Ref<MiniGolfScorepad> scorepad;
    Ref<::MiniGolfMessageDisplay> messageDisplay;
    /// The controls that only play needs.
    Ref<CanvasGroup> gameUICanvasGroup;
    /// In seconds.
    int gameLength = 480;
    float endScreenDelay = 5.5f;
    int numberOfHoles = 5;
    bool _initialised = false;
    DESCRIBE(MiniGolfGame, (Game), miniGolfBall, courseManager, scorepad, messageDisplay, gameUICanvasGroup, gameLength,
             endScreenDelay, numberOfHoles)
};

}
