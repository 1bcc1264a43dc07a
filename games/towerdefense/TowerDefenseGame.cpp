/*
 * Runs a match as a loop of question, item and placement. The lobby fills m_PlayersInfo, then
 * StartMatch sets up the lanes, baskets, mowers and bot and asks the first question. A right
 * answer spawns an item and starts a routine that waits until it is put down before asking again.
 * The countdown ends the match through FinishGame, and mPlaying tells the routines and late
 * answers that it is over.
 */
#include "games/towerdefense/TowerDefenseGame.h"

#include "core/messaging/MessageBroker.h"
#include "engine/object/World.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/towerdefense/Match.h"
#include "games/towerdefense/TowerDefenseBotController.h"
#include "games/towerdefense/TowerDefenseMultiplayerGame.h"
#include "games/towerdefense/items/ItemsSpawner.h"
#include "games/towerdefense/lanes/LaneController.h"
#include "games/towerdefense/mowers/MowersSpawner.h"
#include "games/towerdefense/score/StorageController.h"

namespace Kelvex::Games::TowerDefense {

using Handler = TowerDefensePlayersInfoHandler;

void TowerDefenseGame::StartGame() { _multiplayer->JoinGame(); }

// Who plays

TowerDefensePlayerInfo* TowerDefenseGame::Find(int playerIndex) {
    auto found = std::find_if(m_PlayersInfo.begin(), m_PlayersInfo.end(), [&](auto& info) { return info.PlayerIndex == playerIndex; });
    return found == m_PlayersInfo.end() ? nullptr : &*found;
}

void TowerDefenseGame::AddPlayer(int userId, const std::string& nickName, int playerIndex, const Network::PlayerRef& player) {
    auto* info = Find(playerIndex);
    if (!info) return;
    info->NickName = nickName;
    info->UserId = userId;
    info->Player = player;
    // The local place is recognised by comparing network players, and scores and spawners later
    // rely on it.
    if (player == Network::Client::Now().Me()) mLocalPlayerIndex = playerIndex;
}

void TowerDefenseGame::UpdatePlayer(int userId, const std::string& nickName, int playerIndex) {
    // During a match the handler's entry has to change too, since Initialize gives that one the
    // basket that shows the name.
    for (auto* info : {Find(playerIndex), mPlaying ? Handler::GetPlayerInfoData(playerIndex) : nullptr}) {
        if (!info) continue;
        info->NickName = nickName;
        info->UserId = userId;
        if (info->Storage) info->Storage->UpdateNickname(nickName);
    }
}

void TowerDefenseGame::RemovePlayer(int playerIndex) {
    // The index stays in the emptied entry, otherwise Find could not give the place to the next
    // player.
    if (auto* info = Find(playerIndex); info && !mPlaying) *info = {.PlayerIndex = playerIndex};
}

void TowerDefenseGame::AddBot(const std::string& nickName, int playerIndex) {
    auto* info = Find(playerIndex);
    if (!info) return;
    *info = {.PlayerIndex = playerIndex, .NickName = nickName, .UserId = -1};
    mBotIndex = playerIndex;
}

// The match

void TowerDefenseGame::StartMatch() {
    // Has to be set before AskQuestion, which would finish the game instead.
    mPlaying = true;
    m_CountdownClock->StartClock(m_TimeOut, {this, &TowerDefenseGame::CountdownExpired});
    Initialize();
    m_MowersSpawner->StartSpawn();
    // Only after Initialize, where InitBot hands over what the bot's routine uses.
    if (mBotIndex >= 0) m_BotController->Play();
    AskQuestion();
}

void TowerDefenseGame::Initialize() {
    // Comes first, because the loop below and the bot's setup read players and lanes from the
    // handler.
    Handler::InitDB(m_PlayersInfo, mLocalPlayerIndex, *m_LanesController);
    m_MowersSpawner->Init(mLocalPlayerIndex, mBotIndex);
    m_ItemsSpawner->Initialize(mLocalPlayerIndex);
    m_LanesController->Init();
    for (auto& [index, player] : Handler::All()) {
        auto lane = Handler::GetRemoteLaneForPlayer(index);
        lane->OpenGate();
        // Baskets go by the index of the lane, not of the player; at throws if a lane has none.
        player.Storage = m_Storages.at(std::size_t(lane->Index()));
        player.Storage->Initialize(player.NickName, player.UserId);
    }
    // Needs the loop above to have set the bot's Storage, which is dereferenced here.
    if (mBotIndex >= 0) m_BotController->InitBot(mBotIndex, *m_LanesController, *Handler::GetPlayerInfoData(mBotIndex)->Storage, *m_ItemsSpawner);
    // Not over what opens over the game.
    constexpr int overTheGame = 38;
    m_QuestionsScoreCanvas->SetSortingOrder(overTheGame);
}

void TowerDefenseGame::AskQuestion() {
    m_QuestionsScoreCanvas->Object().SetActive(false);
    if (!mPlaying) return FinishGame();
    ++mQuestionsAsked;
    _gameLifecycle->AskQuestion();
}

void TowerDefenseGame::QuestionAnsweredCorrectly(const Common::Answer& answer) {
    Game::QuestionAnsweredCorrectly(answer);
    // An answer that arrives after the end brings no item and starts no new wait.
    if (!mPlaying) return;
    mItem = m_ItemsSpawner->SpawnItem();
    m_MowersSpawner->IncreaseTimeBetweenSpawns();
    StartRoutine(*this, WaitUntilItemIsDroped());
}

void TowerDefenseGame::CorrectAnswerLockoutEnded(const Common::Answer& answer) {
    Game::CorrectAnswerLockoutEnded(answer);
    if (mPlaying) FinishQuestions();
}

void TowerDefenseGame::FinishQuestions() {
    m_QuestionsScoreCanvas->Object().SetActive(true);
    _gameLifecycle->HideQuestions();
}

void TowerDefenseGame::QuestionAnsweredIncorrectly(const Common::Answer& answer) {
    Game::QuestionAnsweredIncorrectly(answer);
    // Mistakes bring mowers faster, as right answers slow them down.
    m_MowersSpawner->DecreaseTimeBetweenSpawns();
}

Routine TowerDefenseGame::WaitUntilItemIsDroped() {
    co_await Pass(0.5f);
    if (mQuestionsAsked <= HINTS && mPlaying) ShowHint(true);
    // An item that is gone counts like one put down, and the end of the match also ends the wait.
    co_await Until([this] { return !mItem || mItem->Dropped() || !mPlaying; });
    // Asks nothing about mPlaying, so that a hint goes away even if the match ended meanwhile. The
    // count is the same as above, since only AskQuestion raises it.
    if (mQuestionsAsked <= HINTS) ShowHint(false);
    co_await Pass(0.5f);
    // After the end this leads to FinishGame instead of a question.
    AskQuestion();
}

void TowerDefenseGame::ShowHint(bool shown) {
    m_Storages.at(0)->Highlight(shown);
    m_LanesController->GetLane(0)->Highlight(shown);
    m_HowToPlayLabel->SetActive(shown);
}

int TowerDefenseGame::ScoreOf(int playerIndex) const {
    auto* player = Handler::GetPlayerInfoData(playerIndex);
    return player ? player->Score : 0;
}

void TowerDefenseGame::FinishGame() {
    // The countdown and a routine still waiting can both get here; only the first may report
    // scores.
    if (_gameLifecycle->FinishedPlaying()) return;
    int score = ScoreOf(mLocalPlayerIndex);
    if (World::Now().ActiveScene().Name() == "zodaverezazevar" && score >= ACHIEVEMENT_SCORE)
        Core::Messaging::MessageBroker::Instance().PublishMessage(Core::Messaging::Message("Score 50 points in Zodave Rezazevar"));
    _players->SetPlayerScore(_players->LocalPlayerIndex(), float(score), false);
    if (mBotIndex >= 0) _players->SetPlayerScore(mBotIndex, float(ScoreOf(mBotIndex)), true);
    // Releases WaitUntilItemIsDroped if the child still holds an item.
    mPlaying = false;
    m_MowersSpawner->StopSpawn();
    m_ItemsSpawner->Finish();
    m_BotController->Stop();
    _gameLifecycle->HideQuestions();
    _gameLifecycle->FinishPlaying(score, true);
    _gameLifecycle->GoToEndScreen();
}

REGISTER_TYPE(TowerDefenseGame)

}
