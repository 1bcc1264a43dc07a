#pragma once
#include "framework/kit/input/FirstPersonControls.h"
#include "games/shadowmaze/walking/FirstPersonAvatar.h"

namespace Games::ShadowMaze::Controllers {

/// Walks and looks about by keys, by buttons on the screen, and by dragging the view. With tank controls one turns with
/// left and right instead, and two thumbs or four keys are enough.
class FirstPersonInputX : public Component {
public:
    void Enable();
    /// What is held down is let go.
    void Disable();
    /// To the north, and level.
    void ResetFacing();

    void OnCreated() override;
    void OnFrame() override;

private:
    /// -1 to 1, forward and to the right.
    int Ahead() const;
    int Aside() const;
    void WalkStep();
    void TankStep();
    void LookStep();
    // Where the pointer is that turns the view. They also find out whether there is one.
    Vec2 MouseInput();
    Vec2 TouchInput();
    void StartRotating(int id, Vec2 position);
    void StopRotating() { _wasRotating = _rotating = false; }

    Ref<FirstPersonAvatar> _avatar;
    /// Degrees for each unit of a drag; with tank controls, degrees a second.
    float _lookSpeed = .2f;
    Ref<FirstPersonControlsBase> _onScreenInput;
    /// In degrees.
    float _pitchMinimum = -40, _pitchMaximum = 40;
    /// Buttons on the screen where there are keys too; for those who develop the app.
    bool _forceTouchControls = false;
    bool _tankControls = false;

    float _yaw = 0, _pitch = 0;
    bool _useTouchControls = false, _wasRotating = false, _rotating = false;
    /// The mouse button or the finger.
    int _rotatingInputId = 0;
    Vec2 _previousRotatingCursorPosition{0};
    DESCRIBE(FirstPersonInputX, (Component), _avatar, _lookSpeed, _onScreenInput, _pitchMinimum, _pitchMaximum, _forceTouchControls,
             _tankControls)
};

}
