/*
 * Fetches catalogue and coins for the open space and makes a tab for each category that has a
 * known thing. Opening the shop, or the start of the scene, leads to LoadItemsAndCoins, whose
 * answer passes through OnCatalogReceived and CreateCategory to SelectTab. Answers may come late
 * or out of order, so the counter _request tells which load is the latest. _friendId remembers
 * whose shop was loaded last, and AskFor asks about that same one.
 */
#include "world/shop/ShopController.h"

#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "engine/animation/Animate.h"
#include "engine/scenes/Scenes.h"
#include "online/api/WebAPI.h"
#include "online/records/AccountRecords.h"
#include "online/user/User.h"
#include "world/garden/GardenRotationUI.h"
#include "world/garden/GardenSingleton.h"
#include "world/garden/SpaceStorageService.h"
#include "world/inventory/InventoryManager.h"
#include "world/shop/ShopItemController.h"
#include "world/shop/ShopPreview.h"

namespace Kelvex::Games::Shop {

using Garden::GardenSingleton;
using Gifting::GiftingManager;
using ::Synchronisation::WebAPI;

void WorldShopHeader::DisplayHeaderText(const std::string& location, const std::string& friendsName) {
    auto area = location == "house" ? ScriptLocalization::Common::House() : ScriptLocalization::Common::Garden();
    auto format = [](const char* term) { return Language::Now().Text(term); };
    headerText->SetText(friendsName.empty()
                            ? Utils::SafeString::Format(format("Garden/WorldShopHeader_Format_Standard"), area)
                            : Utils::SafeString::Format(format("Garden/WorldShopHeader_Format_Gifting"), friendsName, area));
}

void ShopController::OnStarted() {
    // _request is still 0 only if nobody has loaded yet; after an earlier Open, loading here would
    // replace a friend's shop with the own one.
    _itemController->GenerateShopItems();
    // Whoever is not signed in is on the way there.
    if (!_request && ::Common::User::Current()) LoadItemsAndCoins();
}

namespace {
std::string Location() { return Garden::SpaceStorageService::SpaceToLoad() == "house" ? "house" : "garden"; }
}

// Each load takes the next number, and its answer counts only while that number is the latest. If
// load 1 for the own shop answers after load 2 for a friend has begun, it is dropped.
void ShopController::LoadItemsAndCoins(std::optional<int> friendId) {
    _friendId = friendId;
    int request = ++_request;
    auto isLatest = [this, request] { return request == _request; };
    WebAPI::GetShopItems({this, [this, isLatest](const Garden::Catalog& catalog) {
                              if (isLatest()) OnCatalogReceived(catalog);
                          }},
                         {this, [this, isLatest, friendId](int, const std::string&) {
                              // Nobody is left before an empty shop, or before the own one when it is a friend's.
                              constexpr float pause = 3;
                              if (_shopTabs.empty() || friendId)
                                  Animate::Call(*this, pause, [this, isLatest, friendId] {
                                      // Asked again after the pause, in which the shop may have
                                      // been closed or another load begun. A retry is a full load
                                      // with a new number, so it can fail and be repeated the same
                                      // way.
                                      if (isLatest() && IsOpen()) LoadItemsAndCoins(friendId);
                                  });
                          }}, Location(), friendId);
    RefreshCoins();
}

// Asks the server anew instead of searching the catalogue already held. The pointer leads into
// that answer, so the callback must copy what it wants to keep. It gets null both for an id that
// is not there and for a failed request.
void ShopController::AskFor(const Garden::InventoryItemModel& item, Callback<const Garden::InventoryItemModel*> then) const {
    WebAPI::GetShopItems([then, id = item.id](const Garden::Catalog& catalog) {
                             for (auto& [category, models] : catalog.items)
                                 for (auto& model : models)
                                     if (model.id == id) return then(&model);
                             then(nullptr);
                         },
                         [then](int, const std::string&) { then(nullptr); }, Location(), _friendId);
}

void ShopController::RefreshCoins() {
    // A failure does nothing, and the last known number stays.
    WebAPI::GetCurrentCoins({this, [this](const ::Synchronisation::CoinsResponse& answer) { SetCoins(answer.coins); }}, {});
}

void ShopController::SetCoins(int coins) {
    _coins = coins;
    _coinsText->SetText(Format("{0:n0}", {coins}));
    // More or fewer digits change the width of the text, so the group around it is laid out again,
    // even while it is inactive.
    if (auto group = _coinsText->Object().FindInParents<LayoutGroup>(Also::Inactive)) Layout::Rebuild(*Rectangle::Of(group->Object()));
}

void ShopController::Open(const std::optional<Gifting::GiftingContext>& gift) {
    if (auto rotation = GardenSingleton::Instance()->rotationUI) rotation->Hide();
    // A context without a friendship is nobody's.
    std::optional<int> friendId;
    std::string friendsName;
    // A friend_id of 0 counts as none: the own shop is loaded, under the header without a name.
    if (gift && gift->friendship.friend_id) friendId = gift->friendship.friend_id, friendsName = gift->friendship.screen_name;
    _purchaseConfirmationText->SetText(
        gift ? Utils::SafeString::Format(Language::Now().Text("Garden/Popups_BuyMessage_Gifting"), friendsName)
             : Language::Now().Text("Garden/Popups_BuyMessage"));
    if (_avatarThumbnailController)
        _avatarThumbnailController->DisplayAvatarForUser(Garden::SpaceStorageService::SpaceToLoad(), friendId);
    LoadItemsAndCoins(friendId);
    _shopHeader->DisplayHeaderText(Garden::SpaceStorageService::SpaceToLoad(), friendsName);
    _content->SetActive(true);
}

void ShopController::OnCloseShopButtonPressed() {
    // Whoever came to give leaves the scene altogether, so nothing in it has to be put back.
    if (GiftingManager::HasGiftingContext()) return Scenes::Load("vovez");
    _content->SetActive(false);
    if (_buildModeUIObj) _buildModeUIObj->SetActive(true);
    GardenSingleton::Instance()->inventoryManager->UpdateForSelectedCategory();
    _shopPreview->OnClosedShop();
}

void ShopController::OnCatalogReceived(const Garden::Catalog& catalog) {
    _catalog = catalog;
    for (auto& tab : _shopTabs) Destroy(tab->Object());
    _shopTabs.clear();
    for (auto& [name, models] : catalog.items) CreateCategory(name, models);
    // Without this, front() below would be called on an empty list.
    if (_shopTabs.empty()) return;
    // The tabs are all new objects, so the open one is found again by its name. If its category is
    // gone, the first tab opens.
    auto last = std::ranges::find_if(_shopTabs, [&](auto& tab) { return tab->Object().Name() == selectedTabName; });
    SelectTab(last == _shopTabs.end() ? *_shopTabs.front() : **last);
}

void ShopController::CreateCategory(const std::string& name, const std::vector<Garden::InventoryItemModel>& models) {
    std::vector<std::string> codes;
    std::vector<Ware> items;
    // Each tab gets its own shared copies, which do not depend on how long the catalogue's models
    // live.
    for (auto& model : models) codes.push_back(model.code), items.push_back(std::make_shared<Garden::InventoryItemModel>(model));
    // A category in which no code is known to the collection gets no tab; one known code is
    // enough.
    if (GardenSingleton::Instance()->itemsCollection->GetItems(codes).empty()) return;
    auto& tab = Copy(_shopTabTemplate, _shopTabParent.Get());
    tab.Object().SetName(name);
    tab.Create(name, items, _itemController);
    tab.TabClicked.Add({this, &ShopController::SelectTab});
    _shopTabs.push_back(tab);
}

void ShopController::SelectTab(ShopTab& tab) {
    selectedTabName = tab.Object().Name();
    // Every tab is told, so the one that was open closes and exactly one stays selected.
    for (auto& other : _shopTabs) other->SelectTab(other == &tab);
}

REGISTER_TYPE(WorldShopHeader)
REGISTER_TYPE(ShopController)

}
