/*
 * Counts down in every state of the game, but drops an animal only during placement. It places
 * directly through the panel controller and ends no turn.
 */
#include "games/animals/players/AnimalsAIController.h"

#include "games/animals/AnimalsGame.h"
#include "games/animals/panels/AnimalsPlayerPanelController.h"
#include "games/animals/rounds/AnimalsGameLifecycleController.h"

namespace Kelvex::Games::Animals {

void AnimalsAIController::OnFrame() {
    _timeToAction -= Time::Step();
    if (_timeToAction > 0 || _gameLifecycleController->State() != AnimalsGameLifecycleState::Placement) return;
    // With the defaults 5 and 3 the next wait is 3.5 to 6.5 seconds.
    _timeToAction = _actionRate + (Random::Float() - 0.5f) * _actionRateVariance;
    auto& animals = _game->Animals();
    auto& animal = animals.at(std::size_t(Random::Int(0, int(animals.size()))));
    _playerPanelController->PlaceAnimal(animal, RandomItem(_dragPoints)->Position());
}

REGISTER_TYPE(AnimalsAIController)

}
