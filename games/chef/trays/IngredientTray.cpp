/*
 * Takes a tray's lid off once, and hands a tap on to the kitchen as something to add or as the
 * bell.
 */
#include "games/chef/trays/IngredientTray.h"

#include "games/chef/recipes/RecipeManager.h"

namespace Kelvex::Games::Chef {

REGISTER_TYPE(IngredientTray)

void IngredientTray::Reveal() {
    Object().SetActive(true);
    // Marked as open even if there is no lid to lift. Taps count while the lid still shrinks, and
    // a second call starts nothing.
    if (std::exchange(_revealed, true) || !_lid->IsActive()) return;
    Animate::Scale(*_lid, Vec3(0), 0.5f, {.easing = Easing::InBack, .onComplete = {this, &IngredientTray::HideLid}});
}

void IngredientTray::OnPointerDown(PointerEvent& event) {
    if (!event.CanPress() || !MayPlay() || !_revealed || !_recipeManager->BurgerIsInProgress()) return;
    _dropSound->PlayOneShot(_dropSound->clip);
    if (!_dip.IsActive()) _dip = Animate::Punch(*_food, Animate::Of::Scale, _food->LocalScale() * -0.2f, 0.2f, 5, 0);
    if (_drop) _recipeManager->AddIngredientToCurrentBurger(_drop);
    if (_finishBurger) _recipeManager->FinishBurger();
}

}
