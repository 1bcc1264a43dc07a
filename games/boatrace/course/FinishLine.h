#pragma once
#include "engine/camera/CameraPlace.h"
#include "games/boatrace/camera/SplineLerper.h"
#include "games/boatrace/course/PlayerTrigger.h"

namespace Kelvex::Games::BoatRace {

class BoatRaceGame;
class BoatSteering;
class GemCounter;

/// The end of the race. The camera flies off along a spline, or goes to a place of its own.
class FinishLine : public PlayerTrigger {
    void OnPlayerEntered() override;

    Ref<BoatSteering> boatSteering;
    /// In seconds.
    float transitionDuration = 3;
    Ref<BoatRaceGame> game;
    Ref<GemCounter> gemCounter;
    Ref<SplineLerper> lerper;
    Ref<BezierSpline> spline;
    Ref<CameraPlace> topCamera;
    DESCRIBE(FinishLine, (PlayerTrigger), boatSteering, transitionDuration, game, gemCounter, lerper, spline, topCamera)
};

/// The last sprint: from here on the boat gets quicker.
class PreFinishThrustTrigger : public PlayerTrigger {
    void OnPlayerEntered() override;

    Ref<BoatSteering> boatSteering;
    float thrustIncrease = 0, duration = 0;
    DESCRIBE(PreFinishThrustTrigger, (PlayerTrigger), boatSteering, thrustIncrease, duration)
};

}
