/*
 * Sets leaves one above the other, each turned at random from the one before. A Way carries
 * height, rotation and leaf number from leaf to leaf, and the height goes back to the caller as
 * the place for the finish line. Leaves are added to those already kept, so ClearPlatforms has to
 * come before a new stalk.
 */
#include "games/davezuro/stalk/PlatformGenerator.h"

#include <algorithm>

#include "engine/random/Random.h"

namespace Kelvex::Games::DaveZuro {

namespace {
// The upper end is not drawn: a chance of 3 draws 0, 1 or 2, and a chance of 1 always hits.
bool OneIn(int chance) { return Random::Int(0, chance) == 0; }
}

void PlatformGenerator::ClearPlatforms() {
    for (auto& platform : _platforms)
        if (platform) Engine::Destroy(platform->Object());
    _platforms.clear();
}

const std::vector<Ref<Platform>>& PlatformGenerator::GeneratePlatforms(float& height, float startRotation, int numberOfPlatforms,
                                                                       const DifficultyConfig& difficulty, SceneObject& parent) {
    _numberOfPlatforms = numberOfPlatforms;
    Way way{.height = height, .rotation = startRotation};
    for (; way.leaf < _numberOfPlatforms; ++way.leaf) GenerateNextPlatform(way, difficulty, parent);
    height = way.height;
    return _platforms;
}

void PlatformGenerator::GenerateNextPlatform(Way& way, const DifficultyConfig& difficulty, SceneObject& parent) {
    auto& platform = Copy(platformTemplate, &parent);
    platform.Object().SetLocalPosition({0, way.height, 0});
    platform.Object().SetLocalEuler({0, way.rotation, 0});
    _platforms.push_back(platform);

    bool isFirst = way.leaf == 0;
    bool hasGem = !isFirst && !way.lastHadGem && OneIn(difficulty.collectibleChance);
    // No flower among the last three leaves: of 30, number 26 is the last that may be one. A leaf
    // with a star stays an ordinary one.
    bool mayBeBouncePad = difficulty.bouncePadChance > 0 && !isFirst && way.leaf < _numberOfPlatforms - 3 && !hasGem;
    bool mayBeFragile = difficulty.fragilePlatformChance > 0 && !isFirst && way.leaf < _numberOfPlatforms - 2 && !hasGem;
    auto type = ReturnPlatformType(mayBeBouncePad, mayBeFragile, difficulty);
    auto look = std::find_if(leafConfigs.begin(), leafConfigs.end(), [&](auto& config) { return config.type == type; });
    platform.Initialise(hasGem, look == leafConfigs.end() ? nullptr : &*look, difficulty.platformScale);
    way.lastHadGem = hasGem;

    int least = difficulty.rotationMin, most = difficulty.rotationMax;
    int turn = Random::Int(least, most);
    // The second leaf stands well aside from the first: with 10 and 120 the turn is 65 to 119
    // degrees, either way.
    if (isFirst) turn = Random::Int((least + most) / 2, most);
    way.rotation += float(Random::Int(0, 2) == 1 ? turn : -turn);

    way.height += difficulty.yOffset;
    int skipped = difficulty.platformsToSkipAfterBouncePad;
    if (platform.Type() == LeafType::Bouncy && way.leaf + skipped < _numberOfPlatforms) {
        // Left-out leaves still count and still take up height, so flowers don't change where the
        // stalk ends. With 7 skipped after leaf 5, the next is leaf 13, eight distances up.
        way.leaf += skipped;
        way.height += difficulty.yOffset * float(skipped);
    }
}

LeafType PlatformGenerator::ReturnPlatformType(bool mayBeBouncePad, bool mayBeFragile, const DifficultyConfig& difficulty) const {
    // The flower is drawn first; an old leaf gets its chance only when that fails.
    if (mayBeBouncePad && OneIn(difficulty.bouncePadChance)) return LeafType::Bouncy;
    return mayBeFragile && OneIn(difficulty.fragilePlatformChance) ? LeafType::Fragile : LeafType::Standard;
}

REGISTER_TYPE(PlatformGenerator)

}
