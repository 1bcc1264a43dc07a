#pragma once
#include <map>

#include "core/language/ItemAssetExtensions.h"
#include "engine/describe/INeedsTexts.h"
#include "engine/describe/Type.h"
#include "engine/drawing/Sprite.h"
#include "engine/object/SceneObject.h"

/// The things for house and garden, as designers describe them: each is one entry in content/world-items/.
namespace Kelvex::Games::Garden {
using namespace Engine;

enum class Category {
    garden_toys, garden_furniture, garden_plants, garden_landscape, garden_luxury, garden_floor, house_furniture,
    house_small_stuff, house_gadgets, house_luxury, house_toys, house_floors, house_walls, house_pictures
};
DESCRIBE_ENUM(Category, garden_toys, garden_furniture, garden_plants, garden_landscape, garden_luxury, garden_floor,
              house_furniture, house_small_stuff, house_gadgets, house_luxury, house_toys, house_floors, house_walls,
              house_pictures)

/// Which of its sides a thing for the wall turns away from it.
enum class WallRotation { forward, back, left, right, up, down };
DESCRIBE_ENUM(WallRotation, forward, back, left, right, up, down)

/// How a thing stands before the camera that shows it alone.
class ThumbnailSettingsAsset : public DataAsset {
public:
    bool spin = true;
    float cameraTilt = 0;
    Vec3 offset{0, -0.5f, 1.5f};
    float angle = 0;
    DESCRIBE(ThumbnailSettingsAsset, (), spin, cameraTilt, offset, angle)
};

/// One thing. Its name is the code that layouts and the shop know it by; what it is called stands in the texts
/// "WorldItems/CODE".
///
///     Red Chair:
///       InventoryItemAsset: {category: house_furniture, price: 30, look: {use: Chair, colour: F6455D}, icon: *icon}
class InventoryItemAsset : public DataAsset, public ::Core::ItemAssets::IItemAsset, public INeedsTexts {
public:
    /// In a language that lacks its text.
    std::string displayName;
    bool treatAsPlural = false;
    Category category = Category::garden_toys;
    AssetRef<Sprite> icon;
    /// What stands in the scene.
    Ref<SceneObject> look;
    /// The layer that it is put on, where that is not the usual one.
    std::string overrideLayerName;
    /// It may stand on others; others may stand on it.
    bool canPlaceOnSurface = false, isSurface = false;
    /// It keeps to whole metres and right angles.
    bool snapToGrid = false;
    /// While it is moved, all of its materials change and not only the first.
    bool applyWireframeToAll = false;
    WallRotation wallRotation = WallRotation::forward;
    /// It hangs on walls, or stands at one.
    bool canPlaceOnWall = false, groundedWallItem = false;
    /// Its distance from the wall follows from its shape.
    bool uniquePositionOffset = false;
    /// Only wallpapers have one.
    AssetRef<Texture> wallpaperTexture;
    Vec2 wallpaperTiling{2.5f, 1};
    AssetRef<ThumbnailSettingsAsset> thumbnailSettings;
    /// Above 0 it takes the place of the settings' angle.
    float angleOverride = 0;
    bool isLearnerRewardItem = false, isContestRewardItem = false;
    /// It is no part of the catalogue.
    bool excludedFromBuild = false;
    /// What it costs, and beside what it stands there, in the shop of a school on one's own machine.
    int price = 0;
    std::string group;

    bool IsWallpaper() const { return wallpaperTexture != nullptr; }
    /// Others may stand on what lies flat on the ground.
    bool IsFlat() const { return category == Category::garden_floor || category == Category::house_floors; }
    std::string Name() const override { return name; }
    std::string SpreadsheetTab() const override { return "WorldItems"; }
    std::string DisplayName() const override;
    bool HasLocalisationKey() const { return ::Core::ItemAssets::ItemAssetExtensions::HasLocalisationKey(*this); }
    /// Whether English calls it "some" rather than "a".
    bool IsPlural() const override;
    std::vector<std::string> NeededTexts() const override;

    DESCRIBE(InventoryItemAsset, (), displayName, treatAsPlural, category, icon, look, overrideLayerName,
             canPlaceOnSurface, isSurface, snapToGrid, applyWireframeToAll, wallRotation, canPlaceOnWall, groundedWallItem,
             uniquePositionOffset, wallpaperTexture, wallpaperTiling, thumbnailSettings, angleOverride,
             isLearnerRewardItem, isContestRewardItem, excludedFromBuild, price, group)
};

/// The catalogue, which may be made of several.
///
///     if (auto asset = collection->GetItem("Pumpkin")) image->SetSprite(asset->icon);
class ItemsCollection : public DataAsset {
public:
    using Item = AssetRef<InventoryItemAsset>;
    std::vector<Item> items;
    std::vector<AssetRef<ItemsCollection>> subcollections;

    /// None for an unknown code.
    Item GetItem(const std::string& code) const;
    /// Those that exist, in the given order.
    std::vector<Item> GetItems(const std::vector<std::string>& codes) const;
    /// With those of its parts.
    int GetTotalItemsCount() const { return int(ItemsDictionary().size()); }
    DESCRIBE(ItemsCollection, (), items, subcollections)

private:
    /// By code; made at the first look-up.
    const std::map<std::string, Item>& ItemsDictionary() const;
    mutable std::map<std::string, Item> itemsDictionary;
};

}
