/*
 * Builds a category's tab and keeps its things sorted, so that choosing the tab only has to hand
 * them to the item controller. Create must come before SelectTab(true), which uses the controller
 * and the list stored there.
 */
#include "world/shop/ShopTab.h"

#include "core/collections/EnumUtil.h"
#include "engine/language/Format.h"
#include "world/garden/GardenSingleton.h"
#include "world/shop/ShopItemController.h"

namespace Kelvex::Games::Shop {

using GamesFramework::Utils::EnumUtil::NameOf;

void ShopTab::Create(const std::string& name, const std::vector<Ware>& items, const Ref<ShopItemController>& itemController) {
    auto info = std::ranges::find_if(categoryData, [&](auto& one) { return NameOf(one.category) == name; });
    bool isKnown = info != categoryData.end();
    // The translation or the readable key wins; the name from categoryData steps in only when both
    // are empty.
    auto label = GetTabDisplayName(name);
    _tabName->SetText(label.empty() && isKnown ? info->name : label);
    _itemController = itemController;
    _tabIcon->SetSprite(isKnown ? info->icon : _defaultThumbnail);
    auto colours = _tabButton->GetColours();
    colours.selected = {1, 1, 1, 1};
    _tabButton->SetColours(colours);

    struct Listed {
        int price;
        std::string name;
        Ware item;
    };
    std::vector<Listed> listed;
    // Things without an asset are left out, having no name to sort by.
    for (auto& item : items)
        if (auto asset = Garden::GardenSingleton::Instance()->itemsCollection->GetItem(item->code))
            listed.push_back({item->price, asset->DisplayName(), item});
    // Cheapest first, then by name: two things at 20 stand in alphabetical order before one at 35.
    std::ranges::stable_sort(listed, {}, [](auto& one) { return std::tie(one.price, one.name); });
    _items.clear();
    for (auto& one : listed) _items.push_back(one.item);
}

std::string ShopTab::GetTabDisplayName(const std::string& name) {
    auto text = Language::Now().Text(Format(CATEGORY_LOCALIZATION_KEY_FORMAT, {name}));
    if (!text.empty()) return text;
    // "house_wall_art" becomes "wall art". Without an underscore the whole name stays, because
    // npos + 1 is 0.
    text = name.substr(name.find('_') + 1);
    std::ranges::replace(text, '_', ' ');
    return text;
}

void ShopTab::SelectTab(bool selected) {
    // The open tab takes no more taps, so its list isn't filled again.
    _tabButton->SetInteractable(!selected);
    for (auto& background : {_tabBackground, _tabBackgroundContinued})
        if (background) background->SetColour(selected ? _selectedTabColor : _defaultTabColor);
    if (_tabBackgroundContinued) _tabBackgroundContinued->Object().SetActive(selected);
    _tabName->Object().SetActive(selected);
    _tabIcon->Object().SetLocalScale(selected ? enlargedIconScale : defaultIconScale);
    _layoutElement->preferredWidth = selected ? 240 : 200;
    _layoutElement->preferredHeight = selected ? 120 : 100;
    Layout::Mark(_layoutElement->Object());
    if (selected) _itemController->Populate(_items);
}

REGISTER_TYPE(ShopTab::CategoryInfo)
REGISTER_TYPE(ShopTab)

}
