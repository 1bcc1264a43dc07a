#include "world/items/ItemsCollection.h"

namespace Kelvex::Games::Garden {

AssetRef<InventoryItemAsset> ItemsCollection::GetItem(const std::string& code) const {
    for (auto& item : items)
        if (item && item->name == code) return item;
    return nullptr;
}

REGISTER_TYPE(InventoryItemAsset)
REGISTER_TYPE(ItemsCollection)

}
