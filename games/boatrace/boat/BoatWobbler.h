#pragma once
#include "engine/camera/Camera.h"
#include "games/boatrace/boat/ObstacleTrigger.h"

namespace Kelvex::Games::BoatRace {

/// How the boat lies in the water: it leans into turns, lifts its bow the faster it goes, and does tricks off the ramps.
class BoatWobbler : public Component, public ITriggerBegin {
public:
    bool wobbling = false;
    void StartWobbling() { wobbling = true; }
    void StopWobbling() { wobbling = false; }

    void OnCreated() override;
    void OnFrame() override;
    void OnTriggerBegin(Contact& contact) override;

private:
    /// Towards which it leans, in degrees.
    float WantedRoll() const;

    /// In degrees: for a whole screen's width, and for each metre a second.
    float roll = 40, pitch = 0.7f;
    /// The part of the way that it turns in a second.
    float yawSensitivity = 50, rollSensitivity = 10;
    float maxRoll = 45;
    /// What is seen of the boat.
    Ref<SceneObject> body;
    Ref<Animator> animator;
    Ref<Camera> camera;
    std::vector<std::string> trickTriggerNames{"Roll", "Backflip"};

    Ref<RigidBody> _rigidBody;
    float bodyDirection = 0;
    DESCRIBE(BoatWobbler, (Component), roll, pitch, yawSensitivity, rollSensitivity, maxRoll, body, animator, camera, trickTriggerNames,
             StartWobbling, StopWobbling)
};

}
