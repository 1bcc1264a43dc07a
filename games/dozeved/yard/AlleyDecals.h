#pragma once
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::Dozeved {
using namespace Engine;

/// The paint of one colour of pods: the splats that fit each side of the yard.
class AlleyDecals : public Component {
public:
    std::vector<Ref<SceneObject>> LeftWall, RightWall, BackWall, Floor;
    DESCRIBE(AlleyDecals, (Component), LeftWall, RightWall, BackWall, Floor)
};

}
