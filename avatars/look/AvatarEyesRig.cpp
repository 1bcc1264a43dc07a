#include "avatars/look/AvatarEyesRig.h"

#include "engine/random/Random.h"
#include "engine/time/Time.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

void AvatarEyesRig::SetBlinkingBehaviour(AvatarBlinkingState state) {
    _blinking.Stop();
    avatarBlinkingState = state;
    Close(state == AvatarBlinkingState::Closed);
    if (state == AvatarBlinkingState::Blinking) _blinking = StartRoutine(*this, Blink());
}

Routine AvatarEyesRig::Blink() {
    while (true) {
        co_await Seconds(Random::Float(blinkMinDelay, blinkMaxDelay));
        Close(true);
        co_await Seconds(blinkLength);
        Close(false);
    }
}

void AvatarEyesRig::Close(bool closed) {
    auto avatar = Object().Find<AvatarVisualiser>();
    auto* eyes = avatar ? avatar->AvatarItemReferences().Find(AvatarItemCategory::Eyes) : nullptr;
    if (!eyes || !eyes->instance) return;
    // So far below the middle of the head they lie; there they close.
    constexpr float eyeHeight = -0.018f, shut = 0.12f;
    eyes->instance->SetLocalScale({1, closed ? shut : 1, 1});
    eyes->instance->SetLocalPosition({0, closed ? eyeHeight * (1 - shut) : 0, 0});
}

void Wheelchair::OnFrame() {
    if (WheelSpinSpeed == 0) return;
    float turn = WheelSpinSpeed * Time::Step();
    for (auto& wheel : rearWheels) wheel->Turn({turn, 0, 0});
    for (auto& wheel : frontWheels) wheel->Turn({turn * frontWheelSpeedMultiplier, 0, 0});
}

REGISTER_TYPE(AvatarEyesRig)
REGISTER_TYPE(Wheelchair)

}
