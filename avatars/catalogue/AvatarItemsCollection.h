#pragma once
#include "avatars/model/AvatarHelperMethods.h"
#include "engine/animation/StateMachine.h"
#include "engine/object/SceneObject.h"
#include "online/records/AvatarRecords.h"

/// All that an avatar can wear, as designers describe it: each thing is one entry in content/avatar-3d/.
namespace Kelvex::Avatar3D {

class AvatarDefaultModels;

/// What a thing gets in the way of. Two that share one can't be worn together.
enum class ClothingInteractionConflicts {
    Conflict_None = 0, Conflict_Eyewear = 1, Conflict_Earwear = 2, Conflict_SmallHair = 4, Conflict_MediumHair = 8,
    Conflict_LargeHair = 16, Conflict_Tops = 32, Conflict_Bottoms = 64, Conflict_Feet = 128, Conflict_Ears = 256,
    Conflict_Headwear = 512
};
DESCRIBE_ENUM(ClothingInteractionConflicts, Conflict_None, Conflict_Eyewear, Conflict_Earwear, Conflict_SmallHair,
              Conflict_MediumHair, Conflict_LargeHair, Conflict_Tops, Conflict_Bottoms, Conflict_Feet, Conflict_Ears,
              Conflict_Headwear)

enum class AssetColourCustomisation { CategoryDriven, No_customisation, One_colour, Two_colour };
DESCRIBE_ENUM(AssetColourCustomisation, CategoryDriven, No_customisation, One_colour, Two_colour)

/// The parts of the body that clothes can thin; the body's `thinnedBy` has the same names.
enum class BlendShapesIndex {
    COLLAR, CHEST_AND_BACK, UPPER_ARMS, ARMS, TORSO, PELVIS, UPPER_LEGS, LEGS, ANKLES, FEET, HANDS
};
DESCRIBE_ENUM(BlendShapesIndex, COLLAR, CHEST_AND_BACK, UPPER_ARMS, ARMS, TORSO, PELVIS, UPPER_LEGS, LEGS, ANKLES, FEET, HANDS)

/// How much a part is thinned; from 100 on nothing is left of it.
struct BlendShapeIndexValuePairs {
    BlendShapesIndex blendShapesIndex = BlendShapesIndex::COLLAR;
    float blendShapeWeight = 70;
    DESCRIBE(BlendShapeIndexValuePairs, (), blendShapesIndex, blendShapeWeight)
};

/// What clothes of one cut hide of the body. A cut may build on others:
///
///     SuitFit: {AvatarBlendShapeProfile: {additionalBlendShapeProfiles: [SleevesFit, TrousersFit]}}
class AvatarBlendShapeProfile : public Engine::DataAsset {
public:
    using Pairs = std::vector<BlendShapeIndexValuePairs>;
    Pairs blendShapeIndexValuePairs;
    std::vector<Engine::AssetRef<AvatarBlendShapeProfile>> additionalBlendShapeProfiles;
    /// Its own, and those parts of the others that are not among them yet.
    Pairs ReturnAllBlendShapeIndexValuePairs() const;
    static bool ListContainsBlendShapesIndex(BlendShapesIndex index, const Pairs& list);
    DESCRIBE(AvatarBlendShapeProfile, (), blendShapeIndexValuePairs, additionalBlendShapeProfiles)
};

/// What one dresses for in the dress-up game; the last one is for the stage before it begins.
enum class DressUpGameCategory { BeachDay, Party, ColdWinterDay, RockConcert, SportsMatch, Home, Castle, Park, defaultTheme };
DESCRIBE_ENUM(DressUpGameCategory, BeachDay, Party, ColdWinterDay, RockConcert, SportsMatch, Home, Castle, Park, defaultTheme)

struct DressUpClothesScore {
    DressUpGameCategory dressUpGameCategory = DressUpGameCategory::BeachDay;
    int clothingScore = 0;
    DESCRIBE(DressUpClothesScore, (), dressUpGameCategory, clothingScore)
};

/// The colours that things of some categories may have. What is chosen from the additional ones does not last.
class AvatarColourPalette : public Engine::DataAsset {
public:
    std::vector<AvatarItemCategory> categories;
    std::vector<Engine::Colour> colors;
    Engine::AssetRef<AvatarColourPalette> additionalColors;
    DESCRIBE(AvatarColourPalette, (), categories, colors, additionalColors)
};

class AvatarDefaultColours : public Engine::DataAsset {
public:
    std::vector<Engine::AssetRef<AvatarColourPalette>> avatarColourPalettes;
    /// None for a category without one.
    const AvatarColourPalette* PaletteOf(const std::string& categoryName) const;
    DESCRIBE(AvatarDefaultColours, (), avatarColourPalettes)
};

/// One thing to wear. Its name is the code that models and the shop know it by.
///
///     Sun Hat:
///       AvatarItemAsset: {category: Headwear, look: SunHat, defaultColours: [FFCB3D], clothingInteractionConflicts: [Conflict_MediumHair]}
class AvatarItemAsset : public Engine::DataAsset {
public:
    AvatarItemCategory category = AvatarItemCategory::Skin;
    bool treatAsPlural = false;
    /// What is put on: a figure for the body, a shape round the head's middle for all that is worn there.
    Engine::Ref<Engine::SceneObject> look;
    /// For hair: the cut that fits under hats. For outfits and bottoms: the one to sit in.
    Engine::Ref<Engine::SceneObject> look_alternate;
    bool excludedFromBuild = false;
    /// For headwear that goes round the body as clothes do, instead of sitting on the head.
    bool isRigged = false;
    /// In coins, as the school sells it in its default colours; and whether everybody has it in these from the beginning.
    int price = 0;
    bool everybodyHasIt = false;
    /// The editor sorts hair by it.
    float meshSizeMultiplied = 0;
    AssetColourCustomisation assetColourCustomisation = AssetColourCustomisation::One_colour;
    bool customiseInWardrobeOverride = false;
    /// For whoever has one that is not allowed.
    std::vector<Engine::Colour> defaultColours;
    /// Those that may have other colours although they have been bought in one.
    std::vector<AvatarItemCategory> customisableInWardrobeCategories{
        AvatarItemCategory::Ears,  AvatarItemCategory::Eyebrows, AvatarItemCategory::Eyes, AvatarItemCategory::Hair,
        AvatarItemCategory::Mouth, AvatarItemCategory::Nose,     AvatarItemCategory::Skin};
    std::vector<ClothingInteractionConflicts> clothingInteractionConflicts;
    /// The hair to show under this hat, whatever hair is worn.
    Engine::AssetRef<AvatarItemAsset> hatFriendlyOverride;
    /// By name: what may be worn together with this all the same.
    std::vector<std::string> assetConflictExceptions;
    /// How it thins the body below it.
    Engine::AssetRef<AvatarBlendShapeProfile> blendShapeProfile;
    bool isGloved = false;
    /// How many of the eight parts of the legs stay visible, from the foot upwards.
    int legRevealAmount = 8;
    bool visibleUnderclothes = true;
    /// For the dress-up game: how well it goes with each theme, from 0 to 10, and the colours that it comes in there.
    mutable Engine::OrderedMap<DressUpGameCategory, int> themeScoreDict;
    mutable std::vector<Engine::Colour> restrictedPrimaryColourPalette, restrictedSecondaryColourPalette;
    /// The same as a spreadsheet has them, colours as "#F6455D, #3CC47C". What stands here takes the place of the above.
    std::vector<DressUpClothesScore> dressUpClotheScores;
    std::string restrictedPrimaryColours, restrictedSecondaryColours;
    mutable std::vector<std::string> restrictedPrimaryColourPaletteString, restrictedSecondaryColourPaletteString;

    /// In the current language.
    std::string DisplayName() const;
    bool HasLocalisationKey() const { return !DisplayName().empty(); }
    bool IsClothingAsset() const { return AvatarHelperMethods::IsClothingCategory(category); }
    /// Stands for wearing nothing there.
    bool NoItemAsset() const { return !look && category != AvatarItemCategory::Skin; }
    bool NeedsDisplayName() const { return IsClothingAsset() && !NoItemAsset(); }
    bool CustomisableInWardrobe() const;
    /// Whether English calls it "some" rather than "a".
    bool IsPlural() const;
    unsigned Conflicts() const;

    /// Throws when a theme is listed twice.
    void DressUpClothingItemScoresToDicitonary() const;
    void ConvertStringBlockToColourPalette() const;
    /// How large its first mesh is, in millimetres from corner to corner: what `meshSizeMultiplied` has to say.
    float CalculateMeshSize() const;

    DESCRIBE(AvatarItemAsset, (), category, treatAsPlural, look, look_alternate, excludedFromBuild, isRigged, price,
             everybodyHasIt, meshSizeMultiplied,
             assetColourCustomisation, customiseInWardrobeOverride, defaultColours, customisableInWardrobeCategories,
             clothingInteractionConflicts, hatFriendlyOverride,
             assetConflictExceptions, blendShapeProfile, isGloved, legRevealAmount, visibleUnderclothes,
             themeScoreDict, restrictedPrimaryColourPalette, restrictedSecondaryColourPalette, dressUpClotheScores,
             restrictedPrimaryColours, restrictedSecondaryColours)
};

/// A thing as the server lists it, and as it looks.
struct AvatarItemModelAndAsset {
    AvatarItemModel model;
    Engine::AssetRef<AvatarItemAsset> asset;
};

/// What to wear in a category whose thing is unknown.
struct DefaultAvatarAssets {
    std::vector<Engine::AssetRef<AvatarItemAsset>> defaultAssetsList;
    Engine::AssetRef<AvatarItemAsset> ReturnDefaultAvatarAsset(AvatarItemCategory category) const;
    DESCRIBE(DefaultAvatarAssets, (), defaultAssetsList)
};

/// The whole catalogue.
class AvatarItemsCollection : public Engine::DataAsset {
public:
    using Item = Engine::AssetRef<AvatarItemAsset>;
    /// The body, with its visualiser.
    Engine::Ref<Engine::SceneObject> body;
    Engine::AssetRef<AvatarDefaultModels> avatarDefaultModels;
    Engine::AssetRef<Engine::StateMachine> thumbnailsRigController, avatarEditorController, gamesController;
    std::vector<Item> items;

    /// None for an unknown code.
    Item GetItem(const std::string& itemName) const;
    /// Those of them that there are.
    std::vector<Item> GetItems(const std::vector<std::string>& names) const;
    std::vector<Item> GetItemsFromCategory(AvatarItemCategory category) const;
    std::vector<Item> GetItemsFromCategory(const std::string& categoryName) const;
    static std::vector<AvatarItemModelAndAsset> GetItemsFromCategory(const std::string& categoryName,
                                                                     const std::vector<AvatarItemModelAndAsset>& items);
    /// The choices of wearing nothing.
    std::vector<Item> GetNoItemAssets() const;
    /// What the dress-up game offers: all that has points for its themes.
    std::vector<Item> BestDressedItems() const;

    DESCRIBE(AvatarItemsCollection, (), body, avatarDefaultModels, thumbnailsRigController, avatarEditorController,
             gamesController, items)
};

}
