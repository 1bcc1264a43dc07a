/*
 * Runs a round as a chain of events around a budget of turns. A right answer adds turns; a placed
 * gum or a blast takes one, and when none is left the next question is due. A blast also sets
 * _detonating, which holds until NewLevel reports the next tower, and the end of the rating
 * animations leads to that tower or to the end screen. The time limit can end the round too, so
 * several callbacks test FinishedPlaying first.
 */
#include "games/bubblegum3d/Bubblegum3DGame.h"

#include "engine/scenes/Scenes.h"
#include "games/bubblegum3d/guide/HintController.h"
#include "games/bubblegum3d/gum/DetonatorController.h"
#include "games/bubblegum3d/levels/LevelLoader.h"
#include "games/bubblegum3d/levels/StarRatingController.h"

namespace Kelvex::Games::Bubblegum3D {

void Bubblegum3DGame::OnCreated() {
    Game::OnCreated();
    _levelsRemaining = _gameLevelCount;
    _ratingEvents->AwardRating.Add({this, &Bubblegum3DGame::IncreaseScore});
    _ratingEvents->RatingAnimationDone.Add({this, &Bubblegum3DGame::OnRatingAnimationsDone});
    _gumButtonController->PositionedSuccessfully.Add({this, &Bubblegum3DGame::GumPositioned});
    _levelController->NewLevel.Add({this, &Bubblegum3DGame::LoadedNewLevel});
    _gameLifecycle->GameInitialisationComplete();
}

void Bubblegum3DGame::StartGame() {
    _levelController->GoToNextLevel();
    EnterQuestionTime();
    TimeLimit::Start(GAME_LENGTH, {this, &Bubblegum3DGame::OnGameEnd});
}

void Bubblegum3DGame::CorrectAnswerLockoutEnded(const Answer& answer) {
    _turnsRemaining += answer.Value;
    _gameLifecycle->HideQuestions();
    _hintController->OnCorrectAnswerLockoutEnded();
    _detonatorController->HandlePlayTimeStart();
    if (!_detonating) _gumButtonController->Show();
    // It was worth nothing: without another question the next tower would stand there for ever.
    else if (_turnsRemaining <= 0) _timer.AddEvent(_detonationQuestionDelay, {this, &Bubblegum3DGame::EnterQuestionTime});
}

// _levelsRemaining still counts the tower in play, so 1 together with _detonating means that the
// last one is falling.
void Bubblegum3DGame::EnterQuestionTime() {
    // The last tower falls without a question.
    if (_gameLifecycle->FinishedPlaying() || (_detonating && _levelsRemaining == 1)) return;
    _gumButtonController->Hide();
    _detonatorController->HideDetonator();
    _gameLifecycle->AskQuestion();
}

void Bubblegum3DGame::UseTurn(float delay) {
    // With 3 turns, two gums leave 1 and the blast takes the last, so the question comes after the
    // delay of 7 seconds. A third gum instead brings it at once.
    if (--_turnsRemaining > 0) return;
    if (delay > 0) _timer.AddEvent(delay, {this, &Bubblegum3DGame::EnterQuestionTime});
    else EnterQuestionTime();
}

void Bubblegum3DGame::GumPositioned() {
    // Paid for first: without a turn left the detonator waits for the next answer.
    UseTurn(0);
    _detonatorController->HandlePositionedSuccessfully();
}

void Bubblegum3DGame::OnDetonated() {
    _detonating = true;
    // Needed when turns are left over: no question comes to hide the dish then, and gum could be
    // pulled out while the tower falls.
    _gumButtonController->Hide();
    _hintController->HideGumPositioningHint();
    UseTurn(_detonationQuestionDelay);
}

void Bubblegum3DGame::LoadedNewLevel() {
    _detonating = false;
    // An answer given during the fall does not show the dish, so turns won or left over become
    // usable here.
    if (_turnsRemaining > 0) _gumButtonController->Show();
}

void Bubblegum3DGame::IncreaseScore(int stars) {
    if (_gameLifecycle->FinishedPlaying()) return;
    _score += stars;
    if (_score >= TARGET_ACHIEVEMENT_SCORE && Scenes::ActiveName() == "bubblegum3D")
        MessageBroker::Instance().PublishMessage(Message("Reached Target Score in Bubblegum"));
}

void Bubblegum3DGame::OnRatingAnimationsDone() {
    if (_gameLifecycle->FinishedPlaying()) return;
    _scoreText->SetText(std::to_string(_score));
    // Starting from 8, the eighth rated tower brings this to 0 and ends the game.
    if (--_levelsRemaining == 0) OnGameEnd();
    else _levelController->GoToNextLevel();
}

void Bubblegum3DGame::OnGameEnd() {
    if (_gameLifecycle->FinishedPlaying()) return;
    _gumButtonController->Hide();
    _detonatorController->HideDetonator();
    _gameLifecycle->HideQuestions();
    _gameLifecycle->FinishPlaying(_score, true);
    _gameLifecycle->ShowLocalGameResults({{_score, ResultType::MainScore}});
    _gameLifecycle->GoToEndScreen();
}

REGISTER_TYPE(Bubblegum3DGame)

}
