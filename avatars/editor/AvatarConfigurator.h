#pragma once
#include "avatars/catalogue/AvatarItemsCollection.h"

namespace Kelvex::Avatar3D {

/// What an avatar shows of one category. Who chose to wear nothing there has an asset without a look.
struct AvatarAssetInformation {
    Engine::AssetRef<AvatarItemAsset> asset;
    /// What is to be seen of it beside all else that is worn: a template.
    Engine::Ref<Engine::SceneObject> look;
    /// The copy of a look that is on the avatar now, and which look that is.
    Engine::Ref<Engine::SceneObject> instance, shown;
};
using ShownItems = Engine::OrderedMap<AvatarItemCategory, AvatarAssetInformation>;

/// The rules that keep an avatar sound: what may be stored, and what can't be worn together.
///
///     model = AvatarConfigurator::ValidateAvatarModel(received, *catalogue, colours.get());
namespace AvatarConfigurator {

constexpr const char* NO_OUTFIT_OPTION = "No Outfit";
constexpr const char* AvatarLayerName = "Avatar";
constexpr const char* DefaultColourHex = "FFFFFF";

/// The layer that avatars are on.
int DefaultAvatarLayer();

/// A copy with one entry a category, an outfit (if only none), and colours that its items may have. Without default
/// colours all colours stay.
AvatarModel ValidateAvatarModel(const AvatarModel& model, const AvatarItemsCollection& catalogue,
                                const AvatarDefaultColours* defaultColours);
AvatarModel RemoveDuplicateCategoryEntriesFromAvatarModel(const AvatarModel& model,
                                                          const AvatarItemsCollection& catalogue);
/// Gives a feature the item's own colours where its own are not in the category's palette.
void ValidateFeatureColours(const AvatarItemAsset* asset, AvatarFeature& feature,
                            const AvatarDefaultColours* defaultColours);
/// Writes an item's colours into the model. Face items keep those that the learner chose.
void SetModelAvatarItemColours(const AvatarItemModelAndAsset& item, AvatarModel& model);
/// A copy that wears the category's default item, after the worn one was sold.
AvatarModel ReplaceAvatarModelAssetWithDefaultAsset(AvatarItemCategory category, const AvatarModel& model,
                                                    const DefaultAvatarAssets& defaults,
                                                    const AvatarDefaultColours* defaultColours);

bool Clash(const AvatarItemAsset& a, const AvatarItemAsset& b);
/// Takes the outfit off that clashes with something new, other than hair.
void AddressConflicts_AvatarModel(AvatarModel& model, const AvatarItemsCollection& catalogue,
                                  const AvatarItemAsset& newAsset);
/// Hides what an item leaves no room for, or gives the hair a cut that fits under it.
void AddressConflicts_AvatarVisuals(ShownItems& shown, const AvatarItemAsset& asset);

}

}
