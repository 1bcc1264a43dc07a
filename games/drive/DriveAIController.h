#pragma once
#include "engine/events/Event.h"
#include "engine/routines/Routine.h"
#include "games/drive/cars/DriveVehicle.h"

namespace Kelvex::Games::Drive {

/// The computer: after each of its answers, half of which are right, it has done another eighth of the way.
class DriveAIController : public Component {
public:
    Event<> CrossedFinishLine;

    void ActivateAI(DriveVehicle& botCar, float trackLength);
    void DeactivateAI() { _running.Stop(); }

private:
    Routine Race();

    /// In seconds.
    float minResponseTime = 5, maxResponseTime = 10;
    float successChance = 0.5f;
    Ref<DriveVehicle> _botCar;
    float _trackLength = 0;
    RunningRoutine _running;
    /// Exact enough for eight eighths to be the whole.
    double _distance = 0;
    DESCRIBE(DriveAIController, (Component), minResponseTime, maxResponseTime, successChance)
};

}
