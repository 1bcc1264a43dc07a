/*
 * Runs the buying, selling and giving of avatar items and keeps the records of what is owned.
 * SetCurrentItem shows the chosen item and the button that fits it; a press opens a popup, and
 * only confirming there calls the server. When a request fails, the owned items or the coins are
 * looked up to learn whether it took effect after all, and if so the same steps follow as after a
 * plain success. The click blocker is up while the server is asked, so that the chosen item stays
 * the same.
 */
#include "avatars/editor/AvatarShop.h"

#include "avatars/editor/AvatarColourPicker.h"
#include "avatars/gifts/GiftingManager.h"
#include "core/errors/HumanReadableErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "core/text/StringExtension.h"
#include "engine/log/Log.h"
#include "engine/random/Random.h"
#include "engine/scenes/Scenes.h"
#include "online/records/AccountRecords.h"
#include "online/records/WorldRecords.h"

namespace Kelvex::Avatar3D {

using namespace Engine;
using ::Common::Components::HumanReadableErrorScreen;
using Games::Garden::BasicPurchaseData;
using Gifting::GiftingManager;
using Networking::FindOut;
using Networking::OnMade;
using ::Synchronisation::WebAPI;
namespace Errors = ScriptLocalization::Errors;

namespace {

/// What the catalogue knows of a list, in the list's order.
AvatarEditor::Items WithAssets(const std::vector<AvatarItemModel>& records) {
    AvatarEditor::Items items;
    // A record without an asset is left out: of three records with one unknown code, two come
    // back. Before the catalogue is set the list is empty.
    auto& catalogue = EditorPage().itemsCollection;
    for (auto& record : records)
        if (auto asset = catalogue ? catalogue->GetItem(record.code) : nullptr) items.push_back({record, asset});
    return items;
}

// An empty name makes the callers take the texts that name nobody, whether no gift is being chosen
// or the friend has no screen name.
std::string FriendsName() {
    auto& gift = GiftingManager::Context();
    return gift ? gift->friendship.screen_name : "";
}

// A missing colour is sent as no value rather than as an empty text.
WebAPI::HexColour Sent(const std::string& hex) { return hex.empty() ? WebAPI::HexColour() : hex; }

}

// The wardrobe

void AvatarWardrobeManager::GetItems(OnItemList onComplete, AvatarServerController::OnError onError,
                                     std::optional<int> recipientId) {
    EditorPage().avatarServerController->GetAvatarWardrobeItems(
        {this, [this, onComplete](const AvatarItemsResponse& answer) {
             // Stored before onComplete runs, because LookWhetherOwned asks Owned from within that
             // callback. The records also keep codes that the catalogue lacks, though the list
             // handed on does not.
             _records = answer.items;
             onComplete(WithAssets(_records));
         }},
        onError, recipientId);
}

void AvatarWardrobeManager::RemoveItem(const AvatarItemModel& record) {
    // All equal records go, so that a duplicate does not leave the item owned after a sale.
    std::erase_if(_records, [&](auto& owned) { return owned.Equals(record); });
}

// Hands back the wardrobe's own record, from which the caller reads whether it was purchased. The
// pointer leads into _records and holds only until that list changes.
const AvatarItemModel* AvatarWardrobeManager::Owned(const AvatarItemModel& item) const {
    for (auto& record : _records)
        if (record.Equals(item)) return &record;
    return nullptr;
}

// The shop

void AvatarShop_TransactionButton::Show(int coins, bool enabled, Colour colour) {
    transactionButton_Object->SetActive(true);
    transactionButton_Image->SetColour(colour);
    transactionButton_TextField->SetText(Utils::SafeString::Format(transactionButton_TextFormat_Localised, coins));
    transactionButton_Button->SetInteractable(enabled);
}

void AvatarShop::OnStarted() {
    GetCurrentCoins();
    buyButtonSetup.transactionButton_Button->onClick.Add({this, &AvatarShop::OnPurchaseClicked});
    sellButtonSetup.transactionButton_Button->onClick.Add({this, &AvatarShop::OnSellClicked});
}

void AvatarShop::GetItems(OnItemList onComplete, AvatarServerController::OnError onError) {
    EditorPage().avatarServerController->GetAvatarShopItems(
        {this, [onComplete](const AvatarItemsResponse& answer) { onComplete(WithAssets(answer.items)); }}, onError);
}

void AvatarShop::GetCurrentCoins() {
    // If the request fails, the balance known before stays.
    WebAPI::GetCurrentCoins({this, [this](const ::Synchronisation::CoinsResponse& answer) { UpdateCoins(answer.coins); }}, {});
}

void AvatarShop::UpdateCoins(int balance) {
    _coins = balance;
    // The digits are grouped first, so that 12500 reads like 12,500, and the result is then put
    // into the page's text.
    if (coinsText) coinsText->SetText(Utils::SafeString::Format(coinsTextFormat, Format("{0:n0}", {balance})));
}

/// The name alone stands in the middle.
void AvatarShop::ShowOwned(const std::string& text) {
    ownedText->SetText(text);
    ownedText->Object().SetActive(!text.empty());
}

std::string AvatarShop::OwnedMessage() const {
    auto name = FriendsName();
    return name.empty() ? ownedTextMessage.Text() : Utils::SafeString::Format(ownedTextMessageGifting, name);
}

void AvatarShop::HideTransactionUI() { buyButtonSetup.Hide(), sellButtonSetup.Hide(); }

void AvatarShop::ClearShopSelectionUI() {
    HideTransactionUI();
    upperBackdrop->SetActive(false);
}

void AvatarShop::ShowPurchaseOption(const AvatarEditor::Item& item, bool enabled) {
    sellButtonSetup.Hide();
    buyButtonSetup.Show(item.model.price, enabled, enabled ? normalBuyButtonColor : unpurchasableColor);
    // Both click handlers test this one flag, which belongs to the button that was shown last.
    _transactionsPermitted = enabled;
}

void AvatarShop::ShowSellOption(const AvatarEditor::Item& item, bool enabled) {
    buyButtonSetup.Hide();
    sellButtonSetup.Show(SalePrice(item.model.price), enabled, enabled ? normalSellButtonColor : unpurchasableColor);
    _transactionsPermitted = enabled;
}

// Shows an item with its texts and chooses between buying, selling and neither. isNewItem is false
// when the item is only shown again, after a change of colour or a transaction, so that no move is
// played for it.
void AvatarShop::SetCurrentItem(const AvatarEditor::Item& item, AvatarEditorMode mode, bool isNewItem) {
    using enum AvatarItemCategory;
    auto category = item.asset->category;
    // Other categories leave the counter alone. Drawn as 2, it lets two such items pass, and the
    // third one starts the move and draws a new number.
    if (isNewItem && (category == Bottoms || category == Tops || category == Outfits) && --_newItemAnimationCounter < 0) {
        // Not each time, or it would be no joy.
        _newItemAnimationCounter = Random::Int(newItemAnimationStartingCounterMin, newItemAnimationStartingCounterMax);
        // The counter has already begun anew here, even if there is no avatar or it has a
        // wheelchair and plays no move.
        if (auto avatar = avatarEditor->Visualiser(); avatar && !avatar->HasWheelchair()) {
            // The index is set before the trigger, so that it is in place when the trigger takes
            // effect.
            avatar->SetInteger(AvatarAnimatorIDs::TryItemOnIndex, Random::Int(0, newItemAnimationsNum));
            avatar->SetTrigger(AvatarAnimatorIDs::TryItemOnTrigger);
        }
    }
    _currentItem = item;
    int price = item.model.price;
    auto name = FriendsName(), display = item.asset->NeedsDisplayName() ? item.asset->DisplayName() : "";
    popupPriceText->SetText(Utils::SafeString::Format(buyButtonFormat, price));
    sellPopupPriceText->SetText(Utils::SafeString::Format(sellButtonFormat, SalePrice(price)));
    if (mode == AvatarEditorMode::Wardrobe) {
        ClearShopSelectionUI();
        // Without a look or the purchased mark, both buttons stay hidden as ClearShopSelectionUI
        // left them.
        if (item.asset->look && item.model.purchased) ShowSellOption(item, true);
        return;
    }
    upperBackdrop->SetActive(true);
    itemNameText->SetText(name.empty() ? display
                                       : Utils::SafeString::Format(itemNameMessageGifting, name, display));
    buyMessageText->SetText(name.empty() ? buyMessageFormat.Text() : Utils::SafeString::Format(buyMessageFormatGifting, name));
    auto* owned = EditorPage().avatarWardrobeManager->Owned(item.model);
    ShowOwned(owned ? OwnedMessage() : "");
    // Leaving here keeps an item that is only tried on away from the saving at the end.
    if (!owned) return ShowPurchaseOption(item, true);
    // What everybody has is owned without having been purchased and cannot be sold. While a gift
    // is being chosen the records are the friend's, so nothing is for sale either.
    if (owned->purchased && !GiftingManager::HasGiftingContext()) ShowSellOption(item, true);
    else HideTransactionUI();
    if (auto preview = avatarEditor->PreviewModel()) avatarEditor->MatchAndSaveAvatarModel(*preview);
}

void AvatarShop::UpdateCurrentItemColours(const std::string& hex, ColourPrecedence precedence, AvatarEditorMode mode) {
    if (!_currentItem) return Log::Warning("Unable to update shop preview based on colour: no currentItem selected");
    // A copy is changed and passed on, so that SetCurrentItem does not get a reference to the very
    // field it assigns.
    auto item = *_currentItem;
    (precedence == ColourPrecedence::PrimaryColour ? item.model.primary_colour_hex : item.model.secondary_colour_hex) = hex;
    SetCurrentItem(item, mode, false);
}

void AvatarShop::OnPurchaseClicked() {
    // OnConfirmPurchase reads _currentItem without a test of its own and relies on this one.
    if (!_transactionsPermitted || !_currentItem) return;
    // Having just enough will do: 50 coins buy an item for 50. One of the two popups opens and the
    // other is closed.
    bool affordable = _coins >= _currentItem->model.price;
    cantAffordPopup->SetActive(!affordable);
    confirmationPopup->SetActive(affordable);
}

void AvatarShop::OnSellClicked() {
    if (!_transactionsPermitted || !_currentItem) return;
    sellConfirmationPopup->SetActive(true);
    // Takes away the notice of an earlier sale that failed.
    cantSellPopup->SetActive(false);
}

void AvatarShop::OnConfirmPurchase() {
    confirmationPopup->SetActive(false);
    clickBlocker->SetActive(true);
    if (GiftingManager::HasGiftingContext()) return Give();
    // The answer comes later, so the callbacks carry the item as it was when confirmed.
    auto item = *_currentItem;
    WebAPI::PurchaseAvatarShopItems(
        {this, [this, item](const BasicPurchaseData& answer) { UpdateCoins(answer.coin_balance), Bought(item); }},
        {this, [this, item](int code, const std::string& message, const std::string&) {
             // The first callback looks whether the purchase took effect, the second goes on from
             // there: true counts as bought, false as failed, and no value means that it could not
             // be learned.
             FindOut(*this, code, [this, item](OnMade tell) { LookWhetherOwned(item.model, tell); },
                     {this, [this, item, message](std::optional<bool> made) {
                          if (made == true) return Bought(item);
                          Failed(message, made ? Errors::AvatarShop_OnPurchaseError_Message() : Errors::NobodyCanTell_Message());
                      }});
         }},
        item.model.id, Sent(item.model.primary_colour_hex), Sent(item.model.secondary_colour_hex));
}

void AvatarShop::Bought(AvatarEditor::Item item) {
    item.model.purchased = true;
    // Has to come before SetCurrentItem, which looks the item up in these records and, finding it
    // purchased, offers a sale in place of the purchase.
    EditorPage().avatarWardrobeManager->AddItem(item.model);
    avatarEditor->AddItemToWardrobe(item);
    avatarEditor->TransactionRefresh(false);
    // It is worn from now on.
    SetCurrentItem(AvatarEditor::Item(*_currentItem), avatarEditor->CurrentAvatarEditorMode(), false);
    clickBlocker->SetActive(false);
    Cheer();
}

// Fetches the wardrobe anew and then the coins, so that both are up to date before tell is called.
// If either request fails, tell gets no value, which claims neither that the item is owned nor
// that it is not.
void AvatarShop::LookWhetherOwned(const AvatarItemModel& item, OnMade tell) {
    Callback<int, const std::string&, const std::string&> unknown = [tell](int, const std::string&, const std::string&) { tell({}); };
    EditorPage().avatarWardrobeManager->GetItems(
        {this, [this, item, tell](const AvatarEditor::Items&) {
             bool owned = EditorPage().avatarWardrobeManager->Owned(item);
             WebAPI::GetCurrentCoins({this, [this, owned, tell](const ::Synchronisation::CoinsResponse& answer) {
                                          UpdateCoins(answer.coins);
                                          tell(owned);
                                      }},
                                     [tell](int, const std::string&) { tell({}); });
         }},
        unknown, {});
}

// Judges a gift by the balance alone. With 100 coins before and a price of 30, a balance of 70
// means paid and 100 means not paid; any other, such as 120, gives no value, since something else
// has changed it too.
void AvatarShop::LookWhetherPaid(int before, int price, OnMade tell) {
    WebAPI::GetCurrentCoins({this, [this, before, price, tell](const ::Synchronisation::CoinsResponse& answer) {
                                 UpdateCoins(answer.coins);
                                 std::optional<bool> paid;
                                 if (answer.coins == before || answer.coins == before - price) paid = answer.coins != before;
                                 tell(paid);
                             }},
                            [tell](int, const std::string&) { tell({}); });
}

// The blocker goes only in the error screen's callback, where the page is also set up again, with
// or without a gift as the context then stands.
void AvatarShop::Failed(const std::string& error, const std::string& words) {
    HumanReadableErrorScreen::DisplayErrorScreen(error, words, ScriptLocalization::Buttons::Okay(), {this, [this] {
        clickBlocker->SetActive(false);
        GiftingManager::HasGiftingContext() ? avatarEditor->SetupWithGifting() : avatarEditor->SetupWithoutGifting();
    }}, false);
}

void AvatarShop::Cheer() {
    if (audioSource) audioSource->PlayOneShot(purchaseMadeSound);
    if (auto avatar = avatarEditor->Visualiser()) {
        avatar->SetInteger(AvatarAnimatorIDs::PurchaseMadeIndex, Random::Int(0, purchaseMadeAnimationsNum));
        avatar->SetTrigger(AvatarAnimatorIDs::PurchaseMadeTrigger);
    }
}

void AvatarShop::OnConfirmSell() {
    sellConfirmationPopup->SetActive(false);
    clickBlocker->SetActive(true);
    auto item = *_currentItem;
    // Without a primary colour neither colour is sent, even if the item has a secondary one.
    bool coloured = !item.model.primary_colour_hex.empty();
    WebAPI::SellAvatarShopItems(
        {this, [this, item](const BasicPurchaseData& answer) { UpdateCoins(answer.coin_balance), Sold(item); }},
        {this, [this, item](int code, const std::string& message, const std::string&) {
             Log::Error(message);
             FindOut(*this, code, [this, item](OnMade tell) {
                 // The answer is turned round: still owned means not sold, no longer owned means
                 // sold, and no value stays no value.
                 LookWhetherOwned(item.model, [tell](std::optional<bool> owned) { tell(owned ? !*owned : owned); });
             }, {this, [this, item, message](std::optional<bool> made) {
                 if (made == true) return Sold(item);
                 if (!made) return Failed(message, Errors::NobodyCanTell_Message());
                 // The item is known to be still owned, so a notice is enough and the page is not
                 // set up again.
                 clickBlocker->SetActive(false);
                 cantSellPopup->SetActive(true);
             }});
         }},
        item.model.id, coloured ? Sent(item.model.primary_colour_hex) : std::nullopt,
        coloured ? Sent(item.model.secondary_colour_hex) : std::nullopt);
}

void AvatarShop::Sold(const AvatarEditor::Item& item) {
    bool inShop = avatarEditor->CurrentAvatarEditorMode() == AvatarEditorMode::Shop;
    // Both lists lose the item before it is shown again below, or it would still count as owned.
    EditorPage().avatarWardrobeManager->RemoveItem(item.model);
    avatarEditor->RemoveItemItemFromWardrobe(item);
    auto avatar = avatarEditor->Visualiser();
    // In the shop the avatar with the things tried on is the one to change, if there is one;
    // otherwise it is the kept one.
    auto model = inShop && avatarEditor->PreviewModel() ? avatarEditor->PreviewModel() : avatarEditor->Model();
    if (avatar && model) {
        // The sold item's category falls back to the avatar's default asset, so that the learner
        // does not go on wearing what was sold.
        auto bare = AvatarConfigurator::ReplaceAvatarModelAssetWithDefaultAsset(item.asset->category, *model,
                                                                               avatar->DefaultAssets(), avatar->DefaultColours());
        avatarEditor->MatchAndSaveAvatarModel(bare);
        if (!inShop) avatar->DisplayAvatar(bare);
    }
    clickBlocker->SetActive(false);
    if (audioSource) audioSource->PlayOneShot(saleMadeSound);
    // With its record gone, the item gets its buy button back in the shop.
    if (inShop) SetCurrentItem(AvatarEditor::Item(*_currentItem), AvatarEditorMode::Shop, false);
    else HideTransactionUI();
    avatarEditor->TransactionRefresh(true);
}

void AvatarShop::Give() {
    auto item = *_currentItem;
    WebAPI::GiftAvatarShopItems(
        {this, [this, item](const BasicPurchaseData& answer) { UpdateCoins(answer.coin_balance), Given(item); }},
        {this, [this, item](int code, const std::string& message, const std::string&) {
             constexpr int forbidden = 403;
             // This answer is settled here without a further look: closing the message leaves the
             // page for another scene.
             if (code == forbidden)
                 return HumanReadableErrorScreen::DisplayErrorScreen(
                     message, Errors::AvatarShop_OnConfirmGift_403Case_Message(), ScriptLocalization::Buttons::Okay(),
                     [] { Scenes::Load("vovez"); }, false);
             // The balance is noted as the failure arrives, because LookWhetherPaid overwrites
             // _coins before it compares.
             FindOut(*this, code, [this, before = _coins, item](OnMade tell) { LookWhetherPaid(before, item.model.price, tell); },
                     {this, [this, item, message](std::optional<bool> made) {
                          if (made == true) return Given(item);
                          Failed(message, made ? Errors::AvatarShop_OnConfirmGift_DefaultCase_Message() : Errors::NobodyCanTell_Message());
                      }});
         }},
        item.model.id, GiftingManager::Context()->friendship.friend_id, Sent(item.model.primary_colour_hex),
        Sent(item.model.secondary_colour_hex));
}

void AvatarShop::Given(const AvatarEditor::Item& item) {
    // The friend has the item now, so the page says so and offers no second purchase. Unlike after
    // Bought, the wardrobe lists and the avatar stay as they are.
    ShowOwned(OwnedMessage());
    HideTransactionUI();
    clickBlocker->SetActive(false);
    Cheer();
    giftingSuccessfulPopup->SetActive(true);
    auto name = FriendsName();
    // A friend without a screen name is called by a general wording from the translations.
    giftingSuccessfulPopupText->SetText(Utils::SafeString::Format(
        giftingSuccessfulTextFormat, GamesFramework::Utils::StringExtension::ToPascalCase(item.asset->DisplayName()),
        name.empty() ? Language::Now().Text("AvatarEditor/Gifting_AFriend") : name));
}

REGISTER_TYPE(AvatarWardrobeManager)
REGISTER_TYPE(AvatarShop_TransactionButton)
REGISTER_TYPE(AvatarShop)

}
