#pragma once
#include "core/ui/PointerComponents.h"
#include "engine/animation/Animate.h"
#include "engine/camera/OrbitCamera.h"
#include "engine/ui/Slider.h"

namespace Kelvex::Games::MiniGolf {
using namespace Engine;

/// Stays with the ball and turns towards where it should go next. Round a ball that went in it circles slowly.
class MiniGolfCameraController : public OrbitCamera {
public:
    void LookAtNextWaypoint();
    void SetRotationX(float degrees) { yaw += degrees; }
    /// From 0, far away, to 1.
    void ChangeZoomAmount(float amount) { distance = glm::mix(distances.y, distances.x, std::clamp(amount, 0.0f, 1.0f)); }
    void OnStarted() override;
    void OnFixedStep() override;

protected:
    void TurnStep() override {}
    void ZoomStep() override {}

private:
    float Yaw() const { return yaw; }
    void SetYaw(float value) { yaw = value; }
    /// Degrees a second.
    float faceTargetSpeed = 75;
    /// How far it looks down.
    float viewPitch = 27;
    bool _circles = false;
    Animation _turn;
    DESCRIBE(MiniGolfCameraController, (OrbitCamera), faceTargetSpeed, viewPitch)
};

/// The shorter way from one angle to another; half a turn goes clockwise.
float ShortestTurn(float from, float to);

/// Brings the view closer. Each child finds it as it was.
class MiniGolfZoomControls : public Component {
public:
    static constexpr const char* MINIGOLF_ZOOM_PREF_KEY = "MiniGolfZoomAmount";
    void OnStarted() override;

private:
    void OnZoomAmountChanged(float amount);
    Ref<Slider> slider;
    float defaultStartingValue = 0.25f;
    Ref<MiniGolfCameraController> camera;
    Animation _save;
    DESCRIBE(MiniGolfZoomControls, (Component), slider, defaultStartingValue, camera)
};

/// Turns the view while its buttons are held, also with the arrow keys.
class MiniGolfRotationControls : public Component {
public:
    void OnCenterButtonPressed() { cameraController->LookAtNextWaypoint(); }
    void OnFixedStep() override;

private:
    Ref<::Common::Components::GenericFloatPointerButton> turnLeftButton, turnRightButton;
    Ref<MiniGolfCameraController> cameraController;
    DESCRIBE(MiniGolfRotationControls, (Component), turnLeftButton, turnRightButton, cameraController, OnCenterButtonPressed)
};

}
