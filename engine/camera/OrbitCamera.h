#pragma once
#include "engine/camera/Camera.h"

namespace Engine {

/// Circles round a thing under the finger; two fingers or the wheel bring it closer. A press that begins on a button
/// stays the button's. It stands on a camera or on a `CameraPlace`, and begins from where that stands:
///
///     OrbitCamera: {target: Ball, distances: [1, 6]}
///
/// A game that turns and zooms in another way replaces `Steer`.
class OrbitCamera : public Component {
public:
    static constexpr int order = 900;

    Ref<SceneObject> target;
    /// The point it looks at, from the thing.
    Vec3 offset{0};
    /// The least and most degrees from above, and metres away.
    Vec2 pitches{5, 75}, distances{2, 15};
    /// How far it turns when a finger moves across the short side of the screen, in degrees.
    float degreesAcross = 200;
    /// About how many seconds it is late.
    float lag = 0.12f;

    /// Where it is going to.
    float yaw = 0, pitch = 20, distance = 5;

    void OnStarted() override;
    void OnLateFrame() override;
    DESCRIBE(OrbitCamera, (Component), target, offset, pitches, distances, degreesAcross, lag)

protected:
    /// Changes `yaw`, `pitch` and `distance`.
    virtual void Steer();

private:
    Vec2 _last{0};
    float _spread = 0;
    int _fingers = 0;
    bool _pulling = false;
    /// Yaw, pitch and distance as they are shown.
    Vec3 _shown{0}, _speed{0};
};

}
