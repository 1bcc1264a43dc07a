/*
 * Gives the worms an open tray's place for one burger, and fails that burger when they are tapped.
 * TakePlaces makes the swap, and OnFrame repeats it when the layout has moved the tray. Reset must
 * run before the next ReplaceIngredient, or the trays moved and hidden so far are forgotten.
 */
#include "games/chef/trays/WormController.h"

#include "games/chef/recipes/IngredientProgression.h"
#include "games/chef/recipes/RecipeManager.h"

namespace Kelvex::Games::Chef {

REGISTER_TYPE(WormController)
REGISTER_TYPE(WormController::Ingredient)

bool WormController::IsNeeded(const Ingredient& ingredient) const {
    auto& recipe = _recipeManager->CurrentRecipe();
    return std::find(recipe.begin(), recipe.end(), ingredient._drop) != recipe.end();
}

void WormController::ReplaceIngredient() {
    if (Random::Float() >= _wormChance) return;
    // With 8 available, the first 7 entries can be chosen.
    std::vector<Ingredient> open(_replacableIngredients.begin(), _replacableIngredients.begin() + (_ingredientProgression->AvailableIngredients() - 1));
    auto chosen = RandomItem(open);
    Ref<SceneObject> spare;
    if (IsNeeded(chosen)) {
        // A needed tray can only move to the place of one that is not needed; without such a tray
        // no worms come.
        std::erase_if(open, [this](auto& ingredient) { return IsNeeded(ingredient); });
        if (open.empty()) return;
        spare = RandomItem(open)._button;
    }
    _replaced = chosen._button;
    _unused = spare;
    TakePlaces();
    // Without a spare the replaced tray is not needed, and is hidden.
    _replaced->SetActive(bool(_unused));
    if (_unused) _unused->SetActive(false);
    Object().SetActive(true);
    _collider->SetOn(true);
}

void WormController::TakePlaces() {
    _replacedOriginalPlace.Take(*_replaced);
    _replacedOriginalPlace.Give(Object());
    if (_unused) {
        Place spare;
        spare.Take(*_unused);
        spare.Give(*_replaced);
    }
    // Noted after the swap, so that only a move from elsewhere makes OnFrame repeat it.
    _replacedLeftAt = _replaced->LocalPosition();
}

void WormController::OnFrame() {
    if (_replaced && _replaced->LocalPosition() != _replacedLeftAt) TakePlaces();
}

void WormController::OnPointerDown(PointerEvent& event) {
    if (!event.CanPress() || !MayPlay()) return;
    _recipeManager->AddIngredientToCurrentBurger(_wormPiece);
    _recipeManager->FailBurger();
    _soundEmitter->Play();
}

void WormController::Reset() {
    _collider->SetOn(false);
    Object().SetActive(false);
    if (_replaced) {
        _replacedOriginalPlace.Give(*_replaced);
        _replaced->SetActive(true);
    }
    if (_unused) _unused->SetActive(true);
    _replaced = _unused = nullptr;
}

}
