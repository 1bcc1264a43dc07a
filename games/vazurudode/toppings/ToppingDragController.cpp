/*
 * Carries one topping at a time from the menu to the cake. CreateTopping puts a copy in the hand
 * and shuts the menu, and OnFrame then drags it for as long as its pointer is held. On release,
 * LetGo sends it either to the spot it aimed at, where Land decides whether it may stay, or off to
 * the side. A topping that isn't accepted ends in DestroyThis, which opens the menu again.
 */
#include "games/vazurudode/toppings/ToppingDragController.h"

#include "games/vazurudode/CakeBakersGame.h"
#include "games/vazurudode/cake/CakeController.h"
#include "games/vazurudode/toppings/MousePositionInWorld.h"
#include "games/vazurudode/toppings/ToppingController.h"

namespace Kelvex::Games::VazuRudode {

REGISTER_TYPE(ToppingDragController)

void ToppingDragController::ShowHow() {
    auto wanted = _cake->Missing();
    auto button = wanted ? Object().Below(wanted->Name() + " button") : nullptr;
    if (_hint && button) _hint->SetParent(&*button, Keep::LocalPose);
}

bool ToppingDragController::CanTake() const { return _toppingController->IsOpen() && !_selectedTopping && MayPlay(); }

void ToppingDragController::CreateTopping(const AssetRef<ToppingData>& toppingData, Vec3 position, int pointer) {
    auto model = _cakeShopGame->GameConfiguration().GetToppingModel(toppingData->Name());
    _selectedTopping = Copy(*toppingData->BaseTemplate(), position, {1, 0, 0, 0});
    _topping = _selectedTopping->Find<Topping>();
    _topping->InitializeTopping(toppingData, model);
    _topping->IsSelected = true;
    _pointer = pointer;
    if (_hint) _hint->SetActive(false);
    _toppingController->DisableToppingCanvas();
}

void ToppingDragController::OnFrame() {
    if (!_selectedTopping || !_topping->IsSelected) return;
    if (!MayPlay()) DestroyThis();
    else if (MousePositionInWorld::IsHeld(_pointer)) Drag();
    else LetGo();
}

Vec3 ToppingDragController::GetWorldPositionWithinRange(Vec3 point) const {
    return {std::clamp(point.x, _horizontalLimit.x, _horizontalLimit.y), _verticalHeight, _zAxisCenter};
}

void ToppingDragController::Drag() {
    _worldPosition = MousePositionInWorld::GetWorldPosition(_pointer);
    Vec3 at = _selectedTopping->Position();
    // Each frame covers a share of the way that is left: at speed 4 a step of 0.02 s covers 8
    // percent. The clamp stops a long step of 0.5 s, which would give 2, from overshooting.
    _selectedTopping->SetPosition(glm::mix(at, GetWorldPositionWithinRange(_worldPosition), std::clamp(_interpolateSpeed * Time::Step(), 0.0f, 1.0f)));
}

void ToppingDragController::LetGo() {
    constexpr float glides = 0.35f, slides = 1, aside = -10;
    // The table has turned, and the cake may be another one.
    _topping->Aim();
    _topping->TurnOffCanvas();
    // OnFrame now leaves the topping to the animation, while _selectedTopping stays set so that
    // CanTake refuses a second one.
    _topping->IsSelected = false;
    if (_topping->IsReadyToSpawn) {
        Animate::Position(*_selectedTopping, _topping->SpawnPosition, glides, {.onComplete = {this, &ToppingDragController::Land}});
    } else {
        Vec3 at = _selectedTopping->Position();
        Animate::Position(*_selectedTopping, {aside, at.y, at.z}, slides, {.onComplete = {this, &ToppingDragController::DestroyThis}});
    }
}

void ToppingDragController::Land() {
    // Finish may have destroyed the topping while it was still gliding.
    if (_selectedTopping && !_topping->HandleToppingCollisionLogic()) DestroyThis();
}

void ToppingDragController::DestroyThis() {
    if (!_selectedTopping) return;
    Destroy(std::exchange(_selectedTopping, nullptr));
    _toppingController->EnableToppingCanvas();
}

void ToppingDragController::Finish() {
    DestroyThis();
    // This must come last, since DestroyThis opens the menu if something was in the hand.
    _toppingController->DisableToppingCanvas();
}

}
