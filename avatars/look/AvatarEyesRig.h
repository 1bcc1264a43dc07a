#pragma once
#include "avatars/look/AvatarVisualiser.h"
#include "engine/animation/Animate.h"

namespace Kelvex::Avatar3D {

enum class AvatarEyeMovementState { Relaxed, Focused, Stop };
DESCRIBE_ENUM(AvatarEyeMovementState, Relaxed, Focused, Stop)
enum class AvatarBlinkingState { Blinking, Open, Closed };
DESCRIBE_ENUM(AvatarBlinkingState, Blinking, Open, Closed)

/// Lets an avatar look about and blink now and then; sits beside its visualiser.
class AvatarEyesRig : public Engine::Component {
public:
    /// Also in the middle of a blink.
    void SetBlinkingBehaviour(AvatarBlinkingState state);
    /// Relaxed eyes wander, focused ones look straight on, others stay as they are.
    void SetEyeMovementBehaviour(AvatarEyeMovementState state);
    /// Until the next blink.
    void OpenEyes();
    void CloseEyes();
    void CenterEyes() { LookTo(startPosition); }
    void OnEnabled() override;
    /// Makes eyes that were just put on look as the others did.
    void ShowEyes();

    /// To the right and up; 1 is farther than eyes go.
    Engine::Vec2 Look() const { return _look; }
    void SetLook(Engine::Vec2 look);

private:
    Engine::Routine Blink();
    Engine::Routine Wander();
    void LookTo(Engine::Vec2 look);

    AvatarBlinkingState avatarBlinkingState = AvatarBlinkingState::Blinking;
    float blinkLength = 0.2f, blinkMinDelay = 1.5f, blinkMaxDelay = 4;
    AvatarEyeMovementState avatarEyeMovementState = AvatarEyeMovementState::Relaxed;
    /// Where they wander, seconds for each move, and between two moves.
    float minX = -0.3f, maxX = 0.2f, minY = -0.25f, maxY = 0.033f;
    float lookSpeed = 1, minEyeMovementDelay = 4, maxEyeMovementDelay = 6;
    Engine::Vec2 startPosition{0};

    Engine::RunningRoutine _blinking, _wandering;
    Engine::Animation _moving;
    Engine::Vec2 _look{0};
    bool _closed = false;
    DESCRIBE(AvatarEyesRig, (Engine::Component), avatarBlinkingState, blinkLength, blinkMinDelay, blinkMaxDelay,
             avatarEyeMovementState, minX, maxX, minY, maxY, lookSpeed, minEyeMovementDelay, maxEyeMovementDelay, startPosition)
};

/// Turns the wheels of a wheelchair, and has a place for each foot.
class Wheelchair : public Engine::Component {
public:
    static constexpr float WALKING_WHEEL_SPIN_VELOCITY = 100, RUNNING_WHEEL_SPIN_VELOCITY = 175;
    /// Degrees a second.
    float WheelSpinSpeed = 0;
    Engine::Ref<Engine::SceneObject> rightFootObj, leftFootObj;
    void Run() { WheelSpinSpeed = RUNNING_WHEEL_SPIN_VELOCITY; }
    void RunBackwards() { WheelSpinSpeed = -RUNNING_WHEEL_SPIN_VELOCITY; }
    void Walk() { WheelSpinSpeed = WALKING_WHEEL_SPIN_VELOCITY; }
    void WalkBackwards() { WheelSpinSpeed = -WALKING_WHEEL_SPIN_VELOCITY; }
    void Stop() { WheelSpinSpeed = 0; }
    void OnFrame() override;

private:
    std::vector<Engine::Ref<Engine::SceneObject>> rearWheels, frontWheels;
    float frontWheelSpeedMultiplier = 5;
    DESCRIBE(Wheelchair, (Engine::Component), rightFootObj, leftFootObj, rearWheels, frontWheels, frontWheelSpeedMultiplier, Run, RunBackwards, Walk,
             WalkBackwards, Stop)
};

}
