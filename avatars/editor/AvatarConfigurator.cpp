/*
 * Keeps an avatar model fit to store and decides what may be worn together. Validation drops
 * duplicate entries, adds a missing outfit entry and brings colours into line with the palettes;
 * replacing a sold item reuses that colour check. Functions that return a model work on a copy,
 * the others change the caller's object. Conflicts are settled in two places: in the model a
 * clashing outfit is taken off, while among the shown items a look is hidden or swapped and the
 * model stays as it was.
 */
#include "avatars/editor/AvatarConfigurator.h"

#include <algorithm>
#include <map>

#include "engine/log/Log.h"
#include "engine/maths/Colours.h"
#include "engine/object/Layers.h"

namespace Kelvex::Avatar3D::AvatarConfigurator {

using namespace Engine;

namespace {

// Both sides go through ToHex, so two spellings of one colour count as equal. Text that ReadColour
// can't read is in no palette.
bool IsIn(const std::vector<Colour>& colours, const std::string& hex) {
    auto wanted = ReadColour(hex);
    return wanted && std::any_of(colours.begin(), colours.end(), [&](Colour c) { return ToHex(c) == ToHex(*wanted); });
}

}

int DefaultAvatarLayer() { return Layers::Use(AvatarLayerName); }

AvatarModel ValidateAvatarModel(const AvatarModel& model, const AvatarItemsCollection& catalogue,
                                const AvatarDefaultColours* defaultColours) {
    auto valid = RemoveDuplicateCategoryEntriesFromAvatarModel(model, catalogue);
    if (!valid.features) valid.features.emplace();
    if (!valid.features->Find("Outfits")) (*valid.features)["Outfits"] = {NO_OUTFIT_OPTION, {}};
    for (auto& [category, feature] : *valid.features) {
        if (feature.colours.empty()) feature.colours = {DefaultColourHex, DefaultColourHex};
        // Stored documents may lack the second one.
        feature.colours.resize(std::max<std::size_t>(2, feature.colours.size()));
        ValidateFeatureColours(catalogue.GetItem(feature.code).get(), feature, defaultColours);
    }
    return valid;
}

AvatarModel RemoveDuplicateCategoryEntriesFromAvatarModel(const AvatarModel& model,
                                                          const AvatarItemsCollection& catalogue) {
    auto copy = model;
    if (!copy.features) return copy;
    // Keys are grouped by the category of the item they hold, not by their own name: with "Hair"
    // and "OldHair" both holding hair, "OldHair" goes. Removal waits for a second loop, since it
    // would disturb the one over the features. Codes unknown to the catalogue join no group and
    // stay.
    std::map<std::string, std::vector<std::string>> keysOf;
    for (auto& [key, feature] : *copy.features)
        if (auto item = catalogue.GetItem(feature.code)) keysOf[NameOf(item->category)].push_back(key);
    for (auto& [category, keys] : keysOf)
        if (keys.size() > 1)
            for (auto& key : keys)
                if (key != category) copy.features->Remove(key);
    return copy;
}

void ValidateFeatureColours(const AvatarItemAsset* asset, AvatarFeature& feature,
                            const AvatarDefaultColours* defaultColours) {
    if (!asset || !defaultColours || asset->defaultColours.empty()) return;
    auto* palette = defaultColours->PaletteOf(NameOf(asset->category));
    if (!palette) return;
    // Goes as far as both lists reach: with two stored colours and one default, the second is left
    // alone.
    for (std::size_t i = 0; i < feature.colours.size() && i < asset->defaultColours.size(); ++i)
        if (!IsIn(palette->colors, feature.colours[i])) feature.colours[i] = ToHex(asset->defaultColours[i]);
}

void SetModelAvatarItemColours(const AvatarItemModelAndAsset& item, AvatarModel& model) {
    auto& record = item.model;
    if (!item.asset || record.category.find("face_") != std::string::npos) return;
    auto category = AvatarHelperMethods::FindWebCategory(record.category);
    if (!category) {
        Log::Warning("The corresponding AvatarItemCategory could not be found for '" + record.category + " on " +
                     record.code + "'. Unable to edit model");
        return;
    }
    auto* feature = model.features ? model.features->Find(NameOf(*category)) : nullptr;
    if (!feature || feature->colours.empty()) {
        Log::Warning("The AvatarModel provided does not contain the feature or colours array needed. Model needs validation.");
        return;
    }
    // An empty hex in the record means no change, so the model's colour stays.
    if (!record.primary_colour_hex.empty()) feature->colours[0] = record.primary_colour_hex;
    if (!record.secondary_colour_hex.empty() && feature->colours.size() > 1)
        feature->colours[1] = record.secondary_colour_hex;
}

AvatarModel ReplaceAvatarModelAssetWithDefaultAsset(AvatarItemCategory category, const AvatarModel& model,
                                                    const DefaultAvatarAssets& defaults,
                                                    const AvatarDefaultColours* defaultColours) {
    auto copy = model;
    auto asset = defaults.ReturnDefaultAvatarAsset(category);
    auto* feature = copy.features ? copy.features->Find(NameOf(category)) : nullptr;
    if (!feature || !asset) return copy;
    feature->code = asset->name;
    feature->colours.resize(std::max<std::size_t>(2, feature->colours.size()));
    // The old item's colours become white first; the check below then puts in the item's own
    // colour where the palette has no white.
    for (std::size_t i = 0; i < asset->defaultColours.size() && i < 2; ++i) feature->colours[i] = DefaultColourHex;
    ValidateFeatureColours(asset.get(), *feature, defaultColours);
    return copy;
}

// Conflicts are bit sets: 0b011 and 0b110 share a bit and clash, 0b001 and 0b110 don't.
bool Clash(const AvatarItemAsset& a, const AvatarItemAsset& b) { return (a.Conflicts() & b.Conflicts()) != 0; }

void AddressConflicts_AvatarModel(AvatarModel& model, const AvatarItemsCollection& catalogue,
                                  const AvatarItemAsset& newAsset) {
    auto* feature = model.features ? model.features->Find("Outfits") : nullptr;
    auto outfit = feature ? catalogue.GetItem(feature->code) : nullptr;
    // Hair leaves the outfit on, because AddressConflicts_AvatarVisuals can give it another cut
    // instead.
    if (!outfit || newAsset.category == AvatarItemCategory::Outfits || newAsset.category == AvatarItemCategory::Hair) return;
    if (Clash(*outfit, newAsset)) feature->code = NO_OUTFIT_OPTION;
}

void AddressConflicts_AvatarVisuals(ShownItems& shown, const AvatarItemAsset& asset) {
    for (auto& [category, worn] : shown) {
        if (!worn.asset || !worn.look || worn.asset.get() == &asset || !Clash(*worn.asset, asset)) continue;
        auto& allowed = asset.assetConflictExceptions;
        if (std::find(allowed.begin(), allowed.end(), worn.asset->name) != allowed.end()) continue;
        // Of two clashing items the one whose category ranks lower gives way.
        if (!AvatarHelperMethods::IsHigherPriority(asset.category, category)) continue;
        // Hair under something without the small hair conflict gets another cut: the asset's
        // override if it has one, else the hair's own alternate look. With that conflict, or in
        // other categories, the look is hidden.
        bool leavesRoom = category == AvatarItemCategory::Hair &&
                          !(asset.Conflicts() & unsigned(ClothingInteractionConflicts::Conflict_SmallHair));
        worn.look = !leavesRoom                 ? nullptr
                    : asset.hatFriendlyOverride ? asset.hatFriendlyOverride->look
                                                : worn.asset->look_alternate;
    }
}

}
