/*
 * Keeps the listener for answers and passes coin work to the panel if there is one, which gets the
 * question's value on a first attempt only.
 */
#include "questions/display/JudgingDisplay.h"

namespace Kelvex::Questions {

void JudgingDisplay::Initialise(Callback<std::string, bool> answerSelected) {
    _answerSelectedCallback = std::move(answerSelected);
    if (coinAndReadAloudParent) coinAndReadAloudParent->SetActive(true);
}

void JudgingDisplay::SetUpCoinPanel(bool firstAttempt) {
    if (firstAttempt && coinPanel) coinPanel->SetCoinValue(_currentQuestion.value);
}

void JudgingDisplay::GiveCoinReward() {
    if (coinPanel) coinPanel->GiveCoinReward();
}

}
