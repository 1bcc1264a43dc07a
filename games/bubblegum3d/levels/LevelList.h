#pragma once
#include "engine/describe/Type.h"

namespace Kelvex::Games::Bubblegum3D {
using namespace Engine;

/// The kinds of sweets, in the order of their numbers in levels.
enum class CandyObjectEnum {
    LargeStripedCandy, MediumStripedCandy, SmallStripedCandy, SolidCircle, SolidRectangle, SolidSquare,
    LargeBrassStick, MediumBrassStick, SmallBrassStick, CandyBall, CandySquare, Bomb
};
DESCRIBE_ENUM(CandyObjectEnum, LargeStripedCandy, MediumStripedCandy, SmallStripedCandy, SolidCircle, SolidRectangle, SolidSquare,
              LargeBrassStick, MediumBrassStick, SmallBrassStick, CandyBall, CandySquare, Bomb)

/// Where a sweet stands in a level. The rotation is in degrees, the type one of the kinds.
struct CandyObject {
    double x = 0, y = 0, rotation = 0;
    int itemType = 0;

    /// As the sweet stands now.
    static CandyObject SerializeCandy(const SceneObject& candy);
    DESCRIBE(CandyObject, (), x, y, rotation, itemType)
};

/// A tower of sweets.
struct Level {
    int levelNr = 0;
    /// How many gums it takes.
    int par = 0;
    std::vector<CandyObject> quickBodyObjects;

    /// What levels are made from: put sweets together in a scene and write down how they stand.
    static Level SerializeLevel(const std::vector<Ref<SceneObject>>& candies);
    DESCRIBE(Level, (), levelNr, par, quickBodyObjects)
};

class LevelList : public DataAsset {
public:
    std::vector<Level> levels;
    DESCRIBE(LevelList, (), levels)
};

}
