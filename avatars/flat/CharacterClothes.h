#pragma once
#include "engine/describe/Type.h"
#include "engine/text/Font.h"

/// What flat characters wear, and what is written on them.
namespace Kelvex::GamesFramework::Characters {

enum class ClothesCategory { Belt, Bottom, FormalWear, Earwear, Eyewear, Headwear, Jacket, Shoes, Socks, Top };

/// Decides where a thing is drawn; its name is part of its textures' names.
enum class ClothesSubcategory {
    Wristwear, Earwear, Socks, Tights, Shoes, Tops, TightTrousers, Belts, Boots, BaggyTrousers, Shorts, Skirts, FormalWear,
    Cardigans, Jackets, LongCoats, Eyewear, Headwear, Outfits
};
DESCRIBE_ENUM(ClothesSubcategory, Wristwear, Earwear, Socks, Tights, Shoes, Tops, TightTrousers, Belts, Boots, BaggyTrousers,
              Shorts, Skirts, FormalWear, Cardigans, Jackets, LongCoats, Eyewear, Headwear, Outfits)

/// Their names are the keys of clothes in an avatar's body text.
enum class ClothesMapperCategory {
    zentu_belt, zentu_bottom, zentu_dress, zentu_earwear, zentu_eyewear, zentu_headwear, zentu_jacket, zentu_shoes,
    zentu_socks, zentu_top
};
DESCRIBE_ENUM(ClothesMapperCategory, zentu_belt, zentu_bottom, zentu_dress, zentu_earwear, zentu_eyewear, zentu_headwear,
              zentu_jacket, zentu_shoes, zentu_socks, zentu_top)

enum class ClothesItemSides { FrontAndBack, FrontOnly, BackOnly };

/// How fine the pictures are.
enum class AvatarQuality { High, Medium };

/// One thing to wear. Two are the same when they look the same: by kind, number and colour.
struct ClothesItem {
    ClothesCategory Category;
    ClothesSubcategory Subcategory;
    /// The number of its textures.
    int Id;
    bool IsDefault = false, IsSilly = false;
    Characters::ClothesItemSides ClothesItemSides;
    /// Tints its masks; clear until somebody chooses one.
    Engine::Colour Colour{0, 0, 0, 0};

    ClothesItem(ClothesCategory category, ClothesSubcategory subcategory, int id, bool isDefault, bool isSilly,
                Characters::ClothesItemSides sides)
        : Category(category), Subcategory(subcategory), Id(id), IsDefault(isDefault), IsSilly(isSilly),
          // Nobody has glasses on the back of the head.
          ClothesItemSides(category == ClothesCategory::Eyewear ? Characters::ClothesItemSides::FrontOnly : sides) {}

    /// In whatever colours.
    bool TextureEquals(const ClothesItem& other) const { return Subcategory == other.Subcategory && Id == other.Id; }
    bool operator==(const ClothesItem& other) const { return TextureEquals(other) && Colour == other.Colour; }
    /// Any order, for sets.
    bool operator<(const ClothesItem& other) const;
    std::string ToString() const;
};

struct CharacterClothes {
    std::set<ClothesItem> Clothes;
    bool operator==(const CharacterClothes&) const = default;
};

/// Words on a flat character, at a place of its layout.
struct CharacterTextDecal {
    Engine::Vec3 Position{0};
    /// In degrees.
    Engine::Vec3 Rotation{0};
    Engine::Colour Colour;
    std::string Text;
    /// The letters are as high as the character size says; the font size is kept for those who ask.
    int FontSize = 0, CharacterSize = 0;
    Engine::AssetRef<Engine::Typeface> Font;
};

struct CharacterDecals {
    std::vector<std::shared_ptr<const CharacterTextDecal>> TextDecals;
    void AddText(CharacterTextDecal decal) {
        TextDecals.push_back(std::make_shared<CharacterTextDecal>(std::move(decal)));
    }
    bool operator==(const CharacterDecals&) const = default;
};

/// The part of the layout that a picture shows.
struct SnapshotBox {
    Engine::Vec2 Position, Size;
    bool operator==(const SnapshotBox& other) const;
};
constexpr SnapshotBox wholeCharacterBox{{512, 512}, {1024, 1024}}, headBox{{667, 67}, {160, 148}};

}
