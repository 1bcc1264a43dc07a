/*
 * Lets a direction count while a finger is down, so a mouse that passes over a button does
 * nothing. The base class answers for the directions, the pad adds the state of the finger, and
 * the buttons report to both.
 */
#pragma once
#include "framework/kit/input/FirstPersonControls.h"

namespace Games::ShadowMaze::Controllers {

/// Buttons round a middle: a finger that is down may slide from one to the next.
class FirstPersonDPad : public FirstPersonControlsBase {
public:
    bool Up() const override { return _pointerDown && FirstPersonControlsBase::Up(); }
    bool Down() const override { return _pointerDown && FirstPersonControlsBase::Down(); }
    bool Left() const override { return _pointerDown && FirstPersonControlsBase::Left(); }
    bool Right() const override { return _pointerDown && FirstPersonControlsBase::Right(); }
    void ClearInput() override;
    void SetPointerDown(bool isDown) { _pointerDown = isDown; }

private:
    // One flag for the whole pad, so it outlasts the change from one button to another.
    bool _pointerDown = false;
    DESCRIBE(FirstPersonDPad, (FirstPersonControlsBase))
};

class FirstPersonDPadButton : public FirstPersonPadButton {
    FirstPersonControlsBase* Pad() const override { return _dPad.Get(); }
    void Hold(bool isDown) override { _dPad->SetPointerDown(isDown); }

    Ref<FirstPersonDPad> _dPad;
    DESCRIBE(FirstPersonDPadButton, (FirstPersonPadButton), _dPad)
};

}
