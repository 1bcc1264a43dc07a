/*
 * Runs a basketball match from the entries of the players to the end screen. A right answer
 * resumes the clock and opens a turn, which a basket or too many misses closes again. UseTurn then
 * asks the next question and pauses the clock, or finishes the game. Own points go to the other
 * devices by a remote call, while the bot reports its throws through HandleBotResponse.
 */
#include "games/basketball/BasketballGame.h"

#include "core/language/ScriptLocalization.h"
#include "engine/log/Log.h"
#include "engine/ui/Image.h"
#include "framework/together/EndScoreboard.h"
#include "framework/together/PlayerPortrait.h"
#include "games/basketball/BasketballMultiplayer.h"
#include "games/basketball/players/BasketballBot.h"

namespace Kelvex::Games::Basketball {

void BasketballGame::StartGame() { multiplayer->JoinGame(); }

// Who plays

BasketballPlayer& BasketballGame::MakeEntry(int playerIndex, const std::string& name, int userId) {
    auto& entry = Copy(playerTemplate);
    // With more places than labels, the entry gets an empty label, which the code below has to
    // allow for.
    auto label = std::size_t(playerIndex) < scoreTexts.size() ? scoreTexts[std::size_t(playerIndex)] : Ref<Text>();
    entry.Take(label, name);
    // Whoever plays here sees the own points elsewhere.
    if (label) label->Object().SetActive(playerIndex != players->LocalPlayerIndex());
    if (playerIndex == players->LocalPlayerIndex()) return entry;
    // A face that comes late is not shown for somebody who has taken the place since.
    Callback<AssetRef<Sprite>> show(&entry, [label](const AssetRef<Sprite>& face) { SetAvatar(label, face); });
    GamesFramework::Manager::RequestPlayerPortrait(userId, show, {});
    return entry;
}

void BasketballGame::SetAvatar(const Ref<Text>& label, const AssetRef<Sprite>& sprite) {
    // The picture may still be switched off, so inactive objects are searched too.
    auto image = label ? label->Object().FindBelow<Image>(Also::Inactive) : Ref<Image>();
    if (!image) return;
    image->SetSprite(sprite);
    image->SetOn(true);
}

void BasketballGame::AddPlayer(int userID, int playerIndex, const std::string& nickname) {
    // A place that is taken again first loses its old entry, so that none is left behind without
    // an owner.
    RemovePlayer(playerIndex);
    characters[playerIndex] = &MakeEntry(playerIndex, nickname, userID);
}

void BasketballGame::UpdatePlayer(int, int playerIndex, const std::string& nickname) {
    if (auto found = characters.find(playerIndex); found != characters.end()) found->second->SetName(nickname);
}

void BasketballGame::RemovePlayer(int playerIndex) {
    auto found = characters.find(playerIndex);
    if (found == characters.end()) return;
    found->second->Leave();
    characters.erase(found);
}

void BasketballGame::AddBot(int playerIndex) {
    botIndex = playerIndex;
    // The negative place serves as user id for the portrait. The entry is kept out of
    // `characters`, so RemovePlayer and HandleScoreOnCup do not reach it.
    basketballBot = &MakeEntry(playerIndex, ScriptLocalization::Common::Challenger(), -playerIndex);
    Multiplayer::EndScoreboard::AddBot(playerIndex);
    basketballBotScript->SetPlaying(true);
}

// The match

void BasketballGame::StartMultiplayerMatch() {
    matchInProgress = true;
    basketballBotScript->SetPlaying(true);
    countdownClock->StartClock(float(gameLength), {this, &BasketballGame::CountdownExpired}, true);
    // The clock is started but held, as the first question costs no time. Only a right answer lets
    // it run.
    countdownClock->Pause(true);
    NextQuestion();
}

void BasketballGame::CorrectAnswerLockoutEnded(const Answer& answer) {
    Game::CorrectAnswerLockoutEnded(answer);
    if (_gameLifecycle->FinishedPlaying()) return;
    _gameLifecycle->HideQuestions();
    countdownClock->Resume();
    isShooting = true;
}

void BasketballGame::OnShot(int currentScore) {
    score = currentScore;
    // Clearing the flag at once forbids further throws and lets a turn close only once, even if
    // another basket is reported.
    if (std::exchange(isShooting, false)) StartRoutine(*this, CloseAfterBasket());
}

Routine BasketballGame::CloseAfterBasket() {
    // The own score changes after one second, and the turn ends two seconds later. The clock runs
    // on through all three, since only UseTurn pauses it.
    co_await Seconds(1);
    int own = players->LocalPlayerIndex();
    if (auto found = characters.find(own); found != characters.end()) found->second->SetScore(score);
    Object().Find<Network::NetworkView>()->Call(Network::To::Others, "HandleScoreOnCup", {score, true, own});
    co_await Seconds(2);
    UseTurn();
}

void BasketballGame::OnMiss() {
    if (std::exchange(isShooting, false)) Animate::Call(*this, 1, {this, &BasketballGame::UseTurn});
}

void BasketballGame::UseTurn() {
    // The time may have run out while a basket or a miss was still being shown.
    if (countdownClock->HasExpired() || _gameLifecycle->FinishedPlaying()) return FinishGame();
    NextQuestion();
    countdownClock->Pause();
}

void BasketballGame::FinishGame() {
    // The clock and UseTurn can both lead here, and only the first of them may hand in the result.
    if (_gameLifecycle->FinishedPlaying()) return;
    isShooting = false;
    basketballBotScript->SetPlaying(false);
    players->SetPlayerScore(players->LocalPlayerIndex(), float(score), false);
    _gameLifecycle->FinishPlaying(score, true);
    _gameLifecycle->GoToEndScreen();
}

// The others

void BasketballGame::HandleBotResponse(bool success) {
    if (!basketballBot) return Log::Error("_bot was null in HandleBotResponse");
    if (!success) {
        didScore = 1;
        return;
    }
    // Baskets in a row count 1, 2, 3 and so on, so three of them bring 6 points. A miss sets the
    // next one back to 1.
    basketballBot->SetScore(basketballBot->Score() + didScore++);
    players->SetPlayerScore(botIndex, float(basketballBot->Score()), true);
}

void BasketballGame::HandleScoreOnCup(int score, bool, int playerIndex) {
    auto found = characters.find(playerIndex);
    if (found == characters.end())
        return Log::Error("There was no player with index: " + std::to_string(playerIndex) + " in _characters");
    // Nobody speaks for another.
    auto sender = Object().Find<Network::NetworkView>()->Sender();
    // A score is taken only from the player who holds that place. A report without a sender
    // changes nothing.
    if (sender && sender == players->PlayerAt(playerIndex)) found->second->SetScore(score);
}

REGISTER_TYPE(BasketballGame)

}
