#pragma once
#include "engine/describe/Type.h"
#include "engine/events/Event.h"
#include "engine/input/PointerHooks.h"

/// The buttons on the screen with which one walks in the first person.
namespace Games::ShadowMaze::Controllers {
using namespace Engine;

/// Counts the buttons of each direction that a finger is on.
class FirstPersonControlsBase : public Component {
public:
    virtual bool Up() const { return up > 0; }
    virtual bool Down() const { return down > 0; }
    virtual bool Left() const { return left > 0; }
    virtual bool Right() const { return right > 0; }
    virtual void ClearInput() { up = down = left = right = 0; }

    /// Above 0 is right, and up.
    void ButtonEntered(int horizontal, int vertical) { Count(horizontal, vertical, 1); }
    void ButtonExited(int horizontal, int vertical) { Count(horizontal, vertical, -1); }

protected:
    int up = 0, down = 0, left = 0, right = 0;
    DESCRIBE(FirstPersonControlsBase, (Component), ClearInput)

private:
    void Count(int horizontal, int vertical, int by);
};

/// Buttons to turn and to move, each of which counts only while it is held.
class FirstPersonTankInput : public FirstPersonControlsBase {
public:
    bool Up() const override { return up > 0 && _movementInputDown; }
    bool Down() const override { return down > 0 && _movementInputDown; }
    bool Left() const override { return left > 0 && _turnInputDown; }
    bool Right() const override { return right > 0 && _turnInputDown; }
    void ClearInput() override;
    void OnMoveInputDown() { _movementInputDown = true; }
    void OnMoveInputUp() { _movementInputDown = false; }
    void OnTurnInputDown() { _turnInputDown = true; }
    void OnTurnInputUp() { _turnInputDown = false; }

private:
    bool _movementInputDown = false, _turnInputDown = false;
    DESCRIBE(FirstPersonTankInput, (FirstPersonControlsBase), OnMoveInputDown, OnMoveInputUp, OnTurnInputDown, OnTurnInputUp)
};

/// A button of such a pad; by itself it only tells.
class FirstPersonInputButton : public Component, public IPointerEnter, public IPointerExit, public IPointerDown, public IPointerUp {
public:
    Event<> onPointerEnter, onPointerExit, onButtonDisabled, onButtonEnabled;

    void OnPointerEnter(PointerEvent&) override { onPointerEnter(); }
    void OnPointerExit(PointerEvent&) override { onPointerExit(); }
    void OnPointerDown(PointerEvent&) override {}
    void OnPointerUp(PointerEvent&) override {}
    void OnEnabled() override { onButtonEnabled(); }
    void OnDisabled() override { onButtonDisabled(); }

protected:
    /// -1, 0 or 1.
    int _verticalInput = 0, _horizontalInput = 0;
    DESCRIBE(FirstPersonInputButton, (Component), _verticalInput, _horizontalInput, onPointerEnter, onPointerExit,
             onButtonDisabled, onButtonEnabled)
};

/// One that counts on the pad it belongs to, as long as a finger is on it.
class FirstPersonPadButton : public FirstPersonInputButton {
public:
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnPointerDown(PointerEvent&) override { Hold(true); }
    void OnPointerUp(PointerEvent&) override { Hold(false); }
    void OnDisabled() override;

protected:
    virtual FirstPersonControlsBase* Pad() const = 0;
    virtual void Hold(bool isDown) = 0;

private:
    bool _entered = false;
    DESCRIBE(FirstPersonPadButton, (FirstPersonInputButton))
};

class FirstPersonTankButton : public FirstPersonPadButton {
    FirstPersonControlsBase* Pad() const override { return _parentInput.Get(); }
    void Hold(bool isDown) override;

    Ref<FirstPersonTankInput> _parentInput;
    bool isTurnInput = false;
    DESCRIBE(FirstPersonTankButton, (FirstPersonPadButton), _parentInput, isTurnInput)
};

}
