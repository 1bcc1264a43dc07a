/*
 * Passes a press on to the scene's inventory manager, if there is one, and marks a highlighted
 * button by its size and background.
 */
#include "world/inventory/InventoryCategoryButton.h"

#include "world/inventory/InventoryManager.h"

namespace Kelvex::Games::Garden {

void InventoryCategoryButton::ButtonHandler() {
    if (auto manager = InventoryManager::OfScene()) manager->CategoryButtonHandler(*this);
}

void InventoryCategoryButton::SetHighlighted(bool highlighted) {
    Object().SetLocalScale(highlighted ? 1.3f : 1);
    if (background) background->Object().SetActive(highlighted);
}

REGISTER_TYPE(InventoryCategoryButton)

}
