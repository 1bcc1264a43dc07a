#pragma once
#include "core/motion/ObjectAimer.h"
#include "games/zirizizuri/board/MatchDetector.h"
#include "games/zirizizuri/board/MatchGrid.h"
#include "games/zirizizuri/board/MatchGridCursor.h"
#include "games/zirizizuri/view/Sun.h"

namespace Kelvex::Games::ZirizIzuri {
using GamesFramework::Utils::ObjectAimer;

/// What the board does, in the order of a swap.
enum class MatchGameState { Ready, Swapping, Matching, Shifting, Spawning };

/// Each right answer is worth some swaps. Three alike in a line fly off and become a storey of the tower, until the time is
/// up; then the sun sets, and the camera climbs to the top.
class MatchTowerGame : public Common::Game {
public:
    void OnCreated() override;
    void OnStarted() override { _gameGrid->SpawnInitialObjects(); }
    void OnFrame() override;
    /// Once all pieces have moved.
    void OnLateFrame() override;
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;

    /// It costs a turn, whether the pieces then move or not.
    void SwappingStarted();
    // What follows when all pieces are at rest.
    void SwappingComplete() { TransitionToMatchingState(); }
    void MatchingComplete() { TransitionToShiftingState(); }
    void ShiftingComplete();
    void SpawningComplete();

    MatchGameState State() const { return _gameState; }
    int RemainingTurns() const { return _remainingTurns; }
    void EndGame();

private:
    void StepBoard();
    void TransitionToMatchingState();
    void TransitionToShiftingState();
    void EnableInput(int turns);
    void DisableInput();
    void EnterQuestionTime(bool immediateTimerTransition);
    void ShowScoreboard();

    /// In seconds of play.
    int _gameDuration = 150;
    Ref<CountdownClock> _theClock;
    /// Besides what an answer is worth.
    int _additionalTurns = 1;
    Ref<MatchGrid> _gameGrid;
    Ref<MatchGridCursor> _gameCursor;
    Ref<MatchDetector> _matchDetector;
    /// A question waits until the board is at rest, but no longer than this.
    int _maximumBoardStepsWhileQuestionsQueued = 40;

    // The camera's rig
    float _playTimeTransitionDuration = 1;
    Vec3 _cameraPositionQuestionTime{0}, _cameraPositionPlayTime{0};
    Ref<ObjectMover> _playTimeMover;

    // The end, in seconds: the climb, and how long one stays up there
    float _endCameraTravelTime = 8, _scoreboardDelay = 2;
    Ref<ObjectChaser> _endCameraDolly;
    Ref<SceneObject> _endCameraDollyTarget;
    Ref<ObjectAimer> _endCameraAimer;
    /// What the camera looks at.
    Ref<ObjectMover> _endCameraTarget;
    Ref<BuildableTower> _playerTower;
    Ref<Sun> _sun;
    /// {0} is the metres.
    std::string _heightPattern = "{0} m";

    MatchGameState _gameState = MatchGameState::Ready;
    bool _inputEnabled = false;
    int _remainingTurns = 0;
    bool _queueQuestions = false;
    int _boardStepsWhileQuestionsQueued = 0;
    Timer _timer;
    bool _reattemptMatchingAfterShift = false;
    DESCRIBE(MatchTowerGame, (Game), _gameDuration, _theClock, _additionalTurns, _gameGrid, _gameCursor, _matchDetector,
             _maximumBoardStepsWhileQuestionsQueued, _playTimeTransitionDuration, _cameraPositionQuestionTime, _cameraPositionPlayTime,
             _playTimeMover, _endCameraTravelTime, _scoreboardDelay, _endCameraDolly, _endCameraDollyTarget, _endCameraAimer,
             _endCameraTarget, _playerTower, _sun, _heightPattern, SwappingComplete, MatchingComplete, SpawningComplete)
};

}
