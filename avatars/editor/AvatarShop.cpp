#include "avatars/editor/AvatarShop.h"

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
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
using ::Synchronisation::WebAPI;

namespace {

/// What the catalogue knows of a list, in the list's order.
AvatarEditor::Items WithAssets(const std::vector<AvatarItemModel>& records) {
    AvatarEditor::Items items;
    auto catalogue = AvatarAssetBundleLoader::Instance()->Collection;
    for (auto& record : records)
        if (auto asset = catalogue ? catalogue->GetItem(record.code) : nullptr) items.push_back({record, asset});
    return items;
}

std::string Translated(const char* term) { return Language::Now().Text(std::string("AvatarEditor/") + term); }

std::string FriendsName() {
    auto& gift = GiftingManager::Context();
    return gift ? gift->friendship.screen_name : "";
}

WebAPI::HexColour Sent(const std::string& hex) { return hex.empty() ? WebAPI::HexColour() : hex; }

std::string OwnedMessage() {
    auto name = FriendsName();
    return name.empty() ? Translated("Shop_OwnedText")
                        : Utils::SafeString::Format(Translated("Shop_OwnedText_Gifting_Format"), name);
}

}

// The wardrobe

void AvatarWardrobeManager::GetItems(OnItemList onComplete, AvatarServerController::OnError onError,
                                     std::optional<int> recipientId) {
    avatarServerController->GetAvatarWardrobeItems(
        {this, [this, onComplete](const AvatarItemsResponse& answer) {
             _records = answer.items;
             onComplete(WithAssets(_records));
         }},
        onError, recipientId);
}

void AvatarWardrobeManager::RemoveItem(const AvatarItemModel& record) {
    std::erase_if(_records, [&](auto& owned) { return owned.Equals(record); });
}

const AvatarItemModel* AvatarWardrobeManager::Owned(const AvatarItemModel& item) const {
    for (auto& record : _records)
        if (record.Equals(item)) return &record;
    return nullptr;
}

// The shop

void AvatarShop::GetItems(OnItemList onComplete, AvatarServerController::OnError onError) {
    avatarServerController->GetAvatarShopItems(
        {this, [onComplete](const AvatarItemsResponse& answer) { onComplete(WithAssets(answer.items)); }}, onError);
}

void AvatarShop::GetCurrentCoins() {
    WebAPI::GetCurrentCoins({this, [this](const ::Synchronisation::CoinsResponse& answer) { UpdateCoins(answer.coins); }}, {});
}

void AvatarShop::UpdateCoins(int balance) {
    _coins = balance;
    if (coinsText) coinsText->SetText(Utils::SafeString::Format(Translated("Shop_CoinsText_Format"), Format("{0:n0}", {balance})));
}

/// The name alone stands in the middle.
void AvatarShop::ShowOwned(const std::string& text) {
    ownedText->SetText(text);
    ownedText->Object().SetActive(!text.empty());
}

void AvatarShop::HideTransactionUI() { buyButton->SetActive(false), sellButton->SetActive(false); }

void AvatarShop::ClearShopSelectionUI() {
    HideTransactionUI();
    nameDisplay->SetActive(false);
}

void AvatarShop::ShowOption(bool buys, bool enabled) {
    buyButton->SetActive(buys), sellButton->SetActive(!buys);
    int price = _currentItem->model.price;
    auto& text = buys ? buyText : sellText;
    text->SetText(Utils::SafeString::Format(Translated(buys ? "Popups_BuyButton_Format" : "Popups_SellButton_Format"),
                                            buys ? price : SalePrice(price)));
    (buys ? buyButton : sellButton)->Find<Button>()->SetInteractable(enabled);
    _transactionsPermitted = enabled;
}

void AvatarShop::SetCurrentItem(const AvatarEditor::Item& item, AvatarEditorMode mode, bool isNewItem) {
    using enum AvatarItemCategory;
    auto category = item.asset->category;
    if (isNewItem && (category == Bottoms || category == Tops || category == Outfits) && --_newItemAnimationCounter < 0) {
        // Not each time, or it would be no joy.
        _newItemAnimationCounter = Random::Int(3, 5);
        if (auto avatar = avatarEditor->Visualiser(); avatar && !avatar->HasWheelchair()) {
            avatar->SetInteger(AvatarVisualiser::TryItemOnIndex, Random::Int(0, newItemAnimationsNum));
            avatar->SetTrigger(AvatarVisualiser::TryItemOnTrigger);
        }
    }
    _currentItem = item;
    int price = item.model.price;
    auto name = FriendsName(), display = item.asset->NeedsDisplayName() ? item.asset->DisplayName() : "";
    popupPriceText->SetText(Utils::SafeString::Format(Translated("Popups_BuyButton_Format"), price));
    sellPopupPriceText->SetText(Utils::SafeString::Format(Translated("Popups_SellButton_Format"), SalePrice(price)));
    if (mode == AvatarEditorMode::Wardrobe) {
        ClearShopSelectionUI();
        if (item.asset->look && item.model.purchased) ShowOption(false, true);
        return;
    }
    nameDisplay->SetActive(true);
    itemNameText->SetText(name.empty() ? display
                                       : Utils::SafeString::Format(Translated("Gifting_ItemNameMessage"), name, display));
    buyMessageText->SetText(name.empty() ? Translated("Popups_BuyMessage")
                                         : Utils::SafeString::Format(Translated("Popups_BuyMessage_Gifting"), name));
    auto* owned = avatarWardrobeManager->Owned(item.model);
    ShowOwned(owned ? OwnedMessage() : "");
    if (!owned) return ShowOption(true, true);
    if (owned->purchased && !GiftingManager::HasGiftingContext()) ShowOption(false, true);
    else HideTransactionUI();
    if (auto preview = avatarEditor->PreviewModel()) avatarEditor->MatchAndSaveAvatarModel(*preview);
}

void AvatarShop::UpdateCurrentItemColours(const std::string& hex, ColourPrecedence precedence, AvatarEditorMode mode) {
    if (!_currentItem) return Log::Warning("Unable to update shop preview based on colour: no currentItem selected");
    auto item = *_currentItem;
    (precedence == ColourPrecedence::PrimaryColour ? item.model.primary_colour_hex : item.model.secondary_colour_hex) = hex;
    SetCurrentItem(item, mode, false);
}

void AvatarShop::OnPurchaseClicked() {
    if (!_transactionsPermitted || !_currentItem) return;
    bool affordable = _coins >= _currentItem->model.price;
    cantAffordPopup->SetActive(!affordable);
    confirmationPopup->SetActive(affordable);
}

void AvatarShop::OnSellClicked() {
    if (!_transactionsPermitted || !_currentItem) return;
    sellConfirmationPopup->SetActive(true);
    cantSellPopup->SetActive(false);
}

void AvatarShop::OnConfirmPurchase() {
    confirmationPopup->SetActive(false);
    clickBlocker->SetActive(true);
    if (GiftingManager::HasGiftingContext()) return Give();
    auto& model = _currentItem->model;
    WebAPI::PurchaseAvatarShopItems(
        {this, [this, item = *_currentItem](const BasicPurchaseData& answer) { Bought(item, answer.coin_balance); }},
        {this, [this](int, const std::string& message, const std::string&) {
             HumanReadableErrorScreen::DisplayErrorScreen(
                 message, ScriptLocalization::Errors::AvatarShop_OnPurchaseError_Message(), ScriptLocalization::Buttons::Okay(),
                 {this, [this] { clickBlocker->SetActive(false), avatarEditor->SetupWithoutGifting(); }}, false);
         }},
        model.id, Sent(model.primary_colour_hex), Sent(model.secondary_colour_hex));
}

void AvatarShop::Bought(AvatarEditor::Item item, int balance) {
    item.model.purchased = true;
    UpdateCoins(balance);
    avatarWardrobeManager->AddItem(item.model);
    avatarEditor->AddItemToWardrobe(item);
    avatarEditor->TransactionRefresh(false);
    // It is worn from now on.
    SetCurrentItem(AvatarEditor::Item(*_currentItem), avatarEditor->CurrentAvatarEditorMode(), false);
    clickBlocker->SetActive(false);
    Cheer();
}

void AvatarShop::Cheer() {
    if (audioSource) audioSource->PlayOneShot(purchaseMadeSound);
    if (auto avatar = avatarEditor->Visualiser()) {
        avatar->SetInteger(AvatarVisualiser::PurchaseMadeIndex, Random::Int(0, purchaseMadeAnimationsNum));
        avatar->SetTrigger(AvatarVisualiser::PurchaseMadeTrigger);
    }
}

void AvatarShop::OnConfirmSell() {
    sellConfirmationPopup->SetActive(false);
    clickBlocker->SetActive(true);
    auto& model = _currentItem->model;
    bool coloured = !model.primary_colour_hex.empty();
    WebAPI::SellAvatarShopItems(
        {this, [this, item = *_currentItem](const BasicPurchaseData& answer) { Sold(item, answer.coin_balance); }},
        {this, [this](int, const std::string& message, const std::string&) {
             Log::Error(message);
             clickBlocker->SetActive(false);
             cantSellPopup->SetActive(true);
         }},
        model.id, coloured ? Sent(model.primary_colour_hex) : std::nullopt,
        coloured ? Sent(model.secondary_colour_hex) : std::nullopt);
}

void AvatarShop::Sold(const AvatarEditor::Item& item, int balance) {
    bool inShop = avatarEditor->CurrentAvatarEditorMode() == AvatarEditorMode::Shop;
    avatarWardrobeManager->RemoveItem(item.model);
    avatarEditor->RemoveItemItemFromWardrobe(item);
    auto avatar = avatarEditor->Visualiser();
    auto model = inShop && avatarEditor->PreviewModel() ? avatarEditor->PreviewModel() : avatarEditor->Model();
    if (avatar && model) {
        auto bare = AvatarConfigurator::ReplaceAvatarModelAssetWithDefaultAsset(item.asset->category, *model,
                                                                               avatar->DefaultAssets(), avatar->DefaultColours());
        avatarEditor->MatchAndSaveAvatarModel(bare);
        if (!inShop) avatar->UpdateAvatarVisuals(bare);
    }
    UpdateCoins(balance);
    clickBlocker->SetActive(false);
    if (audioSource) audioSource->PlayOneShot(saleMadeSound);
    if (inShop) SetCurrentItem(AvatarEditor::Item(*_currentItem), AvatarEditorMode::Shop, false);
    else HideTransactionUI();
    avatarEditor->TransactionRefresh(true);
}

void AvatarShop::Give() {
    auto& model = _currentItem->model;
    WebAPI::GiftAvatarShopItems(
        {this, [this, item = *_currentItem](const BasicPurchaseData& answer) { Given(item, answer.coin_balance); }},
        {this, [this](int code, const std::string& message, const std::string&) {
             using namespace ScriptLocalization;
             if (code == 403)
                 return HumanReadableErrorScreen::DisplayErrorScreen(
                     message, Errors::AvatarShop_OnConfirmGift_403Case_Message(), Buttons::Okay(),
                     [] { Scenes::Load("vovez"); }, false);
             HumanReadableErrorScreen::DisplayErrorScreen(
                 message, Errors::AvatarShop_OnConfirmGift_DefaultCase_Message(), Buttons::Okay(),
                 {this, [this] { clickBlocker->SetActive(false), avatarEditor->SetupWithGifting(); }}, false);
         }},
        model.id, GiftingManager::Context()->friendship.friend_id, Sent(model.primary_colour_hex),
        Sent(model.secondary_colour_hex));
}

void AvatarShop::Given(const AvatarEditor::Item& item, int balance) {
    UpdateCoins(balance);
    ShowOwned(OwnedMessage());
    HideTransactionUI();
    clickBlocker->SetActive(false);
    Cheer();
    giftingSuccessfulPopup->SetActive(true);
    auto name = FriendsName();
    giftingSuccessfulPopupText->SetText(Utils::SafeString::Format(
        Translated("Gifting_Successful_Format"), GamesFramework::Utils::StringExtension::ToPascalCase(item.asset->DisplayName()),
        name.empty() ? Translated("Gifting_AFriend") : name));
}

REGISTER_TYPE(AvatarWardrobeManager)
REGISTER_TYPE(AvatarShop)

}
