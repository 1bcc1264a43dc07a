/*
 * Shows the chosen thing and carries its deals through: a tap opens a question, the yes covers the
 * thing, and a request goes to the server. A good answer passes through Take, which writes the new
 * numbers into the shared record; a failure passes through FindOut, which counts again unless the
 * server refused. Both ways lead to End, which repaints the page and lifts the cover. Several
 * deals can be under way at once, so the callbacks carry their own item instead of reading
 * _activeItem.
 */
#include "world/shop/ShopPreview.h"

#include "avatars/gifts/GiftingManager.h"
#include "core/errors/HumanReadableErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "core/loading/LoadingScreen.h"
#include "core/text/SafeString.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "online/api/WebAPI.h"
#include "online/requests/FindOut.h"
#include "world/garden/GardenSingleton.h"
#include "world/garden/places/HouseWalls.h"
#include "world/inventory/InventoryManager.h"
#include "world/shop/ShopController.h"
#include "world/shop/ShopItemController.h"

namespace Kelvex::Games::Shop {

using ::Common::Components::HumanReadableErrorScreen;
using Garden::GardenSingleton;
using Garden::PurchaseData;
using Gifting::GiftingManager;
using ::Synchronisation::WebAPI;

namespace {

std::string Translated(const char* term) { return Language::Now().Text(std::string("Garden/") + term); }

// Empty when no present is chosen; ShowGiven then puts a general word in its place.
std::string FriendsName() {
    auto& gift = GiftingManager::Context();
    return gift ? gift->friendship.screen_name : "";
}

AssetRef<Garden::InventoryItemAsset> AssetOf(const Garden::InventoryItemModel& item) {
    return GardenSingleton::Instance()->itemsCollection->GetItem(item.code);
}

/// "red garden gnome" becomes "Red Garden Gnome", and "doll's house" "Doll's House".
std::string WithCapitals(std::string name) {
    bool first = true;
    for (char& letter : name) {
        // A plain char can be negative for the bytes of an accented letter, and the functions
        // below are undefined for such values.
        auto c = static_cast<unsigned char>(letter);
        if (first) letter = char(std::toupper(c));
        first = std::isspace(c) || (std::ispunct(c) && c != '\'');
    }
    return name;
}

}

void WorldTransactionButton::SetPrice(int price) { buttonText->SetText(Utils::SafeString::Format(buttonTextFormat, price)); }

void WorldTransactionButton::SetButtonVisuals(Colour textColour, Colour backgroundColour, bool valid) {
    buttonText->SetColour(textColour);
    buttonBackground->SetColour(backgroundColour);
    // Both layers are optional. The gradient belongs to a button that works, the grey one to a
    // button that doesn't.
    if (buttonGradient) buttonGradient->SetOn(valid);
    if (fadedGreyImage) fadedGreyImage->SetOn(!valid);
}

void ShopPreview::OnStarted() {
    if (_previewRawImage && _previewImage) _previewImage->Object().SetActive(false);
}

void ShopPreview::UpdatePreview(const Ware& item) {
    // Comes first, since ShowOwned and SetPurchaseVisuals read the item from here.
    _activeItem = item;
    // Whoever comes back to a thing whose deal is still open finds it covered again.
    _clickBlocker->SetActive(_underWay.contains(item->id));
    for (auto& button : {buyButton, confirmBuyButton}) button->SetPrice(item->price);
    sellButton->Object().SetActive(!GiftingManager::HasGiftingContext());
    // The sale price is four fifths, cut down to whole coins: 50 gives 40, and 33 gives 26 from
    // 26.4.
    for (auto& button : {sellButton, confirmSellButton}) button->SetPrice(SalePrice(item->price));
    ShowOwned();
    SetPurchaseVisuals();
    auto asset = AssetOf(*item);
    // A thing that the collection doesn't know goes by its group code.
    _nameTextField->SetText(asset ? asset->DisplayName() : item->item_group_code);
    if (!asset) return;
    if (_previewImage) _previewImage->SetSprite(asset->icon);
    if (_thumbnailsRig) _thumbnailsRig->ShowThumbnail(asset);
}

void ShopPreview::ShowOwned() {
    _ownedText->SetText(ReturnOwnedMessage(*_activeItem));
    // The parent is switched, so that whatever surrounds the text disappears with it at zero.
    _ownedText->Object().Parent()->SetActive(CorrectedNumberOwned(*_activeItem) > 0);
}

std::string ShopPreview::ReturnOwnedMessage(const Garden::InventoryItemModel& item) const {
    int number = CorrectedNumberOwned(item);
    // Something that is bought once needs no number when it is there. At zero it takes the plural
    // text, which ShowOwned keeps hidden.
    bool once = item.infinite_placement && number > 0;
    using Utils::SafeString::Format;
    if (!GiftingManager::HasGiftingContext())
        return once ? Translated("OwnershipMessage_Format_Standard_Singular")
                    : Format(Translated("OwnershipMessage_Format_Standard_Plural"), number);
    return once ? Format(Translated("OwnershipMessage_Format_Gifting_Singular"), FriendsName())
                : Format(Translated("OwnershipMessage_Format_Gifting_Plural"), FriendsName(), number);
}

void ShopPreview::SetPurchaseVisuals() {
    try {
        // The two buttons follow different numbers: buying looks at what is owned or on its way,
        // selling at sellable alone.
        bool canBuy = CanPurchase(*_activeItem), canSell = _activeItem->sellable > 0;
        buyButton->SetButtonVisuals({1, 1, 1, 1}, canBuy ? _normalBuyButtonColor : _unpurchasableColor, canBuy);
        sellButton->SetButtonVisuals({1, 1, 1, 1}, canSell ? _normalSellButtonColor : _unpurchasableColor, canSell);
    } catch (const std::exception& error) {
        Log::Error(std::string("An exception occurred in ShopPreview.SetPurchaseVisuals. Have you set all fields in the Inspector? Error: ") +
                   error.what());
    }
}

void ShopPreview::UpdateShopItemVisuals() {
    // There is no current tile until a thing has been clicked.
    if (auto& tile = _shopItemController->CurrentShopItem()) tile->SetPurchaseVisuals();
    SetPurchaseVisuals();
}

// Buying

void ShopPreview::OnPurchaseClicked() {
    if (!_activeItem || !CanPurchase(*_activeItem)) return;
    auto& shop = *_shopItemController->ShopController();
    auto coins = shop.Coins();
    // The answer got lost; the next tap knows more.
    if (!coins) return shop.RefreshCoins();
    // Exactly enough will do: 50 coins pay for a price of 50. Both popups are set each time, so
    // that one never stays open behind the other.
    bool affordable = *coins >= _activeItem->price;
    _confirmationPopup->SetActive(affordable);
    _cantAffordPopup->SetActive(!affordable);
}

void ShopPreview::OnConfirmPurchase() {
    _confirmationPopup->SetActive(false);
    // Kept for the answer, because _activeItem may be another thing when it comes.
    auto item = _activeItem;
    Begin(item);
    if (GiftingManager::HasGiftingContext()) return Give(item);
    // Runs once the purchase is known to be made, either from the answer or from FindOut, so that
    // the inventory doesn't get a thing that was refused.
    auto isBought = [this, item] { GardenSingleton::Instance()->inventoryManager->AddItem(*item); };
    WebAPI::PurchaseShopItems({this, [this, item, isBought](const PurchaseData& answer) {
                                   Take(item, answer);
                                   GiftingManager::HasGiftingContext() ? ShowGiven() : isBought();
                               }},
                              {this, [this, item, isBought](int code, const std::string& message) {
                                   Log::Info(message);
                                   FindOut(item, code, isBought);
                               }}, item->id);
}

// A thing stays covered from the learner's yes until it is known what became of it. Another one may be on the page by then.

void ShopPreview::Begin(const Ware& item) {
    _underWay.insert(item->id);
    _clickBlocker->SetActive(true);
}

void ShopPreview::End(const Ware& item) {
    _underWay.erase(item->id);
    // With 7 and 9 under way and 9 on the page, the end of 7 leaves the cover where it is; the end
    // of 9 then lifts it.
    _clickBlocker->SetActive(_underWay.contains(_activeItem->id));
    ShowOwned();
    UpdateShopItemVisuals();
}

/// What the server says after a deal.
void ShopPreview::Take(const Ware& item, const PurchaseData& answer) {
    _shopItemController->ShopController()->SetCoins(answer.coin_balance);
    // For a present only the number on its way is taken over, and the friend's owned stays as it
    // was. The record must be written before End, which paints from it.
    if (GiftingManager::HasGiftingContext()) item->pending_gifts = answer.pending_gifts;
    else item->owned = answer.owned, item->sellable = answer.sellable;
    End(item);
    if (paidSound) paidSound->Play();
}

/// After a failure: only a refusal means that nothing has changed.
void ShopPreview::FindOut(const Ware& item, int status, Callback<> made, Callback<> notMade) {
    // The server has said no, so there is nothing to count, and the coins needn't be asked for
    // again.
    if (Networking::IsRefusal(status)) {
        End(item);
        return notMade();
    }
    auto shop = _shopItemController->ShopController();
    // One sum serves every kind of deal: a purchase raises owned, a present raises pending_gifts,
    // and a sale lowers owned.
    auto numberOf = [](const Garden::InventoryItemModel& model) { return model.owned + model.pending_gifts; };
    // The old number is taken now, before the record is overwritten below. With 2 before, a 3 says
    // that a purchase was made, and another 2 that it wasn't.
    auto look = [=, before = numberOf(*item)](Networking::OnMade tell) {
        shop->AskFor(*item, {shop.Get(), [=](const Garden::InventoryItemModel* now) {
            // Without a number there is no verdict, which is something else than "not made".
            if (!now) return tell({});
            *item = *now;
            tell(numberOf(*now) != before);
        }});
    };
    Networking::FindOut(*this, status, look, {this, [=, this](std::optional<bool> isMade) {
        // The cover goes in all three cases, also when nobody can tell. The coins are fetched
        // separately, since the lost answer would have brought them.
        End(item);
        if (!isMade) return ShowDoubt();
        shop->RefreshCoins();
        (*isMade ? made : notMade)();
    }});
}

void ShopPreview::ShowDoubt() {
    auto shop = _shopItemController->ShopController();
    // The okay loads the same person's list and coins anew, so that the page goes on from the
    // server's numbers and not from a guess.
    HumanReadableErrorScreen::DisplayErrorScreen("Nobody can tell what became of a deal", ScriptLocalization::Errors::NobodyCanTell_Message(),
                                                 ScriptLocalization::Buttons::Okay(), {shop.Get(), &ShopController::LoadAnew}, false);
}

void ShopPreview::Give(const Ware& item) {
    // A present must be chosen here, as its friend is read without a check; OnConfirmPurchase asks
    // before it calls.
    WebAPI::GiftShopItems({this, [this, item](const PurchaseData& answer) {
                               Take(item, answer);
                               ShowGiven();
                           }},
                          {this, [this, item](int code, const std::string& message, const std::string&) {
                               // A present whose answer got lost but which did arrive ends with
                               // the same popup as an answered one.
                               FindOut(item, code, {this, &ShopPreview::ShowGiven},
                                       {this, [this, code, message] { ShowGiftFailure(code, message); }});
                           }}, item->id, GiftingManager::Context()->friendship.friend_id);
}

void ShopPreview::ShowGiftFailure(int code, const std::string& message) {
    using namespace ScriptLocalization;
    // A 403 leaves the shop for another scene. After other failures the friend's shop opens again,
    // where one can have another try.
    bool refused = code == 403;
    Callback<> then = [] { Scenes::Load("vovez"); };
    if (!refused) then = {_shopItemController->ShopController().Get(), &ShopController::OpenGiftShop};
    HumanReadableErrorScreen::DisplayErrorScreen(message, refused ? Errors::ShopPreview_OnConfirmGift_403Case_Message()
                                                                  : Errors::ShopPreview_OnConfirmGift_DefaultCase_Message(),
                                                 Buttons::Okay(), then, false);
}

void ShopPreview::ShowGiven() {
    auto name = FriendsName();
    DisplayGiftingSuccessfulPopup(WithCapitals(_nameTextField->GetText()),
                                  name.empty() ? ScriptLocalization::Garden::FallbackGifteeName() : name);
}

void ShopPreview::DisplayGiftingSuccessfulPopup(const std::string& itemName, const std::string& friendsName) {
    _giftingSuccessfulPopup->SetActive(true);
    _giftingSuccessfulPopupText->SetText(Utils::SafeString::Format(_giftingSuccessfulTextFormat, itemName, friendsName));
}

// Selling

std::string ShopPreview::WhyNotToSell() const {
    // Meant for a thing with nothing sellable. If none is owned, that is the reason. If some are
    // left in the inventory and none is on a wall, they weren't bought; otherwise they are in use.
    auto garden = GardenSingleton::Instance();
    auto asset = AssetOf(*_activeItem);
    if (_activeItem->owned == 0) return Translated("Popups_CantSellMessage_None");
    // A wallpaper stays in the list while it is on a wall.
    bool isOnWall = garden->houseWallsHolder &&
                    std::ranges::any_of(garden->houseWallsHolder->houseWalls, [&](auto& wall) { return asset && wall->Asset == asset; });
    return Translated(garden->inventoryManager->GetAmountOfItem(asset) != 0 && !isOnWall ? "Popups_CantSellMessage_NotBought"
                                                                                         : "Popups_CantSellMessage_InUse");
}

void ShopPreview::OnSellClicked() {
    if (!_activeItem) return;
    // What counts is sellable and not owned, since a thing can be there without having been
    // bought.
    bool can = _activeItem->sellable > 0;
    _sellConfirmationPopup->SetActive(can);
    _cantSellPopup->SetActive(!can);
    if (!can) _cantSellPopupText->SetText(WhyNotToSell());
}

void ShopPreview::OnConfirmSell() {
    _sellConfirmationPopup->SetActive(false);
    // There is no branch for presents, as UpdatePreview hides the sell button while one is chosen.
    auto item = _activeItem;
    Begin(item);
    // Waits for certainty, as buying does: the thing leaves the inventory once the sale is known
    // to be made.
    auto isSold = [item] { GardenSingleton::Instance()->inventoryManager->RemoveItem(*item); };
    WebAPI::SellShopItems({this, [this, item, isSold](const PurchaseData& answer) {
                               Take(item, answer);
                               isSold();
                           }},
                          {this, [this, item, isSold](int code, const std::string& message, const std::string& body) {
                               Log::Error("Error: " + message + " Text: " + body);
                               FindOut(item, code, isSold, {this, [this, message, body] { ShowSaleFailure(message, body); }});
                           }}, item->id);
}

void ShopPreview::ShowSaleFailure(const std::string& message, const std::string& body) {
    using namespace ScriptLocalization;
    // The reasons are told apart by the server's own wording, so these pieces must match it to the
    // letter. The first offers to load the scene again, the second only closes the message.
    if (body.find("Owned must be greater than or equal to") != body.npos)
        HumanReadableErrorScreen::DisplayErrorScreen(message, Errors::ShopPreview_CannotSellUnownedItem_Message(), Buttons::Reload(),
                                                     [] { Garden::LoadingScreen::ReloadCurrentScene(); }, false);
    else if (body.find("Purchased must be greater than or equal to") != body.npos)
        HumanReadableErrorScreen::DisplayErrorScreen(message, Errors::ShopPreview_CannotSellUnpurchasedItem_Message(), Buttons::Okay(),
                                                     [] {}, false);
}

void ShopPreview::OnClosedShop() {
    // Nothing may have been chosen yet, for instance when the list was empty.
    if (_activeItem && _activeItem->owned > 0) GardenSingleton::Instance()->inventoryManager->FocusOnItem(AssetOf(*_activeItem));
}

REGISTER_TYPE(WorldTransactionButton)
REGISTER_TYPE(ShopPreview)

}
