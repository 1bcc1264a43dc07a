#pragma once
#include "engine/camera/Camera.h"

namespace Engine {

/// Goes along with a thing and looks at it, a little behind its moves, and comes closer when a wall is between them. It
/// stands on a camera or on a `CameraPlace`:
///
///     FollowCamera: {target: Boat, offset: [0, 2, -5]}
class FollowCamera : public Component {
public:
    static constexpr int order = 900;

    Ref<SceneObject> target;
    /// From the thing to the camera, and to the point that it looks at.
    Vec3 offset{0, 1.8f, -4}, looksAt{0, 0.8f, 0};
    /// Whether it stays behind a thing that turns.
    bool turnsAlong = true;
    /// Whether it looks at the thing; a flat camera keeps its own direction.
    bool looks = true;
    /// About how many seconds it is late.
    float lag = 0.2f;
    /// What it doesn't look through.
    LayerMask walls;

    /// Goes there at once, after the thing was put elsewhere.
    void Snap() { _known = false; }
    void OnLateFrame() override;
    DESCRIBE(FollowCamera, (Component), target, offset, looksAt, turnsAlong, looks, lag, walls, Snap)

protected:
    void OnEnabled() override { Snap(); }

private:
    bool _known = false;
    Vec3 _place{0}, _seen{0}, _speed{0}, _seenSpeed{0};
    float _share = 1, _shareSpeed = 0;
};

}
