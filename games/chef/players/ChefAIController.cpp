/*
 * Reports a burger to the game after each random wait, good or bad by chance, in an endless
 * routine that only Stop ends.
 */
#include "games/chef/players/ChefAIController.h"

#include "games/chef/ChefGame.h"

namespace Kelvex::Games::Chef {

REGISTER_TYPE(ChefAIController)

void ChefAIController::ActivateAI() { StartRoutine(*this, Cook()); }

Routine ChefAIController::Cook() {
    while (true) {
        co_await Seconds(Random::Float(minResponseTime, maxResponseTime));
        _game->HandleBotResponse(Random::Float() < successChance);
    }
}

}
