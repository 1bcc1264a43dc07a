/*
 * Geometry for cutting a closed outline in two and showing the result. Split is the centre: it
 * finds the edges nearest to both ends of the cut, removes the loops and joins each side of the
 * outline with the cut. Outlines are closed without repeating the first corner, and edge i runs
 * from corner i to the next, the last one back to corner 0.
 */
#include "games/haircut/cutting/HairOutline.h"

#include <algorithm>
#include <optional>

#include "engine/drawing/Outline.h"
#include "engine/maths/Vectors.h"

namespace Kelvex::Games::Haircut::HairOutline {

namespace {

/// Where two stretches cross.
std::optional<Vec2> Crossing(Vec2 a, Vec2 b, Vec2 c, Vec2 d) {
    Vec2 one = b - a, other = d - c, between = a - c;
    float across = one.x * other.y - one.y * other.x;
    // Parallel stretches have no single crossing, and the division below would be by zero.
    if (across == 0) return {};
    float ua = (between.y * other.x - between.x * other.y) / across, ub = (one.x * between.y - one.y * between.x) / across;
    if (ua < 0 || ua > 1 || ub < 0 || ub > 1) return {};
    return a + one * ua;
}

void Append(Points& to, const Points& from, int first, int last) {
    for (int i = first; i <= last; ++i) to.push_back(from[std::size_t(i)]);
}

}

// Counts the edges to the right of the point; an odd number means inside. Level edges fail the
// first test, so the division is never by zero.
bool Contains(const Points& outline, Vec2 point) {
    bool inside = false;
    for (std::size_t i = 0, before = outline.size() - 1; i < outline.size(); before = i++) {
        Vec2 a = outline[i], b = outline[before];
        if ((a.y > point.y) != (b.y > point.y) && point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y)) inside = !inside;
    }
    return inside;
}

float Area(const Points& outline) { return std::abs(AreaOf(outline)); }

Nearest NearestTo(const Points& outline, Vec2 point) {
    Nearest nearest;
    float least = 1e30f;
    for (std::size_t i = 0; i < outline.size(); ++i) {
        Vec2 from = outline[i], way = outline[(i + 1) % outline.size()] - from, along = Normalise(way);
        // The clamp keeps the result on the edge: for (5, 1) and an edge from (0, 0) to (4, 0), 5
        // becomes 4 and the answer is (4, 0).
        Vec2 at = from + along * glm::clamp(glm::dot(point - from, along), 0.0f, glm::length(way));
        if (float away = glm::distance(at, point); away <= least) least = away, nearest = {int(i), at};
    }
    return nearest;
}

Points WithoutLoops(const Points& line) {
    Points kept;
    for (Vec2 next : line) {
        // Leaves out the last stretch kept, which shares its end with the new one and would count
        // as crossing it.
        for (std::size_t i = 0; i + 2 < kept.size(); ++i) {
            auto crossing = Crossing(kept[i], kept[i + 1], kept.back(), next);
            if (!crossing) continue;
            // From (0, 0), (4, 0), (4, 2), (2, 2) to (2, -2) the line crosses itself at (2, 0);
            // what remains is (0, 0), (2, 0), (2, -2).
            kept.resize(i + 1);
            kept.push_back(*crossing);
            break;
        }
        kept.push_back(next);
    }
    return kept;
}

Halves Split(const Points& outline, Points cut) {
    if (outline.empty() || cut.empty()) return {};
    auto first = NearestTo(outline, cut.front()), last = NearestTo(outline, cut.back());
    if (first.edge == last.edge) return {};
    cut.front() = first.at, cut.back() = last.at;
    cut = WithoutLoops(cut);
    // So that it runs from the later edge to the earlier one.
    if (first.edge < last.edge) std::reverse(cut.begin(), cut.end());
    // For a square with corners 0 to 3 cut from edge 0 to edge 2, one half gets corners 1 and 2,
    // the other 3 and 0. Each is closed by the cut, run in opposite directions.
    auto [low, high] = std::minmax(first.edge, last.edge);
    Halves halves;
    Append(halves.inside, outline, low + 1, high);
    halves.inside.insert(halves.inside.end(), cut.begin(), cut.end());
    Append(halves.outside, outline, high + 1, int(outline.size()) - 1);
    Append(halves.outside, outline, 0, low);
    halves.outside.insert(halves.outside.end(), cut.rbegin(), cut.rend());
    return halves;
}

AssetRef<Mesh> MeshOf(const Points& outline, Vec2 middle, const Rect& picture) {
    MeshData data;
    for (Vec2 point : outline)
        data.vertices.push_back({.position = Vec3(point - middle, 0), .normal = {0, 0, -1},
                                 .uv = (point - Vec2(picture.x, picture.y)) / picture.Size(), .surface = {0, 255, 0, 0}});
    data.triangles = Triangulate(outline);
    // Reversing the whole list turns each triangle round, to match the normal that points along
    // -z.
    std::reverse(data.triangles.begin(), data.triangles.end());
    return std::make_shared<Mesh>(std::move(data));
}

}
