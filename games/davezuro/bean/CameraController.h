#pragma once
#include "engine/object/SceneObject.h"
#include "engine/describe/Type.h"

namespace Kelvex::Games::DaveZuro {
using namespace Engine;

/// Climbs along with the bean.
class CameraController : public Component {
public:
    /// Back to the foot of the stalk.
    void Refresh();
    void OnCreated() override { _originalPosition = Object().Position(); }
    void OnFrame() override;

private:
    Ref<SceneObject> player;
    /// How far below the bean it stays.
    float offset = 2.7f;
    /// In metres a second.
    float moveSpeed = 6;
    /// It waits for a bean that falls.
    bool onlyMoveUp = true;

    Vec3 _target{0}, _originalPosition{0};
    DESCRIBE(CameraController, (Component), player, offset, moveSpeed, onlyMoveUp)
};

}
