/*
 * Measures pieces and breaks shapes down into convex ones. `PartsOf` splits a mesh into the parts
 * that hang together and thins out the corners of large ones, while `CutConvex` cuts a flat
 * outline into triangles and joins these again as far as they stay convex. Both return bare
 * points, from which hulls can be made.
 */
#include "engine/physics/Pieces.h"

#include "engine/drawing/Outline.h"

namespace Engine {

// The columns of `axes` are the piece's own axes in the world. Adding up their absolute values,
// each times the half length along it, gives the half size of the upright box.
Bounds BoxAround(const Piece& piece, const Pose& moved) {
    Pose pose = moved * piece.pose;
    glm::mat3 axes = glm::mat3_cast(pose.rotation);
    if (piece.form == Piece::Ball) return {pose.position, Vec3(2 * piece.radius)};
    // The length lies along the piece's y and leaves out the round ends: upright, with length 1
    // and radius 0.5, it is 2 high and 1 wide.
    if (piece.form == Piece::Capsule)
        return {pose.position, 2.0f * (glm::abs(axes[1]) * piece.length * 0.5f + Vec3(piece.radius))};
    // A box with halves of 1, turned by 45 degrees about z, reaches 0.707 + 0.707 = 1.414 along x
    // and y.
    if (piece.form == Piece::Box)
        return {pose.position, 2.0f * (glm::abs(axes[0]) * piece.half.x + glm::abs(axes[1]) * piece.half.y +
                                       glm::abs(axes[2]) * piece.half.z)};
    std::vector<Vec3> points;
    for (Vec3 point : piece.points) points.push_back(pose.ToWorld(point));
    return Bounds::Around(points);
}

namespace {

/// Looks at a thing from so many sides: enough corners for any toy; more make a hull slow, not better.
constexpr int sides = 40;

/// A part of a mesh that hangs together: its corners, and how large its faces are by where they look.
struct Part {
    std::vector<Vec3> points;
    std::map<std::array<int, 3>, float> faces;

    /// The corners that stick out furthest. Those of its largest flat faces all stay, for it to stand on.
    std::vector<Vec3> Outermost() const {
        std::vector<std::pair<float, Vec3>> flat;
        for (auto& [side, area] : faces)
            flat.emplace_back(area, glm::normalize(Vec3(side[0], side[1], side[2])));
        std::sort(flat.begin(), flat.end(), [](auto& a, auto& b) { return a.first > b.first; });
        std::vector<Vec3> kept;
        // Keeps every corner within the tolerance of the furthest one in that direction, unless it
        // is kept already.
        auto look = [&](Vec3 from, float tolerance) {
            float furthest = -std::numeric_limits<float>::max();
            for (Vec3 point : points) furthest = std::max(furthest, glm::dot(point, from));
            for (Vec3 point : points)
                if (glm::dot(point, from) >= furthest - tolerance &&
                    std::find(kept.begin(), kept.end(), point) == kept.end())
                    kept.push_back(point);
        };
        // The tolerance grows with the part, so that small errors in its corners don't take any
        // from a flat face, whatever its scale.
        float size = glm::length(Bounds::Around(points).size);
        for (std::size_t i = 0; i < std::min(flat.size(), std::size_t(6)); ++i)
            look(flat[i].second, 0.001f * size);
        // The views wind down a sphere in even steps of height, from y = 0.975 to -0.975, turning
        // by the same angle each time.
        for (int i = 0; i < sides; ++i) {
            float y = 1 - (2 * float(i) + 1) / sides, around = std::sqrt(1 - y * y),
                  angle = 2.399963f * float(i);
            look({around * std::cos(angle), y, around * std::sin(angle)}, 0);
        }
        return kept;
    }
};

}

std::vector<std::vector<Vec3>> PartsOf(const MeshData& mesh) {
    // Corners with the same place are one, whatever their normals and colours.
    std::vector<std::uint32_t> first(mesh.vertices.size());
    std::map<std::array<int, 3>, std::uint32_t> places;
    for (std::uint32_t i = 0; i < first.size(); ++i) {
        // Rounds to a ten-thousandth of a unit: 0.12341 and 0.12344 both give 1234 and fall
        // together.
        glm::ivec3 cell(glm::round(mesh.vertices[i].position * 1e4f));
        // `try_emplace` keeps the earliest index, so every corner at a place points to the first
        // one there, which points to itself.
        first[i] = places.try_emplace({cell.x, cell.y, cell.z}, i).first->second;
    }
    // Those that triangles join get one leader.
    auto leader = first;
    // Follows the leaders up to the one that leads itself, and shortens the path on the way so
    // that later searches are quick.
    auto find = [&](std::uint32_t i) {
        while (leader[i] != i) i = leader[i] = leader[leader[i]];
        return i;
    };
    // Joins the leaders, not the corners themselves, so whole groups come together. An incomplete
    // triangle at the end is left out.
    for (std::size_t i = 0; i + 2 < mesh.triangles.size(); i += 3)
        for (int k = 1; k < 3; ++k) leader[find(mesh.triangles[i + k])] = find(mesh.triangles[i]);

    std::map<std::uint32_t, Part> parts;
    std::vector<bool> used(leader.size());
    for (std::size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
        auto corner = [&](std::size_t k) { return mesh.vertices[mesh.triangles[i + k]].position; };
        Vec3 face = glm::cross(corner(1) - corner(0), corner(2) - corner(0));
        // Marked before thin faces are skipped, so their corners still count for the part.
        for (std::size_t k = 0; k < 3; ++k) used[first[mesh.triangles[i + k]]] = true;
        // A face without area has no direction, and normalizing it would give no usable numbers.
        if (glm::length(face) < 1e-12f) continue;
        // Directions that round to the same step add up as one flat side: (0, 1, 0) and nearly
        // (0.005, 1, 0) both give (0, 50, 0). The length is twice the area, which does no harm as
        // sizes are only compared.
        glm::ivec3 side(glm::round(glm::normalize(face) * 50.0f));
        parts[find(mesh.triangles[i])].faces[{side.x, side.y, side.z}] += glm::length(face);
    }
    // Takes one corner for each place, and none that no triangle uses.
    for (auto& [_, i] : places)
        if (used[i]) parts[find(i)].points.push_back(mesh.vertices[i].position);
    std::vector<std::vector<Vec3>> all;
    for (auto& [_, part] : parts)
        if (!part.points.empty())
            all.push_back(part.points.size() > sides ? part.Outermost() : std::move(part.points));
    return all;
}

std::vector<std::vector<Vec2>> CutConvex(std::span<const Vec2> outline, std::size_t most) {
    auto triangles = Triangulate(outline);
    std::vector<std::vector<std::uint32_t>> cuts;
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3)
        cuts.push_back({triangles[i], triangles[i + 1], triangles[i + 2]});

    // A negative cross product is a turn to the right, so corners must run anticlockwise. Straight
    // ones pass.
    auto isConvex = [&](const std::vector<std::uint32_t>& cut) {
        for (std::size_t i = 0; i < cut.size(); ++i) {
            Vec2 a = outline[cut[i]], b = outline[cut[(i + 1) % cut.size()]],
                 c = outline[cut[(i + 2) % cut.size()]];
            if ((b.x - a.x) * (c.y - b.y) - (b.y - a.y) * (c.x - b.x) < 0) return false;
        }
        return true;
    };
    /// Both in one, when they share a side and stay convex.
    auto join = [&](const std::vector<std::uint32_t>& a, const std::vector<std::uint32_t>& b) {
        std::vector<std::uint32_t> both;
        for (std::size_t i = 0; i < a.size() && both.empty(); ++i)
            for (std::size_t k = 0; k < b.size(); ++k) {
                // Cuts that turn the same way run along a shared side in opposite directions. For
                // 0 1 2 and 0 2 3 that side is 2-0 in the first and 0-2 in the second; all of the
                // first and then the rest of the second give 0 1 2 3.
                if (a[i] != b[(k + 1) % b.size()] || a[(i + 1) % a.size()] != b[k]) continue;
                for (std::size_t n = 1; n <= a.size(); ++n) both.push_back(a[(i + n) % a.size()]);
                for (std::size_t n = 2; n < b.size(); ++n) both.push_back(b[(k + n) % b.size()]);
                break;
            }
        // Empty means that they stay apart: no shared side, more than `most` corners, or an inward
        // one.
        return both.size() <= most && isConvex(both) ? both : std::vector<std::uint32_t>();
    };
    for (std::size_t i = 0; i < cuts.size(); ++i)
        for (std::size_t k = i + 1; k < cuts.size(); ++k)
            if (auto both = join(cuts[i], cuts[k]); !both.empty()) {
                cuts[i] = std::move(both);
                cuts.erase(cuts.begin() + std::ptrdiff_t(k));
                // The loop's `++k` then starts again right after `i`, since the larger cut may now
                // fit one that was refused before.
                k = i;
            }
    std::vector<std::vector<Vec2>> all;
    for (auto& cut : cuts) {
        all.emplace_back();
        for (auto corner : cut) all.back().push_back(outline[corner]);
    }
    return all;
}

}
