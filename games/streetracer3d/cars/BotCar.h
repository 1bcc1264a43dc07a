#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::StreetRacer3D {
using namespace Engine;

class SplineCar;

/// Drives the car beside it for the computer. Only the master's device decides what it does; the others hear of it.
class BotCar : public Component {
public:
    bool Activated = false;

    void Activate();
    /// Seconds until it does something again.
    float WaitTime() const;

    void OnCreated() override;
    void OnFrame() override { _timer.Tick(Time::Step()); }

private:
    void PlanAction();
    void Act();

    /// In seconds: the least between two actions, and how much more it may be.
    float _minimumActionDelay = 5, _possibleActionSpread = 5;
    /// From 0 to 1; else it slows down.
    float _boostChance = 0.5f;

    Ref<SplineCar> _car;
    bool _racing = false;
    Timer _timer;
    DESCRIBE(BotCar, (Component), _minimumActionDelay, _possibleActionSpread, _boostChance)
};

}
