/*
 * Drives an avatar's gaze and blinking, and spins the wheels of wheelchairs. Two independent
 * routines, one for wandering and one for blinking, change only the shared _look and _closed, and
 * both end in ShowEyes, which applies the two together to the eyes worn at that moment. So neither
 * overwrites the other, and eyes put on later catch up with one more call of ShowEyes.
 */
#include "avatars/look/AvatarEyesRig.h"

#include "avatars/look/AvatarEyesSet.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

void AvatarEyesRig::SetBlinkingBehaviour(AvatarBlinkingState state) {
    // Stopped first, since a routine waiting in the middle of a blink would later open eyes that
    // are now to stay closed.
    _blinking.Stop();
    avatarBlinkingState = state;
    state == AvatarBlinkingState::Closed ? CloseEyes() : OpenEyes();
    if (state == AvatarBlinkingState::Blinking) _blinking = StartRoutine(*this, Blink());
}

Routine AvatarEyesRig::Blink() {
    while (true) {
        co_await Seconds(Random::Float(blinkMinDelay, blinkMaxDelay));
        CloseEyes();
        co_await Seconds(blinkLength);
        OpenEyes();
    }
}

void AvatarEyesRig::OnEnabled() {
    SetEyeMovementBehaviour(avatarEyeMovementState);
    SetBlinkingBehaviour(avatarBlinkingState);
}

void AvatarEyesRig::SetEyeMovementBehaviour(AvatarEyeMovementState state) {
    // Ending the glide as well leaves the eyes wherever they had got to; only focused ones then
    // start a new glide, to the centre.
    _wandering.Stop(), _moving.Stop();
    avatarEyeMovementState = state;
    if (state == AvatarEyeMovementState::Relaxed) _wandering = StartRoutine(*this, Wander());
    if (state == AvatarEyeMovementState::Focused) CenterEyes();
}

Routine AvatarEyesRig::Wander() {
    while (true) {
        LookTo(startPosition + Vec2(Random::Float(minX, maxX), Random::Float(minY, maxY)));
        // LookTo returns before the eyes arrive, so the wait includes the move: with the defaults,
        // 1 + 4 to 6 seconds from one start to the next.
        co_await Seconds(lookSpeed + Random::Float(minEyeMovementDelay, maxEyeMovementDelay));
    }
}

void AvatarEyesRig::LookTo(Vec2 look) {
    _moving.Stop();
    _moving = Animate::Value(*this, &AvatarEyesRig::Look, &AvatarEyesRig::SetLook, look, lookSpeed);
}

void AvatarEyesRig::SetLook(Vec2 look) {
    _look = look;
    ShowEyes();
}

void AvatarEyesRig::OpenEyes() {
    _closed = false;
    ShowEyes();
}

void AvatarEyesRig::CloseEyes() {
    _closed = true;
    ShowEyes();
}

void AvatarEyesRig::ShowEyes() {
    auto avatar = Object().Find<AvatarVisualiser>();
    auto* eyes = avatar ? avatar->AvatarItemReferences().Find(AvatarItemCategory::Eyes) : nullptr;
    if (!eyes || !eyes->instance) return;
    if (auto parts = eyes->instance->Find<AvatarEyesSet>()) return parts->Look(_look), parts->OpenOrClose(_closed);
    // So far below the middle of the head they lie; there they close. They stay on the head while they look about.
    constexpr float eyeHeight = -0.018f, shut = 0.12f, degrees = 14;
    eyes->instance->SetLocalScale({1, _closed ? shut : 1, 1});
    // Scaling works from the origin and would lift the eyes: -0.018 * 0.12 = -0.00216. Adding
    // -0.018 * 0.88 = -0.01584 brings them back to -0.018.
    eyes->instance->SetLocalPosition({0, _closed ? eyeHeight * (1 - shut) : 0, 0});
    eyes->instance->SetLocalEuler({-_look.y * degrees, _look.x * degrees, 0});
}

void Wheelchair::OnFrame() {
    if (WheelSpinSpeed == 0) return;
    float turn = WheelSpinSpeed * Time::Step();
    for (auto& wheel : rearWheels) wheel->Turn({turn, 0, 0});
    // At 100 degrees a second, a step of 0.02 turns the rear wheels by 2 degrees and the front
    // ones by 10.
    for (auto& wheel : frontWheels) wheel->Turn({turn * frontWheelSpeedMultiplier, 0, 0});
}

REGISTER_TYPE(AvatarEyesRig)
REGISTER_TYPE(Wheelchair)

}
