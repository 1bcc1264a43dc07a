#pragma once
#include "engine/object/SceneObject.h"
#include "engine/describe/Type.h"

namespace Kelvex::Games::RollerCoaster {
using namespace Engine;

/// Carries the camera along with the car, and over from one view to another.
class CameraFlipper : public Component {
public:
    /// After all that moves.
    static constexpr int order = 900;
    /// Both in its own space: where the camera goes and what it looks at then.
    void SetCameraPos(float duration, Vec3 positionOffset, Vec3 focusOffset);
    void OnLateFrame() override;

private:
    Ref<SceneObject> _camera;
    Vec3 _focusOffset{0};
    bool _moving = false;
    float _progress = 0, _duration = 0;
    Vec3 _startPosition{0}, _endPosition{0}, _startFocus{0}, _endFocus{0};
    DESCRIBE(CameraFlipper, (Component), _camera, _focusOffset)
};

}
