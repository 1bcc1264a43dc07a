/*
 * Races for the computer on a timer: each answer is a hop or a slip and then books the next one,
 * until Deactivate clears the timer.
 */
#include "games/zezovadavevoza/stoners/BotStonerController.h"

#include "framework/together/EndScoreboard.h"
#include "games/zezovadavevoza/stoners/Stoner.h"

namespace Kelvex::Games::ZezovadaVevoza {

void BotStonerController::Activate(ZezovadaVevoza::Stoner& stoner, int playerIndex) {
    _stoner = stoner;
    Multiplayer::EndScoreboard::AddBot(playerIndex);
    _timer.AddEvent(_answerDelay, {this, &BotStonerController::AnswerQuestion});
}

void BotStonerController::AnswerQuestion() {
    if (Random::Float() < _correctAnswerFrequency) {
        // The upper bound is left out, hence the + 1: a highest value of 1 draws from 1 to 1.
        int value = Random::Int(1, _maxQuestionValue + 1);
        Score += value;
        _stoner->JumpBetweenStones(value);
    } else {
        _stoner->Slip();
    }
    _timer.AddEvent(_answerDelay, {this, &BotStonerController::AnswerQuestion});
}

REGISTER_TYPE(BotStonerController)

}
