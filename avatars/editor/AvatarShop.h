#pragma once
#include "avatars/editor/AvatarEditor.h"
#include "avatars/editor/AvatarServerController.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "online/requests/FindOut.h"

namespace Kelvex::Avatar3D {

using OnItemList = Engine::Callback<const AvatarEditor::Items&>;

/// What the learner owns, or the friend who is to get a gift.
class AvatarWardrobeManager : public Engine::Component {
public:
    void GetItems(OnItemList onComplete, AvatarServerController::OnError onError, std::optional<int> recipientId);
    void AddItem(const AvatarItemModel& record) { _records.push_back(record); }
    void RemoveItem(const AvatarItemModel& record);
    /// The record of that thing in that colour; null when it is not owned.
    const AvatarItemModel* Owned(const AvatarItemModel& item) const;

private:
    std::vector<AvatarItemModel> _records;
    DESCRIBE(AvatarWardrobeManager, (Engine::Component))
};

/// A button that buys or sells, with the coins on it.
struct AvatarShop_TransactionButton {
    Engine::Ref<Engine::SceneObject> transactionButton_Object;
    Engine::Ref<Engine::Button> transactionButton_Button;
    Engine::Ref<Engine::Graphic> transactionButton_Image;
    Engine::Ref<Engine::Text> transactionButton_TextField;
    Engine::LocalisedText transactionButton_TextFormat_Localised;

    void Show(int coins, bool enabled, Engine::Colour colour);
    void Hide() { transactionButton_Object->SetActive(false); }
    DESCRIBE(AvatarShop_TransactionButton, (), transactionButton_Object, transactionButton_Button, transactionButton_Image,
             transactionButton_TextField, transactionButton_TextFormat_Localised)
};

/// Sells, buys back and gives away what is being tried on. The learning server counts the coins.
class AvatarShop : public Engine::Component {
public:
    void GetItems(OnItemList onComplete, AvatarServerController::OnError onError);
    void GetCurrentCoins();
    void UpdateCoins(int balance);
    /// Whenever something is put on.
    void SetCurrentItem(const AvatarEditor::Item& item, AvatarEditorMode mode, bool isNewItem);
    void UpdateCurrentItemColours(const std::string& hex, ColourPrecedence precedence, AvatarEditorMode mode);
    void ClearShopSelectionUI();

    void OnStarted() override;

    // For the buttons of the page and of its questions
    void OnPurchaseClicked();
    void OnSellClicked();
    void OnConfirmPurchase();
    void OnConfirmSell();

    static int SalePrice(int price) { return int(float(price) * 0.8f); }

private:
    void ShowPurchaseOption(const AvatarEditor::Item& item, bool enabled);
    void ShowSellOption(const AvatarEditor::Item& item, bool enabled);
    void HideTransactionUI();
    void ShowOwned(const std::string& text);
    std::string OwnedMessage() const;
    // What the school has done. By then another thing may be tried on.
    void Bought(AvatarEditor::Item item);
    void Sold(const AvatarEditor::Item& item);
    void Given(const AvatarEditor::Item& item);
    void Give();
    void Cheer();
    // A deal that failed may have been made all the same: then the school has another list of things, or other coins.
    void LookWhetherOwned(const AvatarItemModel& item, Networking::OnMade tell);
    void LookWhetherPaid(int before, int price, Networking::OnMade tell);
    /// Says what is known, and opens the page anew.
    void Failed(const std::string& error, const std::string& words);

    Engine::Ref<AvatarEditor> avatarEditor;
    Engine::Ref<Engine::Text> itemNameText, ownedText, coinsText;
    /// Stands behind the name.
    Engine::Ref<Engine::SceneObject> upperBackdrop;
    AvatarShop_TransactionButton buyButtonSetup, sellButtonSetup;
    Engine::Ref<Engine::SceneObject> clickBlocker;
    Engine::Ref<Engine::SceneObject> confirmationPopup, sellConfirmationPopup, cantAffordPopup, cantSellPopup,
        giftingSuccessfulPopup;
    Engine::Ref<Engine::Text> buyMessageText, popupPriceText, sellPopupPriceText, giftingSuccessfulPopupText;
    Engine::LocalisedText itemNameMessageGifting{"AvatarEditor/Gifting_ItemNameMessage", ""},
        ownedTextMessage{"AvatarEditor/Shop_OwnedText", ""}, ownedTextMessageGifting{"AvatarEditor/Shop_OwnedText_Gifting_Format", ""},
        coinsTextFormat{"AvatarEditor/Shop_CoinsText_Format", ""}, buyMessageFormat{"AvatarEditor/Popups_BuyMessage", ""},
        buyMessageFormatGifting{"AvatarEditor/Popups_BuyMessage_Gifting", ""},
        buyButtonFormat{"AvatarEditor/Popups_BuyButton_Format", ""}, sellButtonFormat{"AvatarEditor/Popups_SellButton_Format", ""},
        giftingSuccessfulTextFormat{"AvatarEditor/Gifting_Successful_Format", ""};
    Engine::Ref<Engine::AudioSource> audioSource;
    Engine::AssetRef<Engine::AudioClip> purchaseMadeSound, saleMadeSound;
    Engine::Colour normalBuyButtonColor{13 / 255.f, 173 / 255.f, 49 / 255.f, 1}, normalSellButtonColor{211 / 255.f, 11 / 255.f, 45 / 255.f, 1},
        unpurchasableColor{110 / 255.f, 110 / 255.f, 110 / 255.f, 1};
    int purchaseMadeAnimationsNum = 5, newItemAnimationsNum = 3;
    /// So many new things are put on without a move after one with a move: at least, and less than.
    int newItemAnimationStartingCounterMin = 3, newItemAnimationStartingCounterMax = 5;

    int _coins = 0, _newItemAnimationCounter = 0;
    bool _transactionsPermitted = true;
    std::optional<AvatarEditor::Item> _currentItem;
    DESCRIBE(AvatarShop, (Engine::Component), avatarEditor, itemNameText, ownedText, coinsText, upperBackdrop, buyButtonSetup,
             sellButtonSetup, clickBlocker, itemNameMessageGifting, ownedTextMessage, ownedTextMessageGifting, coinsTextFormat,
             buyMessageFormat, buyMessageFormatGifting, buyButtonFormat, sellButtonFormat, giftingSuccessfulTextFormat,
             newItemAnimationStartingCounterMin, newItemAnimationStartingCounterMax, confirmationPopup, sellConfirmationPopup, cantAffordPopup, cantSellPopup, giftingSuccessfulPopup, buyMessageText, popupPriceText,
             sellPopupPriceText, giftingSuccessfulPopupText, audioSource, purchaseMadeSound, saleMadeSound,
             normalBuyButtonColor, normalSellButtonColor, unpurchasableColor,
             purchaseMadeAnimationsNum, newItemAnimationsNum, OnPurchaseClicked, OnSellClicked, OnConfirmPurchase, OnConfirmSell)
};

}
