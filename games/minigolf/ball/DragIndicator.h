#pragma once
#include "engine/drawing/Renderer.h"

namespace Kelvex::Games::MiniGolf {
using namespace Engine;

/// The stick between ball and finger: its length and colour tell how hard the shot will be.
class DragIndicator : public Component {
public:
    /// From 0 to 1.
    float DragPower = 0;
    /// Where the ball will go, as long as the drag.
    Vec3 HitDirection() const { return -_hitDirection; }

    void SetDragStart(Vec3 worldPosition, float maxDragDistance);
    void UpdateDrag(Vec3 worldPosition, float maxDragDistance);
    void EndDrag();

private:
    void UpdateIndicator(Vec3 start, Vec3 end, float maxDragDistance);

    /// Two metres long at scale 1.
    Ref<SceneObject> indicator;
    Ref<Renderer> indicatorVisual;
    Colour startColor{0, 1, 0, 1}, endColor{1, 0, 0, 1};
    Vec3 _hitDirection{0}, _dragStartPos{0};
    DESCRIBE(DragIndicator, (Component), indicator, indicatorVisual, startColor, endColor)
};

}
