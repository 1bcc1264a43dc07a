#pragma once
#include "engine/camera/Camera.h"

namespace Kelvex::Games::Garden {
using namespace Engine;

/// Keeps a camera where it stands itself, and lets it see as wide. House and garden put the same cameras into different
/// places:
///
///     - {name: FromTheLeft, at: {position: [-9, 5, 0], turn: [26, 90, 0]}, CameraStand: {camera: LeftView, fieldOfView: 36}}
class CameraStand : public Component {
public:
    /// After all that moves it.
    static constexpr int order = 910;

    Ref<Camera> camera;
    /// The second one for a screen that stands upright.
    float fieldOfView = 40, portraitFieldOfView = 0;
    /// For mist and shadows; where it looks at the ground unless set.
    std::optional<float> subjectDistance;

    void OnEnabled() override { Hold(); }
    void OnLateFrame() override { Hold(); }

private:
    void Hold();
    DESCRIBE(CameraStand, (Component), camera, fieldOfView, portraitFieldOfView, subjectDistance)
};

}
