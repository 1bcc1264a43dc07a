// Boxes, balls and whatever else is turned, cut out or drawn apart.
#include "engine/drawing/shapes/ShapeBuilder.h"

namespace Engine {

// Makes eight rounded corners and lets the net between them form the flat faces. The default bevel
// is 0.4 of the smallest half extent, so a size of 2, 2, 2 gives a bevel of 0.4 and inner corners
// at 0.6. The cap at `thinnest` keeps `inner` from going negative.
void ShapeBuilder::Box(const ShapePart& p) {
    Vec3 half = p.size * 0.5f;
    float thinnest = std::min({half.x, half.y, half.z});
    float bevel = Seen(std::min(p.bevel.value_or(0.4f * thinnest), thinnest));
    Vec3 inner = half - bevel;
    int steps = bevel > 0 ? BevelSteps(bevel) : 1, columns = 4 * (steps + 1);
    auto first = Next();
    for (int side = -1; side <= 1; side += 2)
        for (int i = 0; i <= steps; ++i) {
            // Runs from -90 to 0 degrees in the lower half and from 0 to 90 in the upper. The row
            // at 0 comes twice, and the upright sides span the gap.
            float up = (side < 0 ? i - steps : i) * pi / 2 / float(steps);
            for (int quarter = 0; quarter < 4; ++quarter)
                for (int j = 0; j <= steps; ++j) {
                    float round = (float(quarter) + float(j) / float(steps)) * pi / 2;
                    Vec3 n(std::cos(up) * std::cos(round), std::sin(up), std::cos(up) * std::sin(round));
                    Vec3 corner(quarter == 0 || quarter == 3 ? 1 : -1, side, quarter < 2 ? 1 : -1);
                    Vec3 at = corner * inner + n * bevel;
                    // Raised by half its height, so that the foot is at y = 0, where Narrow begins
                    // to measure.
                    Put(at + Vec3(0, half.y, 0), n, Vec2(at.x, at.y) / (2.0f * Vec2(half)) + 0.5f);
                }
        }
    Net(first, 2 * (steps + 1), columns, true);
    if (p.taper != Vec2(1)) Narrow(first, p.size.y, p.taper);
    // At both ends the vertices of a corner fall together, so one from each corner, a stride
    // apart, is enough for two triangles.
    auto stride = std::uint32_t(steps + 1);
    for (auto row : {first, first + std::uint32_t(columns * (2 * steps + 1))}) {
        Triangle(row, row + stride, row + 2 * stride);
        Triangle(row, row + 2 * stride, row + 3 * stride);
    }
}

void ShapeBuilder::Narrow(std::uint32_t first, float height, Vec2 left) {
    for (std::size_t i = first; i < data.vertices.size(); ++i) {
        auto& [at, n, uv, colour, surface, bend] = data.vertices[i];
        // With `left` 0.5 and a height of 2, 0.75 of the width is left at y = 1. The lower limit
        // keeps a pointed top from dividing by zero.
        Vec2 slope = (left - 1.0f) / height, now = glm::max(1.0f + slope * at.y, Vec2(1e-3f));
        n.x /= now.x, n.z /= now.y;
        // Leans the normal by the slope of the side. This needs x and z as they were before
        // narrowing, so the position is changed last.
        n.y -= at.x * slope.x * n.x + at.z * slope.y * n.z;
        n = glm::normalize(n);
        at.x *= now.x, at.z *= now.y;
    }
}

void ShapeBuilder::Ball(Vec3 centre, Vec3 radii) {
    Vec3 seen = glm::abs(radii) * _stretch * _pixelsAMetre;
    // The flatter it is, the fewer rows it needs.
    float wide = std::max(seen.x, seen.z),
          bend = wide * seen.y / std::max(std::hypot(wide, seen.y) * 0.7071f, 1e-6f);
    // For a round ball `bend` equals the radius in pixels; at a quarter of the height it drops to
    // about 0.34 of `wide`. Rows span half a circle, hence the halving.
    int columns = Corners(wide), rows = Corners(bend) / 2 + 1;
    float out = Out(columns), outUp = Out(2 * rows - 2);
    auto first = Next();
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column <= columns; ++column) {
            float v = float(row) / float(rows - 1), u = float(column) / float(columns);
            float up = (v - 0.5f) * pi, round = u * 2 * pi;
            Vec3 n(std::cos(up) * std::cos(round), std::sin(up), std::cos(up) * std::sin(round));
            bool isPole = row == 0 || row == rows - 1;
            // The poles are not pushed out, which keeps the height exact. Dividing by the radii
            // gives the true normal of a drawn-out ball.
            Put(centre + n * radii * Vec3(out, 1, out) * (isPole ? 1 : outUp), glm::normalize(n / radii),
                {u, v});
        }
    Net(first, rows, columns + 1);
}

// Needs at least two points, as v divides by their number less one. In each point x is the
// distance from the axis and y the height.
void ShapeBuilder::Turn(const std::vector<LinePoint>& line, Vec3 centre, float arc) {
    float widest = 0;
    for (auto& point : line) widest = std::max(widest, point.at.x);
    int corners = Segments(1.4f * widest), columns = std::max(2, int(float(corners) * arc / 360));
    float outwards = Out(corners);
    auto first = Next();
    for (std::size_t row = 0; row < line.size(); ++row)
        for (int column = 0; column <= columns; ++column) {
            float u = float(column) / float(columns);
            float round = arc < 360 ? pi / 2 + (u - 0.5f) * glm::radians(arc) : u * 2 * pi;
            Vec3 out(std::cos(round), 0, std::sin(round));
            auto& [at, normal] = line[row];
            Put(centre + out * at.x * outwards + Vec3(0, at.y, 0), out * normal.x + Vec3(0, normal.y, 0),
                {u, float(row) / float(line.size() - 1)});
        }
    Net(first, int(line.size()), columns + 1);
}

void ShapeBuilder::Tube(const ShapePart& p) {
    float top = p.top.value_or(p.radius);
    float bevel =
        Seen(p.bevel.value_or(0.4f * std::min(std::min(p.radius, std::max(top, 0.01f)), p.height / 2)));
    Vec2 corners[] = {{0, 0}, {p.radius, 0}, {top, p.height}, {0, p.height}};
    Turn(RoundCorners(corners, bevel, BevelSteps(bevel), false));
}

void ShapeBuilder::Capsule(const ShapePart& p) {
    float top = p.top.value_or(p.radius), height = std::max(p.height, p.radius + top);
    std::vector<LinePoint> line;
    // Two keep its ends round.
    int steps = std::max(2, Segments(p.radius) / 4);
    // The widest row comes once for each half, and the straight side lies between: two steps give
    // -90, -45, 0, 0, 45 and 90 degrees.
    for (int i = 0; i <= 2 * steps + 1; ++i) {
        bool upper = i > steps;
        float angle = float(i - steps - (upper ? 1 : 0)) / float(steps) * pi / 2;
        Vec2 n(std::cos(angle), std::sin(angle));
        line.push_back({n * (upper ? top : p.radius) + Vec2(0, upper ? height - top : p.radius), n});
    }
    // The cosine of a rounded right angle is not quite zero; this puts the ends exactly on the
    // axis.
    line.front().at.x = line.back().at.x = 0;
    Turn(line);
}

void ShapeBuilder::Cone(float foot, float radius, float height, float bevel) {
    Vec2 corners[] = {{0, 0}, {radius, 0}, {0.12f * radius, height}, {0, height}};
    auto line = RoundCorners(corners, Seen(bevel), std::min(BevelSteps(bevel), 3), false);
    Turn(line, {0, foot, 0});
}

void ShapeBuilder::Lathe(const ShapePart& p) {
    std::vector<LinePoint> line;
    if (p.smooth) {
        auto curve = Curve(p.points, 4, 10, false);
        for (std::size_t i = 0; i < curve.size(); ++i) {
            // The direction from the neighbour before to the one after, one-sided at the ends.
            // Turned to the right, it looks away from the axis when the line runs upwards.
            Vec2 way = Vec2(curve[std::min(i + 1, curve.size() - 1)]) - Vec2(curve[i ? i - 1 : 0]);
            line.push_back({{std::max(0.0f, curve[i].x), curve[i].y}, glm::normalize(Vec2(way.y, -way.x))});
        }
    } else {
        line = RoundCorners(Flat(p.points), p.corners, BevelSteps(p.corners), false);
    }
    if (line.size() > 1) Turn(line, Vec3(0), p.arc);
}

void ShapeBuilder::Outline(const ShapePart& p, std::vector<Vec3> points) {
    float bevel = Seen(p.bevel.value_or(0.2f * p.height));
    float roundest = 0;
    for (Vec3& point : points) {
        // An edge rounder than the corner would fold.
        point.z = std::max(point.z > 0 ? point.z : p.corners, bevel / 0.9f);
        roundest = std::max(roundest, point.z);
    }
    auto line = RoundCorners(std::move(points), BevelSteps(roundest) + 1, true);
    if (line.size() < 3) return;
    Vec2 low(1e9f), high(-1e9f);
    for (auto& point : line) low = glm::min(low, point.at), high = glm::max(high, point.at);
    Vec2 size = glm::max(high - low, Vec2(1e-5f));
    int steps = bevel > 0 ? BevelSteps(bevel) : 0;
    auto ring = [&](float inset, float z, Vec2 normal) {
        for (auto& point : line) {
            Vec2 at = point.at - point.normal * inset;
            Put({at, z}, {point.normal * normal.x, normal.y}, (at - low) / size);
        }
    };
    // The back stays flat: it stands against a wall or on the ground.
    auto first = Next();
    ring(0, 0, {1, 0});
    // The straight side ends a bevel short of the front, which lies at -height; the loop then
    // carries it inwards to there.
    ring(0, bevel - p.height, {1, 0});
    for (int i = 1; i <= steps; ++i) {
        float angle = float(i) / float(steps) * pi / 2;
        Vec2 n(std::cos(angle), -std::sin(angle));
        ring(bevel * (1 - n.x), bevel * (1 + n.y) - p.height, n);
    }
    Net(first, 2 + steps, int(line.size()), true);
    std::vector<Vec2> face;
    for (auto& point : line) face.push_back(point.at - point.normal * bevel);
    // Triangulated once for both caps: each ring has as many points in the same order, though the
    // front one is drawn in by the bevel.
    auto order = Triangulate(face);
    for (float side : {-1.0f, 1.0f}) {
        auto cap = Next();
        ring(side < 0 ? bevel : 0, side < 0 ? -p.height : 0, {0, side});
        for (std::size_t i = 0; i < order.size(); i += 3)
            Triangle(cap + order[i], cap + order[i + 1], cap + order[i + 2]);
    }
}

// Even points are tips, the first straight up; odd ones lie nearer the centre. Their z stays zero,
// so Outline rounds them by `corners`.
void ShapeBuilder::Star(const ShapePart& p) {
    std::vector<Vec3> points;
    for (int i = 0; i < 10; ++i) {
        float angle = pi / 2 + float(i) * pi / 5,
              radius = i % 2 ? p.top.value_or(0.55f * p.radius) : p.radius;
        points.push_back(Vec3(std::cos(angle), std::sin(angle), 0) * radius);
    }
    ShapePart round = p;
    if (p.corners == 0) round.corners = 0.15f * p.radius;
    Outline(round, points);
}

// The hem lists degrees round in x, rising, and degrees down in y. When it ends by 180, the other
// side mirrors it: with 60 at 0 and 100 at 180, the depth at 270 is that at 90, which is 80.
void ShapeBuilder::Cap(const ShapePart& p) {
    auto& hem = p.points.list;
    if (hem.empty()) return;
    bool mirrored = hem.back().x <= 180;
    auto depth = [&](float round) {
        if (mirrored && round > 180) round = 360 - round;
        auto next = std::find_if(hem.begin(), hem.end(), [&](Vec3 point) { return point.x >= round; });
        // Past the last point a mirrored hem holds its value; the other kind goes on to the first
        // point, a full turn later.
        Vec3 b = next == hem.end() ? mirrored ? hem.back() : hem[0] + Vec3(360, 0, 0) : *next,
             a = next == hem.begin() ? b : *(next - 1);
        return glm::radians(glm::mix(a.y, b.y, b.x > a.x ? glm::smoothstep(a.x, b.x, round) : 0));
    };
    constexpr int edge = 4;
    int columns = Segments(p.size.x), rows = columns / 4;
    auto first = Next();
    for (int row = 0; row <= rows + edge; ++row)
        for (int column = 0; column < columns; ++column) {
            float round = float(column) / float(columns), turn = round * 2 * pi;
            float down = depth(round * 360) * float(std::min(row, rows)) / float(rows);
            Vec3 side(std::sin(turn), 0, std::cos(turn)), up(0, 1, 0);
            Vec3 out = side * std::sin(down) + up * std::cos(down),
                 along = side * std::cos(down) - up * std::sin(down);
            Vec3 on = out * p.size * 0.5f, normal = glm::normalize(out / p.size);
            // Rolled in at the edge.
            float roll = float(std::max(row - rows, 0)) / edge * pi;
            Vec3 face = normal * std::cos(roll) + along * std::sin(roll);
            // The face begins `width` outside the inner surface; at the edge `roll` turns it
            // through half a circle until it meets that surface.
            Put(on + (normal + face) * (p.width / 2), face, {round, float(row) / float(rows + edge)});
        }
    Net(first, rows + edge + 1, columns, true);
}

}
