/*
 * Runs a race in which right answers become hops. StartMatch starts the clock and the camera
 * swoop, whose end asks the first question; a right answer then sets off the hops, and whichever
 * ends last, hops or lockout, leads to the next question. TimeUp stops this, shares the scores and
 * leads to the end screen.
 */
#include "games/zezovadavevoza/ZezovadaVevozaGame.h"

#include "games/zezovadavevoza/ZezovadaVevozaMultiplayer.h"
#include "games/zezovadavevoza/stoners/BotStonerController.h"
#include "games/zezovadavevoza/stoners/StonersController.h"
#include "games/zezovadavevoza/view/ZezovadaVevozaCamera.h"

namespace Kelvex::Games::ZezovadaVevoza {

void ZezovadaVevozaGame::StartGame() { _multiplayer->JoinGame(); }

void ZezovadaVevozaGame::StartMatch() {
    // Only a learner without company gets a rival.
    if (_multiplayer->PlayingAlone() && !_botControllers.empty()) {
        int place = _multiplayer->PlaceForBot();
        _stoners->AddBotPlayer(place);
        _botControllers.front()->Activate((*_stoners)[place], place);
    }
    // Started before the swoop, which therefore takes its share of _gameLength.
    _countdownClock->StartClock(float(_gameLength), {this, &ZezovadaVevozaGame::TimeUp});
    _camera->InitialSwoop({this, &ZezovadaVevozaGame::AskQuestion});
}

void ZezovadaVevozaGame::AskQuestion() {
    // The swoop or the last hops may end after TimeUp.
    if (!_finished) _gameLifecycle->AskQuestion();
}

void ZezovadaVevozaGame::QuestionAnsweredCorrectly(const Answer& answer) {
    if (!_finished) _stoners->LocalStoner()->JumpBetweenStones(answer.Value);
}

void ZezovadaVevozaGame::CorrectAnswerLockoutEnded(const Answer&) {
    // An answer that is worth nothing moves nobody, and nobody would ask again.
    if (_stoners->LocalStoner()->IsMoving()) _gameLifecycle->HideQuestions();
    else AskQuestion();
}

void ZezovadaVevozaGame::QuestionAnsweredIncorrectly(const Answer&) {
    if (!_finished) _stoners->LocalStoner()->Slip();
}

// The index matters because another player's last hop must not bring up a question for the
// learner.
void ZezovadaVevozaGame::FinishedMoving(int playerIndex) {
    // While the last answer is still being praised, its end asks.
    if (playerIndex == _stoners->LocalStoner()->PlayerIndex && !_gameLifecycle->IsQuestionTime()) AskQuestion();
}

void ZezovadaVevozaGame::TimeUp() {
    // Set first, so that nothing below can bring up another question.
    _finished = true;
    int score = _stoners->LocalStoner()->Score;
    _multiplayer->PropagateLocalScore(score);
    for (auto& bot : _botControllers) {
        bot->Deactivate();
        if (bot->InUse()) _multiplayer->PropagateBotScore(bot->Stoner()->PlayerIndex, bot->Score);
    }
    _gameLifecycle->HideQuestions();
    _gameLifecycle->FinishPlaying(score, true);
    _timer.AddEvent(_outroCheerDuration, {this, [this] { _gameLifecycle->GoToEndScreen(); }});
    _stoners->Celebrate();
}

REGISTER_TYPE(ZezovadaVevozaGame)

}
