#pragma once
#include "avatars/editor/AvatarEditor.h"
#include "avatars/editor/AvatarServerController.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Text.h"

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
    Engine::Ref<AvatarServerController> avatarServerController;
    std::vector<AvatarItemModel> _records;
    DESCRIBE(AvatarWardrobeManager, (Engine::Component), avatarServerController)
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

    // For the buttons of the page and of its questions
    void OnPurchaseClicked();
    void OnSellClicked();
    void OnConfirmPurchase();
    void OnConfirmSell();

    static int SalePrice(int price) { return int(float(price) * 0.8f); }

private:
    void ShowOption(bool buys, bool enabled);
    void HideTransactionUI();
    void ShowOwned(const std::string& text);
    // The school's answers. By then another thing may be tried on.
    void Bought(AvatarEditor::Item item, int balance);
    void Sold(const AvatarEditor::Item& item, int balance);
    void Given(const AvatarEditor::Item& item, int balance);
    void Give();
    void Cheer();

    Engine::Ref<AvatarEditor> avatarEditor;
    Engine::Ref<AvatarWardrobeManager> avatarWardrobeManager;
    Engine::Ref<AvatarServerController> avatarServerController;
    Engine::Ref<Engine::Text> itemNameText, ownedText, coinsText, buyText, sellText;
    Engine::Ref<Engine::SceneObject> nameDisplay, buyButton, sellButton, clickBlocker;
    Engine::Ref<Engine::SceneObject> confirmationPopup, sellConfirmationPopup, cantAffordPopup, cantSellPopup,
        giftingSuccessfulPopup;
    Engine::Ref<Engine::Text> buyMessageText, popupPriceText, sellPopupPriceText, giftingSuccessfulPopupText;
    Engine::Ref<Engine::AudioSource> audioSource;
    Engine::AssetRef<Engine::AudioClip> purchaseMadeSound, saleMadeSound;
    int purchaseMadeAnimationsNum = 5, newItemAnimationsNum = 3;

    int _coins = 0, _newItemAnimationCounter = 0;
    bool _transactionsPermitted = true;
    std::optional<AvatarEditor::Item> _currentItem;
    DESCRIBE(AvatarShop, (Engine::Component), avatarEditor, avatarWardrobeManager, avatarServerController, itemNameText,
             ownedText, coinsText, buyText, sellText, nameDisplay, buyButton, sellButton, clickBlocker, confirmationPopup,
             sellConfirmationPopup, cantAffordPopup, cantSellPopup, giftingSuccessfulPopup, buyMessageText, popupPriceText,
             sellPopupPriceText, giftingSuccessfulPopupText, audioSource, purchaseMadeSound, saleMadeSound,
             purchaseMadeAnimationsNum, newItemAnimationsNum, OnPurchaseClicked, OnSellClicked, OnConfirmPurchase, OnConfirmSell)
};

}
