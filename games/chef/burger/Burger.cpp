/*
 * Moves the burger across the view by the share of its time that has passed, and has it judged on
 * reaching the far end. Once FadeOut has run, it rides on without being judged and its collider is
 * off.
 */
#include "games/chef/burger/Burger.h"

#include "games/chef/recipes/RecipeManager.h"

namespace Kelvex::Games::Chef {

REGISTER_TYPE(Burger)

void Burger::OnFrame() {
    // True only in the frame that crosses the end: from 0.999 a step of 0.002 gives 1.001. It is
    // worked out before Ride, which moves _part past 1.
    bool arrives = !_isOver && _part < 1 && _part + Time::Step() / _duration >= 1;
    if (arrives) _recipeManager->FinishBurger();
    Ride(Time::Step());
}

void Burger::Ride(float seconds) {
    _part += seconds / _duration;
    auto place = Object().Position();
    auto seen = _mainCamera->WorldToView(place);
    float left = _mainCamera->ViewToWorld({0, seen.y, seen.z}).x, right = _mainCamera->ViewToWorld({1, seen.y, seen.z}).x;
    // Stops half the collider's width short of the right edge.
    float length = right - left - _collider->Size().x / 2 * Object().WorldScale().x;
    Object().SetPosition({left + length * _part, place.y, place.z});
}

void Burger::OnPointerDown(PointerEvent& event) {
    if (event.CanPress() && MayPlay()) _recipeManager->RemoveTopIngredient();
}

void Burger::FailBurger() {
    _crossAnimator->Object().SetActive(true);
    _crossAnimator->SetTrigger(_crossTrigger);
}

void Burger::FadeOut() {
    _isOver = true;
    _collider->SetOn(false);
    // The cross is left out, so that it stays visible on a failed burger while the rest fades.
    for (auto& animator : Object().FindAllBelow<Animator>())
        if (animator != _crossAnimator) animator->SetTrigger(_disappearTrigger);
}

}
