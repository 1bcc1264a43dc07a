/*
 * Keeps how many of each thing lie unplaced in one map by code, and builds the visible rows from
 * it. A fetch fills the map afresh; later a thing placed, taken back, bought or sold changes one
 * entry by one. Each of these changes ends in UpdateForSelectedCategory, which throws all rows
 * away and copies new ones for the open category. The rows are only a view, so whoever changes the
 * map elsewhere has to call it too.
 */
#include "world/inventory/InventoryManager.h"

#include "core/collections/EnumUtil.h"
#include "core/errors/HumanReadableErrorScreen.h"
#include "core/helpers/UIExtensions.h"
#include "core/language/ScriptLocalization.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/ui/Canvas.h"
#include "online/api/WebAPI.h"
#include "online/config/GlobalConfiguration.h"
#include "online/web/WebTransitioner.h"
#include "world/garden/GardenCameraRig.h"
#include "world/garden/GardenSingleton.h"
#include "world/garden/SpaceChanges.h"
#include "world/garden/SpaceStorageService.h"
#include "world/shop/ShopController.h"

namespace Kelvex::Games::Garden {

using GamesFramework::Utils::EnumUtil::NameOf;
using ::Synchronisation::WebAPI;

namespace {

/// The list is never shorter: empty places show that there is room for more.
constexpr int leastCells = 7;

bool IsHouse() { return SpaceStorageService::SpaceToLoad() == "house"; }
const ItemsCollection& Catalogue() { return *GardenSingleton::Instance()->itemsCollection; }

}

Ref<InventoryManager> InventoryManager::OfScene() { return World::Now().Find<InventoryManager>(); }

void InventoryManager::GetItemsFromWeb(OnGotInventory onGotInventory) {
    // What is still on its way there counts already.
    auto storage = GardenSingleton::Instance()->spaceStorageService;
    // The answer's placed counts are subtracted from the owned ones, so asking before pending
    // changes are through would list amounts that are off by just those changes. Without a storage
    // service the space is given as -1.
    SpaceChanges::Instance().WhenThrough(storage ? storage->LoadedSpaceId() : -1, {this, [this, onGotInventory] {
        WebAPI::GetInventoryItems(IsHouse() ? "house" : "garden",
                                  {this, [this, onGotInventory](const std::vector<InventoryItemModel>& models) {
                                       // The map and the rows are filled first, so the callback
                                       // can already ask for amounts or focus on a thing.
                                       PlaceItemsInInventory(models);
                                       onGotInventory(models);
                                   }},
                                  {this, [this, onGotInventory](int code, const std::string& message) {
                                       ShowFailure(code, message, onGotInventory);
                                   }});
    }});
}

void InventoryManager::ShowFailure(int code, const std::string& message, const OnGotInventory& onGotInventory) {
    // For 401 the same request would fail again without a new sign-in, so there is no retry. On
    // any other code the retry starts over with the same callback, and the caller still gets its
    // answer later.
    if (code == 401)
        return GamesFramework::Manager::WebTransitioner::TransitionToWeb(
            GamesFramework::App::GlobalConfiguration::Now().CityPageUrl(), true);
    ::Common::Components::HumanReadableErrorScreen::DisplayErrorScreen(
        message, ScriptLocalization::Errors::InventoryManager_GetInventoryItemsError_Message(),
        {ScriptLocalization::Buttons::Retry(), {this, [this, onGotInventory] { GetItemsFromWeb(onGotInventory); }}},
        {Language::Now().Text("Garden/Leave"), [] { Scenes::Load("vovez"); }}, true);
}

void InventoryManager::PlaceItemsInInventory(const std::vector<InventoryItemModel>& models) {
    _items.clear();
    for (auto& model : models) {
        // Owned 5 and placed 2 leave 3; a negative count from the server is taken as 0 before
        // subtracting. A thing whose pieces are all placed keeps its entry with amount 0 and still
        // gets a row.
        if (auto asset = Catalogue().GetItem(model.code)) _items[model.code] = {asset, model, std::max(model.owned, 0) - std::max(model.placed, 0)};
        else Log::Warning("Was not able to find an item asset with code: " + model.code);
    }
    // This switches the panel on, so the hiding below must come after it.
    ShowInventory();
    // Who walks about does not see it.
    if (auto cameras = GardenSingleton::Instance()->cameraRig; cameras && !cameras->IsInBuildMode()) HideInventory();
}

void InventoryManager::ShowInventory() {
    // Those of the open place, also before the school has answered.
    auto& shown = IsHouse() ? houseCategories : gardenCategories;
    // The buttons are switched before the choice, which looks only at active ones. The earlier
    // selection stays if its button is still active; otherwise the button standing first among its
    // siblings wins, whatever its place in categoryButtons.
    for (auto& other : categoryButtons) other->Object().SetActive(std::ranges::count(shown, other->category) > 0);
    auto button = _selectedCategoryButton;
    if (!button || !button->Object().IsActive()) {
        button = nullptr;
        for (auto& other : categoryButtons)
            if (other->Object().IsActive() && (!button || other->Object().Index() < button->Object().Index())) button = other;
    }
    content->SetActive(true);
    if (button) CategoryButtonHandler(button);
}

void InventoryManager::ScrollToTop() {
    if (auto* list = Rectangle::Of(*parent)) list->SetAnchoredPosition({0, 0});
}

void InventoryManager::CategoryButtonHandler(const Ref<InventoryCategoryButton>& button) {
    _selectedCategoryButton = button;
    for (auto& other : categoryButtons) other->SetHighlighted(other == button);
    // One container holds the rows of all categories, so without this a new category would open at
    // the scroll offset of the last.
    ScrollToTop();
    if (auto row = button->Object().Parent())
        if (auto* box = Rectangle::Of(*row)) Layout::Rebuild(*box);
    UpdateForSelectedCategory();
}

// The fallback lets the list be rebuilt before any button was chosen, for instance by an early
// AddItem.
Category InventoryManager::SelectedCategory() const {
    return _selectedCategoryButton ? _selectedCategoryButton->category : Category::garden_landscape;
}

void InventoryManager::UpdateForSelectedCategory() {
    // Pointers into the map are enough, since nothing here inserts or erases until the rows are
    // made.
    std::vector<std::pair<std::string, const InventoryModelAndAmount*>> shown;
    for (auto& [code, item] : _items)
        if (item.model.category == NameOf(SelectedCategory()))
            // What every room begins with comes first.
            shown.emplace_back(code == "whitewall" ? "" : item.asset->DisplayName(), &item);
    // An empty name sorts before any other. Equal names keep the map's order by code, so their
    // rows do not swap places from one rebuild to the next.
    std::ranges::stable_sort(shown, {}, [](auto& entry) -> auto& { return entry.first; });

    // Goes through the children and not _spawnedItems, because the empty places are children too
    // but are not in that list.
    for (int i = 0; i < parent->ChildCount(); ++i) Destroy(parent->Child(i));
    _spawnedItems.clear();
    for (auto& [name, item] : shown) {
        auto& entry = Copy(itemTemplate, parent.Get());
        entry.SetAsset(item->asset);
        entry.SetAmount(item->amount);
        _spawnedItems.push_back(entry);
    }
    // 5 things get 2 empty places after them; 7 or more get none.
    for (int cells = int(shown.size()); cells < leastCells; ++cells) Copy(*emptyItem, parent.Get());
}

// The shop's category is preferred to the asset's own. With no shop, or a catalogue that lacks the
// code, the asset decides.
std::string InventoryManager::CategoryInShop(const Asset& asset) const {
    if (shopController)
        for (auto& [category, models] : shopController->Catalog().items)
            for (auto& model : models)
                if (model.code == asset->name) return model.category;
    return NameOf(asset->category);
}

void InventoryManager::AddItem(const Asset& asset) {
    // An entry that exists is left as it is and only counted up. A new one starts at 0, so it ends
    // at 1.
    auto [item, isNew] = _items.try_emplace(asset->name);
    if (isNew) {
        item->second.asset = asset;
        item->second.model.code = asset->name;
        item->second.model.category = CategoryInShop(asset);
    }
    ++item->second.amount;
    UpdateForSelectedCategory();
}

void InventoryManager::AddItem(const InventoryItemModel& model) {
    auto asset = Catalogue().GetItem(model.code);
    if (!asset) return;
    // A new entry counts 1 after this, whatever number of owned pieces the model carries.
    auto [item, isNew] = _items.try_emplace(model.code, asset, model);
    ++item->second.amount;
    UpdateForSelectedCategory();
}

void InventoryManager::RemoveItem(const Asset& asset) {
    auto item = _items.find(asset->name);
    if (item == _items.end()) return Log::Error("Cannot remove the item because we did not have it in the inventory: " + asset->name);
    // The last piece takes its entry along, and the row goes with it; a later AddItem makes the
    // entry anew.
    if (--item->second.amount <= 0) _items.erase(item);
    UpdateForSelectedCategory();
}

void InventoryManager::RemoveItem(const InventoryItemModel& model) {
    if (auto asset = Catalogue().GetItem(model.code)) RemoveItem(asset);
}

int InventoryManager::GetAmountOfItem(const Asset& asset) const {
    auto item = _items.find(asset->name);
    return item == _items.end() ? 0 : item->second.amount;
}

void InventoryManager::FocusOnItem(const Asset& asset) {
    // A wallpaper may be focused at amount 0, as long as it has an entry.
    if (!asset || !_items.contains(asset->name) || (GetAmountOfItem(asset) <= 0 && !asset->IsWallpaper())) return;
    auto button = std::ranges::find(categoryButtons, asset->category, [](auto& b) { return b->category; });
    if (button == categoryButtons.end()) return;
    // This replaces _spawnedItems, so the search for the row can only come afterwards.
    CategoryButtonHandler(*button);
    for (auto& entry : _spawnedItems)
        if (entry && entry->Asset() == asset) StartRoutine(*this, ScrollTo(entry));
}

// The row is taken by value because the routine outlives the call that started it. Another rebuild
// during the two frames may destroy it, hence the check before its rectangle is measured.
Routine InventoryManager::ScrollTo(Ref<InventoryItem> entry) {
    co_await NextFrame();
    co_await NextFrame();
    if (!entry) co_return;
    Ui::LayoutAll();
    UIExtensions::ScrollToCenter(scrollRect, *Rectangle::Of(entry->Object()));
}

REGISTER_TYPE(InventoryManager)

}
