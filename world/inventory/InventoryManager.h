#pragma once
#include "engine/routines/Routine.h"
#include "engine/ui/ScrollView.h"
#include "online/records/WorldRecords.h"
#include "world/inventory/InventoryCategoryButton.h"
#include "world/inventory/InventoryItem.h"

namespace Kelvex::Games::Shop { class ShopController; }

namespace Kelvex::Games::Garden {

/// The panel of things that the learner owns and has not put down in the open space, a category at a time.
///
///     inventoryManager->AddItem(asset);           // comes back from the scene
///     inventoryManager->FocusOnItem(asset);       // opens its category and scrolls to it
class InventoryManager : public Component {
public:
    using Asset = AssetRef<InventoryItemAsset>;
    using OnGotInventory = Callback<const std::vector<InventoryItemModel>&>;

    struct InventoryModelAndAmount {
        Asset asset;
        InventoryItemModel model;
        /// How many are not placed.
        int amount = 0;
    };

    static Ref<InventoryManager> OfScene();

    /// Fetches and lists what the learner owns for the open space.
    void GetItemsFromWeb(OnGotInventory onGotInventory = {});
    void ShowInventory();
    void HideInventory() { content->SetActive(false); }
    void ScrollToTop();
    void CategoryButtonHandler(const Ref<InventoryCategoryButton>& button);
    /// Lists the open category anew.
    void UpdateForSelectedCategory();

    /// One comes back from the scene, or goes there.
    void AddItem(const Asset& asset);
    void RemoveItem(const Asset& asset);
    /// One was bought or sold.
    void AddItem(const InventoryItemModel& model);
    void RemoveItem(const InventoryItemModel& model);
    int GetAmountOfItem(const Asset& asset) const;
    /// Opens its category and brings it to the middle of the list, if there is any of it.
    void FocusOnItem(const Asset& asset);

    Category SelectedCategory() const;
    /// The panel: what is dropped on it is put away.
    Ref<SceneObject> Content() const { return content; }

private:
    void PlaceItemsInInventory(const std::vector<InventoryItemModel>& models);
    void ShowFailure(int code, const std::string& message, const OnGotInventory& onGotInventory);
    std::string CategoryInShop(const Asset& asset) const;
    Routine ScrollTo(Ref<InventoryItem> entry);

    Ref<SceneObject> content, emptyItem, parent;
    Ref<InventoryItem> itemTemplate;
    Ref<ScrollView> scrollRect;
    Ref<Shop::ShopController> shopController;
    std::vector<Ref<InventoryCategoryButton>> categoryButtons;
    std::vector<Category> gardenCategories{Category::garden_floor,  Category::garden_furniture, Category::garden_landscape,
                                           Category::garden_luxury, Category::garden_plants,    Category::garden_toys};
    std::vector<Category> houseCategories{Category::house_floors,      Category::house_furniture, Category::house_gadgets,
                                          Category::house_luxury,      Category::house_small_stuff, Category::house_toys,
                                          Category::house_walls};

    /// By code.
    std::map<std::string, InventoryModelAndAmount> _items;
    std::vector<Ref<InventoryItem>> _spawnedItems;
    Ref<InventoryCategoryButton> _selectedCategoryButton;
    DESCRIBE(InventoryManager, (Component), content, emptyItem, parent, itemTemplate, scrollRect,
             shopController, categoryButtons, gardenCategories, houseCategories, ShowInventory, HideInventory, ScrollToTop)
};

}
