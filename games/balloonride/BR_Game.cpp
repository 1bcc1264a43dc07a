/*
 * Leads a balloon ride from the first question to the end screen. Right and wrong answers are
 * passed to the balloon, and when it has stopped moving, OnBalloonStopped asks the next question
 * or ends the game. The streak, the count of right answers and the memory of the last mistake
 * decide what the balloon is told. OnFrame must keep running after the end, as it ticks the timer
 * that leads to the end screen.
 */
#include "games/balloonride/BR_Game.h"

#include "engine/scenes/Scenes.h"
#include "framework/session/GameSession.h"
#include "games/balloonride/BR_Constants.h"
#include "questions/corrections/CorrectionsData.h"

namespace Kelvex::Games::BalloonRide {

using BR_Constants::Config::TOTAL_GAME_QUESTIONS;
using SafeString::Format;

void BR_Game::OnCreated() {
    Game::OnCreated();
    _gameLifecycle->GameInitialisationComplete();
    balloon->onStoppedMoving.Add({this, &BR_Game::OnBalloonStopped});
    ShowQuestionsRemaining();
}

void BR_Game::OnStarted() {
    if (background) background->Setup(maxHeight);
    if (playerMilestoneMarker) PlaceMilestoneMarker();
}

void BR_Game::OnFrame() { timer.Tick(Time::Step()); }

void BR_Game::OnDestroyed() {
    if (auto* scene = Object().HomeScene()) Animate::StopAllIn(*scene);
}

void BR_Game::PlaceMilestoneMarker() {
    auto session = World::Now().Find<GamesFramework::Manager::GameSession>(Also::Inactive);
    // Without a session or its stats the best is 0, which hides the marker just as a best score of
    // 0 does.
    int best = session && session->GameStatsResponse() ? session->GameStatsResponse()->best_score : 0;
    if (best > 0) playerMilestoneMarker->Initialise(int(tracker->WorldHeight(best)), Format(playerMilestoneFormat, best));
    else playerMilestoneMarker->Hide();
}

void BR_Game::StartGame() {
    _gameLifecycle->AskQuestion();
    TimeLimit::Start(gameTimeout, {this, &BR_Game::OnGameTimeout});
    balloon->OnGameStart();
}

void BR_Game::QuestionAnsweredCorrectly(const Answer&) {
    // Raised first, so that the balloon is told a streak that includes this answer.
    streakManager->IncrementStreak();
    // After a mistake the next flame is an ordinary one.
    bool isLucky = !previousQuestionWrong && IsLucky();
    // Cleared only after isLucky has been worked out: after wrong, right, right, only the second
    // right answer can be lucky.
    previousQuestionWrong = false;
    balloon->OnQuestionAnswered(gameConfig->questionValue, streakManager->CurrentStreak(), streakManager->ReturnStreakMilestone(), isLucky);
}

bool BR_Game::IsLucky() {
    // Looked up on first need and then kept; while none is found, the child counts as not warned.
    if (!remoteQuestionManager) remoteQuestionManager = World::Now().Find<Synchronisation::RemoteQuestionManager>();
    bool wasWarned = remoteQuestionManager && remoteQuestionManager->GuessWarningCount() > 0;
    float accuracy = Corrections::CorrectionsDataContainer::Instance().CorrectionsData.Accuracy() / 100;
    return gameConfig->luckyFlameConfig->WillHaveLuckyFlame(questionsAnswered, accuracy, wasWarned);
}

void BR_Game::CorrectAnswerLockoutEnded(const Answer&) {
    ++questionsAnswered;
    _gameLifecycle->HideQuestions();
    ShowQuestionsRemaining();
}

void BR_Game::QuestionAnsweredIncorrectly(const Answer&) {
    streakManager->ClearStreak();
    previousQuestionWrong = true;
    // A mistake is passed on as -1, whatever the question is worth, and is never lucky.
    balloon->OnQuestionAnswered(-1, 0, {}, false);
}

void BR_Game::ShowQuestionsRemaining() {
    if (questionsRemainingText) questionsRemainingText->SetText(Format(questionsRemainingFormat, questionsAnswered, TOTAL_GAME_QUESTIONS));
}

void BR_Game::OnBalloonStopped() {
    if (questionsAnswered >= TOTAL_GAME_QUESTIONS) GameOver();
    // After a mistake the framework asks again by itself.
    else if (!previousQuestionWrong) _gameLifecycle->AskQuestion();
}

void BR_Game::GameOver() {
    // Results must be reported once, so a second call returns here, even while the end screen is
    // still waiting for its delay.
    if (_gameLifecycle->FinishedPlaying() || gameEnded) return;
    gameEnded = true;
    balloon->OnGameEnd();
    int score = tracker->ConvertedHeight();
    _gameLifecycle->FinishPlaying(score, true);
    _gameLifecycle->ShowLocalGameResults({{_gameLifecycle->Metadata()->FormatToWebScore(float(score)), ResultType::MainScore}});
    timer.AddEvent(endScreenDelay, {this, [this] { _gameLifecycle->GoToEndScreen(); }});
    if (Scenes::ActiveName() == "balloonride" && score >= ACHIEVEMENT_SCORE)
        Core::Messaging::MessageBroker::Instance().PublishMessage(Core::Messaging::Message("Reached a height of 900m in Dizaruv Urod"));
}

REGISTER_TYPE(BR_Game)

}
