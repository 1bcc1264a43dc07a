#pragma once
#include "engine/describe/OrderedMap.h"
#include "engine/drawing/Renderer.h"

namespace Engine {

/// A bone of a figure. What hangs below it without being one is a socket: the place of a hat.
class Bone : public Component {
public:
    /// How far to both sides of its joint the surface bends. Less than one and a half times a limb's radius
    /// folds on the inside; more than there is room for between two joints makes a crease.
    float soft = 0.03f;
    DESCRIBE(Bone, (Component), soft)
};

/// A shape that bends: each part names the bone that carries it.
///
///     Bones:                         # a template: how the figure stands while it is described
///       {name: Arm, at: [.1, .4, 0], Bone: {}, children: [{name: Hand, at: [.1, 0, 0], Bone: {}}]}
///     Child:
///       Figure:
///         skeleton: Bones
///         parts: [{kind: path, points: [[.1, .4, 0], [.2, .4, 0], [.3, .4, 0]], radius: .04, bone: Arm}]
///       children: [{use: Bones}, {use: Glove}]
///
/// It follows the bones of those names below it. One that has none follows those of the object that it hangs
/// below: that is how clothes are put on, on any body.
class Figure : public Shape {
public:
    static constexpr std::size_t mostBones = 32, mostSlots = 16;
    /// The template of its bones. They turn and move; only the whole figure may be scaled.
    Ref<SceneObject> skeleton;
    /// How much clothes thin its parts, by their `thinnedBy`: by half a centimetre for 50, in a figure 1 m high. From
    /// 100 on nobody sees them any more, and they are left out. It is built anew then, so change it with the clothes
    /// only, and call Rebuild.
    OrderedMap<std::string, float> thinned;

    /// Also takes over how the bones stand now.
    Bounds WorldBounds() const override;

    /// For the drawing code: each bone's turn and move, as the shaders take them.
    const std::vector<Vec4>& Pose() const { return _pose; }
    /// Where a place on a bone has gone, in the figure's own space.
    Vec3 Carried(Vec3 place, int bone) const;
    /// The colours of those slots, one bit for each; the others are clear.
    std::array<Colour, mostSlots> Tints(std::uint32_t slots) const;
    std::array<Colour, mostSlots> Paints() const;

    DESCRIBE(Figure, (Shape), skeleton, thinned)

protected:
    std::vector<FigureJoint> Prepare(std::vector<ShapePart>& all) const override;

private:
    void Bend() const;
    void FindBones(const std::vector<FigureJoint>& joints) const;
    mutable std::vector<Ref<SceneObject>> _bones;
    /// What it hung below when it found them.
    mutable Ref<SceneObject> _parent;
    mutable std::vector<Vec4> _pose;
};

}
