#pragma once
#include "engine/camera/Camera.h"

namespace Engine {

/// A place for the main camera. Of all that are live the one with the highest priority has it, the later one of two
/// equals; when another takes over, the camera glides there:
///
///     - {name: Wide, at: {position: [0, 5, -12], turn: [20, 0, 0]}, CameraPlace: {}}
///     - {name: Close, active: false, CameraPlace: {priority: 1}, FollowCamera: {target: Boat}}
///
/// A place that moves takes the camera along.
class CameraPlace : public Component {
public:
    /// After all that moves places.
    static constexpr int order = 910;

    int priority = 0;
    /// How long the camera takes to get here, in seconds.
    float glide = 1.5f;
    /// What the camera has here instead of its own.
    std::optional<float> fieldOfView, portraitFieldOfView, halfHeight, leastWidth, subjectDistance;

    void SetPriority(int value) { priority = value; }
    /// The one that has the camera.
    static Ref<CameraPlace> Now();
    /// Whether the camera is still on its way.
    static bool IsGliding();

    void OnLateFrame() override;
    DESCRIBE(CameraPlace, (Component), priority, glide, fieldOfView, portraitFieldOfView, halfHeight, leastWidth,
             subjectDistance, SetPriority)

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

}
