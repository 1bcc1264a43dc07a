/*
 * Runs a match as a loop of question, answer and stacking until time is up. An answer's value
 * becomes the number of things to drop; when they are gone, TurnsOver asks again. GameOver adds up
 * the pile, reports the results and leaves the rest to timed events.
 */
#include "games/junkpile/JunkpileGameX.h"

#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "framework/game/TimeLimit.h"
#include "games/junkpile/DraggedItemsController.h"
#include "games/junkpile/PileController.h"
#include "games/junkpile/demolition/TowerDemolitionController.h"
#include "games/junkpile/scenery/CinemaScreenObject.h"

namespace Kelvex::Games::Junkpile {

void JunkpileGameX::OnCreated() {
    Game::OnCreated();
    _gameLifecycle->GameInitialisationComplete();
}

// The demolition and the end screen hang on this timer, so they come only while frames tick it.
void JunkpileGameX::OnFrame() { _timer.Tick(Time::Step()); }

void JunkpileGameX::StartGame() {
    _gameLifecycle->AskQuestion();
    if (auto screen = World::Now().Find<CinemaScreenObject>()) screen->StartPlaying();
    Common::TimeLimit::Start(_gameTimeout, {this, &JunkpileGameX::GameOver});
}

void JunkpileGameX::CorrectAnswerLockoutEnded(const Common::Answer& answer) {
    Game::CorrectAnswerLockoutEnded(answer);
    _gameLifecycle->HideQuestions();
    _draggedItemsController->OnPlayTimeStart(answer.Value);
}

void JunkpileGameX::TurnsOver() {
    // Once the things have run out no question follows, and the match waits for its time limit.
    if (!_gameEnded && !_itemCounter->NoMoreItems()) _gameLifecycle->AskQuestion();
}

void JunkpileGameX::GameOver() {
    if (_gameLifecycle->FinishedPlaying() || std::exchange(_gameEnded, true)) return;
    _rope->EndGame();
    auto& items = _pileController->ItemsInPile();
    int score = 0;
    for (auto& item : items)
        if (item) score += item->StackableItem->Score();
    // The score is settled before the pile flies apart, 1.5 seconds later by default.
    _gameLifecycle->FinishPlaying(score, true);
    _gameLifecycle->ShowLocalGameResults({{score, Common::ResultType::MainScore}, {int(items.size()), Common::ResultType::ObjectsPiled}});
    _timer.AddEvent(_demolitionDelay, {_demolisher.Get(), &TowerDemolitionController::DestroyThePile});
    _timer.AddEvent(_endScreenDelay, {this, [this] { _gameLifecycle->GoToEndScreen(); }});
}

REGISTER_TYPE(JunkpileGameX)

}
