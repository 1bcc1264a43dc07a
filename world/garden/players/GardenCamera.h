#pragma once
#include "core/messaging/MessageBroker.h"
#include "framework/kit/stage/KelvexCamera.h"
#include "world/garden/players/LookJoystick.h"

namespace Kelvex::Games::Garden {

/// The learner's own eyes: it sits where the player's head is, and turns under the finger or the look stick.
class GardenCamera : public KelvexCamera, public Core::Messaging::ISubscriber {
public:
    /// To the side of what it follows.
    float RightOffset = 0;

    void OnStarted() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisabled() override;
    std::optional<Engine::Hit> Hit() const override;
    void Receive(const Core::Messaging::Message& message) override;

private:
    void UpdateRotation(float pitchChange, float yawChange);

    Ref<LookJoystick> _rightJoystick;
    /// In degrees for a whole screen of pulling.
    float dragLookSpeed = 100;
    float joystickLookSpeed = 60000;
    Vec3 _cameraOffset{0}, _lookAtOffset{0}, _raycastOffset{0}, _cameraHeightOffset{0};
    DESCRIBE(GardenCamera, (KelvexCamera), _rightJoystick, dragLookSpeed, joystickLookSpeed, RightOffset)
};

/// How far up and down one can look: 40 degrees, from an angle between 0 and 360.
float ClampedPitch(float pitch);

}
