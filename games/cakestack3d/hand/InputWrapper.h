#pragma once
#include "engine/camera/Camera.h"
#include "engine/input/Input.h"

namespace Kelvex::Games::CakeStack3D {
using namespace Engine;

class GrabbingHandCursor;

/// Where pointers are in the world. The hand on the screen closes with each press.
class InputWrapper : public Component {
public:
    Vec3 ToWorld(Vec2 pixel) const { return {Vec2(_camera->ScreenToWorld({pixel, 0})), 0}; }
    Vec3 MouseWorldPosition() const { return ToWorld(Input::PointerPosition()); }
    void OnFrame() override;

private:
    Ref<Camera> _camera;
    Ref<GrabbingHandCursor> _cursor;
    DESCRIBE(InputWrapper, (Component), _camera, _cursor)
};

}
