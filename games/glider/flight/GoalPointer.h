#pragma once
#include "engine/camera/Camera.h"
#include "games/glider/flight/Compass.h"

namespace Kelvex::Games::Glider {
using namespace Engine;

class GliderController;

/// Leads to the next roof: while that is out of sight, or behind a house, a compass at the edge of its own rectangle points there.
class GoalPointer : public Component {
public:
    /// After the camera.
    static constexpr int order = 950;
    void OnLateFrame() override;

private:
    /// Whether nothing stands between the camera and that point.
    bool IsClear(Vec3 point) const;

    Ref<GliderController> _flight;
    Ref<Camera> _camera;
    Ref<Compass> _compass;
    /// What hides a roof.
    LayerMask _walls;
    /// How high above the roof one looks for it.
    float _height = 6;
    DESCRIBE(GoalPointer, (Component), _flight, _camera, _compass, _walls, _height)
};

}
