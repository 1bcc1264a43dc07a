#pragma once
#include "avatars/look/PlacedAvatar.h"
#include "framework/kit/objects/Harvest.h"
#include "games/boatrace/boat/ObstacleTrigger.h"

/// Small parts of the boat.
namespace Kelvex::Games::BoatRace {

/// The water slows the boat, most of all sideways; some of that pushes it ahead, so that a turn costs no speed.
class Friction : public Component {
public:
    void OnFixedStep() override;

private:
    float sideFriction = 0, forwardFriction = 0;
    float slippageTransfer = 0.6f;
    DESCRIBE(Friction, (Component), sideFriction, forwardFriction, slippageTransfer)
};

/// Each lightning that the boat collects gives it a push.
class Booster : public Component {
public:
    void OnStarted() override;

private:
    Ref<Common::Harvester> harvester;
    float boostAmount = 0;
    DESCRIBE(Booster, (Component), harvester, boostAmount)
};

/// Lies on whatever is below it, as flat as that: up a ramp, level on the water.
class SlopeOrienter : public Component {
public:
    void OnFixedStep() override;

private:
    float smoothingSpeed = 5;
    DESCRIBE(SlopeOrienter, (Component), smoothingSpeed)
};

/// The avatar leans with the boat, and is thrown about when it hits something.
class Pilot : public Component {
public:
    void OnCreated() override;
    void OnFrame() override;

private:
    Ref<Avatar3D::PlacedAvatar> figure;
    /// What leans.
    Ref<SceneObject> hull;
    Ref<ObstacleTrigger> obstacleTrigger;
    DESCRIBE(Pilot, (Component), figure, hull, obstacleTrigger)
};

}
