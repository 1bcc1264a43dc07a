/*
 * Races the bot as a mere number: a routine waits a random time, perhaps adds an eighth of the
 * track, and reports the finish.
 */
#include "games/drive/DriveAIController.h"

#include "engine/random/Random.h"

namespace Kelvex::Games::Drive {

void DriveAIController::ActivateAI(DriveVehicle& botCar, float trackLength) {
    _botCar = botCar;
    _trackLength = trackLength;
    _distance = 0;
    _running.Stop();
    _running = StartRoutine(*this, Race());
}

Routine DriveAIController::Race() {
    while (_distance < _trackLength) {
        co_await Seconds(Random::Float(minResponseTime, maxResponseTime));
        // On a track of 800 each success adds 100; a failure only costs time.
        if (Random::Float() < successChance && _botCar) _distance += double(_trackLength) / 8;
    }
    CrossedFinishLine();
}

REGISTER_TYPE(DriveAIController)

}
