#pragma once
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/Sprite.h"
#include "engine/object/SceneObject.h"

namespace Engine {

class Figure;
class SceneView;
struct PictureVertex;
struct SunView;

/// What cameras draw of an object. A new kind adds itself to their views in `Show`. Its materials are shared until it first writes to one:
///
///     renderer->OwnMaterial().Set("_Color", colour);
class Renderer : public Component {
public:
    /// One for each slot of the mesh; the plain one where there is none.
    std::vector<AssetRef<Material>> materials;
    /// Whether it throws a shadow in the sun.
    bool throwsShadow = true;
    /// Higher layers are drawn over all lower ones. Within a layer things hide each other by their distance; among
    /// pictures, and what else has an order, higher ones are drawn later.
    int drawLayer = 0, drawOrder = 0;
    /// Shapes or pictures that cut it: it shows only where the one is, and not where the other is. They need not be
    /// seen themselves (DrawGroup).
    Ref<Renderer> shownBy, hiddenBy;
    /// For things in the air: a soft shade lies on whatever is below.
    bool shadesBelow = false;

    /// The box in the world that it fills.
    virtual Bounds WorldBounds() const = 0;
    /// Adds all that a camera sees of it; the box is that of WorldBounds.
    virtual void Show(SceneView& view, const Bounds& box) const = 0;
    /// Adds what keeps the sun from other things.
    virtual void ThrowShadow(SunView&, const Bounds&) const {}
    /// The material in that slot as this renderer's own, to be changed.
    Material& OwnMaterial(int slot = 0);
    /// None stands for the plain one.
    const Material* MaterialAt(int slot) const {
        return std::size_t(slot) < materials.size() ? materials[std::size_t(slot)].get() : nullptr;
    }

    /// All that are live.
    static const std::vector<Renderer*>& Live();

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    DESCRIBE(Renderer, (Component), materials, throwsShadow, drawLayer, drawOrder, shownBy, hiddenBy, shadesBelow)

private:
    std::vector<std::shared_ptr<Material>> _own;
};

/// Draws a mesh at its object's pose.
///
///     - name: Lamp
///       MeshRenderer: {mesh: Lamp}
class MeshRenderer : public Renderer {
public:
    AssetRef<Mesh> mesh;
    /// The height of the floor that its soft shade lies on; at its own foot unless set.
    std::optional<float> floor;

    /// What it draws; none when there is nothing.
    virtual const Mesh* DrawnMesh() const { return mesh.get(); }
    Bounds WorldBounds() const override;
    void Show(SceneView& view, const Bounds& box) const override;
    void ThrowShadow(SunView& view, const Bounds& box) const override;

    DESCRIBE(MeshRenderer, (Renderer), mesh, floor)

protected:
    void OnEnabled() override;

private:
    void ShowShade(SceneView& view, const Mesh& drawn, const Figure* figure) const;
    /// A part of the mesh that its parent draws, a door of a house, stands on no ground.
    bool _part = false;
};

/// Draws a shape that is described in place: one part by its own fields, or several.
///
///     - name: Ball
///       Shape: {kind: Ball, radius: .1, colour: F6455D, gloss: .8}
///     - name: Lamp
///       Shape:
///         parts:
///           - {kind: Tube, radius: .05, height: 2, colour: 3B2F57}
///           - {kind: Ball, at: [0, 2.2, 0], radius: .2, colour: FFF3B0, glow: .7}
///
/// Objects with the same numbers share one mesh.
class Shape : public MeshRenderer, public ShapePart {
public:
    std::vector<ShapePart> parts;

    const Mesh* DrawnMesh() const override;
    /// After a change of its numbers.
    void Rebuild() { _built.reset(); }

    DESCRIBE(Shape, (MeshRenderer, ShapePart), parts)

protected:
    /// Changes the parts before they are built, and tells where they bend.
    virtual std::vector<FigureJoint> Prepare(std::vector<ShapePart>&) const { return {}; }

private:
    mutable AssetRef<Mesh> _built;
};

/// Draws a picture in the world.
class SpriteRenderer : public Renderer {
public:
    AssetRef<Sprite> sprite;
    Colour colour;
    bool mirrored = false;
    /// Stands upright on the object's position and turns to the camera, as cut-out scenery does; otherwise it
    /// lies in the object's own plane.
    bool stands = false;
    /// Its height in metres; by the sprite's texels per unit when 0.
    float height = 0;

    /// Width and height in its own space.
    Vec2 Extent() const;
    Bounds WorldBounds() const override;
    void Show(SceneView& view, const Bounds& box) const override;
    void ThrowShadow(SunView& view, const Bounds& box) const override;

    DESCRIBE(SpriteRenderer, (Renderer), sprite, colour, mirrored, stands, height)

private:
    /// Its corners for whoever looks from there.
    std::array<PictureVertex, 4> Corners(const SceneObject& camera) const;
};

}
