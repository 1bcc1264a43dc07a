#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/physics/Surface.h"

namespace Kelvex::Games::MiniGolf {
using namespace Engine;

/// A lane: mown felt with a cup in it and a wooden rim round it. All lies in the plane, as [x, z]; `heights` lifts it.
///
///     CourseShape: {outline: [[-.3, -.3], [.3, -.3], [.3, 2.5], [-.3, 2.5]], cup: [0, 0, 2.2]}
///
/// Its felt has the first material, its rim the second.
class CourseShape : public MeshRenderer {
public:
    const Mesh* DrawnMesh() const override;

private:
    ShapePoints outline;
    /// How far the outline's corners are rounded; [x, z, radius] sets one.
    float corners = 0.1f;
    /// Sides without a rim, by the number of the corner where they begin.
    std::vector<int> open;
    /// Outlines that bulge everywhere: islands in the felt with a rim of their own, and holes in it without one.
    std::vector<ShapePoints> islands, gaps;
    /// How high the felt lies at some places along z, straight between them: [z, y]
    ShapePoints heights;
    Vec3 cup{0, 0, 2};
    float cupRadius = 0.075f, cupDepth = 0.07f;
    /// The height of the ground on which the rim stands.
    float ground = -0.075f;
    Colour colour, rimColour;
    mutable AssetRef<Mesh> _built;
    DESCRIBE(CourseShape, (MeshRenderer), outline, corners, open, islands, gaps, heights, cup, cupRadius, cupDepth, ground, colour,
             rimColour)
    friend class CourseBuilder;
};

/// Keeps a ball that jumps off the edge of the cup above the lane beside it: nobody sees it.
class CourseGuard : public Component {
public:
    void OnStarted() override;

private:
    float height = 1;
    AssetRef<Surface> material;
    DESCRIBE(CourseGuard, (Component), height, material)
};

}
