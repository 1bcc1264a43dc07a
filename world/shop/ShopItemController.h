#pragma once
#include "world/shop/ShopItem.h"

namespace Kelvex::Games::Shop {

class ShopController;
class ShopPreview;

/// The things of the open category. Its tiles are used again and again.
class ShopItemController : public Component {
public:
    /// Fills the pool of tiles.
    void GenerateShopItems();
    void Populate(const std::vector<Ware>& items);
    void OnItemClicked(const Ware& item);
    void ScrollToTop();
    /// The highlighted tile, or none.
    const Ref<ShopItem>& CurrentShopItem() const { return currentShopItem; }
    const Ref<Shop::ShopController>& ShopController() const { return _shopController; }

private:
    ShopItem& CreateNewShopItem();
    ShopItem& RequestShopItem();
    void HideShopItems();

    Ref<SceneObject> _itemParent;
    Ref<ShopItem> _shopItemTemplate;
    Ref<ShopPreview> _shopPreview;
    Ref<Shop::ShopController> _shopController;
    int _defaultNumOfItems = 100;
    std::vector<Ref<ShopItem>> _shopItems;
    Ref<ShopItem> currentShopItem;
    DESCRIBE(ShopItemController, (Component), _itemParent, _shopItemTemplate, _shopPreview, _shopController, _defaultNumOfItems)
};

}
