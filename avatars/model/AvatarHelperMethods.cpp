/*
 * Translates item categories between enum values, their names and the server's names, and ranks
 * them for when two things clash. Both directions of the server translation read the one table
 * webCategories, so a new category needs a single row there. The comparison and the sort share
 * their ranking through Priority.
 */
#include "avatars/model/AvatarHelperMethods.h"

#include <algorithm>

#include "avatars/catalogue/AvatarItemsCollection.h"
#include "core/collections/EnumUtil.h"
#include "engine/log/Log.h"

namespace Kelvex::Avatar3D {

using Category = AvatarItemCategory;
using namespace GamesFramework::Utils;

std::string NameOf(Category category) { return EnumUtil::NameOf(category); }

std::optional<Category> CategoryNamed(const std::string& name) {
    for (auto category : EnumUtil::GetValues<Category>())
        if (NameOf(category) == name) return category;
    return {};
}

namespace AvatarHelperMethods {

namespace {

constexpr std::pair<const char*, Category> webCategories[] = {
    {"face_skin", Category::Skin},         {"face_nose", Category::Nose},
    {"face_eyes", Category::Eyes},         {"face_hair", Category::Hair},
    {"face_ears", Category::Ears},         {"face_mouth", Category::Mouth},
    {"face_eyebrows", Category::Eyebrows}, {"face_details", Category::SkinDetails},
    {"clothing_eyewear", Category::Eyewear}, {"clothing_earwear", Category::Earwear},
    {"clothing_headwear", Category::Headwear}, {"clothing_tops", Category::Tops},
    {"clothing_bottoms", Category::Bottoms}, {"clothing_feet", Category::Feet},
    {"clothing_outfits", Category::Outfits}, {"clothing_wheelchairs", Category::Wheelchair}};

// The place in the list, counted from 0: Hair gives 0 and Outfits 4. A category that isn't listed
// gives -1, below them all.
int Priority(Category category) {
    constexpr Category order[] = {Category::Hair, Category::Earwear, Category::Eyewear, Category::Headwear, Category::Outfits};
    auto found = std::find(std::begin(order), std::end(order), category);
    return found == std::end(order) ? -1 : int(found - order);
}

}

std::optional<Category> FindWebCategory(const std::string& webCategory) {
    for (auto& [name, category] : webCategories)
        if (name == webCategory) return category;
    return {};
}

// A caller can't tell the fallback from a real "face_skin"; where that matters, FindWebCategory
// gives none instead.
Category ConvertWebCategory(const std::string& webCategory) {
    if (auto found = FindWebCategory(webCategory)) return *found;
    Engine::Log::Warning("The web category '" + webCategory +
                         "' could not be converted to an AvatarItemCategory. Returning default category");
    return Category::Skin;
}

std::string ConvertAvatarItemCategory(Category category) {
    for (auto& [name, known] : webCategories)
        if (known == category) return name;
    Engine::Log::Warning("The Zentu category '" + NameOf(category) +
                         "' could not be converted to an web category. Returning default category");
    return "";
}

// Leans on the numbers of the enum: face parts run from 0 to 7, and what is worn starts with Tops
// at 20. A new category needs a number on the right side of that.
bool IsClothingCategory(Category category) { return category >= Category::Tops; }

bool IsClothingCategory(const std::string& categoryName) {
    auto category = CategoryNamed(categoryName);
    return category && IsClothingCategory(*category);
}

// Equal ranks are not higher: Tops and Feet are both -1, so neither beats the other.
bool IsHigherPriority(Category category, Category than) { return Priority(than) < Priority(category); }

std::vector<Engine::AssetRef<AvatarItemAsset>> SortAssetsForConflictHandling(
    std::vector<Engine::AssetRef<AvatarItemAsset>> assets, bool ascendingOrder) {
    // Stable, so things of equal rank keep the order they came in. Ascending puts Tops (-1) before
    // Hair (0) and Outfits (4) last. No asset may be null, as its category is read here.
    std::stable_sort(assets.begin(), assets.end(), [&](auto& a, auto& b) {
        int first = Priority(a->category), second = Priority(b->category);
        return ascendingOrder ? first < second : second < first;
    });
    return assets;
}

}

}
