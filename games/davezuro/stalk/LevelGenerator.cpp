/*
 * Builds a whole stalk in one call: it clears the old leaves, sets new ones, then fits finish
 * line, pole and trunk to the height reached. That height starts as startHeight and is moved on by
 * the platform generator.
 */
#include "games/davezuro/stalk/LevelGenerator.h"

#include "engine/maths/Numbers.h"
#include "games/davezuro/BounceGameEvents.h"

namespace Kelvex::Games::DaveZuro {

void LevelGenerator::GenerateLevel(int numberOfPlatforms, const DifficultyConfig& difficulty) {
    platformGenerator->ClearPlatforms();
    float height = startHeight;
    auto& leaves = platformGenerator->GeneratePlatforms(height, startRotation, numberOfPlatforms, difficulty, *parent);

    finishLine->SetActive(true);
    finishLine->SetParent(parent.Get());
    // Must come before Build, which measures the distance to the finish line.
    finishLine->SetLocalPosition({0, height, 0});
    auto scale = pole->LocalScale();
    pole->SetLocalScale({scale.x, height, scale.z});
    if (treeBuilder && !leaves.empty()) treeBuilder->Build(height, finishLine, leaves.back()->Object());
    // Rounded, as adding 1.4 thirty times may end just below 42.
    _finishLineHeight = int(Round(finishLine->Position().y));
    BounceGameEvents::Instance()->onLevelGenerated(height);
}

REGISTER_TYPE(LevelGenerator)

}
