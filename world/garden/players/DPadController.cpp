#include "world/garden/players/DPadController.h"

#include "engine/input/Input.h"

namespace Kelvex::Games::Garden {

using namespace Core::Messaging;

void MyButton::SetTrigger(int hash) {
    if (auto animator = Object().Find<Animator>()) animator->SetTrigger(hash);
}

void MyButton::OnPointerEnter(PointerEvent& event) {
    // A mouse that only passes over it presses nothing; the pad goes by what is held.
    if (!event.CanPress() || _pointers++) return;
    TriggerPressAnimation();
    PointerDown();
}

void MyButton::OnPointerExit(PointerEvent& event) {
    if (!event.CanPress() || !_pointers || --_pointers) return;
    TriggerReleaseAnimation();
    PointerUp();
}

/// What is hidden under a finger never hears that the finger has gone.
void MyButton::OnDisabled() {
    if (std::exchange(_pointers, 0)) PointerUp();
}

void DirectionalAxis::OnStarted() {
    _high->PointerDown.Add({this, &DirectionalAxis::SetAxisPositive});
    _high->PointerUp.Add({this, &DirectionalAxis::SetAxisNegative});
    _low->PointerDown.Add({this, &DirectionalAxis::SetAxisNegative});
    _low->PointerUp.Add({this, &DirectionalAxis::SetAxisPositive});
}

void DirectionalAxis::OnFrame() {
    // A trace of the way before would still turn the avatar.
    if (std::abs(_goal - AxisValue) <= GOAL_TOLERANCE) return void(AxisValue = _goal);
    float part = std::abs(_goal) > GOAL_TOLERANCE ? _sensitivity : _gravity;
    AxisValue += (_goal - AxisValue) * glm::clamp(part, 0.0f, 1.0f);
}

void DPadController::OnEnabled() { MessageBroker::Instance().SubscribeForMessage("Primary Input", *this); }
void DPadController::OnDisabled() {
    MessageBroker::Instance().UnsubscribeForMessage("Primary Input", *this);
    _mouseHeld = false;
}

void DPadController::Receive(const Message& message) {
    auto* input = dynamic_cast<const PrimaryInputMessage*>(&message);
    if (!input) return;
    if (input->KeyState == Core::Input::KeyState::Down) _mouseHeld = true;
    if (input->KeyState == Core::Input::KeyState::Up) _mouseHeld = false;
}

void DPadController::OnFrame() {
    Vec2 direction(_horizontalAxis->AxisValue, _verticalAxis->AxisValue);
    // Of several fingers only the first one is told about, but none is there without touching.
    bool isHeld = _mouseHeld || !Input::Touches().empty();
    if (isHeld && glm::length(direction) >= std::numeric_limits<float>::denorm_min())
        MessageBroker::Instance().PublishMessage(DPadInputMessage(direction));
}

REGISTER_TYPE(MyButton)
REGISTER_TYPE(DirectionalAxis)
REGISTER_TYPE(DPadController)

}
