/*
 * Runs a round from the first question to the results. A right answer earns shots, each goal or
 * miss is reported to the turn handler, and when a turn is over the next question comes. The clock
 * stands still during questions. Once EndGame has set _gameEnded, goals and misses no longer
 * count.
 */
#include "games/virav/ViravGame.h"

#include "games/virav/pitch/Obstacles.h"

namespace Kelvex::Games::Virav {

void ViravGame::OnCreated() {
    Game::OnCreated();
    // The configured choice is only the start; _useAvatar follows what the child chooses later.
    _useAvatar = useAvatar;
    avatarParent->onPlaced.Add({this, &ViravGame::OnModelReturned});
    _gameLifecycle->GameInitialisationComplete();
}

void ViravGame::StartGame() {
    _scoreHandler->UpdateScore(0);
    _levelHandler->StartGame();
    // AskQuestion pauses the clock again at the end of this method, so the time for play waits for
    // the first right answer.
    _countdownClock->StartClock(float(_gameTime), {this, &ViravGame::EndGame});
    _getReadyMessage->SetActive(false);
    _soundsEffectsHandler->PlayStartGame();
    AskQuestion();
}

void ViravGame::AskQuestion() {
    _countdownClock->Pause();
    _gameLifecycle->AskQuestion();
}

void ViravGame::EarnShots(int number) {
    _gameLifecycle->HideQuestions();
    _turnHandler->EarnShots(number);
}

void ViravGame::CorrectAnswerLockoutEnded(const Answer& answer) {
    EarnShots(answer.Value);
    // After the first right answer the child is asked about the avatar. The clock stays paused and
    // the controls are off until that is answered; OriginalSetAvatarVisible resumes the clock.
    if (!std::exchange(avatarOnOffDialogueShown, true)) {
        avatarOnOffDialogue->SetActive(true);
        _turnHandler->DisableControls();
        return;
    }
    _countdownClock->Resume();
}

void ViravGame::ShotTaken() {
    _turnHandler->ShotTaken();
    _soundsEffectsHandler->PlayKick();
}

void ViravGame::ShotScored(const Ball& ball) {
    // What counts has been posted.
    if (_gameEnded) return;
    _scoreHandler->UpdateScore(_scoreHandler->Score() + 1);
    _levelHandler->GoalScored();
    _perfectShotCounter->GoalScored();
    // The turn handler hears of the goal only after the effects, so that a question doesn't cut
    // them short.
    _goalEffectsHandler->ShotScored(ball, {this, &ViravGame::EndTurnAfterScoreEffects});
    SetAvatarTrigger("Goal");
}

void ViravGame::EndTurnAfterScoreEffects() {
    // The time may have run out during the effects, and then no question may follow.
    if (!_gameEnded) CheckForNeedToShowQuestions(_turnHandler->ShotScored());
}

void ViravGame::ShotMissed() {
    if (_gameEnded) return;
    _soundsEffectsHandler->PlayMiss();
    CheckForNeedToShowQuestions(_turnHandler->ShotMissed());
    SetAvatarTrigger("Miss");
}

void ViravGame::CheckForNeedToShowQuestions(bool turnOver) {
    if (turnOver) AskQuestion();
}

void ViravGame::EndGame() {
    // A second call does nothing, so the score is handed in once.
    if (_gameLifecycle->FinishedPlaying()) return;
    _gameLifecycle->FinishPlaying(_scoreHandler->Score(), true);
    _gameEnded = true;
    _turnHandler->DisableControls();
    _gameEndHandler->StartGameEndSequence({this, [this] { _gameLifecycle->GoToEndScreen(); }});
    _soundsEffectsHandler->PlayEndGame();
    ShowLocalGameResults();
}

void ViravGame::ShowLocalGameResults() {
    _gameLifecycle->ShowLocalGameResults({{_scoreHandler->Score(), ResultType::MainScore},
                                          {_perfectShotCounter->PerfectGoals(), ResultType::Tricks},
                                          {_collisionManager->DummiesHit(), ResultType::ObjectsHit},
                                          {_levelHandler->CurrentDifficultyLevel().Name(), ResultType::Rank}});
}

REGISTER_TYPE(GoalsMetricsPayload)
REGISTER_TYPE(ViravGame)

}
