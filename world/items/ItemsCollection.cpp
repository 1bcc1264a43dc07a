/*
 * Gives things their names and finds them by code, through a map that the first look-up builds and
 * later ones share.
 */
#include "world/items/ItemsCollection.h"

#include <algorithm>

namespace Kelvex::Games::Garden {

using ::Core::ItemAssets::ItemAssetExtensions;

std::string InventoryItemAsset::DisplayName() const {
    auto translated = ItemAssetExtensions::GetDisplayName(*this);
    return translated.empty() ? displayName : translated;
}

// "Roses" is plural; "Bag of Leaves" is not because of " of ", nor is "Cactus" because of "us".
// Without an English name the answer is no, even with treatAsPlural set.
bool InventoryItemAsset::IsPlural() const {
    auto english = ItemAssetExtensions::EnglishDisplayName(*this);
    if (english.empty()) return false;
    std::ranges::transform(english, english.begin(), [](unsigned char c) { return std::tolower(c); });
    return treatAsPlural || english.ends_with("wallpaper") ||
           (english.ends_with("s") && english.find(" of ") == english.npos && !english.ends_with("us"));
}

std::vector<std::string> InventoryItemAsset::NeededTexts() const { return {SpreadsheetTab() + "/" + name}; }

// emplace keeps the first entry of a code, so the collection's own items win over those of its
// parts. Parts are read one level deep: their own subcollections are not followed. Items added
// once the map is filled are not found.
const std::map<std::string, ItemsCollection::Item>& ItemsCollection::ItemsDictionary() const {
    if (!itemsDictionary.empty()) return itemsDictionary;
    auto add = [&](const std::vector<Item>& list) {
        for (auto& item : list)
            if (item && !item->excludedFromBuild) itemsDictionary.emplace(item->name, item);
    };
    add(items);
    for (auto& part : subcollections)
        if (part) add(part->items);
    return itemsDictionary;
}

ItemsCollection::Item ItemsCollection::GetItem(const std::string& code) const {
    auto& known = ItemsDictionary();
    auto found = known.find(code);
    return found == known.end() ? nullptr : found->second;
}

std::vector<ItemsCollection::Item> ItemsCollection::GetItems(const std::vector<std::string>& codes) const {
    std::vector<Item> found;
    for (auto& code : codes)
        if (auto item = GetItem(code)) found.push_back(item);
    return found;
}

REGISTER_TYPE(ThumbnailSettingsAsset)
REGISTER_TYPE(InventoryItemAsset)
REGISTER_TYPE(ItemsCollection)

}
