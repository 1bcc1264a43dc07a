/*
 * Fills a ring while a button is held, and hands its topping to the drag controller when the hold
 * time is over. Letting go early, or a controller that can't take one, sets the time back to 0.
 */
#include "games/vazurudode/toppings/ToppingButton.h"

#include "engine/time/Time.h"
#include "games/vazurudode/toppings/MousePositionInWorld.h"
#include "games/vazurudode/toppings/ToppingDragController.h"

namespace Kelvex::Games::VazuRudode {

REGISTER_TYPE(ToppingButton)

void ToppingButton::Initialize(const AssetRef<ToppingData>& toppingData) {
    _toppingData = toppingData;
    _toppingImage->SetSprite(toppingData->Icon());
    Object().SetName(toppingData->Name() + " button");
}

void ToppingButton::OnStarted() {
    _toppingDragController = Object().FindInParents<ToppingDragController>();
    _toppingBackground->fillAmount = 0;
}

void ToppingButton::OnPointerDown(PointerEvent& event) {
    // A second finger can't take over a press that has begun.
    if (_isReady || !event.CanPress()) return;
    _isReady = true;
    _pointer = event.pointer;
}

void ToppingButton::OnFrame() {
    // Another finger may have taken something meanwhile.
    _isReady = _isReady && MousePositionInWorld::IsHeld(_pointer) && _toppingDragController->CanTake();
    _clickTime = _isReady ? _clickTime + Time::Step() : 0;
    if (_clickTime >= _holdTime) {
        // Cleared before the topping is made, so one press gives only one.
        _isReady = false;
        _clickTime = 0;
        _toppingDragController->CreateTopping(_toppingData, MousePositionInWorld::GetWorldPosition(_pointer), _pointer);
    }
    // Halfway through the hold time this is 0.5.
    _toppingBackground->fillAmount = _clickTime / _holdTime;
}

}
