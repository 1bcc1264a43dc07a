/*
 * Keeps the round display current: a message changes one of its two numbers, and the text is built
 * anew at once, so it is right whichever of them comes first.
 */
#include "games/pegboard/PegboardRoundManager.h"

namespace Kelvex::Games::Pegboard {

void PegboardRoundUI::UpdateCurrentRound(int round) {
    curRound = round;
    Show();
}

void PegboardRoundUI::UpdateTotalRounds(int rounds) {
    totalRounds = rounds;
    Show();
}

void PegboardRoundManager::ProcessJob(const PegboardMessage& message) {
    if (auto* round = dynamic_cast<const PegboardCurRoundStateMessage*>(&message)) roundUI->UpdateCurrentRound(round->curRound);
    if (auto* total = dynamic_cast<const PegboardTotalRoundStateMessage*>(&message)) roundUI->UpdateTotalRounds(total->totalRounds);
}

REGISTER_TYPE(PegboardRoundUI)
REGISTER_TYPE(PegboardRoundManager)

}
