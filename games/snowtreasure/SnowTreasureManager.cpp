/*
 * Runs a match in turns: right answers fill a stockpile until it buys play time, the child walks
 * while a timer runs, and then the questions come back. StartMatch asks the first question,
 * CorrectAnswerLockoutEnded asks the next or goes over to play, and EndPlayTime closes the circle.
 * The bear's rest events halt and resume the play timer on the way. The match clock runs beside
 * all this and leads through OnTimerFinished and Finish to the end screen. One index picks the
 * same place in players and playerSetups.
 */
#include "games/snowtreasure/SnowTreasureManager.h"

#include "core/build/MobilePlatformDetector.h"
#include "framework/together/EndScoreboard.h"
#include "games/snowtreasure/SnowTreasureEvents.h"
#include "games/snowtreasure/SnowTreasureMultiplayer.h"
#include "games/snowtreasure/SnowTreasureSingleton.h"
#include "games/snowtreasure/players/Player.h"
#include "games/snowtreasure/players/PlayerSetup.h"
#include "games/snowtreasure/players/SuperBubbleButton.h"
#include "games/snowtreasure/watcher/WatcherController.h"

namespace Kelvex::Games::SnowTreasure {

void SnowTreasureManager::OnCreated() {
    Game::OnCreated();
    ShowControls(false);
    playTimeBar->SetProgress(0);
    for (auto& setup : playerSetups) setup->Object().SetActive(false);
}

void SnowTreasureManager::OnStarted() {
    if (auto& tips = SnowTreasureSingleton::Instance()->MessagesController()) tips->SetAllInactive();
    auto& events = *SnowTreasureEvents::Instance();
    events.onRestEnd.Add({this, &SnowTreasureManager::OnRestEnd});
    events.onRestStart.Add({this, &SnowTreasureManager::OnRestStart});
}

void SnowTreasureManager::OnDestroyed() {
    if (auto* scene = Object().HomeScene()) Animate::StopAllIn(*scene);
}

// Who plays

void SnowTreasureManager::StartGame() { multiplayer->JoinGame(); }

// An index outside the list makes at throw, a negative one too, since the cast turns it into a
// huge number.
PlayerSetup& SnowTreasureManager::Open(int index, const std::string& nickname) {
    auto& setup = *playerSetups.at(std::size_t(index));
    setup.Object().SetActive(true);
    setup.SetName(nickname);
    return setup;
}

void SnowTreasureManager::AddLocalPlayer(int userId, int index, const std::string& nickname) {
    _localPlayerIndex = index;
    Open(index, nickname).EnableRaycastDetector();
    auto& player = *players.at(std::size_t(index));
    player.SetUpPlayer(PlayerType::LocalPlayer, SnowTreasureSingleton::Instance()->GameConfig()->playerConfig, index, Network::Client::Now().Me());
    player.GetAvatarAndCallback(userId);
}

void SnowTreasureManager::AddRemotePlayer(int userId, int index, const std::string& nickname, const Network::PlayerRef& owner) {
    Open(index, nickname).DisableRaycastDetector();
    auto& player = *players.at(std::size_t(index));
    player.SetUpPlayer(PlayerType::RemotePlayer, SnowTreasureSingleton::Instance()->GameConfig()->playerConfig, index, owner);
    player.GetAvatarAndCallback(userId);
}

void SnowTreasureManager::AddBot(int index, const std::string& nickname) {
    // Whoever waited along in the lobby is out of reach.
    for (int other = 0; other < int(playerSetups.size()); ++other)
        if (other != _localPlayerIndex) RemovePlayer(other);
    // Before the match the loop hides the bot's own place as well. Open shows it again, so it has
    // to come after.
    _aiPlayerIndex = index;
    _botsAdded = true;
    Open(index, nickname).DisableRaycastDetector();
    auto& player = *players.at(std::size_t(index));
    player.SetUpPlayer(PlayerType::AI, SnowTreasureSingleton::Instance()->GameConfig()->playerConfig, index, Network::Client::Now().Me());
    player.SpawnBotAvatar();
}

void SnowTreasureManager::UpdatePlayer(int index, const std::string& nickname) { playerSetups.at(std::size_t(index))->SetName(nickname); }

void SnowTreasureManager::RemovePlayer(int index) {
    if (_isMatchOn) players.at(std::size_t(index))->VulnerabilityController()->Forsake();
    else playerSetups.at(std::size_t(index))->Object().SetActive(false);
}

// Questions and play, in turns

void SnowTreasureManager::StartMatch() {
    _isMatchOn = true;
    for (auto& player : players) player->OnStartMatch();
    if (gameTimer) {
        gameTimer->Object().SetActive(true);
        gameTimer->StartClock(float(gameTime), {this, &SnowTreasureManager::OnTimerFinished});
    }
    SnowTreasureSingleton::Instance()->Watcher()->OnStartMatch();
    SnowTreasureEvents::Instance()->onGameStart();
    AskQuestion();
}

void SnowTreasureManager::AskQuestion() {
    _gameLifecycle->AskQuestion();
    // The flag is put down as it is read, so onStartQuestionTime goes out once for a set of
    // questions.
    if (std::exchange(_firstQuestionInSet, false)) onStartQuestionTime();
}

void SnowTreasureManager::CorrectAnswerLockoutEnded(const Answer& answer) {
    // It may end after the match.
    if (SnowTreasureSingleton::Instance()->GameFinished()) return;
    // Points beyond the threshold count too. With a threshold of 5, answers worth 2, 2 and 3 set
    // the bar to 0.4, 0.8 and 1.4 and end the questions at 7, which buys 14 seconds at 2 seconds a
    // point.
    _turnStockpile += answer.Value;
    playTimeBar->SetProgress(float(_turnStockpile) / float(playTimeThreshold));
    constexpr float chargePerPoint = 0.1f;
    // Only a first attempt charges the button: 3 points add 0.3.
    if (superBubbleButton && answer.Attempt == 1) superBubbleButton->AddToFillAmount(chargePerPoint * float(answer.Value));
    if (_turnStockpile < playTimeThreshold) return AskQuestion();
    _gameLifecycle->HideQuestions();
    StartPlayTime();
    onEndQuestionTime();
    _firstQuestionInSet = true;
}

void SnowTreasureManager::StartPlayTime() {
    _isPlayTime = true;
    ShowControls(true);
    // The child may walk at once, but the time starts to run only when the bear no longer looks.
    StartRoutine(*this, WaitForRest());
    SnowTreasureEvents::Instance()->onPlayerContinued();
}

Routine SnowTreasureManager::WaitForRest() {
    constexpr float looksEvery = 0.2f;
    while (SnowTreasureSingleton::Instance()->Watcher()->IsLooking()) co_await Seconds(looksEvery);
    StartPlayTimer();
}

// The duration is read before the stockpile goes back to 0, as it is worked out from it. Bar and
// timer get the same length, so that the bar is empty when the timer calls EndPlayTime. An older
// tween is stopped first, or two would move the bar.
void SnowTreasureManager::StartPlayTimer() {
    _playTimerPaused = false;
    _playTimeBarTween.Stop();
    float duration = LocalPlayTimeDuration();
    _playTimeBarTween = playTimeBar->DepleteOverDuration(duration);
    _playTimer.AddEvent(duration, {this, &SnowTreasureManager::EndPlayTime});
    _turnStockpile = 0;
}

void SnowTreasureManager::OnFrame() {
    if (!_playTimerPaused) _playTimer.Tick(Time::Step());
}
// Bar and timer halt together, so that the bar keeps showing what is left.
void SnowTreasureManager::OnRestEnd() {
    _playTimeBarTween.Pause();
    _playTimerPaused = true;
}
void SnowTreasureManager::OnRestStart() {
    _playTimeBarTween.Resume();
    _playTimerPaused = false;
}

void SnowTreasureManager::EndPlayTime() {
    _isPlayTime = false;
    ShowControls(false);
    auto game = SnowTreasureSingleton::Instance();
    // The play timer may run out after the match has ended, and no question may come up then.
    if (!game->IsQuestionTime() && !game->GameFinished()) AskQuestion();
}

void SnowTreasureManager::ShowControls(bool shown) {
    bool isTouched = Kelvex::Utils::MobilePlatformDetector::IsMobilePlatform();
    if (onScreenInputParent) onScreenInputParent->SetActive(shown && isTouched);
    if (!onScreenInput) return;
    if (!shown) onScreenInput->ClearInput();
    onScreenInput->SetOn(shown && isTouched);
}

// The end

void SnowTreasureManager::OnTimerFinished() {
    // Of the 6 seconds, 1.5 pass before Finish and 4.5 after it.
    constexpr float untilScores = resultsDelay * 0.25f;
    if (auto& tips = SnowTreasureSingleton::Instance()->MessagesController()) {
        tips->SetAllInactive();
        tips->SetGameObjectActive("Out of Time", true, 0);
    }
    ShowControls(false);
    SnowTreasureEvents::Instance()->onGameEnd();
    _gameLifecycle->HideQuestions();
    onEndQuestionTime();
    Animate::Call(*this, untilScores, {this, &SnowTreasureManager::Finish});
}

void SnowTreasureManager::Finish() {
    int score = LocalPlayer()->Cache()->Store();
    _gameLifecycle->FinishPlaying(score, true);
    // Scores are handed on before Celebrate asks the scoreboard for places. The bot's goes out
    // from here too, since this device drives it.
    multiplayer->PropagateLocalScore(_localPlayerIndex, float(score));
    if (_botsAdded) multiplayer->PropagateBotScore(_aiPlayerIndex, float(AIPlayer()->Cache()->Store()));
    Celebrate();
    Animate::Call(*this, resultsDelay * 0.75f, {this, [this] { _gameLifecycle->GoToEndScreen(); }});
}

void SnowTreasureManager::Celebrate() {
    auto board = Multiplayer::EndScoreboard::Instance();
    if (!board) return;
    auto places = board->ReturnPlacesForScores();
    float best = places.empty() ? 0 : places.begin()->first;
    for (std::size_t i = 0; i < players.size(); ++i) {
        if (!players[i]->Object().IsActiveInScene()) continue;
        auto score = float(players[i]->Cache()->Store());
        auto found = places.find(score);
        if (AreNear(score, best)) playerSetups[i]->OnPlayerWin();
        // Equal scores find the same place. A score that the board does not list comes behind all:
        // with four players it gets place 5.
        players[i]->OnGameEnd(found == places.end() ? int(players.size()) + 1 : found->second);
    }
}

REGISTER_TYPE(SnowTreasureManager)

}
