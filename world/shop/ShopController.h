#pragma once
#include "avatars/gifts/GiftingManager.h"
#include "avatars/portraits/WorldAvatarThumbnailController.h"
#include "world/shop/ShopTab.h"

namespace Kelvex::Games::Shop {

class ShopPreview;

/// Says whose shop it is.
class WorldShopHeader : public Component {
public:
    /// The location is "house" or "garden"; without a friend it is the learner's own shop.
    void DisplayHeaderText(const std::string& location, const std::string& friendsName);

private:
    Ref<Text> headerText;
    DESCRIBE(WorldShopHeader, (Component), headerText)
};

/// The shop for house and garden: categories at the left, their things beside them, the chosen one at the right. While a
/// present is chosen, it is the friend's shop. The learning server counts the coins.
class ShopController : public Component {
public:
    void OpenShop() { Open(std::nullopt); }
    /// For the friend who is to get something.
    void OpenGiftShop() { Open(Gifting::GiftingManager::Context()); }
    void OnCloseShopButtonPressed();
    bool IsOpen() const { return _content->IsActive(); }

    void LoadItemsAndCoins(std::optional<int> friendId = {});
    /// The same person's list once more, and the coins.
    void LoadAnew() { LoadItemsAndCoins(_friendId); }
    /// How many of it there are now, as the learning server says; none when it doesn't.
    void AskFor(const Garden::InventoryItemModel& item, Callback<const Garden::InventoryItemModel*> then) const;
    void RefreshCoins();
    void SetCoins(int coins);
    /// None before they are known.
    std::optional<int> Coins() const { return _coins; }
    void SelectTab(ShopTab& tab);
    /// As received last; empty before.
    const Garden::Catalog& Catalog() const { return _catalog; }

    void OnStarted() override;

private:
    void Open(const std::optional<Gifting::GiftingContext>& gift);
    void OnCatalogReceived(const Garden::Catalog& catalog);
    void CreateCategory(const std::string& name, const std::vector<Garden::InventoryItemModel>& models);

    Ref<SceneObject> _content, _buildModeUIObj, _shopTabParent;
    Ref<ShopItemController> _itemController;
    Ref<ShopPreview> _shopPreview;
    Ref<ShopTab> _shopTabTemplate;
    Ref<Text> _coinsText;
    Ref<WorldShopHeader> _shopHeader;
    Ref<Avatar3D::WorldAvatarThumbnailController> _avatarThumbnailController;
    Ref<Text> _purchaseConfirmationText;

    Garden::Catalog _catalog;
    std::optional<int> _coins;
    /// Whose shop it is; none for the learner's own.
    std::optional<int> _friendId;
    std::vector<Ref<ShopTab>> _shopTabs;
    std::string selectedTabName;
    /// The latest request: answers to earlier ones may be another person's list.
    int _request = 0;
    DESCRIBE(ShopController, (Component), _content, _buildModeUIObj, _shopTabParent, _itemController, _shopPreview,
             _shopTabTemplate, _coinsText, _shopHeader, _avatarThumbnailController, _purchaseConfirmationText, OpenShop,
             OpenGiftShop, OnCloseShopButtonPressed, RefreshCoins)
};

}
