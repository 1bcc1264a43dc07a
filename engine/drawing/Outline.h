#pragma once
#include <span>
#include <vector>

#include "engine/drawing/Picture.h"

/// Lines in the plane, which shapes are turned and pulled out of.
namespace Engine {

/// A point of a line and where the line's outer side faces there.
struct LinePoint {
    Vec2 at, normal;
};

/// Rounds the corners of a line with so many steps a quarter turn. The outer side lies to the right of the
/// way; a closed line is turned so that its inside lies to the left.
std::vector<LinePoint> RoundCorners(std::span<const Vec2> corners, float radius, int steps, bool closed);
/// The same with a radius of its own for each corner: [x, y, radius].
std::vector<LinePoint> RoundCorners(std::vector<Vec3> corners, int steps, bool closed);

/// A smooth curve through the points.
std::vector<Vec3> SmoothCurve(std::span<const Vec3> points, int steps, bool closed);

/// Cuts a polygon, which may have inward corners but no holes, into triangles of its points' numbers.
std::vector<std::uint32_t> Triangulate(std::span<const Vec2> polygon);

/// Goes round the largest opaque part of a picture, its inside to the left, and leaves out corners that matter less than
/// so many pixels.
std::vector<Vec2> TraceOutline(const Picture& picture, float detail);

/// Positive when the inside lies to the left of the way round.
float AreaOf(std::span<const Vec2> polygon);

}
