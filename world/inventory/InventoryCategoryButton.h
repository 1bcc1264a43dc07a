#pragma once
#include "engine/ui/Image.h"
#include "world/items/ItemsCollection.h"

namespace Kelvex::Games::Garden {

class InventoryManager;

/// Opens one category of the inventory.
class InventoryCategoryButton : public Component {
public:
    Category category = Category::garden_toys;
    /// Shown behind the category that is open.
    Ref<Graphic> background;

    void ButtonHandler();
    void SetHighlighted(bool highlighted);
    DESCRIBE(InventoryCategoryButton, (Component), category, background, ButtonHandler)
};

}
