#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/describe/Type.h"

namespace Kelvex::Avatar3D {

class AvatarItemAsset;

/// Where something is worn. The names are the keys of `AvatarModel::features`.
enum class AvatarItemCategory {
    Skin, Nose, Eyes, Hair, Ears, Mouth, Eyebrows, SkinDetails,
    Tops = 20, Bottoms, Feet, Eyewear, Earwear, Headwear,
    Outfits = 40,
    Wheelchair = 50
};
DESCRIBE_ENUM(AvatarItemCategory, Skin, Nose, Eyes, Hair, Ears, Mouth, Eyebrows, SkinDetails, Tops, Bottoms, Feet, Eyewear,
              Earwear, Headwear, Outfits, Wheelchair)

std::string NameOf(AvatarItemCategory category);
/// None for a name that is no category's.
std::optional<AvatarItemCategory> CategoryNamed(const std::string& name);

/// What the categories are called by the learning server, and how they stand to each other.
namespace AvatarHelperMethods {

/// "clothing_tops" and the like; skin, with a log line, for an unknown one.
AvatarItemCategory ConvertWebCategory(const std::string& webCategory);
std::optional<AvatarItemCategory> FindWebCategory(const std::string& webCategory);
std::string ConvertAvatarItemCategory(AvatarItemCategory category);

bool IsClothingCategory(AvatarItemCategory category);
bool IsClothingCategory(const std::string& categoryName);

/// Of two things that clash the higher one stays: outfits, then headwear, eyewear, earwear, hair, all else.
bool IsHigherPriority(AvatarItemCategory category, AvatarItemCategory than);
std::vector<Engine::AssetRef<AvatarItemAsset>> SortAssetsForConflictHandling(
    std::vector<Engine::AssetRef<AvatarItemAsset>> assets, bool ascendingOrder);

}

}
