#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::ZaviVire {
using namespace Engine;

/// Keeps a drone in sight from outside the tower, wherever round it that is.
class ZaviVireCamera : public Component {
public:
    void FollowTarget(SceneObject& target);
    /// The same place at another height.
    static Vec3 ViewpointForObject(Vec3 position, float height) { return {position.x, height, position.z}; }
    void OnLateFrame() override;

private:
    /// From the tower's axis, and above the drone.
    float _distance = 0, _heightOffset = 0;
    /// On the tower's axis.
    Ref<SceneObject> _focus;

    Ref<SceneObject> _protagonist;
    DESCRIBE(ZaviVireCamera, (Component), _distance, _heightOffset, _focus)
};

}
