/*
 * Drives a mower along its lane and burns its fuel. OnFrame moves it while it may move, and a
 * separate routine checks once a second whether it has reached the flowers and takes fuel if not.
 * Stopping the one doesn't stop the other.
 */
#include "games/towerdefense/mowers/MowerMovement.h"

#include "engine/time/Time.h"
#include "games/towerdefense/Match.h"
#include "games/towerdefense/lanes/LaneController.h"
#include "games/towerdefense/lanes/PlantsController.h"
#include "games/towerdefense/mowers/MowerController.h"
#include "games/towerdefense/mowers/MowerView.h"

namespace Kelvex::Games::TowerDefense {

namespace {
/// How far behind the lane's start the flowers stand.
constexpr float wayToFlowers = 9;
}

void MowerMovement::Initialize(MowerController& controller, const SceneObject& endPoint) {
    mController = controller;
    mView = controller.MowerView();
    mSpeed = m_Speed;
    mFuel = m_FuelPoints;
    mFactors.clear();
    distance = glm::distance(Object().LocalPosition(), endPoint.LocalPosition());
    GoOn();
}

void MowerMovement::GoOn() {
    mConsumeFuel = mCanMove = true;
    // Without this, a second start would leave two routines burning fuel at once.
    _usingFuel.Stop();
    _usingFuel = StartRoutine(*this, UseFuel());
}

// An effect may end after the mower has died, and that mustn't set it driving again.
void MowerMovement::Resume() { mCanMove = mController && mController->IsAlive(); }

void MowerMovement::OnFrame() {
    if (mCanMove) Object().SetLocalPosition(Object().LocalPosition() + Vec3(Pace() * Time::Step(), 0, 0));
}

Routine MowerMovement::UseFuel() {
    while (mConsumeFuel) {
        auto& plants = *mController->Lane()->PlantsController();
        if (glm::distance(Object().LocalPosition(), plants.Object().LocalPosition()) > wayToFlowers) {
            plants.OnReach(*mController);
            // Goes back to the loop's test without a wait, so it relies on OnReach killing the
            // mower, which ends its use of fuel.
            continue;
        }
        ReduceFuel(m_FuelCompsumption);
        co_await Pass(1);
    }
}

void MowerMovement::ReduceFuel(float amount) {
    // With 3 left, a loss of 5 gives 0 and not -2, and the mower dies.
    mFuel = std::max(0.0f, mFuel - amount);
    mView->UpdateFuelBar(mFuel);
    if (mFuel > 0) return;
    mConsumeFuel = false;
    mController->DoDeath();
}

void MowerMovement::ModifySpeed(float factor) {
    mFactors.push_back(factor);
    mSpeed *= factor;
}

// Multiplies anew from the base speed instead of dividing, so no rounding error builds up. With
// 0.5 applied twice the speed is a quarter; taking one back leaves half.
void MowerMovement::RestoreSpeed(float factor) {
    auto own = std::find(mFactors.begin(), mFactors.end(), factor);
    if (own != mFactors.end()) mFactors.erase(own);
    mSpeed = m_Speed;
    for (float left : mFactors) mSpeed *= left;
}

REGISTER_TYPE(MowerMovement)

}
