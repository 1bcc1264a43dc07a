#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::Animals {
using namespace Engine;

/// A hand that shows where to drag the first animal: to the child's own, wherever that stands among the others.
class AnimalsHint : public Component {
public:
    void OnLateFrame() override { Object().SetPosition(glm::mix(_from->Position(), _to->Position(), _way)); }

private:
    Ref<SceneObject> _from, _to;
    /// How far it has come, up to 1. A clip moves it.
    float _way = 0;
    DESCRIBE(AnimalsHint, (Component), _from, _to, _way)
};

}
