#pragma once
#include "core/ui/PointerComponents.h"
#include "engine/drawing/Renderer.h"
#include "engine/ui/Slider.h"
#include "games/minigolf/view/MiniGolfCameraController.h"

namespace Kelvex::Games::MiniGolf {

/// Brings the view closer, and remembers how close each learner likes it.
class MiniGolfZoomControls : public Component {
public:
    static constexpr const char* MINIGOLF_ZOOM_PREF_KEY = "MiniGolfZoomAmount";

    void OnStarted() override;
    void OnZoomAmountChanged(float value);
    void DeleteUserPrefsKey();

private:
    void SetStartingValue();

    /// From 0, the farthest, to 1.
    Ref<Slider> scrollbar;
    float defaultStartingValue = 0.25f;
    Ref<MiniGolfCameraController> _cameraController;
    Animation _saving;
    bool _isInitialChange = true;
    DESCRIBE(MiniGolfZoomControls, (Component), scrollbar, defaultStartingValue, DeleteUserPrefsKey)
};

/// Turns the view with two buttons or the arrow keys; a third one looks along the way again.
class MiniGolfRotationControls : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;

private:
    void OnCenterButtonPressed();

    Ref<::Common::Components::GenericFloatPointerButton> turnLeftButton, turnRightButton;
    Ref<Button> centerButton;
    Ref<MiniGolfCameraController> cameraController;
    DESCRIBE(MiniGolfRotationControls, (Component), turnLeftButton, turnRightButton, centerButton, cameraController)
};

/// Cuts a round hole into whatever hides the ball.
class MiniGolfCutoutController : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;
    void OnLateFrame() override;
    bool IsViewObstructed();

private:
    Ref<SceneObject> ballTransform, stencilMaskObject;
    /// What can hide it.
    LayerMask obstructionMask;
    float cutoutRadius = 1.5f, scaleSpeed = 5;
    /// What was cut, until the view is clear again.
    std::vector<Ref<Renderer>> _cut;
    DESCRIBE(MiniGolfCutoutController, (Component), ballTransform, stencilMaskObject, obstructionMask, cutoutRadius, scaleSpeed)
};

}
