/*
 * Alternates between questions and play. Right answers fill _turnStockpile; at the threshold
 * StartPlaying sets the game up or continues it, and BeginPlayTimer turns the points into seconds
 * on _playTimer. When these run out, EndPlayTime waits until the bean can be asked, and questions
 * begin again. The other clock, gameTimer, covers the whole game, stands still during questions
 * and ends the game through the controller. Falls, finishes and respawns arrive as events and
 * pause or resume the play timer.
 */
#include "games/davezuro/BounceGameInstance.h"

#include "engine/scenes/Scenes.h"
#include "games/davezuro/BounceGameController.h"
#include "games/davezuro/BounceGameInitialiser.h"
#include "games/davezuro/BounceGameSingleton.h"
#include "games/davezuro/modes/BounceGameConfigSelector.h"

namespace Kelvex::Games::DaveZuro {

void BounceGameInstance::OnCreated() {
    Game::OnCreated();
    playTimeBar->SetProgress(0);
}

void BounceGameInstance::OnStarted() {
    _gameLifecycle->GameInitialisationComplete();
    auto& events = *BounceGameEvents::Instance();
    events.onPlayerFall.Add({this, &BounceGameInstance::PausePlayTimer});
    events.onLevelCompleted.Add({this, &BounceGameInstance::PausePlayTimer});
    events.onPlayerRespawned.Add({this, &BounceGameInstance::OnPlayerRespawned});
    events.onInitialUIClosed.Add({this, &BounceGameInstance::OnInitialUIClosed});
    events.onGameEnd.Add({this, &BounceGameInstance::OnGameEnd});
}

void BounceGameInstance::OnFrame() {
    if (!_playTimerPaused) _playTimer.Tick(Time::Step());
}

void BounceGameInstance::OnDestroyed() { _playTimeBarTween.Stop(); }

// Questions

void BounceGameInstance::StartGame() {
    if (gameTimer) {
        gameTimer->Object().SetActive(true);
        gameTimer->StartClock(float(gameTime), {this, &BounceGameInstance::OnTimerFinished});
    }
    AskQuestion();
}

void BounceGameInstance::AskQuestion() {
    _gameLifecycle->AskQuestion();
    if (gameTimer) gameTimer->Pause();
}

void BounceGameInstance::CorrectAnswerLockoutEnded(const Answer& answer) {
    _turnStockpile += answer.Value;
    // With the threshold at 5 and answers worth 2, the bar goes to 0.4 and 0.8; the third answer
    // makes 6, which starts play and is worth 12 seconds at 2 each.
    playTimeBar->SetProgress(float(_turnStockpile) / float(playTimeThreshold));
    if (_turnStockpile < playTimeThreshold) return AskQuestion();
    _gameLifecycle->HideQuestions();
    StartPlaying();
}

// The clock

/// It may be about to say so itself.
bool BounceGameInstance::TimeIsUp() const { return gameTimer && gameTimer->IsOn() && gameTimer->HasExpired(); }

void BounceGameInstance::OnTimerFinished() { BounceGameSingleton::Instance()->gameController->OnTimerDepleted(); }

// Time to play

void BounceGameInstance::StartPlaying() {
    _isPlayTime = true;
    // Only the first round lets the child choose; after that the stalk is there and the bean just
    // goes on.
    if (gameInitialiser->GameInitialised()) return ContinuePlayer();
    configSelector->PresentChoice({this, [this](const AssetRef<GameConfig>& config) {
        gameInitialiser->InitialiseGame(config, {this, &BounceGameInstance::ContinuePlayer});
    }});
}

void BounceGameInstance::ContinuePlayer() {
    auto& controller = *BounceGameSingleton::Instance()->gameController;
    // In the first round the instructions come up and the play timer waits. It begins in
    // OnInitialUIClosed, or in OnPlayerRespawned when a fall closed them.
    if (controller.InitialUIShown()) {
        BeginPlayTimer();
    } else {
        PausePlayTimer();
        controller.ShowInitialUI();
        controller.AutoCloseInitialUI();
    }
    if (gameTimer) gameTimer->Resume();
    BounceGameEvents::Instance()->onPlayerContinued();
}

void BounceGameInstance::BeginPlayTimer() {
    _playTimerStartedOnce = true;
    ResumePlayTimer();
    _playTimeBarTween.Stop();
    // Read before _turnStockpile is emptied below, since the duration is worked out from it.
    float duration = PlayTimeDuration();
    _playTimeBarTween = playTimeBar->DepleteOverDuration(duration);
    _playTimer.AddEvent(duration, {this, &BounceGameInstance::EndPlayTime});
    _turnStockpile = 0;
}

void BounceGameInstance::PausePlayTimer() {
    _playTimeBarTween.Pause();
    playTimeBar->Object().Parent()->SetActive(false);
    // OnFrame stops ticking, so the event at the end of play time comes later by as long as the
    // pause lasts.
    _playTimerPaused = true;
}

void BounceGameInstance::ResumePlayTimer() {
    playTimeBar->Object().Parent()->SetActive(true);
    _playTimeBarTween.Resume();
    _playTimerPaused = false;
}

void BounceGameInstance::EndPlayTime() {
    _isPlayTime = false;
    StartRoutine(*this, AskWhenItWaits());
}

Routine BounceGameInstance::AskWhenItWaits() {
    co_await Until([] { return BounceGameSingleton::Instance()->CanAskPlayerQuestions(); });
    // Things can change while it waits: questions may be up already, or the game's time may be
    // over, and then the controller ends the game.
    if (!IsQuestionTime() && !TimeIsUp()) AskQuestion();
}

void BounceGameInstance::OnInitialUIClosed(bool byFall) {
    if (!byFall && !_playTimerStartedOnce) BeginPlayTimer();
}

void BounceGameInstance::OnPlayerRespawned() { _playTimerStartedOnce ? ResumePlayTimer() : BeginPlayTimer(); }

// The end

void BounceGameInstance::OnGameEnd(const BounceGameResults& results, float delay) {
    _gameLifecycle->FinishPlaying(results.CollectiblesScore + results.TotalHeightClimbed + results.NoLivesLostBonus, true);
    if (gameTimer) gameTimer->Pause();
    // The results are copied into the callback, because the reference points to a local of EndGame
    // that is gone when the delay is over.
    Animate::Call(*this, delay, {this, [this, results] { ShowResults(results); }});
}

void BounceGameInstance::ShowResults(const BounceGameResults& results) {
    auto& game = *BounceGameSingleton::Instance();
    auto& config = game.Config();
    if (config.mode == BounceGameMode::Hard && game.LivesRemaining() == config.livesAvailable && Scenes::ActiveName() == "davezuro")
        MessageBroker::Instance().PublishMessage(Message("Complete hard mode with three lives left in Dave Zuro"));
    std::vector<ResultData> lines{
        {results.CollectiblesScore + results.TotalHeightClimbed + results.NoLivesLostBonus, ResultType::MainScore},
        {results.CollectiblesScore, ResultType::ObjectsCollected},
        {std::to_string(results.TotalHeightClimbed) + "m", ResultType::Distance}};
    // This line shows the lives left; the bonus points appear only within the main score.
    if (config.livesEnabled) lines.emplace_back(game.LivesRemaining(), ResultType::Bonus);
    _gameLifecycle->ShowLocalGameResults(lines);
    _gameLifecycle->GoToEndScreen();
}

REGISTER_TYPE(BounceGameInstance)

}
