/*
 * Keeps scenery round a viewer, the main camera unless one is set: one component moves its
 * children by whole lengths, the other shifts its own object by a part of the viewer's way.
 */
#include "engine/camera/Endless.h"

#include "engine/maths/Vectors.h"

namespace Engine {

REGISTER_TYPE(Endless)
REGISTER_TYPE(Parallax)

namespace {

SceneObject* ViewerOr(const Ref<SceneObject>& viewer) {
    if (viewer) return viewer.Get();
    auto camera = Camera::Main();
    return camera ? &camera->Object() : nullptr;
}

}

void Endless::OnLateFrame() {
    auto* from = ViewerOr(viewer);
    if (!from || length <= 0) return;
    Vec3 way = Normalise(along);
    float first = glm::dot(Object().PointToLocal(from->Position()), way) - behind;
    for (int i = 0; i < Object().ChildCount(); ++i) {
        auto& child = Object().Child(i);
        // With length 40, behind 5 and the viewer at 26, first is 21: a child at 0 goes one round
        // to 40, one at 30 stays. Going backwards gives negative rounds.
        float rounds = std::ceil((first - glm::dot(child.LocalPosition(), way)) / length);
        if (rounds != 0) child.SetLocalPosition(child.LocalPosition() + way * (rounds * length));
    }
}

void Parallax::OnLateFrame() {
    auto* from = ViewerOr(viewer);
    if (!from) return;
    if (!_start) _start.emplace(Object().Position(), from->Position());
    Vec3 moved = from->Position() - _start->second;
    Object().SetPosition(_start->first + moved * Vec3(follows, followsUp.value_or(follows), followsAhead.value_or(follows)));
}

}
