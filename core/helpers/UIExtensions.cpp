#include "core/helpers/UIExtensions.h"

using namespace Engine;

Bounds UIExtensions::TransformBoundsTo(const Ref<Rectangle>& source, const SceneObject& target) {
    if (!source) return {};
    auto corners = source->WorldCorners();
    for (auto& corner : corners) corner = target.PointToLocal(corner);
    return Bounds::Around(corners);
}
