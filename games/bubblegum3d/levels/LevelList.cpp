/*
 * Writes down sweets from a scene as level data, in world units and degrees, leaving levelNr and
 * par at 0.
 */
#include "games/bubblegum3d/levels/LevelList.h"

#include "games/bubblegum3d/sweets/CandyGameObject.h"

namespace Kelvex::Games::Bubblegum3D {

CandyObject CandyObject::SerializeCandy(const SceneObject& candy) {
    Vec3 at = candy.Position();
    float turn = std::fmod(candy.Euler().z, 360.0f);
    // -90 becomes 270. A tiny negative turn can round up to 360 here, which is then stored as 0.
    if (turn < 0) turn += 360;
    return {at.x, at.y, turn < 360 ? turn : 0, int(candy.Find<CandyGameObject>()->CandyEnum)};
}

Level Level::SerializeLevel(const std::vector<Ref<SceneObject>>& candies) {
    Level level;
    for (auto& candy : candies) level.quickBodyObjects.push_back(CandyObject::SerializeCandy(*candy));
    return level;
}

REGISTER_TYPE(CandyObject)
REGISTER_TYPE(Level)
REGISTER_TYPE(LevelList)

}
