/*
 * Runs a board on which answers buy swaps, and queues a question when the last swap is spent.
 * Whenever the cells are idle, OnLateFrame completes the current state and starts the next: a swap
 * leads to matching, then shifting, then matching again if pieces fell, or spawning if some are
 * missing, until the board is Ready. The cursor is given control only in that state and while
 * input is enabled. EndGame stops the board and leaves the scoreboard to a timer.
 */
#include "games/zirizizuri/MatchTowerGame.h"

namespace Kelvex::Games::ZirizIzuri {

using enum MatchGameState;

void MatchTowerGame::OnCreated() {
    Game::OnCreated();
    _gameLifecycle->GameInitialisationComplete();
}

void MatchTowerGame::OnFrame() { _timer.Tick(Time::Step()); }

// The board

void MatchTowerGame::OnLateFrame() {
    if (Time::Scale() > 0 && !_gameLifecycle->FinishedPlaying() && _gameGrid->AllCellsAreIdle()) StepBoard();
}

void MatchTowerGame::StepBoard() {
    if (_queueQuestions) ++_boardStepsWhileQuestionsQueued;
    switch (_gameState) {
        case Ready: break;
        case Swapping: SwappingComplete(); break;
        case Matching: MatchingComplete(); break;
        case Shifting: ShiftingComplete(); break;
        case Spawning: SpawningComplete(); break;
    }
    // With a maximum of 40, the question interrupts a board that is still busy at the 41st step
    // after the last swap began.
    bool isLate = _boardStepsWhileQuestionsQueued > _maximumBoardStepsWhileQuestionsQueued;
    if (_queueQuestions && (_gameState == Ready || isLate)) EnterQuestionTime(false);
}

void MatchTowerGame::TransitionToMatchingState() {
    _matchDetector->StartMatching();
    _gameState = Matching;
}

void MatchTowerGame::TransitionToShiftingState() {
    _gameState = Shifting;
    _reattemptMatchingAfterShift = _gameGrid->ShiftVertical(-1) > 0;
}

void MatchTowerGame::ShiftingComplete() {
    if (_reattemptMatchingAfterShift) return TransitionToMatchingState();
    if (_gameGrid->IsReadyForRespawning()) {
        _gameState = Spawning;
        return _gameGrid->SpawnReplacementObjectsOnTopRow();
    }
    _gameState = Ready;
    if (_inputEnabled) _gameCursor->EnableControl();
    _matchDetector->ResetComboLevel();
}

void MatchTowerGame::SpawningComplete() {
    TransitionToShiftingState();
    // Set after the transition, which writes this flag itself. New pieces must be matched even if
    // none of them had to fall.
    _reattemptMatchingAfterShift = true;
}

// Turns and questions

void MatchTowerGame::StartGame() {
    // The clock is started and then paused at once by EnterQuestionTime, so the first question
    // costs no play time.
    _theClock->StartClock(float(_gameDuration), {this, &MatchTowerGame::EndGame}, true);
    EnterQuestionTime(true);
}

void MatchTowerGame::EnterQuestionTime(bool immediateTimerTransition) {
    _queueQuestions = false;
    _playTimeMover->MoveTo(_cameraPositionQuestionTime, _playTimeTransitionDuration);
    _theClock->Pause(immediateTimerTransition);
    // It may have run out since it last looked.
    if (_theClock->HasExpired()) return EndGame();
    _gameLifecycle->AskQuestion();
}

void MatchTowerGame::CorrectAnswerLockoutEnded(const Answer& answer) {
    _gameLifecycle->HideQuestions();
    _theClock->Resume();
    _playTimeMover->MoveTo(_cameraPositionPlayTime, _playTimeTransitionDuration);
    EnableInput(answer.Value);
}

void MatchTowerGame::EnableInput(int turns) {
    _inputEnabled = true;
    // An answer worth 3 gives 4 swaps with the default of 1 additional turn.
    _remainingTurns = turns + _additionalTurns;
    // After a question that interrupted the board, pieces may still be moving; ShiftingComplete
    // then gives control once they have settled.
    if (_gameState == Ready) _gameCursor->EnableControl();
}

void MatchTowerGame::DisableInput() {
    _inputEnabled = false;
    _gameCursor->DisableControl();
}

void MatchTowerGame::SwappingStarted() {
    _gameState = Swapping;
    _gameCursor->DisableControl();
    if (--_remainingTurns > 0) return;
    DisableInput();
    _boardStepsWhileQuestionsQueued = 0;
    _queueQuestions = true;
}

// The end

void MatchTowerGame::EndGame() {
    // Both the clock and EnterQuestionTime can end the game, so a second call must do nothing.
    if (_gameLifecycle->FinishedPlaying()) return;
    DisableInput();
    _gameGrid->Object().SetActive(false);
    _gameCursor->Object().SetActive(false);
    _endCameraDolly->Target = _endCameraDollyTarget;
    _endCameraAimer->AimAt(_endCameraTarget->Object());
    _endCameraTarget->MoveTo(_playerTower->TowerTopWorldPosition(), _endCameraTravelTime);
    _playerTower->AddCap();
    _sun->StartSunset();
    _gameLifecycle->FinishPlaying(_matchDetector->Score, true);
    // OnFrame goes on ticking this timer after play has finished; by default the scoreboard comes
    // after 8 + 2 seconds.
    _timer.AddEvent(_endCameraTravelTime + _scoreboardDelay, {this, &MatchTowerGame::ShowScoreboard});
}

void MatchTowerGame::ShowScoreboard() {
    std::vector<ResultData> results{{_matchDetector->Score, ResultType::MainScore},
                                    {SafeString::Format(_heightPattern, _playerTower->HeightInMetres()), ResultType::Distance}};
    if (auto combo = _matchDetector->BestComboMessage(); combo && !combo->empty()) results.push_back({*combo, ResultType::BestCombo});
    _gameLifecycle->ShowLocalGameResults(results);
    _gameLifecycle->GoToEndScreen();
}

REGISTER_TYPE(MatchTowerGame)

}
