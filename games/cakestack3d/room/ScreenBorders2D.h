#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/camera/Camera.h"
#include "engine/events/Event.h"
#include "engine/physics/FlatColliders.h"

namespace Kelvex::Games::CakeStack3D {
using namespace Engine;

/// Keeps all that is free of the cake on the screen: walls, ceiling and floor lie round what a camera sees. When the device is
/// turned they follow.
class ScreenBorders2D : public KelvexGameObject {
public:
    static constexpr float OVERLAP_SCALE = 3, VIEWPORT_LEFT = 0, VIEWPORT_RIGHT = 1, VIEWPORT_BOTTOM = 0, VIEWPORT_TOP = 1, VIEWPORT_MIDDLE = 0.5f;

    Ref<Camera> TargetCamera;
    float BorderDepth = 0;
    /// The floor above the lower edge, the walls outside the sides, the ceiling above the upper edge.
    float FloorHeight = 0, SideBuffer = 0, CeilingHeight = 0;
    Ref<FlatBox> LeftBorder, RightBorder, TopBorder, BottomBorder;
    /// They lie elsewhere now.
    Event<> Moved;

    void MatchBordersToCamera();
    Vec3 GetWorldFloorPoint(float viewportX, float depth) const;
    /// The corners of the view.
    Vec3 GetScreenWorldMin() const { return Corner(VIEWPORT_LEFT, VIEWPORT_BOTTOM); }
    Vec3 GetScreenWorldMax() const { return Corner(VIEWPORT_RIGHT, VIEWPORT_TOP); }

    void OnStarted() override { MatchBordersToCamera(); }
    void OnFrame() override;

private:
    void MatchBorder(const Ref<FlatBox>& border, Vec2 viewPoint, Vec2 size, Vec2 offset) const;
    Vec3 Corner(float x, float y) const;

    Vec3 _seenFrom{0}, _seenTo{0};
    DESCRIBE(ScreenBorders2D, (KelvexGameObject), TargetCamera, BorderDepth, FloorHeight, SideBuffer, CeilingHeight, LeftBorder, RightBorder,
             TopBorder, BottomBorder)
};

/// Carries cameras at such a height that the room's floor lies at 0 on every screen, however high that is.
class CameraStandOnFloor : public Component {
public:
    static constexpr int order = -10;
    void OnStarted() override { OnFrame(); }
    void OnFrame() override;

private:
    Ref<ScreenBorders2D> _borders;
    DESCRIBE(CameraStandOnFloor, (Component), _borders)
};

}
