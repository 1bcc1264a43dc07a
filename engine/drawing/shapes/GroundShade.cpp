/*
 * Lays a soft shade on the ground beneath a shape that has just been made and moved to its place.
 * Shade reads the corners from _first on, decides whether they touch the ground, and hands over to
 * Disc for round shapes or to Strip for boxes and outlines. Both append to data.shade and
 * data.shadeTriangles, with a fade of 1 under the shape and 0 at the outer edge.
 */
#include "engine/drawing/shapes/ShapeBuilder.h"

namespace Engine {

void ShapeBuilder::Shade(const ShapePart& p) {
    // A set _shaded means that the shape has made its own shade or wants none. It is cleared here
    // so that the next shape starts afresh.
    if (std::exchange(_shaded, false) || data.vertices.size() == _first) return;
    float strength = p.shade.value_or(p.kind == ShapeKind::Ball ? 0.75f : 0.6f);
    Vec3 low(1e9f), high(-1e9f);
    for (std::size_t i = _first; i < data.vertices.size(); ++i) {
        low = glm::min(low, data.vertices[i].position);
        high = glm::max(high, data.vertices[i].position);
    }
    // A ball alone at the origin has its ground at its lowest point: with radius 0.5 the shade
    // lies at -0.5.
    bool rolls = _alone && p.kind == ShapeKind::Ball && p.at == Vec3(0);
    if (strength <= 0 || p.glow > 0.5f || (!rolls && std::abs(low.y) > 0.02f) || high.y - low.y < 0.03f)
        return;
    Vec2 centre = Vec2(low.x + high.x, low.z + high.z) * 0.5f,
         half = Vec2(high.x - low.x, high.z - low.z) * 0.5f;
    float ground = rolls ? low.y : 0;
    bool straight = p.kind == ShapeKind::Box || p.kind == ShapeKind::Outline;
    if (!straight) {
        half *= p.kind == ShapeKind::Ball ? 1.5f : 1.3f;
        return Disc(centre, half, ground, strength);
    }
    Strip(strength, std::min(shadeWidth, 0.3f * (high.y - low.y) + 0.05f));
}

void ShapeBuilder::Disc(Vec2 centre, Vec2 half, float ground, float strength) {
    int sides = glm::clamp(Corners(std::max(half.x, half.y) * _pixelsAMetre), 6, 20);
    auto first = std::uint32_t(data.shade.size());
    data.shade.push_back({{centre.x, ground, centre.y}, 1, strength});
    for (int i = 0; i < sides; ++i) {
        float round = float(i) / float(sides) * 2 * pi;
        data.shade.push_back(
            {{centre.x + half.x * std::cos(round), ground, centre.y + half.y * std::sin(round)},
             0,
             strength});
        data.shadeTriangles.insert(data.shadeTriangles.end(), {first, first + 1 + std::uint32_t(i),
                                                               first + 1 + std::uint32_t((i + 1) % sides)});
    }
}

void ShapeBuilder::Strip(float strength, float width) {
    std::vector<Vec2> feet;
    for (std::size_t i = _first; i < data.vertices.size(); ++i)
        if (auto& at = data.vertices[i].position; at.y < 0.25f) feet.emplace_back(at.x, at.z);
    std::sort(feet.begin(), feet.end(), [](Vec2 a, Vec2 b) { return a.x != b.x ? a.x < b.x : a.y < b.y; });
    std::vector<Vec2> hull;
    // Corners that stand out by less than a pixel don't count.
    float least = 0.5f / (_pixelsAMetre * _pixelsAMetre);
    // Builds one side of the outline around the feet. start keeps the second side from eating into
    // the first, and the last corner is dropped because the other side begins with it. Shade has
    // checked that the lowest corner is within 0.02 of the ground, so feet isn't empty.
    auto half = [&](auto begin, auto end) {
        auto start = hull.size();
        for (auto at = begin; at != end; ++at) {
            while (hull.size() > start + 1 &&
                   AreaOf(std::array{hull[hull.size() - 2], hull.back(), *at}) <= least)
                hull.pop_back();
            hull.push_back(*at);
        }
        hull.pop_back();
    };
    half(feet.begin(), feet.end());
    half(feet.rbegin(), feet.rend());
    constexpr float corners = 0.03f;
    // The feet have their final size already, and BevelSteps multiplies by _scale, so it is
    // divided out first.
    auto line = RoundCorners(hull, corners, BevelSteps(corners / _scale), true);
    if (line.size() < 3) return;
    auto first = std::uint32_t(data.shade.size()), count = std::uint32_t(line.size());
    for (auto& [at, normal] : line) {
        Vec2 out = at + normal * width;
        data.shade.push_back({{at.x, 0, at.y}, 1, strength});
        data.shade.push_back({{out.x, 0, out.y}, 0, strength});
    }
    for (std::uint32_t i = 0; i < count; ++i) {
        std::uint32_t a = first + 2 * i, b = first + 2 * ((i + 1) % count);
        data.shadeTriangles.insert(data.shadeTriangles.end(), {a, a + 1, b + 1, a, b + 1, b});
        // Fills the inside as a fan from the first inner corner; with 4 corners that is i = 1 and
        // 2.
        if (i > 0 && i + 1 < count) data.shadeTriangles.insert(data.shadeTriangles.end(), {first, a, b});
    }
}

}
