/*
 * Ends the race when the boat comes to the line: the trigger goes off first, then the boat is
 * stopped, the camera leaves and the game gets the score.
 */
#include "games/boatrace/course/FinishLine.h"

#include "games/boatrace/BoatRaceGame.h"
#include "games/boatrace/GemCounter.h"

namespace Kelvex::Games::BoatRace {

void FinishLine::OnPlayerEntered() {
    SwitchOff();
    boatSteering->stopped = true;
    if (lerper && spline) lerper->StartAnimation(*spline, transitionDuration);
    else if (topCamera) topCamera->priority = 200;
    game->CrossFinishLine(gemCounter->Score());
}

void PreFinishThrustTrigger::OnPlayerEntered() { boatSteering->IncreaseThrust(thrustIncrease, duration); }

REGISTER_TYPE(FinishLine)
REGISTER_TYPE(PreFinishThrustTrigger)

}
