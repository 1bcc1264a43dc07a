/*
 * Answers questions about the avatar catalogue and turns what designers typed into the forms used
 * at run time. The two converting methods of an item fill its mutable fields, so they work on
 * const assets and belong before any reading of scores or restricted palettes. The collection's
 * lookups walk the item list from the front, pass over null entries and return shared references
 * in list order.
 */
#include "avatars/catalogue/AvatarItemsCollection.h"

#include <algorithm>
#include <sstream>

#include "engine/drawing/Renderer.h"
#include "engine/language/Language.h"
#include "engine/log/Log.h"
#include "engine/maths/Colours.h"
#include "online/records/AvatarDefaultModels.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

// The first palette that lists the category wins. An unknown category name matches none and gives
// null.
const AvatarColourPalette* AvatarDefaultColours::PaletteOf(const std::string& categoryName) const {
    auto category = CategoryNamed(categoryName);
    for (auto& palette : avatarColourPalettes)
        if (category && std::count(palette->categories.begin(), palette->categories.end(), *category)) return palette.get();
    return nullptr;
}

// Collects depth first, and the first weight found for a part stays: with TORSO at 70 here and at
// 100 in an additional profile, the result has 70. Profiles must not include each other in a
// circle, as nothing else ends the recursion.
AvatarBlendShapeProfile::Pairs AvatarBlendShapeProfile::ReturnAllBlendShapeIndexValuePairs() const {
    auto all = blendShapeIndexValuePairs;
    for (auto& other : additionalBlendShapeProfiles)
        for (auto& pair : other->ReturnAllBlendShapeIndexValuePairs())
            if (!ListContainsBlendShapesIndex(pair.blendShapesIndex, all)) all.push_back(pair);
    return all;
}

bool AvatarBlendShapeProfile::ListContainsBlendShapesIndex(BlendShapesIndex index, const Pairs& list) {
    return std::ranges::any_of(list, [&](auto& pair) { return pair.blendShapesIndex == index; });
}

// A missing text is logged and comes back empty, which is what HasLocalisationKey tests.
std::string AvatarItemAsset::DisplayName() const {
    auto text = Language::Now().Text("AvatarItems/" + name);
    if (text.empty()) Log::Warning("Localisation not found for AvatarItems item: " + name);
    return text;
}

bool AvatarItemAsset::CustomisableInWardrobe() const {
    return customiseInWardrobeOverride || std::ranges::count(customisableInWardrobeCategories, category);
}

// Judges by the English name whatever language is on, unless treatAsPlural decides. "Sunglasses"
// is plural; "Dress", "Cactus" and "Pair of Shoes" are not, because of "ss", "us" and " of ".
bool AvatarItemAsset::IsPlural() const {
    if (treatAsPlural) return true;
    auto english = Language::Now().Text("AvatarItems/" + name, "en-GB");
    std::transform(english.begin(), english.end(), english.begin(), [](unsigned char c) { return std::tolower(c); });
    return english.ends_with("s") && english.find(" of ") == english.npos && !english.ends_with("us") &&
           !english.ends_with("ss");
}

// Joins the flags into one mask: Conflict_Eyewear (1) and Conflict_MediumHair (8) give 9. Two
// masks with a common bit mean that the items share a conflict.
unsigned AvatarItemAsset::Conflicts() const {
    unsigned all = 0;
    for (auto conflict : clothingInteractionConflicts) all |= unsigned(conflict);
    return all;
}

void AvatarItemAsset::DressUpClothingItemScoresToDicitonary() const {
    // Without a list, scores that were entered directly in themeScoreDict stay.
    if (dressUpClotheScores.empty()) return;
    // Clearing first lets this run again on the same item without taking its own earlier entries
    // for duplicates.
    themeScoreDict.clear();
    for (auto& [theme, score] : dressUpClotheScores) {
        if (themeScoreDict.Find(theme)) throw std::invalid_argument(name + " has two scores for one theme");
        themeScoreDict[theme] = score;
    }
}

void AvatarItemAsset::ConvertStringBlockToColourPalette() const {
    auto convert = [this](const std::string& text, std::vector<std::string>& pieces, std::vector<Colour>& palette) {
        // An empty text leaves the palette as it was entered.
        if (text.empty()) return;
        pieces.clear(), palette.clear();
        std::istringstream all(text);
        for (std::string piece; std::getline(all, piece, ',');) {
            // Blanks go before reading, so "#F6455D, #3CC47C" gives two pieces that both begin
            // with "#".
            std::erase(piece, ' ');
            pieces.push_back(piece);
            // A piece that can't be read stays among the pieces but adds no colour, so the two
            // lists may differ in length and must not be matched by index.
            if (auto colour = ReadColour(piece)) palette.push_back(*colour);
            else Log::Warning("'" + piece + "' of " + name + " is no colour");
        }
    };
    convert(restrictedPrimaryColours, restrictedPrimaryColourPaletteString, restrictedPrimaryColourPalette);
    convert(restrictedSecondaryColours, restrictedSecondaryColourPaletteString, restrictedSecondaryColourPalette);
}

// Measures the diagonal of the mesh's box: a size of 0.3 by 0.4 by 0 gives 0.5, hence 500. Without
// a look, a renderer or a mesh it is 0.
float AvatarItemAsset::CalculateMeshSize() const {
    auto renderer = look ? look->FindBelow<MeshRenderer>(Also::Inactive) : nullptr;
    auto* mesh = renderer ? renderer->DrawnMesh() : nullptr;
    constexpr float millimetres = 1000;
    return mesh ? glm::length(mesh->Box().size) * millimetres : 0;
}

AssetRef<AvatarItemAsset> DefaultAvatarAssets::ReturnDefaultAvatarAsset(AvatarItemCategory category) const {
    for (auto& asset : defaultAssetsList)
        if (asset && asset->category == category) return asset;
    return {};
}

// An item excluded from the build is treated like an unknown name.
AssetRef<AvatarItemAsset> AvatarItemsCollection::GetItem(const std::string& itemName) const {
    for (auto& item : items)
        if (item && !item->excludedFromBuild && item->name == itemName) return item;
    return {};
}

// Keeps the order of the names; a name given twice yields its item twice, and an unknown one
// leaves no gap.
std::vector<AssetRef<AvatarItemAsset>> AvatarItemsCollection::GetItems(const std::vector<std::string>& names) const {
    std::vector<Item> found;
    for (auto& name : names)
        if (auto item = GetItem(name)) found.push_back(item);
    return found;
}

std::vector<AssetRef<AvatarItemAsset>> AvatarItemsCollection::GetItemsFromCategory(AvatarItemCategory category) const {
    std::vector<Item> found;
    for (auto& item : items)
        if (item && !item->excludedFromBuild && item->category == category) found.push_back(item);
    return found;
}

std::vector<AssetRef<AvatarItemAsset>> AvatarItemsCollection::GetItemsFromCategory(const std::string& categoryName) const {
    auto category = CategoryNamed(categoryName);
    return category ? GetItemsFromCategory(*category) : std::vector<Item>();
}

// Filters the pairs it is given, not the catalogue, and doesn't look at excludedFromBuild.
std::vector<AvatarItemModelAndAsset> AvatarItemsCollection::GetItemsFromCategory(
    const std::string& categoryName, const std::vector<AvatarItemModelAndAsset>& items) {
    std::vector<AvatarItemModelAndAsset> found;
    for (auto& item : items)
        if (item.asset && NameOf(item.asset->category) == categoryName) found.push_back(item);
    return found;
}

std::vector<AssetRef<AvatarItemAsset>> AvatarItemsCollection::GetNoItemAssets() const {
    std::vector<Item> found;
    for (auto& item : items)
        if (item && item->NoItemAsset()) found.push_back(item);
    return found;
}

// Reads themeScoreDict, so scores that stand only in dressUpClotheScores count once they have been
// converted.
std::vector<AssetRef<AvatarItemAsset>> AvatarItemsCollection::BestDressedItems() const {
    std::vector<Item> found;
    for (auto& item : items)
        if (item && !item->excludedFromBuild && !item->themeScoreDict.empty()) found.push_back(item);
    return found;
}

REGISTER_TYPE(DressUpClothesScore)
REGISTER_TYPE(AvatarColourPalette)
REGISTER_TYPE(AvatarDefaultColours)
REGISTER_TYPE(BlendShapeIndexValuePairs)
REGISTER_TYPE(AvatarBlendShapeProfile)
REGISTER_TYPE(AvatarItemAsset)
REGISTER_TYPE(DefaultAvatarAssets)
REGISTER_TYPE(AvatarItemsCollection)

}
