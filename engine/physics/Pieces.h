#pragma once
#include "engine/drawing/Mesh.h"
#include "engine/physics/Pose.h"

/// What colliders are made of: the few forms that the libraries know.
namespace Engine {

/// One form, as large as in the world, at its place in the space of its thing.
struct Piece {
    enum Form {
        Box,      // half
        Ball,     // radius
        Capsule,  // radius, length (between the middles of its ends, along y)
        Hull,     // points: the smallest convex body, or flat outline, round them
        Mesh,     // points, triangles: exact, without an inside
        Line      // points, flat
    } form = Box;
    Pose pose;
    Vec3 half{0.5f};
    float radius = 0.5f, length = 0;
    std::vector<Vec3> points;
    std::vector<std::uint32_t> triangles;
};

/// The upright box round a piece that is moved so.
Bounds BoxAround(const Piece& piece, const Pose& moved);

/// The corners of each part of a mesh that hangs together, no more than a library likes.
std::vector<std::vector<Vec3>> PartsOf(const MeshData& mesh);

/// Cuts an outline, which may have inward corners, into convex ones of so many corners at most.
std::vector<std::vector<Vec2>> CutConvex(std::span<const Vec2> outline, std::size_t mostCorners = 8);

}
