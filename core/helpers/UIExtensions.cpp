/*
 * Measures interface elements in each other's space and scrolls by the result. ScrollToCenter
 * takes the target's distance from the viewport's middle, has it turned into a share of the
 * scrollable way and clamps the new position.
 */
#include "core/helpers/UIExtensions.h"

using namespace Engine;

Bounds UIExtensions::TransformBoundsTo(const Ref<Rectangle>& source, const SceneObject& target) {
    if (!source) return {};
    auto corners = source->WorldCorners();
    for (auto& corner : corners) corner = target.PointToLocal(corner);
    return Bounds::Around(corners);
}

float UIExtensions::NormalizeScrollDistance(const ScrollView& view, int axis, float distance) {
    if (axis < 0 || axis > 2) throw std::out_of_range("Invalid Vector3 index!");
    auto& viewport = view.Viewport();
    // With content 1000 high in a viewport of 200, the room is 800, so a distance of 80 gives 0.1.
    Vec3 room = TransformBoundsTo(view.Content(), viewport.Object()).size - Vec3(viewport.Size(), 0);
    return distance / room[axis];
}

void UIExtensions::ScrollToCenter(const Ref<ScrollView>& view, Rectangle& target) {
    if (!view) return;
    auto& viewport = view->Viewport();
    float offset = viewport.Area().Centre().y - TransformBoundsTo(target, viewport.Object()).centre.y;
    // A target below the middle has a positive offset, which lowers the position towards the
    // content's bottom end.
    float position = view->NormalisedPosition(1) - NormalizeScrollDistance(*view, 1, offset);
    view->SetNormalisedPosition(1, glm::clamp(position, 0.0f, 1.0f));
}
