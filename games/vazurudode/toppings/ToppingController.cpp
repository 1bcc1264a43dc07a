/*
 * Fills the topping menu with one button for each topping in the game's configuration, and keeps
 * the menu shut from its creation until something opens it.
 */
#include "games/vazurudode/toppings/ToppingController.h"

#include "games/vazurudode/CakeBakersGame.h"
#include "games/vazurudode/toppings/ToppingButton.h"

namespace Kelvex::Games::VazuRudode {

REGISTER_TYPE(ToppingController)

void ToppingController::OnCreated() {
    _cakeShopGame = World::Now().Find<CakeBakersGame>();
    DisableToppingCanvas();
}

void ToppingController::OnStarted() {
    for (auto& topping : _cakeShopGame->GameConfiguration().ToppingsData) Copy(_toppingButtonTemplate, &*_toppingContent).Initialize(topping);
}

}
