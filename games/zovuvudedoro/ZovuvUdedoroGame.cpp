/*
 * Drives the local player's round as a cycle of questions and planting. A right answer adds to
 * _turns, UseTurn spends them, and at 0 the next question is asked. The round ends when the player
 * gets across, is walled in or runs out of time; StopAsking and EndPlayerGame serve the first two,
 * TimeOut the last. StartMultiplayerMatch must come before any score is set, as times are measured
 * from its _startTime.
 */
#include "games/zovuvudedoro/ZovuvUdedoroGame.h"

#include "engine/log/Log.h"
#include "engine/scenes/Scenes.h"
#include "framework/together/EndScoreboard.h"
#include "games/zovuvudedoro/ZovuvudedoroMultiplayer.h"
#include "games/zovuvudedoro/board/ZovuvUdedoroAIController.h"
#include "games/zovuvudedoro/board/ZovuvUdedoroTileInputController.h"
#include "games/zovuvudedoro/view/ZovuvUdedoroAnimationController.h"
#include "games/zovuvudedoro/view/ZovuvUdedoroCameraController.h"
#include "games/zovuvudedoro/view/ZovuvUdedoroTileDecalSpawner.h"

namespace Kelvex::Games::ZovuvUdedoro {

void ZovuvUdedoroGame::OnCreated() {
    Game::OnCreated();
    for (auto& spawn : _playerSpawns) {
        spawn->machine = _avatarAnimatorController;
        // The callback holds its own copy of the reference, since the loop variable does not
        // outlive the loop.
        spawn->onPlaced.Add({this, [spawn] {
                                 if (!spawn->Avatar()) Log::Error("[ZovuvUdedoroGame] AvatarAssetBundleLoader.Collection is null.");
                             }});
    }
}

// Who plays

void ZovuvUdedoroGame::AddPlayer(int userId, int playerIndex) { _playerSpawns.at(std::size_t(playerIndex))->Show(userId); }

void ZovuvUdedoroGame::AddBot(int playerIndex) {
    // A bot's user id is its negated index: the one at index 2 is shown as user -2.
    AddPlayer(-playerIndex, playerIndex);
    _ai->ActivateAI(playerIndex);
    Multiplayer::EndScoreboard::AddBot(playerIndex);
}

// An index outside the spawns, negative ones included, makes at() throw.
void ZovuvUdedoroGame::RemovePlayer(int playerIndex) { _playerSpawns.at(std::size_t(playerIndex))->RemoveAvatar(); }

Ref<Animator> ZovuvUdedoroGame::Character(int playerIndex) const {
    auto avatar = _playerSpawns.at(std::size_t(playerIndex))->Avatar();
    return avatar ? avatar->Object().Find<Animator>() : nullptr;
}

// Questions and plants

void ZovuvUdedoroGame::StartGame() { _multiplayer->JoinGame(); }

void ZovuvUdedoroGame::StartMultiplayerMatch() {
    MatchInProgress = true;
    TimeLimit::Start(float(GameDuration), {this, &ZovuvUdedoroGame::TimeOut});
    _startTime = Time::Seconds();
    _gameLifecycle->AskQuestion();
}

void ZovuvUdedoroGame::CorrectAnswerLockoutEnded(const Answer& answer) {
    // Walled in while thinking.
    if (_tileInput->IsGameOver()) return;
    _turns += answer.Value;
    // Starting from 0, an answer worth 3 gives three plants, and one worth 0 leads straight to
    // another question.
    if (_turns <= 0) return _gameLifecycle->AskQuestion();
    _gameLifecycle->HideQuestions();
    _tileInput->EnterPlayTime(_turns);
    _decalSpawner->ShowAvailableTiles();
    _cameraController->MoveToPlayTimePosition();
}

void ZovuvUdedoroGame::QuestionAnsweredIncorrectly(const Answer&) { _animations->SadFace(Character(_players->LocalPlayerIndex())); }

void ZovuvUdedoroGame::IncorrectAnswerLockoutEnded(const Answer&) {
    // The next question is on its way, and nobody who is out needs one.
    if (_tileInput->IsGameOver() && !_gameLifecycle->FinishedPlaying()) _timer.AddEvent(0, {this, [this] { _gameLifecycle->HideQuestions(); }});
}

void ZovuvUdedoroGame::UseTurn() {
    // Across, or walled in by the own plant.
    if (_tileInput->IsGameOver()) return;
    // With 2 turns left, the first plant leaves 1 and shows the tiles again; the second leaves 0
    // and ends the planting.
    if (--_turns > 0) _decalSpawner->ShowAvailableTiles();
    else StartQuestionTime();
}

void ZovuvUdedoroGame::StartQuestionTime() {
    _tileInput->EnterQuestionTime();
    _decalSpawner->HideAvailableTiles();
    _cameraController->MoveToQuestionTimePosition();
    _gameLifecycle->AskQuestion();
}

// The end

void ZovuvUdedoroGame::StopAsking() {
    if (IsQuestionTime()) _gameLifecycle->HideQuestions();
    // This limit has an empty callback, so nothing is called when it runs out.
    TimeLimit::Start(float(GameDuration), {});
}

void ZovuvUdedoroGame::SetPlayerScore(int playerIndex) {
    double seconds = Time::Seconds() - _startTime;
    // After 17.86 seconds the score handed to _players is 17, while the local one keeps tenths and
    // becomes 178.
    _players->SetPlayerScore(playerIndex, float(int(seconds)), playerIndex == _ai->PlayerIndex());
    if (playerIndex == _players->LocalPlayerIndex()) _finalLocalScore = int(seconds * 10);
}

void ZovuvUdedoroGame::EndPlayerGame(int playerIndex) {
    // This is called for other players too, and the local one may have a result already; neither
    // may end the round here.
    if (_gameLifecycle->FinishedPlaying() || playerIndex != _players->LocalPlayerIndex()) return;
    // Compared in tenths: 178 is quick enough, 201 is not. The first test shuts out the -1 of a
    // player who never got across.
    bool isQuick = _finalLocalScore >= 0 && _finalLocalScore <= int(ACHIEVEMENT_TIME * 10);
    if (isQuick && Scenes::ActiveName() == "zovuvudedoro")
        MessageBroker::Instance().PublishMessage(Message("Completed Zovuvudedoro in under 20 seconds"));
    _gameLifecycle->FinishPlaying(_finalLocalScore, true);
    _gameLifecycle->GoToEndScreen();
}

void ZovuvUdedoroGame::TimeOut() {
    // Who is across or out is on the way to the result already.
    if (_tileInput->IsGameOver()) return;
    _decalSpawner->HideAvailableTiles();
    _tileInput->FinishGame();
    _players->SetPlayerDidNotFinish(_players->LocalPlayerIndex(), false);
    // As in _finalLocalScore, -1 means that there is no finishing time.
    _gameLifecycle->FinishPlaying(-1, true);
    _gameLifecycle->GoToEndScreen();
}

REGISTER_TYPE(ZovuvUdedoroGame)

}
