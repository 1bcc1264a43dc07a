#pragma once
#include "engine/animation/Animate.h"
#include "engine/camera/Camera.h"
#include "framework/game/Kit.h"
#include "games/boatrace/boat/ObstacleTrigger.h"

namespace Kelvex::Games::BoatRace {
using namespace Engine;

/// Drives the boat: always ahead, and to the side of the screen where the child's finger or mouse is.
class BoatSteering : public Component {
public:
    /// How much the camera's direction counts beside the child's.
    static constexpr float FORWARD_INPUT_CALCULATION_OFFSET = 10;

    /// It drifts, until it races.
    bool stopped = true;

    void Stop() { stopped = true; }
    void StartRacing() { stopped = false; }
    /// Nothing drives it for a moment.
    void Crash();
    /// Little by little.
    void IncreaseThrust(float thrustIncrease, float duration);

    // For the results; the first two are empty before it has moved.
    const std::string& TopSpeed() const { return _topSpeed; }
    const std::string& MostAirTime() const { return _mostAirTime; }
    std::string Wipeouts() const { return std::to_string(obstacleTrigger->TotalCollisions()); }

    /// Where the child points, in parts of the screen's width to the right of a place in the scene; 0 while nobody touches
    /// a screen that has no mouse.
    static float PointerOffset(const Camera& camera, Vec3 from);

    void OnCreated() override;
    void OnFrame() override { timer.Tick(Time::Step()); }
    void OnFixedStep() override;

private:
    /// From -1 to 1.
    float Steering() const;
    void Drive();
    void KeepRecords();

    float thrust = 100, steeringAmount = 3, stoppingTorqueMultiplier = 1;
    /// So far away, in parts of the screen's width, the boat turns as much as it can.
    float sensitiveZone = 0.2f;
    /// What splashes and roars while it races on the water.
    std::vector<Ref<SceneObject>> wake;
    /// Who points there goes straight on.
    Ref<SceneObject> steeringTarget;
    Ref<Camera> camera;
    float maxSprayHeight = 1;
    Ref<ObstacleTrigger> obstacleTrigger;
    /// In seconds.
    float crashDelay = 1;

    Ref<RigidBody> _body;
    Timer timer;
    bool crash = false;
    float maxSpeed = 0, maxHeight = 0;
    std::string _topSpeed, _mostAirTime;
    DESCRIBE(BoatSteering, (Component), thrust, steeringAmount, stoppingTorqueMultiplier, sensitiveZone, wake, steeringTarget, camera,
             maxSprayHeight, obstacleTrigger, crashDelay, Stop, StartRacing)
};

}
