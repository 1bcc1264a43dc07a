#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

/// The things for house and garden, as designers describe them: each is one entry in content/garden/Catalogue.yaml.
namespace Kelvex::Games::Garden {
using namespace Engine;

enum class Category {
    garden_toys, garden_furniture, garden_plants, garden_landscape, garden_luxury, garden_floor, house_furniture,
    house_small_stuff, house_gadgets, house_luxury, house_toys, house_floors, house_walls, house_pictures
};
DESCRIBE_ENUM(Category, garden_toys, garden_furniture, garden_plants, garden_landscape, garden_luxury, garden_floor,
              house_furniture, house_small_stuff, house_gadgets, house_luxury, house_toys, house_floors, house_walls,
              house_pictures)

/// One thing. Its name is the code that layouts and the shop know it by.
class InventoryItemAsset : public DataAsset {
public:
    Category category = Category::garden_toys;
    AssetRef<Sprite> icon;
    /// What stands in the garden.
    Ref<SceneObject> look;
    /// Others may stand on what lies flat on the ground.
    bool IsFlat() const { return category == Category::garden_floor || category == Category::house_floors; }
    DESCRIBE(InventoryItemAsset, (), category, icon, look)
};

/// The whole catalogue.
class ItemsCollection : public DataAsset {
public:
    std::vector<AssetRef<InventoryItemAsset>> items;
    /// None for an unknown code.
    AssetRef<InventoryItemAsset> GetItem(const std::string& code) const;
    DESCRIBE(ItemsCollection, (), items)
};

}
