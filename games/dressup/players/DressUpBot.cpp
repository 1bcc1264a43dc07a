/*
 * Attempts repeat on a timer: one is made during InitialiseBot, so the references are set before
 * it, and disabling the component stops the next.
 */
#include "games/dressup/players/DressUpBot.h"

#include "games/dressup/DressUpGame.h"
#include "games/dressup/clothes/DressUpClothesUI.h"

namespace Kelvex::Games::DressUp {

REGISTER_TYPE(DressUpBot)

void DressUpBot::InitialiseBot(DressUpGame& game, DressUpReferencer& referencer, int index) {
    dressUpClothesUI = World::Now().Find<DressUpClothesUI>(Also::Inactive);
    dressUpGame = game;
    dressUpReferencer = referencer;
    botIndex = index;
    Attempt();
}

void DressUpBot::Attempt() {
    // Comes before the checks, because either early return would otherwise end the chain of
    // attempts.
    _next = Animate::Call(*this, questionsAnsweredTimer, {this, &DressUpBot::Attempt});
    if (Random::Int(1, 100) > answerPercentageSuccessRate || !dressUpGame->CanDressUp()) return;
    bool isForItself = Random::Int(0, 100) <= changeOwnClothesPercentageRate;
    dressUpClothesUI->BotFunction(isForItself ? botIndex : Random::Int(0, int(dressUpReferencer->GetCharacters().size())));
}

}
