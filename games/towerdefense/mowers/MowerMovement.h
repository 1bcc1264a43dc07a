#pragma once
#include "engine/describe/Type.h"
#include "engine/routines/Routine.h"

namespace Kelvex::Games::TowerDefense {
using namespace Engine;

class MowerController;
class MowerView;

/// Drives a mower along its lane for as long as its fuel lasts.
class MowerMovement : public Component {
public:
    void Initialize(MowerController& controller, const SceneObject& endPoint);
    void Stop() { mCanMove = false; }
    void Resume();
    /// For a while it takes so many times as long. What it drives through may overlap: each takes back its own factor.
    void ModifySpeed(float factor);
    void RestoreSpeed(float factor);

    void ReduceFuel(float amount);
    void ConsumeAllFuel() { mFuel = 0; }
    void SetCanConsumeFuel(bool can) { mConsumeFuel = can; }
    /// It uses more from now on, by that part of what it uses.
    void IncreaseFuelConsumptionTime(float part) { m_FuelCompsumption += m_FuelCompsumption * part; }
    /// After it was dead, with what fuel it had left.
    void GoOn();

    float Fuel() const { return mFuel; }
    float FuelUse() const { return m_FuelCompsumption; }
    /// Seconds for the whole lane.
    float CrossingTime() const { return mSpeed; }
    /// Units a second, as it drives now.
    float Pace() const { return mCanMove ? distance / mSpeed : 0; }

    void OnFrame() override;

private:
    Routine UseFuel();

    /// Seconds to cross the lane.
    float m_Speed = 40;
    /// 100 is a full tank; what it uses is a second's.
    float m_FuelPoints = 100, m_FuelCompsumption = 2.25f;

    float mSpeed = 40, mFuel = 0;
    bool mConsumeFuel = false, mCanMove = false;
    std::vector<float> mFactors;
    float distance = 0;
    Ref<MowerView> mView;
    Ref<MowerController> mController;
    RunningRoutine _usingFuel;
    DESCRIBE(MowerMovement, (Component), m_Speed, m_FuelPoints, m_FuelCompsumption)
};

}
