/*
 * Runs a burger match: a right answer gives turns, each burger done uses one, and when none is
 * left the next question comes. Successes are counted here, shown on the child's own cook, sent to
 * the other devices and handed in when the match ends. Cooks for local, remote and computer
 * players share one map, keyed by player index. The end can come from the clock or from the last
 * burger, and both ways lead through FinishGame.
 */
#include "games/chef/ChefGame.h"

#include "core/language/ScriptLocalization.h"
#include "engine/log/Log.h"
#include "framework/together/EndScoreboard.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/chef/ChefMultiplayer.h"
#include "games/chef/players/ChefAIController.h"
#include "games/chef/players/ChefPlayer.h"
#include "games/chef/recipes/RecipeManager.h"

namespace Kelvex::Games::Chef {

REGISTER_TYPE(ChefGame)

void ChefGame::StartGame() { _multiplayer->JoinGame(); }

void ChefGame::StartMultiplayerMatch() {
    _matchInProgress = true;
    _countdownClock->StartClock(float(_gameLength), {this, &ChefGame::CountdownExpired});
    _gameLifecycle->AskQuestion();
}

// Turns

void ChefGame::CorrectAnswerLockoutEnded(const Answer& answer) {
    // The time may have run out since.
    if (_gameLifecycle->FinishedPlaying()) return;
    _gameLifecycle->HideQuestions();
    // An answer worth 0 still gives one turn. With none, CountdownExpired would end the match
    // while the burger is being made.
    _turns = std::max(answer.Value, 1);
    _recipeManager->StartNewBurger();
}

void ChefGame::UseTurn() {
    --_turns;
    // The child still sees how it went.
    constexpr float lookAtLast = 1.5f;
    // The clock is asked first, so turns left over are dropped once it has run out: with 3 when it
    // rings, the burger in work brings them to 2 and the match ends.
    if (_countdownClock->HasExpired()) FinishGame(lookAtLast);
    else if (_turns <= 0) _gameLifecycle->AskQuestion();
    else _recipeManager->StartNewBurger();
}

void ChefGame::CountdownExpired() {
    // No turns left means that no burger is under way, so there is nothing to wait for. Otherwise
    // the end is left to UseTurn.
    if (_turns <= 0) FinishGame();
    else if (!_gameLifecycle->FinishedPlaying()) _lastBurgerNotice->Burst();
}

void ChefGame::IncrementSuccessfulBurgers() {
    ++_successfulBurgers;
    if (auto player = LocalPlayer()) player->SetScore(_successfulBurgers);
    TellOthers(true);
}

void ChefGame::IncrementFailedBurgers() {
    ++_failedBurgers;
    TellOthers(false);
}

void ChefGame::TellOthers(bool success) {
    // Sends the total rather than a step, so the receiver can simply set it, after a failure as
    // well.
    Object().Find<Network::NetworkView>()->Call(Network::To::Others, "HandleScoreOnCup", {_successfulBurgers, success, _players->LocalPlayerIndex()});
}

void ChefGame::TellLocalPlayerToSmile() {
    if (auto player = LocalPlayer()) player->Smile();
}
void ChefGame::TellLocalPlayerToFrown() {
    if (auto player = LocalPlayer()) player->Frown();
}

void ChefGame::FinishGame(float endScreenAfter) {
    // Keeps a second call from handing in the scores and opening the end screen again.
    if (_gameLifecycle->FinishedPlaying()) return;
    // Otherwise the bot would go on scoring while the end screen is still to come.
    _ai->Stop();
    _players->SetPlayerScore(_players->LocalPlayerIndex(), float(_successfulBurgers), false);
    // Who never made one would seem to be still playing.
    if (_bot) _players->SetPlayerScore(_botIndex, float(_bot->Score()), true);
    _gameLifecycle->FinishPlaying(_successfulBurgers, true);
    Animate::Call(*this, endScreenAfter, {this, &ChefGame::GoToEndScreen});
}

// Players

Ref<ChefPlayer> ChefGame::Find(int playerIndex) const {
    auto found = _characters.find(playerIndex);
    return found == _characters.end() ? nullptr : found->second;
}
Ref<ChefPlayer> ChefGame::LocalPlayer() const { return Find(_players->LocalPlayerIndex()); }

ChefPlayer& ChefGame::Place(int userId, int playerIndex, const std::string& name) {
    // A place holds one cook at most: adding to a taken place replaces who stood there. The index
    // must also have a spawn, or at() throws.
    RemovePlayer(playerIndex);
    auto& player = Copy(_playerTemplate, &*_playerSpawns.at(std::size_t(playerIndex)));
    _characters[playerIndex] = player;
    player.SetName(name);
    player.Show(userId, PlayerColour(playerIndex));
    return player;
}

void ChefGame::AddPlayer(int userId, int playerIndex) { Place(userId, playerIndex, _players->GetNickname(userId)); }

void ChefGame::UpdatePlayer(int playerIndex, const std::string& nickname) {
    if (auto player = Find(playerIndex)) player->SetName(nickname);
}

void ChefGame::RemovePlayer(int playerIndex) {
    if (auto player = Find(playerIndex)) Destroy(player->Object());
    _characters.erase(playerIndex);
}

void ChefGame::AddBot(int playerIndex) {
    // The bot at place 3 gets user id -3, as ids of 0 and below stand for computers.
    _bot = Place(-playerIndex, playerIndex, ScriptLocalization::Common::Challenger());
    _botIndex = playerIndex;
    Multiplayer::EndScoreboard::AddBot(playerIndex);
    _ai->ActivateAI();
}

void ChefGame::HandleBotResponse(bool success) {
    if (!_bot) return Log::Error("_bot was null in HandleBotResponse");
    if (!success) return _bot->Frown();
    _bot->Smile();
    _bot->SetScore(_bot->Score() + 1);
    _players->SetPlayerScore(_botIndex, float(_bot->Score()), true);
}

void ChefGame::HandleScoreOnCup(int score, bool success, int playerIndex) {
    // Nobody speaks for another.
    auto sender = Object().Find<Network::NetworkView>()->Sender();
    // Drops a call without a sender, or one that names a place other than the sender's own.
    if (!sender || sender != _players->PlayerAt(playerIndex)) return;
    auto player = Find(playerIndex);
    if (!player) return Log::Error("There was no player with index: " + std::to_string(playerIndex) + " in _characters");
    player->SetScore(score);
    success ? player->Smile() : player->Frown();
}

}
