#pragma once
#include "engine/input/PointerHooks.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::Dozeved {
using namespace Engine;

class HintArrow;
class TrajectoryArrow;

/// Draws a waiting pod back like a sling, and lets it fly.
class DragLaunch : public Component, public IPointerDown, public IPointerHeld, public IPointerUp {
public:
    /// Where pods wait.
    static constexpr Vec3 BallStartPosition{0, 2.61f, -4.5f};
    /// Where a pod hangs that was drawn so far: half as far, and one metre at most.
    static Vec3 PulledBy(Vec3 way);
    /// With which force it flies from there.
    static Vec3 LaunchVector(Vec3 podPosition);

    void OnCreated() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerHeld(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

private:
    static constexpr float SPEED_MULTIPLIER = 250, SPEED_MINIMUM = 800, SPEED_MAXIMUM = 1000;

    Vec3 PointerInWorld(const PointerEvent& event) const;
    void MoveTo(Vec3 position);
    /// The pod stays: it swings back to its place.
    void GoBack();

    Ref<TrajectoryArrow> _trajectoryArrow;
    Ref<HintArrow> _hintArrow;
    /// Holds the bands; a yard may do without.
    Ref<SceneObject> _sling;

    Vec3 _mouseStart{0};
    /// How far before the camera the pod was when it was pressed.
    float _depth = 0;
    /// The finger that draws it.
    int _pointer = 0;
    bool _couldBeSwipe = false;
    DESCRIBE(DragLaunch, (Component))
};

}
