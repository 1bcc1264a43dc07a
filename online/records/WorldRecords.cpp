/*
 * Builds and walks the tree of placed items. The walks return pointers into the tree's own
 * vectors, so adding a child may leave earlier results dangling.
 */
#include "online/records/WorldRecords.h"

namespace Kelvex::Games::Garden {

void LayoutItem::AddChild(LayoutItem child) {
    if (!children) children.emplace();
    children->push_back(std::move(child));
}

std::vector<const LayoutItem*> LayoutItem::AllChildren() const {
    std::vector<const LayoutItem*> all;
    if (!children) return all;
    for (auto& child : *children) all.push_back(&child);
    // Goes branch by branch, not level by level: with B and C on this item, D on B, E on D and F
    // on C, the order is B, C, D, E, F.
    for (auto& child : *children) {
        auto below = child.AllChildren();
        all.insert(all.end(), below.begin(), below.end());
    }
    return all;
}

std::vector<const LayoutItem*> LayoutItem::ItemWithAllChildren() const {
    auto all = AllChildren();
    all.push_back(this);
    return all;
}

REGISTER_TYPE(InventoryItemModel)
REGISTER_TYPE(Catalog)
REGISTER_TYPE(LayoutItem)
REGISTER_TYPE(ItemLayoutModel)
REGISTER_TYPE(SpaceModel)
REGISTER_TYPE(SpaceContentModel)
REGISTER_TYPE(SpaceVersionModel)
REGISTER_TYPE(BasicPurchaseData)
REGISTER_TYPE(PurchaseData)

}
