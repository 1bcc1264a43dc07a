#pragma once
#include "avatars/look/AvatarVisualiser.h"

namespace Kelvex::Avatar3D {

enum class AvatarBlinkingState { Blinking, Open, Closed };
DESCRIBE_ENUM(AvatarBlinkingState, Blinking, Open, Closed)

/// Lets an avatar blink now and then; sits beside its visualiser.
class AvatarEyesRig : public Engine::Component {
public:
    /// Also in the middle of a blink.
    void SetBlinkingBehaviour(AvatarBlinkingState state);
    void OnEnabled() override { SetBlinkingBehaviour(avatarBlinkingState); }

private:
    Engine::Routine Blink();
    void Close(bool closed);

    AvatarBlinkingState avatarBlinkingState = AvatarBlinkingState::Blinking;
    float blinkLength = 0.2f, blinkMinDelay = 1.5f, blinkMaxDelay = 4;
    Engine::RunningRoutine _blinking;
    DESCRIBE(AvatarEyesRig, (Engine::Component), avatarBlinkingState, blinkLength, blinkMinDelay, blinkMaxDelay)
};

/// Turns the wheels of a wheelchair.
class Wheelchair : public Engine::Component {
public:
    static constexpr float WALKING_WHEEL_SPIN_VELOCITY = 100, RUNNING_WHEEL_SPIN_VELOCITY = 175;
    /// Degrees a second.
    float WheelSpinSpeed = 0;
    void Run() { WheelSpinSpeed = RUNNING_WHEEL_SPIN_VELOCITY; }
    void RunBackwards() { WheelSpinSpeed = -RUNNING_WHEEL_SPIN_VELOCITY; }
    void Walk() { WheelSpinSpeed = WALKING_WHEEL_SPIN_VELOCITY; }
    void WalkBackwards() { WheelSpinSpeed = -WALKING_WHEEL_SPIN_VELOCITY; }
    void Stop() { WheelSpinSpeed = 0; }
    void OnFrame() override;

private:
    std::vector<Engine::Ref<Engine::SceneObject>> rearWheels, frontWheels;
    float frontWheelSpeedMultiplier = 5;
    DESCRIBE(Wheelchair, (Engine::Component), rearWheels, frontWheels, frontWheelSpeedMultiplier, Run, RunBackwards, Walk,
             WalkBackwards, Stop)
};

}
