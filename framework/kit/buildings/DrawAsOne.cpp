/*
 * Bakes the plain shapes below an object into a single mesh. Each part is rewritten from its
 * shape's space into that of a new child, its shape is switched off, and the child's renderer
 * draws the collected parts.
 */
#include "framework/kit/buildings/DrawAsOne.h"

#include <typeinfo>

#include "engine/drawing/Renderer.h"
#include "engine/maths/Rotation.h"

namespace Kelvex::Games::Drive {

using namespace Engine;

namespace {

Mat4 Place(Vec3 at, Vec3 turn, Vec3 scale) {
    return glm::scale(glm::translate(Mat4(1), at) * glm::mat4_cast(FromEuler(turn)), scale);
}

// Undoes Place: the lengths of the axes give the scale, and what is left is the turn. A mirrored
// matrix has a negative determinant; moving that sign into scale.x leaves a pure rotation, which
// quat_cast needs.
void ReadPlace(const Mat4& place, Vec3& at, Vec3& turn, Vec3& scale) {
    at = Vec3(place[3]);
    glm::mat3 axes(place);
    for (int i = 0; i < 3; ++i) scale[i] = glm::length(axes[i]);
    if (glm::determinant(axes) < 0) scale.x = -scale.x;
    for (int i = 0; i < 3; ++i) axes[i] /= scale[i];
    turn = ToEuler(glm::quat_cast(axes));
}

/// The same part, described in the space to which `to` leads.
ShapePart Moved(ShapePart part, const Mat4& to) {
    ReadPlace(to * Place(part.at, part.turn, part.scale), part.at, part.turn, part.scale);
    Vec3 one;
    // The copy's step is applied after the part's own place, so it has to be undone, done and
    // redone around `to`: (to * copy * inverse(to)) * (to * place) equals to * copy * place.
    ReadPlace(to * Place(part.copyAt, part.copyTurn, Vec3(1)) * glm::inverse(to), part.copyAt, part.copyTurn, one);
    part.twin = false;
    return part;
}

/// Detail goes by how large a metre of a mesh is seen. What is as large as a house is described smaller, so that it gets
/// coarse enough far away.
constexpr float scale = 16;

bool IsPlain(const Shape& shape) { return typeid(shape) == typeid(Shape) && !shape.mesh && shape.materials.empty(); }

}

void DrawAsOne(SceneObject& whole) {
    std::vector<ShapePart> all;
    bool throwsShadow = true;
    // The division by `scale` cancels the child's local scale: a corner 8 metres out is stored at
    // 0.5 and drawn at 8 again.
    Mat4 toLook = glm::scale(Mat4(1), Vec3(1 / scale)) * glm::inverse(whole.WorldMatrix()), mirrored = glm::scale(Mat4(1), Vec3(-1, 1, 1));
    for (auto& shape : whole.FindAllBelow<Shape>()) {
        if (!IsPlain(*shape)) continue;
        Mat4 to = toLook * shape->Object().WorldMatrix();
        auto parts = shape->parts;
        if (parts.empty()) parts.push_back(*shape);
        for (auto& part : parts) {
            all.push_back(Moved(part, to));
            // Moved clears `twin`, so the mirror image becomes a part of its own, flipped in x
            // within the shape's space.
            if (part.twin) all.push_back(Moved(part, to * mirrored));
        }
        throwsShadow = throwsShadow && shape->throwsShadow;
        // Otherwise it would be drawn twice.
        shape->SetOn(false);
    }
    if (all.empty()) return;
    auto& look = SceneObject::Create("Look", &whole);
    look.SetLocalScale(scale);
    auto& renderer = look.Add<MeshRenderer>();
    renderer.mesh = std::make_shared<Mesh>(std::move(all));
    renderer.throwsShadow = throwsShadow;
}

}
