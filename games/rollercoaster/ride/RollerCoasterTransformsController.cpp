#include "games/rollercoaster/ride/RollerCoasterTransformsController.h"

#include "engine/time/Time.h"

namespace Kelvex::Games::RollerCoaster {

REGISTER_TYPE(SideForce)
REGISTER_TYPE(RollerCoasterTransformsController)
REGISTER_TYPE(TriggerResetter)

namespace {
constexpr float FORCE_TOLERANCE = 0.01f, SPEED_TOLERANCE = 0.08f, HANDS_UP_DURATION = 1.5f;
constexpr double leanPause = 0.5;
}

void SideForce::OnFrame() {
    Vec3 way = dolly->GetPoint(ahead).Rotation * Vec3(0, 0, 1), right = dolly->GetPoint(0).Rotation * Vec3(1, 0, 0);
    Object().SetLocalPosition({glm::dot(way, right), 0, 0});
}

void RollerCoasterTransformsController::OnFrame() {
    if (!_rider) return;
    float x = GetForce().x;
    if (std::abs(x) > SPEED_TOLERANCE) GoingFast();
    auto leans = x > FORCE_TOLERANCE ? Left : x < -FORCE_TOLERANCE ? Right : Straight;
    if (leans == _leans || Time::Seconds() - LastAnimationTime <= leanPause) return;
    _leans = leans;
    LastAnimationTime = Time::Seconds();
    _rider->SetBool("Left", leans == Left);
    _rider->SetBool("Right", leans == Right);
}

void RollerCoasterTransformsController::RaiseArms() {
    if (!_rider) return;
    _rider->SetTrigger("Arms up");
    _handsUpTimer.Stop();
    _handsUpTimer = Animate::Call(*_rider, HANDS_UP_DURATION, {this, &RollerCoasterTransformsController::LowerArms});
}

}
