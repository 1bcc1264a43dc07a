/*
 * Puts random toppings on the cake through a timer event that sets up its own successor; only the
 * device that is master at Initialize starts the chain.
 */
#include "games/vazurudode/bakers/CakeBakersBot.h"

#include "engine/network/Client.h"
#include "games/vazurudode/cake/CakeController.h"

namespace Kelvex::Games::VazuRudode {

REGISTER_TYPE(CakeBakersBot)

void CakeBakersBot::Initialize(const Ref<CakeController>& cake) {
    mCakeController = cake;
    Object().SetActive(true);
    mIsActive = true;
    if (Network::Client::Now().IsMaster()) mTimer.AddEvent(GetNextActionTime(), {this, &CakeBakersBot::ExecuteAction});
}

void CakeBakersBot::ExecuteAction() {
    // An event still waiting when FinishBehaviour is called ends here, and the chain with it.
    if (!mIsActive) return;
    mCakeController->AddRandomToppingToCake();
    mTimer.AddEvent(GetNextActionTime(), {this, &CakeBakersBot::ExecuteAction});
}

}
