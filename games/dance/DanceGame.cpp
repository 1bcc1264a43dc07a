/*
 * Leads a match through questions and dancing by turns. Right answers save up turns until
 * StartPlayTime can begin a dance; OnFrame counts it down, and after EndPlayTime a timer leads
 * through GoOn to new questions or to the end. The clock sets `gameHasEnded`, which stops the
 * saving, but a dance under way is finished first. The disco runs alongside: OnWin opens it, and
 * the verdict on a later dance can end it or bring it back.
 */
#include "games/dance/DanceGame.h"

#include "games/dance/DanceMultiplayer.h"
#include "games/dance/dancers/Dancer.h"
#include "games/dance/levels/DancerLevelController.h"
#include "games/dance/show/DanceAudioController.h"
#include "games/dance/show/DanceCamera.h"
#include "games/dance/show/DanceLights.h"
#include "games/dance/track/TrackController.h"

namespace Kelvex::Games::Dance {

void DanceGame::OnCreated() {
    Game::OnCreated();
    for (std::size_t i = 0; i < dancers.size(); ++i) dancers[i]->SetPlace(int(i));
}

void DanceGame::StartGame() { multiplayer->JoinGame(); }

// Who plays

Dancer* DanceGame::DancerAt(int index) const { return index >= 0 && index < int(dancers.size()) ? dancers[std::size_t(index)].Get() : nullptr; }

// Looked up when first needed and then kept. Before a place is known the index is -1 and this
// gives null, so callers check it.
Ref<Dancer> DanceGame::LocalDancer() {
    if (!localDancer) localDancer = DancerAt(localDancerIndex);
    return localDancer;
}

void DanceGame::AddLocalPlayer(int userId, int index) {
    // Who falls back to playing alone may get another place.
    if (index != localDancerIndex) RemovePlayer(localDancerIndex);
    localDancerIndex = index;
    // Replaces what LocalDancer has kept, with null if there is no such place.
    localDancer = DancerAt(index);
    if (!localDancer) return;
    localDancer->SpawnLocalAvatar(userId);
    cameraController->SetFocus(localDancer->Object());
}
void DanceGame::AddRemotePlayer(int userId, int index) {
    if (auto* dancer = DancerAt(index)) dancer->SpawnRemoteAvatar(userId);
}
void DanceGame::AddBot(int index) {
    aiDancerIndex = index;
    if (auto* dancer = DancerAt(index)) dancer->SpawnBotAvatar();
}
void DanceGame::RemovePlayer(int index) {
    if (auto* dancer = DancerAt(index)) dancer->RemoveAvatar();
}

void DanceGame::StartMatch() {
    _gameLifecycle->AskQuestion();
    clock->StartClock(float(gameDuration), {this, &DanceGame::GameTimeOut});
    powerBar->SetProgress(0);
}

// Answers

void DanceGame::ShowBankedTurns() { powerBar->SetProgress(float(bankedTurns) / float(turnsPerBatch)); }

void DanceGame::QuestionAnsweredCorrectly(const Answer& answer) {
    if (gameHasEnded) return;
    bankedTurns += answer.Value;
    ShowBankedTurns();
    if (bankedTurns < turnsPerBatch) return;
    // What is left over counts towards the next dance: with 6 to a dance, 4 saved and 5 more make
    // 9, so one dance starts and 3 remain.
    bankedTurns -= turnsPerBatch;
    StartPlayTime(turnsPerBatch);
}

void DanceGame::CorrectAnswerLockoutEnded(const Answer&) {
    // If the answer has started a dance, the questions make way for it. Otherwise the next one
    // follows, unless the time is up.
    if (isInPlayTime) _gameLifecycle->HideQuestions();
    else if (!gameHasEnded) _gameLifecycle->AskQuestion();
}

// Dancing

void DanceGame::StartPlayTime(int turns) {
    audioController->HandlePlayTime();
    levelController->ResetHitCount();
    trackController->StartTrack(turns);
    if (LocalDancer()) localDancer->WalkForward_NoRPC();
    feedbackController->OnPlayTimeStart();
    cameraController->MoveToPlayTimePosition();
    if (_inDiscoMode) discoController->RevealDiscoBall();
    isInPlayTime = true;
    // The transition comes on top of the dance, so `left` in PassPlayTime is above 1 until it is
    // over.
    playTimeProgress = timePerBatch + TRANSITION_TIME;
}

void DanceGame::OnFrame() {
    // Ticks in both phases, since it carries the steps that follow a dance and the end of the
    // game.
    timer.Tick(Time::Step());
    if (isInPlayTime) PassPlayTime();
    else if (clock->IsOn() && Time::Scale() > 0) TimeLimit::OfScene()->Tick(clock->RemainingSeconds());
}

void DanceGame::PassPlayTime() {
    playTimeProgress -= Time::Step();
    float left = playTimeProgress / timePerBatch;
    powerBar->SetProgress(left);
    // With 12 seconds to a dance the tip comes when 6 are left. The exchange stands last, so the
    // tip is marked as shown only when it really is, and it comes once in a game.
    if (!playerHasTapped && left <= 0.5f && !std::exchange(gameplayTipShown, true)) feedbackController->DisplayGameplayTip();
    if (playTimeProgress > 0) return;
    EndPlayTime();
    // The bar has shown the time until now, and goes back to the saved turns.
    ShowBankedTurns();
}

void DanceGame::EndPlayTime() {
    feedbackController->OnPlayTimeEnd({this, &DanceGame::HandlePlayTimeFeedback});
    if (LocalDancer()) localDancer->StopSuccessfulStreak(true);
    isInPlayTime = false;
    // GameTimeOut kept quiet because of the dance, so it is said here.
    if (gameHasEnded) TimeLimit::OfScene()->SayTimeIsUp();
    timer.AddEvent(TRANSITION_TIME, {this, &DanceGame::GoOn});
}

void DanceGame::GoOn() { gameHasEnded ? FinishGame() : StartQuestionTime(); }

void DanceGame::StartQuestionTime() {
    Time::SetScale(1);
    levelController->SetCurrentLevel();
    trackController->HideTrack();
    audioController->HandleQuestionTime();
    if (LocalDancer()) localDancer->WalkBackward_NoRPC();
    cameraController->MoveToQuestionTimePosition();
    if (_inDiscoMode) discoController->HideDiscoBall();
    _gameLifecycle->AskQuestion();
}

void DanceGame::SuccessfulHit() {
    playerHasTapped = true;
    if (LocalDancer()) localDancer->OnSuccessfulHit();
}
void DanceGame::MissHit() {
    playerHasTapped = true;
    if (LocalDancer()) localDancer->OnMissHit();
}

// The disco

void DanceGame::OnWin() {
    // Only the first full meter opens the disco this way; after that the verdicts decide.
    if (std::exchange(_hasWon, true)) return;
    discoController->ConstrainSpotlightsToDancer(LocalDancer());
    EnterSpecialMode();
}

void DanceGame::EnterSpecialMode() {
    wonShaker->StartShaking();
    feedbackController->DisplayDoublePointsNotice();
    daytimeController->DisableDaytimeSceneLights();
    discoController->EnableDiscoSceneLights();
    _inDiscoMode = true;
    if (World::Now().ActiveScene().Name() == "dance") MessageBroker::Instance().PublishMessage(Message("Dance Double Stars Bonus"));
}

void DanceGame::ExitSpecialMode() {
    daytimeController->EnableDaytimeSceneLights();
    discoController->DisableDiscoSceneLights();
    _inDiscoMode = false;
}

void DanceGame::HandlePlayTimeFeedback(Feedback verdict) {
    // Before the first win a verdict changes nothing. Afterwards KeepTrying ends a running disco,
    // and a better one starts it again.
    if (!_hasWon) return;
    if (verdict == Feedback::KeepTrying && _inDiscoMode) ExitSpecialMode();
    else if (verdict != Feedback::KeepTrying && !_inDiscoMode) EnterSpecialMode();
}

// The end

void DanceGame::GameTimeOut() {
    // Set before the dance is looked at, because EndPlayTime and GoOn rely on it later.
    gameHasEnded = true;
    // A dance is danced to its end.
    if (isInPlayTime) return;
    TimeLimit::OfScene()->SayTimeIsUp();
    // At once: else a question that was answered wrong would come back.
    FinishPlaying();
    timer.AddEvent(TRANSITION_TIME, {this, &DanceGame::FinishGame});
}

void DanceGame::FinishPlaying() {
    // GameTimeOut comes here and FinishGame comes again, but the score is to go out once.
    if (_gameLifecycle->FinishedPlaying()) return;
    multiplayer->PropagateScore(localDancerIndex, levelController->AllTimeHits, false);
    _gameLifecycle->FinishPlaying(levelController->AllTimeHits, true);
}

void DanceGame::FinishGame() {
    // After a dance that outlasted the clock StartQuestionTime is skipped, so the music and the
    // track are put back here.
    if (trackController->IsPlayTime()) audioController->HandleQuestionTime();
    trackController->HideTrack();
    FinishPlaying();
    _gameLifecycle->GoToEndScreen();
}

REGISTER_TYPE(DanceGame)

}
