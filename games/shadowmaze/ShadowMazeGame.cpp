/*
 * Runs the game as a change between questions and walking, with QuestionTime as the switch.
 * Correct answers fill _turnBank; once it holds a batch, CorrectAnswerLockoutEnded opens the
 * controls and books EnterQuestionTime on _playTimer, which takes them away again. The countdown
 * is paused during questions, so it measures walking alone. Reaching the exit or running out of
 * time both lead through EndGame, which stops the play and books the end screen on the same timer.
 */
#include "games/shadowmaze/ShadowMazeGame.h"

#include "core/instructions/InstructionsLogManager.h"
#include "core/language/ScriptLocalization.h"
#include "engine/language/Format.h"
#include "games/shadowmaze/maze/ShadowMazeGenerator.h"
#include "games/shadowmaze/panels/ShadowMazeDecorator.h"
#include "games/shadowmaze/rooms/MazeStart.h"
#include "games/shadowmaze/rooms/ShadowMazeExit.h"
#include "games/shadowmaze/screen/Minimap.h"
#include "games/shadowmaze/shadow/ShadowMonster.h"
#include "games/shadowmaze/walking/FirstPersonInputX.h"
#include "online/records/GameMetadata.h"
#include "online/user/User.h"

namespace Kelvex::Games::ShadowMaze {

namespace InstructionsLog = ::Common::Components::Instructions::InstructionsLogManager;

// False when nobody is signed in. It goes by whether the instructions were seen, not by a finished
// game.
bool ShadowMazeGame::HasPlayedBefore() const {
    auto user = ::Common::User::Current();
    return user && InstructionsLog::UserHasSeenBefore(_gameMetadata->GameSceneName, user->Id);
}

void ShadowMazeGame::OnCreated() {
    Game::OnCreated();
    // Both are static and outlive the game object, so a new game has to clear them.
    GameWon = FirstRoundOfQuestionsAnswered = false;
    _timeUp->SetActive(false);
    _escape->SetActive(false);
    _playerInput->Disable();
    _playTimeBar->SetProgress(0);
}

void ShadowMazeGame::OnStarted() {
    // The maze has to come first: decorator, minimap and ResetPlayer all ask for its start room.
    // QuestionTime is still true here, so ResetPlayer leaves the controls off.
    _mazeGeneratorX->GenerateSelectingNewest();
    _mazeGeneratorX->Print();
    if (_decorator) _decorator->DecorateMaze(_mazeGeneratorX->StartRoom, _mazeGeneratorX->EndRoom);
    _minimap->VisitRoom(_mazeGeneratorX->StartRoom, _mazeGeneratorX->RoomSize());
    ResetPlayer();
    _gameLifecycle->GameInitialisationComplete();
}

void ShadowMazeGame::OnFrame() {
    // Ticks during questions too, because EndGame sets QuestionTime and still needs the timer to
    // reach the end screen.
    _playTimer.Tick(Time::Step());
    if (QuestionTime) return;
    _remainingPlayTime -= Time::Step();
    _playTimeBar->SetProgress(_remainingPlayTime / _playTimeDuration);
}

// Questions and walking

void ShadowMazeGame::StartGame() {
    GameWon = false;
    // Started before EnterQuestionTime, which pauses it at once; the time begins to run with the
    // first walk.
    _countdownClock->StartClock(_timeout, {this, &ShadowMazeGame::LoseGame});
    _exit->Activate();
    EnterQuestionTime();
}

void ShadowMazeGame::EnterQuestionTime() {
    QuestionTime = true;
    _playerInput->Disable();
    _gameLifecycle->AskQuestion();
    _countdownClock->Pause();
}

void ShadowMazeGame::QuestionAnsweredCorrectly(const Answer& answer) {
    _turnBank += answer.Value;
    // During questions the bar shows the bank, during walking the time left: 3 of 5 points give
    // 0.6, and 5 of 20 seconds give 0.25.
    _playTimeBar->SetProgress(float(_turnBank) / float(_batchSize));
    if (_turnBank < _batchSize) return;
    FirstRoundOfQuestionsAnswered = true;
    auto show = [this](bool shown) { return Callback<>(this, [this, shown] { _escape->SetActive(shown); }); };
    Sequence().Interval(.5f).Call(show(true)).Interval(2).Call(show(false)).Start(*this);
}

void ShadowMazeGame::CorrectAnswerLockoutEnded(const Answer&) {
    if (_turnBank < _batchSize) return _gameLifecycle->AskQuestion();
    // What is left over counts for the next round: with a batch of 5, three answers worth 2 make
    // 6, and 1 stays in the bank.
    _turnBank -= _batchSize;
    _gameLifecycle->HideQuestions();
    // A caught child gets the controls back from ResetPlayer instead, once it stands in the first
    // room again.
    if (!_isCaught) _playerInput->Enable();
    _playTimer.AddEvent(_playTimeDuration, {this, &ShadowMazeGame::EnterQuestionTime});
    QuestionTime = false;
    _remainingPlayTime = _playTimeDuration;
    _countdownClock->Resume();
}

// In the maze

void ShadowMazeGame::PlayerCaught() {
    ++_timesCaught;
    // The play timer runs on meanwhile, so questions may begin and end before ResetPlayer clears
    // this.
    _isCaught = true;
    _escape->SetActive(false);
    _playerInput->Disable();
}

void ShadowMazeGame::ResetPlayer() {
    // Who got out as the shadow caught it is out.
    if (GameWon) return;
    _isCaught = false;
    _start->Activate();
    _avatar->SetPosition(_mazeGeneratorX->GetWorldPosition(_mazeGeneratorX->StartRoom));
    _playerInput->ResetFacing();
    if (_monster) _monster->ResetMonster();
    // If a question is open, CorrectAnswerLockoutEnded hands back the controls later.
    if (PlayTime()) _playerInput->Enable();
}

// The end

void ShadowMazeGame::WinGame() {
    GameWon = true;
    float elapsed = _timeout - _countdownClock->RemainingSeconds();
    // The score is in tenths of a second, rounded up: 79.53 seconds become 796.
    _gameLifecycle->FinishPlaying(int(std::ceil(elapsed * 10)), true);
    EndGame(FormatValue(elapsed).Text(_gameMetadata->ScoreFormat.Text()), true);
}

void ShadowMazeGame::LoseGame() {
    // A countdown that ends after the exit was reached must not turn the win into a loss.
    if (_gameLifecycle->FinishedPlaying() || GameWon) return;
    _gameLifecycle->FinishPlaying(-1, true);
    EndGame(ScriptLocalization::Common::DidNotFinish_SinglePlayer(), false);
    _timeUp->SetActive(true);
}

void ShadowMazeGame::EndGame(const std::string& scoreText, bool isOut) {
    _countdownClock->Pause();
    QuestionTime = true;
    _exit->Deactivate();
    // Otherwise a walk cut short by the end would still lead to a new question during the outro.
    _playTimer.ClearEvent({this, &ShadowMazeGame::EnterQuestionTime});
    _playerInput->Disable();
    if (_monster) _monster->ResetMonster();
    ShowResults(scoreText, isOut);
    _playTimer.AddEvent(_outroDuration, {this, [this] { _gameLifecycle->GoToEndScreen(); }});
}

void ShadowMazeGame::ShowResults(const std::string& scoreText, bool isOut) {
    float cells = float(_mazeGeneratorX->XSize() * _mazeGeneratorX->YSize());
    std::vector<ResultData> results{
        {scoreText, ResultType::MainScore},
        {FormatValue(float(_minimap->VisitedCellCount()) / cells).Text("P0"), ResultType::AmountRevealed}};
    // The castle reports how often the child was caught; the garden adds a bonus instead, and only
    // for getting out.
    if (!ShadowMazeGenerator::IsLabyrinth()) results.push_back({_timesCaught, ResultType::TimesDamaged});
    else if (isOut) results.push_back({"", ResultType::Bonus});
    _gameLifecycle->ShowLocalGameResults(results);
}

REGISTER_TYPE(ShadowMazeGame)

}
