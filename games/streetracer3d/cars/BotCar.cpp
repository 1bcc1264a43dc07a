/*
 * Acts for a computer driver at random intervals until its car is over the line. Each action plans
 * the next, and only the master begins this chain; Boost and Slow take its choices to the other
 * devices.
 */
#include "games/streetracer3d/cars/BotCar.h"

#include "games/streetracer3d/cars/SplineCar.h"

namespace Kelvex::Games::StreetRacer3D {

void BotCar::OnCreated() { _car = Object().Find<SplineCar>(); }

void BotCar::Activate() {
    // Activated stays true after the finish, since the score is marked with it.
    Activated = _racing = true;
    _car->CrossedFinishLine.Add({this, [this](Ref<SplineCar>) { _racing = false; }});
    if (Network::Client::Now().IsMaster()) PlanAction();
}

float BotCar::WaitTime() const { return _minimumActionDelay + Random::Float() * _possibleActionSpread; }

void BotCar::PlanAction() { _timer.AddEvent(WaitTime(), {this, &BotCar::Act}); }

void BotCar::Act() {
    if (!_racing) return;
    if (Random::Float() < _boostChance) _car->Boost(Random::Int(1, 4));
    else _car->Slow();
    PlanAction();
}

REGISTER_TYPE(BotCar)

}
