#pragma once
#include "engine/events/Event.h"
#include "engine/input/Input.h"

namespace Kelvex::GamesFramework::Manager {
using namespace Engine;

/// Something that its owner asks once a frame, until it takes its leave.
class UpdateableInput {
public:
    virtual ~UpdateableInput() = default;
    virtual void Update() = 0;
    void Destroy() { Unregister(*this); }
    Event<UpdateableInput&> Unregister;
};

/// Tells when a mouse button goes down.
class MouseInput : public UpdateableInput {
public:
    static constexpr int LEFT_CLICK = 0, RIGHT_CLICK = 1, MIDDLE_CLICK = 2;
    explicit MouseInput(int mouseButton) : _mouseButton(mouseButton) {}
    void Update() override {
        if (Input::ButtonWentDown(_mouseButton)) Click();
    }
    Event<> Click;

private:
    int _mouseButton;
};

}
