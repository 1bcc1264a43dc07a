#pragma once
#include "engine/camera/Camera.h"
#include "engine/drawing/Renderer.h"
#include "engine/events/Event.h"
#include "games/bubblegum3d/sweets/CandyGameObject.h"

namespace Kelvex::Games::Bubblegum3D {

/// Shows each tower as large as there is room for, whichever way the screen is held.
class BubblegumCameraZoomController : public Component {
public:
    void CalculateZoom(const Candies& candies);
    void ResetZoom();
    void OnCreated() override;

private:
    /// How much of the picture a tower may fill, from its first sweet to its last.
    static constexpr float MAX_SCREEN_FACTOR = 0.6f;
    Ref<Camera> _camera;
    float _initialHalfHeight = 0, _initialWidth = 0;
    DESCRIBE(BubblegumCameraZoomController, (Component), _camera)
};

/// A picture behind everything, which fills the view.
class Background : public Component {
public:
    void ReScale(float worldScreenHeight);
    DESCRIBE(Background, (Component))
};

/// Tells when the camera shows more or less.
class BubblegumCamera : public Component {
public:
    /// Half of the height that is seen, now and before.
    Event<float, float> SizeChanged;

    float OrthographicSize() const { return _camera->HalfHeight(); }
    Vec3 ViewportToWorldPoint(Vec3 point) const { return _camera->ViewToWorld(point); }
    Vec3 WorldToViewportPoint(Vec3 point) const { return _camera->WorldToView(point); }

    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<Background> _background;
    Ref<Camera> _camera;
    float _size = 0;
    DESCRIBE(BubblegumCamera, (Component), _background, _camera)
};

/// Keeps something of the world at its place on the screen, and as large as it is, however the camera zooms.
class WorldScreenElement : public Component {
public:
    void OnCreated() override { _normalisedScale = Object().LocalScale() / InterfaceUnit(); }
    void OnLateFrame() override;

private:
    /// How long a unit of the interface is in the world.
    float InterfaceUnit() const;

    /// From (0, 0) to (1, 1).
    Vec2 _normalisedPosition{0};
    Ref<BubblegumCamera> _camera;
    /// Its size in units of the interface.
    Vec3 _normalisedScale{1};
    DESCRIBE(WorldScreenElement, (Component), _normalisedPosition, _camera)
};

}
