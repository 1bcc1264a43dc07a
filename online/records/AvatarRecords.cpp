/*
 * Compares avatars and items, and reads and changes the wheelchair entry of a model. The
 * comparisons share a helper in which an empty colour on the wanted side matches any, so
 * a.Equals(b) can differ from b.Equals(a). Which side is the wanted one changes from method to
 * method.
 */
#include "online/records/AvatarRecords.h"

namespace Kelvex::Avatar3D {

namespace {

/// Stored documents carry two colours; one that is missing counts as empty.
std::string ColourAt(const AvatarFeature& feature, std::size_t index) {
    return index < feature.colours.size() ? feature.colours[index] : "";
}

bool Matches(const std::string& wanted, const std::string& actual) { return wanted.empty() || wanted == actual; }

}

bool AvatarFeature::Equals(const AvatarFeature& other) const {
    return code == other.code && Matches(ColourAt(other, 0), ColourAt(*this, 0)) &&
           Matches(ColourAt(other, 1), ColourAt(*this, 1));
}

bool AvatarModel::Equals(const AvatarModel& other) const {
    // Equal sizes and a match for each category of `other` leave no room for an extra one here.
    // Two models without features are not equal.
    if (!features || !other.features || features->size() != other.features->size()) return false;
    for (auto& [category, feature] : *other.features) {
        auto* own = features->Find(category);
        // The call runs from `other` to this model, so it is a colour missing in this model that
        // matches any.
        if (!own || !feature.Equals(*own)) return false;
    }
    return true;
}

bool AvatarModel::HasWheelchair() const {
    auto* feature = features ? features->Find(WHEELCHAIR_FEATURE_NAME) : nullptr;
    // An entry alone is not enough: an empty code and "No Wheelchair" both count as none.
    return feature && !feature->code.empty() && feature->code != NO_WHEELCHAIR_ASSET_NAME;
}

void AvatarModel::RemoveWheelchair() {
    if (auto* feature = features ? features->Find(WHEELCHAIR_FEATURE_NAME) : nullptr)
        feature->code = NO_WHEELCHAIR_ASSET_NAME;
}

void AvatarModel::EnforceWheelchair() {
    if (!features) return;
    // An existing entry keeps its colours; only a new one gets black for both.
    if (auto* feature = features->Find(WHEELCHAIR_FEATURE_NAME))
        feature->code = WHEELCHAIR_ASSET_NAME;
    else
        (*features)[WHEELCHAIR_FEATURE_NAME] = {WHEELCHAIR_ASSET_NAME, {"000000", "000000"}};
}

bool AvatarModel::HasItem(const AvatarItemModel& item, bool compareColours) const {
    if (!features) return false;
    // The item's category is not looked at, and an item colour left empty matches whatever is
    // worn.
    AvatarFeature wanted(item.code, {item.primary_colour_hex, item.secondary_colour_hex});
    for (auto& [category, feature] : *features)
        if (compareColours ? feature.Equals(wanted) : feature.code == item.code) return true;
    return false;
}

bool AvatarItemModel::Equals(const AvatarItemModel& other) const {
    return code == other.code && category == other.category &&
           Matches(primary_colour_hex, other.primary_colour_hex) &&
           Matches(secondary_colour_hex, other.secondary_colour_hex);
}

REGISTER_TYPE(AvatarFeature)
REGISTER_TYPE(AvatarModel)
REGISTER_TYPE(AvatarModelAndVersion)
REGISTER_TYPE(Version)
REGISTER_TYPE(AvatarItemModel)
REGISTER_TYPE(AvatarItemsResponse)

}
