#pragma once
#include "engine/drawing/Ribbon.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::Dozeved {
using namespace Engine;

/// A short arrow from a pod that is being drawn back: the first metre of its flight.
class TrajectoryArrow : public Component {
public:
    void Show() { _arrowPointer->SetActive(true); }
    void Hide() { _arrowPointer->SetActive(false); }
    void UpdateArrow(Vec3 launchVector);

private:
    Ref<Line> _lineRenderer;
    Ref<SceneObject> _arrowPointer, _arrowHead;
    DESCRIBE(TrajectoryArrow, (Component), _lineRenderer, _arrowPointer, _arrowHead)
};

}
