/*
 * Shows a list of things with a pool of tiles that grows when it runs short. Populate hides them
 * all, wakes one for each thing and then acts as if the first had been clicked; a real click takes
 * the same way through the preview and the highlight.
 */
#include "world/shop/ShopItemController.h"

#include "world/shop/ShopController.h"
#include "world/shop/ShopPreview.h"

namespace Kelvex::Games::Shop {

void ShopItemController::GenerateShopItems() {
    for (int i = 0; i < _defaultNumOfItems; ++i) CreateNewShopItem();
}

ShopItem& ShopItemController::CreateNewShopItem() {
    auto& tile = Copy(_shopItemTemplate, _itemParent.Get());
    tile.ItemClicked.Add({this, &ShopItemController::OnItemClicked});
    // Hidden means free: RequestShopItem looks for just that.
    tile.Object().SetActive(false);
    _shopItems.push_back(tile);
    return tile;
}

ShopItem& ShopItemController::RequestShopItem() {
    auto hidden = std::ranges::find_if(_shopItems, [](auto& tile) { return !tile->Object().IsActive(); });
    auto& tile = hidden == _shopItems.end() ? CreateNewShopItem() : **hidden;
    tile.Object().SetActive(true);
    return tile;
}

void ShopItemController::HideShopItems() {
    for (auto& tile : _shopItems) tile->Object().SetActive(false);
}

void ShopItemController::Populate(const std::vector<Ware>& items) {
    HideShopItems();
    for (auto& item : items) RequestShopItem().LoadItem(item);
    // An empty list leaves the preview and the current tile as they were.
    if (!items.empty()) OnItemClicked(items.front());
    ScrollToTop();
}

void ShopItemController::OnItemClicked(const Ware& item) {
    _shopPreview->UpdatePreview(item);
    if (currentShopItem) currentShopItem->ItemDeselected();
    // Tiles are matched by the record's pointer, so an equal copy of it would light none.
    currentShopItem = nullptr;
    for (auto& tile : _shopItems)
        if (!currentShopItem && tile->Item() == item) currentShopItem = tile;
    if (currentShopItem) currentShopItem->ItemSelected();
}

void ShopItemController::ScrollToTop() {
    if (auto* list = Rectangle::Of(*_itemParent)) list->SetAnchoredPosition({0, 0});
}

REGISTER_TYPE(ShopItemController)

}
