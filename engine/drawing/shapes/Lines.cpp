// Borders, pipes, roads and rails.
#include "engine/drawing/shapes/ShapeBuilder.h"

namespace Engine {

void ShapeBuilder::Border(const ShapePart& p) {
    float bevel = std::min({p.bevel.value_or(0.28f * p.width), p.width / 2, p.height / 2});
    // Corners are at least as round as the border is wide, so that the inner edge keeps a radius
    // and doesn't fold over itself: a width of 0.4 leaves it 0.2.
    float corners = std::max(p.corners, p.width);
    auto line = RoundCorners(Flat(p.points), corners, glm::clamp(Segments(corners) / 4, 2, 6), true);
    // Its lower edges lie in the ground.
    Vec2 section[] = {
        {-p.width / 2, -bevel}, {p.width / 2, -bevel}, {p.width / 2, p.height}, {-p.width / 2, p.height}};
    auto around = RoundCorners(section, bevel, BevelSteps(bevel) + 1, true);
    auto first = Next();
    float length = 0;
    // The first ring is put again at the end, since length must there be the full way round
    // instead of falling back to 0.
    for (std::size_t i = 0; i <= line.size(); ++i) {
        auto& [at, normal] = line[i % line.size()];
        if (i) length += glm::distance(at, line[i - 1].at);
        for (std::size_t j = 0; j < around.size(); ++j) {
            auto& side = around[j];
            Vec2 place = at + normal * side.at.x;
            Put({place.x, side.at.y, place.y},
                {normal.x * side.normal.x, side.normal.y, normal.y * side.normal.x},
                {length, float(j) / float(around.size())});
        }
    }
    Net(first, int(line.size()) + 1, int(around.size()), true);
    if (p.shade.value_or(0.6f) <= 0) return;
    // Soft shade along both sides.
    _shaded = true;
    // Each strip starts 0.02 inside the foot of the border, so that no bright gap shows between
    // them. Setting _shaded keeps Shade from laying a disc over all that the border encloses.
    for (float side : {-1.0f, 1.0f}) {
        auto shade = std::uint32_t(data.shade.size());
        for (std::size_t i = 0; i <= line.size(); ++i) {
            auto& [at, normal] = line[i % line.size()];
            for (float out : {0.0f, shadeWidth}) {
                Vec2 place = at + normal * side * (p.width / 2 + out - 0.02f);
                data.shade.push_back({{place.x, 0, place.y}, out == 0 ? 1.0f : 0.0f, p.shade.value_or(0.6f)});
            }
            if (!i) continue;
            auto last = shade + std::uint32_t(i) * 2;
            data.shadeTriangles.insert(data.shadeTriangles.end(),
                                       {last - 2, last - 1, last + 1, last - 2, last + 1, last});
        }
    }
}

// Pushes a ring of corners along the curve, and Net joins them row by row. An open path gets a
// rounded cap at both ends, a closed one a copy of its first ring.
void ShapeBuilder::Path(const ShapePart& p) {
    auto curve = p.points.list.size() > 2 ? Curve(p.points, 6, 6, p.closed) : p.points.list;
    int count = int(curve.size()), columns = Segments(p.radius);
    if (count < 2) return;
    auto way = [&](int i) {
        Vec3 next = p.closed ? curve[std::size_t(i + 1) % curve.size()]
                             : curve[std::size_t(std::min(i + 1, count - 1))];
        Vec3 last = p.closed ? curve[std::size_t(i + count - 1) % curve.size()]
                             : curve[std::size_t(std::max(i - 1, 0))];
        return glm::normalize(next - last);
    };
    float outwards = Out(columns);
    // A path that starts nearly upright takes the x axis, because the cross product with a
    // parallel axis would vanish.
    Vec3 side = glm::cross(way(0), std::abs(way(0).y) < 0.9f ? Vec3(0, 1, 0) : Vec3(1, 0, 0));
    auto first = Next();
    int rows = 0;
    // side is carried over from ring to ring and only loses what points along the new direction,
    // so the rings follow bends without twisting. They must therefore be made in order along the
    // path. lean tips the normals along the path, by 90 degrees at the tip of a cap.
    auto ring = [&](Vec3 centre, Vec3 forward, float radius, float lean, float v) {
        side = glm::normalize(side - forward * glm::dot(side, forward));
        Vec3 other = glm::cross(forward, side);
        for (int column = 0; column < columns; ++column) {
            float round = float(column) / float(columns) * 2 * pi;
            Vec3 out = side * std::cos(round) + other * std::sin(round);
            Put(centre + out * radius * outwards, out * std::cos(lean) + forward * std::sin(lean),
                {float(column) / float(columns), v});
        }
        ++rows;
    };
    float last = p.top.value_or(p.radius);
    float thickest = std::max(p.radius, last) * _scale * _pixelsAMetre;
    int capSteps = thickest < 3 ? 1 : thickest < 12 ? 2 : 3;
    auto cap = [&](int end, float radius, float sign) {
        // The first cap runs from its tip to the rim, the last one from the rim to its tip; 2
        // steps lean by 90, 45, 0 and by 0, 45, 90 degrees. The rims are the rings of the end
        // points, which is why the loop between the caps leaves these out.
        for (int i = 0; i <= capSteps; ++i) {
            float lean = float(sign < 0 ? capSteps - i : i) / float(capSteps) * pi / 2;
            ring(curve[std::size_t(end)] + way(end) * (sign * radius * std::sin(lean)), way(end),
                 radius * std::cos(lean), sign * lean, sign < 0 ? 0 : 1);
        }
    };
    if (!p.closed) cap(0, p.radius, -1);
    for (int i = p.closed ? 0 : 1; i < (p.closed ? count : count - 1); ++i) {
        float t = float(i) / float(count - 1);
        ring(curve[std::size_t(i)], way(i), glm::mix(p.radius, last, p.closed ? 0 : t), 0, t);
    }
    if (p.closed) {
        // The end meets the beginning, turned by whatever the way round has turned it.
        for (int column = 0; column < columns; ++column)
            data.vertices.push_back(data.vertices[first + std::size_t(column)]);
        ++rows;
    } else {
        cap(count - 1, last, 1);
    }
    Net(first, rows, columns, true);
}

void ShapeBuilder::Band(const ShapePart& p) {
    auto curve = p.points.list.size() > 2 ? Curve(p.points, 8, 8, p.closed) : p.points.list;
    if (curve.size() < 2) return;
    // The repeated first point makes lengths cover the closing stretch as well. RightOf allows for
    // it and gives both the same direction.
    if (p.closed) curve.push_back(curve.front());
    std::vector<Row> line;
    std::vector<float> lengths{0};
    for (std::size_t i = 0; i < curve.size(); ++i) {
        Vec3 right = RightOf(curve, i, p.closed);
        line.push_back({curve[i] + right * p.aside, right});
        if (i) lengths.push_back(lengths.back() + glm::distance(line[i].at, line[i - 1].at));
    }
    _shaded = true;
    if (p.dash.x <= 0) return Lay(p, Thinned(line, p.width / 2), p.closed);
    // Finds the row at a distance along the band: with lengths 0, 2 and 5, a distance of 3 lies a
    // third of the way from the second row to the third.
    auto at = [&](float along) {
        auto next = std::size_t(std::upper_bound(lengths.begin(), lengths.end(), along) - lengths.begin());
        next = glm::clamp(next, std::size_t(1), line.size() - 1);
        float gap = std::max(lengths[next] - lengths[next - 1], 1e-6f);
        return Row::Between(line[next - 1], line[next], glm::clamp((along - lengths[next - 1]) / gap, 0.0f, 1.0f));
    };
    // Begins with half a gap. Dashes of 1 with gaps of 0.5 on a length of 4 run from 0.25 to 1.25,
    // 1.75 to 2.75 and 3.25 to 4. The least step of 0.02 makes sure that the loop ends.
    for (float from = p.dash.y / 2; from < lengths.back(); from += std::max(p.dash.x + p.dash.y, 0.02f)) {
        float to = std::min(from + p.dash.x, lengths.back());
        std::vector<Row> piece{at(from)};
        for (std::size_t i = 0; i < line.size(); ++i)
            if (lengths[i] > from + 0.01f && lengths[i] < to - 0.01f) piece.push_back(line[i]);
        piece.push_back(at(to));
        Lay(p, Thinned(piece, p.width / 2), false);
    }
}

// Stretches each straight piece row by row until one fails the test. The next row is taken
// untested, so the loop gets on, and the first and last rows stay. At 100 pixels a metre and scale
// 1, an edge may be off by 0.004 and a joined piece be 3 long.
std::vector<ShapeBuilder::Row> ShapeBuilder::Thinned(const std::vector<Row>& line, float half) const {
    // So far an edge may lie beside the true line; and light that is reckoned at corners still changes smoothly.
    float pixel = 1 / (_scale * _pixelsAMetre), aside = 0.4f * pixel, longest = 300 * pixel;
    auto isStraight = [&](std::size_t from, std::size_t to) {
        float length = glm::distance(line[from].at, line[to].at);
        if (length > longest) return false;
        for (auto i = from + 1; i < to; ++i) {
            auto straight = Row::Between(line[from], line[to], glm::distance(line[from].at, line[i].at) / std::max(length, 1e-6f));
            if (glm::distance(straight.at, line[i].at) + half * glm::distance(straight.right, line[i].right) > aside) return false;
        }
        return true;
    };
    std::vector<Row> few{line.front()};
    for (std::size_t from = 0; from + 1 < line.size();) {
        auto to = from + 1;
        while (to + 1 < line.size() && isStraight(from, to + 1)) ++to;
        few.push_back(line[to]);
        from = to;
    }
    return few;
}

// The cross product with up is level, so a band doesn't tip sideways on a slope. An upright
// stretch has no such direction and gets the x axis.
Vec3 ShapeBuilder::RightOf(const std::vector<Vec3>& line, std::size_t i, bool closed) {
    std::size_t last = line.size() - 1;
    Vec3 way = line[i < last ? i + 1 : closed ? 1 : last] - line[i > 0 ? i - 1 : closed ? last - 1 : 0];
    Vec3 right = glm::cross(Vec3(0, 1, 0), way);
    return glm::length(right) > 1e-6f ? glm::normalize(right) : Vec3(1, 0, 0);
}

void ShapeBuilder::Lay(const ShapePart& p, const std::vector<Row>& line, bool closed) {
    float half = p.width / 2, bevel = std::min({p.bevel.value_or(0.4f * p.height), 0.8f * half, p.height});
    // Goes from one foot over the top to the other and leaves the underside open. The bevel takes
    // at most 0.8 of each half, so some of the top stays flat.
    Vec2 section[] = {{half, 0}, {half, p.height}, {-half, p.height}, {-half, 0}};
    auto arch = RoundCorners(section, bevel, BevelSteps(bevel), false);
    auto first = Next();
    float length = 0;
    for (std::size_t i = 0; i < line.size(); ++i) {
        if (i) length += glm::distance(line[i].at, line[i - 1].at);
        Vec3 right = line[i].right;
        for (auto& [at, normal] : arch)
            Put(line[i].at + right * at.x + Vec3(0, at.y, 0), right * normal.x + Vec3(0, normal.y, 0),
                {at.x / p.width + 0.5f, length / p.width});
    }
    Net(first, int(line.size()), int(arch.size()));
    // The end walls have corners of their own because their normals point along the band, and
    // shared ones would blur the edge.
    for (std::size_t end : {std::size_t(0), line.size() - 1}) {
        if (closed || p.height < 0.03f) break;
        Vec3 right = line[end].right, out = glm::cross(right, Vec3(0, end ? 1 : -1, 0));
        auto cap = Next();
        for (auto& point : arch) Put(line[end].at + right * point.at.x + Vec3(0, point.at.y, 0), out, {0, 0});
        for (std::uint32_t i = 2; i < arch.size(); ++i) Triangle(cap, cap + i - 1, cap + i);
    }
    float strength = p.shade.value_or(p.height < 0.03f ? 0 : 0.5f);
    if (strength <= 0) return;
    for (float side : {-1.0f, 1.0f}) {
        auto shade = std::uint32_t(data.shade.size());
        for (std::size_t i = 0; i < line.size(); ++i) {
            auto& [at, right] = line[i];
            // The shade keeps the height of each row and so follows a band up a slope.
            data.shade.push_back({at + right * side * (half - 0.02f), 1, strength});
            data.shade.push_back({at + right * side * (half + std::min(shadeWidth, 1.5f * p.height)), 0, strength});
            if (!i) continue;
            auto last = shade + std::uint32_t(i) * 2;
            data.shadeTriangles.insert(data.shadeTriangles.end(),
                                       {last - 2, last - 1, last + 1, last - 2, last + 1, last});
        }
    }
}

}
