#pragma once
#include <vector>

#include "engine/drawing/Mesh.h"

/// Closed lines in the plane, and what a cut through one leaves. A cut is a line of points from edge to edge.
namespace Kelvex::Games::Haircut::HairOutline {
using namespace Engine;

using Points = std::vector<Vec2>;

bool Contains(const Points& outline, Vec2 point);
float Area(const Points& outline);

/// The point of an outline that is nearest to another one, and the number of the edge that it lies on.
struct Nearest {
    int edge = 0;
    Vec2 at{0};
};
Nearest NearestTo(const Points& outline, Vec2 point);

/// Children scribble: without the loops of a line that crosses itself.
Points WithoutLoops(const Points& line);

/// Both parts, or two empty ones when the cut comes out where it went in. Its ends are moved onto the outline.
struct Halves {
    Points inside, outside;
};
Halves Split(const Points& outline, Points cut);

/// What is inside, as a flat thing that looks towards the camera; its corners count from `middle`. It shows its part of a
/// picture that covers that area.
AssetRef<Mesh> MeshOf(const Points& outline, Vec2 middle, const Rect& picture);

}
