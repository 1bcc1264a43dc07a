#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::Basketball {
using namespace Engine;

/// Goes wherever another object goes, without turning with it.
class Follow : public Component {
public:
    void OnLateFrame() override;

private:
    Ref<SceneObject> target;
    Vec3 offset{0};
    DESCRIBE(Follow, (Component), target, offset)
};

}
