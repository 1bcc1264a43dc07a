#pragma once
#include <vector>

#include "engine/drawing/Material.h"
#include "engine/drawing/Sprite.h"
#include "engine/language/Language.h"

namespace Kelvex::Games::DaveZuro {
using namespace Engine;

enum class BounceGameMode { Normal, Hard, Infinite };
DESCRIBE_ENUM(BounceGameMode, Normal, Hard, Infinite)

/// How the leaves of a stalk stand, and how high the bean jumps there.
class DifficultyConfig : public DataAsset {
public:
    /// One leaf in so many has a star.
    int collectibleChance = 3;
    /// Of what stands on top.
    AssetRef<Material> trophyMat;
    /// How much larger the leaves are, seen from above.
    float platformScale = 1;
    /// From one leaf up to the next.
    float yOffset = 1.4f;
    /// Degrees between two leaves; the upper end is never reached.
    int rotationMin = 10, rotationMax = 120;
    /// One leaf in so many is a flower, and one an old leaf; with 0 none is.
    int bouncePadChance = 7, fragilePlatformChance = 0;
    /// Leaves that are left out above a flower.
    int platformsToSkipAfterBouncePad = 0;
    /// Upwards, in metres a second.
    float jumpForce = 13, bouncePadJumpForce = 22;
    DESCRIBE(DifficultyConfig, (), collectibleChance, trophyMat, platformScale, yOffset, rotationMin, rotationMax, bouncePadChance,
             platformsToSkipAfterBouncePad, fragilePlatformChance, jumpForce, bouncePadJumpForce)
};

/// A way of playing.
class GameConfig : public DataAsset {
public:
    /// A stalk that is not finished counts as high as the best try went; else as the last one.
    bool useHighestHeightReachedPerTower = true;

    bool livesEnabled = false;
    int livesAvailable = 3;
    /// Points for winning with all of them.
    int noLivesLostBonus = 60;

    /// Won after so many stalks; else it goes on till time is up.
    bool finiteNumberOfTowers = false;
    /// Also how many pictures of stalks are shown.
    int maximumNumberOfTowers = 3;

    bool displayGems = true;
    /// Turned by the halves of the screen instead of by dragging.
    bool leftOrRightInputMode = false;
    /// Points for a star.
    int collectiblesMultiplier = 5;
    /// They fly up from the bean.
    bool collectiblesPlusEffect = true;
    bool visibleProgressIndicator = true, visibleTreesUI = true;

    /// Before there is a stalk.
    AssetRef<DifficultyConfig> defaultDifficultyConfig;
    /// From the first stalk to the last.
    std::vector<AssetRef<DifficultyConfig>> difficultyConfigs;

    BounceGameMode mode = BounceGameMode::Normal;
    // Its button
    LocalisedText displayName;
    AssetRef<Sprite> displaySprite;
    Colour primaryBackgroundColour, secondaryBackgroundColour;
    bool hasInfinityIcon = false;

    std::string DisplayName() const { return displayName.Text(); }
    DESCRIBE(GameConfig, (), useHighestHeightReachedPerTower, livesEnabled, livesAvailable, noLivesLostBonus, finiteNumberOfTowers,
             maximumNumberOfTowers, displayGems, leftOrRightInputMode, collectiblesMultiplier, collectiblesPlusEffect,
             visibleProgressIndicator, visibleTreesUI, defaultDifficultyConfig, difficultyConfigs, mode, displayName, displaySprite,
             primaryBackgroundColour, secondaryBackgroundColour, hasInfinityIcon)
};

}
