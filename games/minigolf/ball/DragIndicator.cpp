/*
 * Draws the pull as a stretched, coloured stick and works out the shot's power and direction from
 * it. SetDragStart fixes the starting point that later UpdateDrag calls measure from.
 */
#include "games/minigolf/ball/DragIndicator.h"

#include "engine/maths/Colours.h"
#include "engine/maths/Rotation.h"
#include "engine/maths/Vectors.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(DragIndicator)

void DragIndicator::SetDragStart(Vec3 worldPosition, float maxDragDistance) {
    _dragStartPos = worldPosition;
    UpdateIndicator(worldPosition, worldPosition, maxDragDistance);
}

void DragIndicator::UpdateDrag(Vec3 worldPosition, float maxDragDistance) {
    Vec3 way = worldPosition - _dragStartPos;
    // Shortens the pull but keeps its direction: with a limit of 2, a pull of 5 ends 2 away.
    UpdateIndicator(_dragStartPos, _dragStartPos + Normalise(way) * std::min(glm::length(way), maxDragDistance), maxDragDistance);
}

void DragIndicator::UpdateIndicator(Vec3 start, Vec3 end, float maxDragDistance) {
    if (!indicator) return;
    indicator->SetActive(true);
    _hitDirection = end - start;
    float length = glm::length(_hitDirection);
    indicator->SetPosition((start + end) * 0.5f);
    Vec3 scale = indicator->LocalScale();
    // A pull of 3 metres needs scale 1.5.
    indicator->SetLocalScale({scale.x, length * 0.5f, scale.z});
    // A pull of no length has no direction, so the old rotation stays.
    if (length > 0) indicator->SetRotation(FromTo({0, 1, 0}, _hitDirection));
    DragPower = length / maxDragDistance;
    if (indicatorVisual) indicatorVisual->OwnMaterial().Set("_Color", Mix(startColor, endColor, glm::clamp(DragPower, 0.0f, 1.0f)));
}

void DragIndicator::EndDrag() {
    if (indicator) indicator->SetActive(false);
}

}
