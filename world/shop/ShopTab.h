/*
 * Describes a tab that is filled once with a category's things and then switched on and off. Its
 * click goes out as TabClicked, and the listener answers with SelectTab, so that the tab doesn't
 * choose itself.
 */
#pragma once
#include "engine/ui/Layout.h"
#include "world/items/ItemsCollection.h"
#include "world/shop/ShopItem.h"

namespace Kelvex::Games::Shop {

class ShopItemController;

/// One category of the shop.
class ShopTab : public Component {
public:
    static constexpr const char* CATEGORY_LOCALIZATION_KEY_FORMAT = "Garden/Category__{0}";
    struct CategoryInfo {
        std::string name;
        Garden::Category category = Garden::Category::garden_toys;
        AssetRef<Sprite> icon;
        DESCRIBE(CategoryInfo, (), name, category, icon)
    };

    Event<ShopTab&> TabClicked;
    void Create(const std::string& name, const std::vector<Ware>& items, const Ref<ShopItemController>& itemController);
    void SelectTab(bool selected);
    /// Readable also for a category that no text knows.
    static std::string GetTabDisplayName(const std::string& name);

    // Added and removed with the same pair, so that switching the object off and on doesn't make
    // one tap count twice.
    void OnEnabled() override { _tabButton->onClick.Add({this, &ShopTab::Click}); }
    void OnDisabled() override { _tabButton->onClick.Remove({this, &ShopTab::Click}); }

private:
    static constexpr Vec3 defaultIconScale{1}, enlargedIconScale{1.168f};
    void Click() { TabClicked(*this); }

    Ref<Text> _tabName;
    Ref<Image> _tabIcon;
    Ref<Graphic> _tabBackground, _tabBackgroundContinued;
    Colour _defaultTabColor, _selectedTabColor;
    Ref<Button> _tabButton;
    Ref<LayoutElement> _layoutElement;
    // Searched by the name of the enum value. A category that isn't here gets _defaultThumbnail.
    std::vector<CategoryInfo> categoryData;
    AssetRef<Sprite> _defaultThumbnail;
    /// In the order in which they are shown.
    std::vector<Ware> _items;
    // Comes from Create, like _items, and is therefore not among the described fields.
    Ref<ShopItemController> _itemController;
    DESCRIBE(ShopTab, (Component), _tabName, _tabIcon, _tabBackground, _tabBackgroundContinued, _defaultTabColor,
             _selectedTabColor, _tabButton, _layoutElement, categoryData, _defaultThumbnail)
};

}
