/*
 * Turns bends into body animation. SideForce shows the coming bend as a sideways offset of its
 * object, and the controller reads such an offset from _forceView to choose a lean. It does
 * nothing until SetRider has given it a body. Raised arms run on a layer and timer of their own,
 * apart from the leaning.
 */
#include "games/rollercoaster/ride/RollerCoasterTransformsController.h"

#include "engine/time/Time.h"

namespace Kelvex::Games::RollerCoaster {

REGISTER_TYPE(SideForce)
REGISTER_TYPE(RollerCoasterTransformsController)

using namespace GamesFramework::Characters;

namespace {
constexpr float FORCE_TOLERANCE = 0.01f, SPEED_TOLERANCE = 0.08f, HANDS_UP_DURATION = 1.5f;
constexpr double leanPause = 0.5;
}

void SideForce::OnFrame() {
    // The dot product is the sine of the turn: 0 on a straight, about 0.17 for 10 degrees to the
    // right, negative to the left.
    Vec3 way = dolly->GetPoint(ahead).Rotation * Vec3(0, 0, 1), right = dolly->GetPoint(0).Rotation * Vec3(1, 0, 0);
    Object().SetLocalPosition({glm::dot(way, right), 0, 0});
}

void RollerCoasterTransformsController::OnFrame() {
    if (!_body) return;
    float x = GetForce().x;
    // Stands before the pause check, so listeners hear of a sharp bend even while no new lean is
    // chosen.
    if (std::abs(x) > SPEED_TOLERANCE) GoingFast();
    if (Time::Seconds() - LastAnimationTime <= leanPause) return;
    // A bend to the right gives a positive x and throws the rider to the left.
    auto leans = x > FORCE_TOLERANCE ? Left : x < -FORCE_TOLERANCE ? Right : Straight;
    // Only a bend starts the pause; on a straight the next frame looks again.
    if (leans != Straight) LastAnimationTime = Time::Seconds();
    // From one bend into the next it sits up first.
    if (leans == Straight || (_leans != Straight && _leans != leans)) return SitUp();
    _leans = leans;
    if (leans == Left) Lean(HeadAnimation::Left, LegsAnimation::Left);
    else Lean(HeadAnimation::Right, LegsAnimation::Right);
}

void RollerCoasterTransformsController::Lean(const BodypartMove& head, const BodypartMove& legs) {
    for (auto& move : {head, legs}) _body->AnimateIfNotPausedOrStarted(move.Layer, move);
}

void RollerCoasterTransformsController::SitUp() {
    for (auto& back : {HeadAnimation::ToIdle, LegsAnimation::ToIdle})
        if (_body->IsLayerPaused(back.Layer)) _body->Animate(back);
    // The old lean counts until the head has finished, which holds back a lean to the other side.
    if (!_body->IsLayerStarted(AnimationLayer::Head)) _leans = Straight;
}

void RollerCoasterTransformsController::RaiseArms() {
    if (!_body) return;
    _body->AnimateIfNotPausedOrStarted(AnimationLayer::Arms, ArmsAnimation::Reach);
    // Another cheer within 1.5 seconds replaces the old timer, so the arms stay up for the full
    // time after the last one.
    _handsUpTimer.Stop();
    _handsUpTimer = Animate::Call(*this, HANDS_UP_DURATION, {this, [this] { _body->Animate(ArmsAnimation::ToIdle); }});
}

}
