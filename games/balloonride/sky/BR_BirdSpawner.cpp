/*
 * Waits a random time, checks the balloon's height and sends a copy of a fitting bird from one
 * side to the other, over and over. A height without birds costs only that turn, and the loop goes
 * on to its next wait.
 */
#include "games/balloonride/sky/BR_BirdSpawner.h"

#include <algorithm>

namespace Kelvex::Games::BalloonRide {

Routine BR_BirdSpawner::SpawnForEver() {
    for (;;) {
        co_await Seconds(Random::Float(minSpawnInterval, maxSpawnInterval));
        if (CanSpawnAt(heightTracker->ConvertedHeight())) Spawn();
    }
}

bool BR_BirdSpawner::CanSpawnAt(int height) const {
    // Different birds may pass the two tests: with ranges of 20 to 100 and 300 to 500, a height of
    // 200 passes both, and ChooseBird then finds none.
    if (std::none_of(birdTemplates.begin(), birdTemplates.end(), [&](auto& bird) { return bird->FliesAbove(height); })) {
        EditorDebug::Log("Too low for birds to spawn");
        return false;
    }
    if (std::none_of(birdTemplates.begin(), birdTemplates.end(), [&](auto& bird) { return bird->FliesBelow(height); })) {
        EditorDebug::Log("Too high for birds to spawn");
        return false;
    }
    return true;
}

Ref<BR_Bird> BR_BirdSpawner::ChooseBird(int height) const {
    std::vector<Ref<BR_Bird>> candidates, common;
    for (auto& bird : birdTemplates)
        if (bird->FliesAbove(height) && bird->FliesBelow(height)) candidates.push_back(bird);
    if (candidates.size() < 2) return candidates.empty() ? Ref<BR_Bird>() : candidates.front();
    // One draw serves all candidates: at 0.6, birds of commonness 1 and 0.7 stay and one of 0.3
    // drops out. If none stays, the first candidate flies.
    float rarity = Random::Float();
    for (auto& bird : candidates)
        if (bird->Commonness() > rarity) common.push_back(bird);
    return common.empty() ? candidates.front() : RandomItem(common);
}

void BR_BirdSpawner::Spawn() {
    auto bird = ChooseBird(heightTracker->ConvertedHeight());
    if (!bird) return EditorDebug::LogWarning("Was unable to retrieve a bird type");
    bool leftToRight = Random::Int(0, 2) == 0;
    auto& flying = Copy(bird, PointAt(leftToRight ? minXPos : maxXPos), Quat(1, 0, 0, 0));
    flying.Launch(PointAt(leftToRight ? maxXPos : minXPos), leftToRight);
}

// Start and end each draw their own height, so most flights slant.
Vec3 BR_BirdSpawner::PointAt(float x) const { return {x, Object().Position().y + Random::Float(minYPos, maxYPos), 0}; }

REGISTER_TYPE(BR_BirdSpawner)

}
