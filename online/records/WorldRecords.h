#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/describe/OrderedMap.h"
#include "engine/describe/Type.h"

/// The learner's house and garden: items, shops and layouts.
namespace Kelvex::Games::Garden {

struct InventoryItemModel {
    int id = 0, owned = 0, pending_gifts = 0, placed = 0, sellable = 0;
    std::string category, code, item_group_code;
    bool item_group_default = false;
    int price = 0;
    std::string placementType;
    bool house_placement = false, garden_placement = false, floor_placement = false, wall_placement = false;
    bool stackable_item = false, stackable_surface = false, infinite_placement = false;
    DESCRIBE(InventoryItemModel, (), id, owned, pending_gifts, placed, sellable, category, code, item_group_code,
             item_group_default, price, placementType, house_placement, garden_placement, floor_placement,
             wall_placement, stackable_item, stackable_surface, infinite_placement)
};

/// A shop: from category to its items.
struct Catalog {
    Engine::OrderedMap<std::string, std::vector<InventoryItemModel>> items;
    DESCRIBE(Catalog, (), items)
};

/// One placed item: position and angles in the world, and what stands on it.
struct LayoutItem {
    std::string code;
    std::vector<float> pos;
    /// None for a thing on which nothing stands.
    std::optional<std::vector<LayoutItem>> children;

    void AddChild(LayoutItem child);
    /// All that stands on it, also on one another: first its own children, then theirs.
    std::vector<const LayoutItem*> AllChildren() const;
    /// The same with itself at the end.
    std::vector<const LayoutItem*> ItemWithAllChildren() const;
    DESCRIBE(LayoutItem, (), code, pos, children)
};

struct ItemLayoutModel {
    int format_version = 1;
    std::vector<LayoutItem> items;
    DESCRIBE(ItemLayoutModel, (), format_version, items)
};

struct SpaceModel {
    int id = 0;
    std::string space_type;
    DESCRIBE(SpaceModel, (), id, space_type)
};

struct SpaceContentModel {
    ItemLayoutModel item_layout;
    std::vector<std::string> wall_texture_layout;
    int version = 0;
    DESCRIBE(SpaceContentModel, (), item_layout, wall_texture_layout, version)
};

struct SpaceVersionModel {
    int version = 0;
    DESCRIBE(SpaceVersionModel, (), version)
};

/// The answer of the avatar shop.
struct BasicPurchaseData {
    int coin_balance = 0;
    DESCRIBE(BasicPurchaseData, (), coin_balance)
};

/// The answer of the house and garden shop.
struct PurchaseData {
    int coin_balance = 0, owned = 0, sellable = 0, pending_gifts = 0;
    DESCRIBE(PurchaseData, (), coin_balance, owned, sellable, pending_gifts)
};

/// The house or garden that is open; its scene has one.
class IOpenSpace {
public:
    virtual ~IOpenSpace() = default;
    virtual int LoadedSpaceId() const = 0;
    /// "garden" or "house"
    virtual std::string LoadedSpaceType() const = 0;
    virtual void GetInventoryThenGetSpaceData() = 0;
};

}
