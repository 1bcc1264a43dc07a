#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::DaveZuro {
using namespace Engine;

/// Marks the leaf below the bean where it will land; with none below, nothing is marked.
class LandingSpot : public Component {
public:
    void OnLateFrame() override;

private:
    /// The mark hangs below this object.
    Ref<SceneObject> bean;
    DESCRIBE(LandingSpot, (Component), bean)
};

}
