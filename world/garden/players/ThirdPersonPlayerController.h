#pragma once
#include "avatars/look/AvatarVisualiser.h"
#include "core/messaging/MessageBroker.h"
#include "engine/animation/Animate.h"
#include "engine/physics/Walker.h"
#include "world/garden/players/GardenCamera.h"

namespace Kelvex::Games::Garden {

/// Where avatar, camera and lever stand; they differ for who sits in a wheelchair.
struct GardenThirdPersonConfig {
    Vec3 avatarLocalPos{0}, followTargetLocalPos{0}, lookLeverLocalPos{0};
    DESCRIBE(GardenThirdPersonConfig, (), avatarLocalPos, followTargetLocalPos, lookLeverLocalPos)
};

/// The learner's avatar as it walks about, seen from behind. It carries the camera's target, and a lever by which one looks
/// up and down.
class ThirdPersonPlayerController : public Component, public Core::Messaging::ISubscriber {
public:
    static constexpr float MOVE_SPEED = 1.4f, HEIGHT_ABOVE_GROUND = 0.01f, ROTATION_SPEED = 60000;
    static constexpr const char *XDirection = "X", *ZDirection = "Z", *CurrentlyMoving = "CurrentlyMoving";

    /// Makes and dresses the avatar, and calls when it is ready.
    void Initialise(const SceneObject& avatarTemplate, const Avatar3D::AvatarModel& model, Ref<LookJoystick> joystick,
                    const AssetRef<StateMachine>& animatorController, const Walker& referenceController,
                    SceneObject& virtualCamera, Callback<> onInitialised);
    /// The learner sees the avatar from now on, or looks through its eyes again.
    void ToggleOn(SceneObject& virtualCamera, SceneObject& firstPersonPlayer);
    void ToggleOff(SceneObject& virtualCamera, SceneObject& firstPersonPlayer);
    void SetUpLookLever();
    void OnSetToOriginalPosition() { SetUpLookLever(); }

    bool IsMoving = false;
    const Ref<SceneObject>& LookAtLever() const { return lookLever; }
    Ref<SceneObject> AvatarTf() const { return _visualiser ? Ref(_visualiser->Object()) : nullptr; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void Receive(const Core::Messaging::Message& message) override;

private:
    const GardenThirdPersonConfig& Config() const { return _hasWheelchair ? wheelchairConfig : noWheelchairConfig; }
    void Turn(float pitch, float yaw);
    void UpdateFacing(Vec2 input);
    void Move(Vec2 input);
    void TurnWheels();

    Ref<Walker> characterController;
    Ref<CapsuleCollider> capsuleCollider;
    Ref<SceneObject> followTarget, lookTarget, lookLever;
    /// In degrees for a whole screen of pulling.
    float dragLookSpeed = 100;
    GardenThirdPersonConfig noWheelchairConfig, wheelchairConfig;
    /// How much taller than a metre the avatar is.
    float avatarScale = 1.2f;

    Ref<LookJoystick> _rightJoystick;
    Ref<SceneObject> _avatarObj;
    Ref<Animator> _animator;
    Ref<Avatar3D::AvatarVisualiser> _visualiser;
    bool _hasWheelchair = false;
    /// Sideways and forwards, in this frame.
    Vec2 _input{0};
    /// Which way the avatar was turned last; none makes it turn afresh.
    std::optional<float> _previousDirToFace;
    float _currentDirToFace = 0;
    Animation _changeFacingDirTween;
    DESCRIBE(ThirdPersonPlayerController, (Component), characterController, capsuleCollider, followTarget, lookTarget,
             lookLever, dragLookSpeed, noWheelchairConfig, wheelchairConfig, avatarScale)
};

}
