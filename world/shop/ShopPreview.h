#pragma once
#include <set>

#include "core/language/KelvexLocalizationHelpers.h"
#include "engine/sound/AudioSource.h"
#include "world/items/ThumbnailsRig.h"
#include "world/shop/ShopItem.h"

namespace Kelvex::Games::Shop {

class ShopItemController;

/// A button with a price on it.
class WorldTransactionButton : public Component {
public:
    void SetPrice(int price);
    void SetButtonVisuals(Colour textColour, Colour backgroundColour, bool valid);

private:
    Ref<Text> buttonText;
    LocalisedText buttonTextFormat;
    Ref<Graphic> buttonBackground, buttonGradient, fadedGreyImage;
    DESCRIBE(WorldTransactionButton, (Component), buttonText, buttonTextFormat, buttonBackground, buttonGradient, fadedGreyImage)
};

/// The chosen thing of the shop: how many there are, what it costs; buys, sells and gives it away. Coins and numbers are
/// those of the server's answers; when one gets lost, it finds out what became of the deal before it says anything.
class ShopPreview : public Component {
public:
    static constexpr Colour _normalBuyButtonColor{1, 1, 1, 1}, _normalSellButtonColor{1, 1, 1, 1},
        _unpurchasableColor{110 / 255.f, 110 / 255.f, 110 / 255.f, 1};

    void UpdatePreview(const Ware& item);
    /// The list goes to what was looked at last, if the learner has it.
    void OnClosedShop();
    std::string ReturnOwnedMessage(const Garden::InventoryItemModel& item) const;
    void SetPurchaseVisuals();
    void UpdateShopItemVisuals();
    void DisplayGiftingSuccessfulPopup(const std::string& itemName, const std::string& friendsName);

    // For the buttons of the page and of its questions
    void OnPurchaseClicked();
    void OnConfirmPurchase();
    void OnSellClicked();
    void OnConfirmSell();

    static int SalePrice(int price) { return int(float(price) * 0.8f); }
    void OnStarted() override;

private:
    void ShowOwned();
    void Begin(const Ware& item);
    void End(const Ware& item);
    void Take(const Ware& item, const Garden::PurchaseData& answer);
    void FindOut(const Ware& item, int status, Callback<> made, Callback<> notMade = {});
    void ShowDoubt();
    void Give(const Ware& item);
    void ShowGiven();
    void ShowGiftFailure(int code, const std::string& message);
    void ShowSaleFailure(const std::string& message, const std::string& body);
    std::string WhyNotToSell() const;

    Ref<ShopItemController> _shopItemController;
    Ref<Image> _previewImage;
    Ref<RawImage> _previewRawImage;
    Ref<Text> _nameTextField;
    Ref<SceneObject> _clickBlocker, _confirmationPopup, _sellConfirmationPopup, _cantAffordPopup, _cantSellPopup,
        _giftingSuccessfulPopup;
    Ref<Text> _giftingSuccessfulPopupText;
    LocalisedText _giftingSuccessfulTextFormat{"Garden/GiftingSuccessful_Format", ""};
    Ref<Text> _cantSellPopupText;
    Ref<WorldTransactionButton> buyButton, sellButton, confirmBuyButton, confirmSellButton;
    Ref<Text> _ownedText;
    /// Coins have gone, or come.
    Ref<AudioSource> paidSound;
    Ref<Garden::ThumbnailsRig> _thumbnailsRig;
    Ware _activeItem;
    /// What is being bought, sold or given, by its id.
    std::set<int> _underWay;
    DESCRIBE(ShopPreview, (Component), _shopItemController, _previewImage, _previewRawImage, _nameTextField, _clickBlocker,
             _confirmationPopup, _sellConfirmationPopup, _cantAffordPopup, _cantSellPopup, _giftingSuccessfulPopup,
             _giftingSuccessfulPopupText, _giftingSuccessfulTextFormat, _cantSellPopupText, buyButton, sellButton,
             confirmBuyButton, confirmSellButton, _ownedText, paidSound, _thumbnailsRig, OnPurchaseClicked, OnConfirmPurchase,
             OnSellClicked, OnConfirmSell)
};

}
