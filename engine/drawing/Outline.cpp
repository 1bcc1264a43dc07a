/*
 * Turns the opaque part of a picture into a polygon, and polygons or points into rounded lines,
 * smooth curves and triangles. The functions share one convention, with y upwards: an
 * anticlockwise line has a positive area, its solid on the left and its outer side on the right.
 * `RoundCorners` for closed lines and `Triangulate` turn clockwise input round first, while
 * `TraceOutline` already yields anticlockwise corners.
 */
#include "engine/drawing/Outline.h"

namespace Engine {

namespace {

float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
Vec2 OuterSide(Vec2 way) { return {way.y, -way.x}; }

}

// Sums the cross products of neighbouring corners, which is twice the area. Anticlockwise, the
// unit square gives 2 / 2 = 1; clockwise it gives -1. An empty polygon gives 0.
float AreaOf(std::span<const Vec2> polygon) {
    float area = 0;
    for (std::size_t i = 0; i < polygon.size(); ++i)
        area += Cross(polygon[i], polygon[(i + 1) % polygon.size()]);
    return area / 2;
}

namespace {

/// Keeps the corners of a line that stick out by more than `detail` from the straight way between its ends.
void Simplify(std::span<const Vec2> line, float detail, std::vector<Vec2>& kept) {
    // Splits at the corner furthest from the straight way and repeats for both parts. Only the
    // first corner of each stretch is added, never the last, so that stretches join without
    // doubles; a caller who needs the very last corner must add it.
    Vec2 from = line.front(), way = line.back() - from;
    std::size_t furthest = 0;
    float most = detail;
    for (std::size_t i = 1; i + 1 < line.size(); ++i) {
        // The clamp measures to the stretch itself, not to the endless line through it. The lower
        // bound avoids dividing by zero when both ends coincide.
        float along = glm::clamp(glm::dot(line[i] - from, way) / std::max(glm::dot(way, way), 1e-6f), 0.0f, 1.0f);
        if (float off = glm::distance(line[i], from + way * along); off > most) most = off, furthest = i;
    }
    if (!furthest) return kept.push_back(from);
    Simplify(line.first(furthest + 1), detail, kept);
    Simplify(line.subspan(furthest), detail, kept);
}

}

std::vector<Vec2> TraceOutline(const Picture& picture, float detail) {
    Int2 size = picture.Size();
    auto isOpaque = [&](Int2 at) {
        // Everything beyond the border counts as transparent, so shapes that touch it still get a
        // closed outline.
        return at.x >= 0 && at.y >= 0 && at.x < size.x && at.y < size.y && picture.Row(at.y)[at.x * 4 + 3] > 127;
    };
    /// Whether one can go that way between two pixels with the opaque one to the left.
    auto isEdge = [&](Int2 corner, Int2 way) {
        // Corner (2,3) is the lower left corner of pixel (2,3). Going right from there, the left
        // pixel is (2,3) and the right one is (2,2).
        Int2 left(way.x < 0 || way.y > 0 ? -1 : 0, way.x < 0 || way.y < 0 ? -1 : 0), right = left + Int2(way.y, -way.x);
        return isOpaque(corner + left) && !isOpaque(corner + right);
    };
    // One entry for each corner, so one more than the pixels both ways. A single flag is enough
    // because only edges to the right are marked, and a corner has at most one.
    std::vector<bool> seen(std::size_t(size.x + 1) * std::size_t(size.y + 1));
    auto at = [&](Int2 corner) { return std::size_t(corner.y) * std::size_t(size.x + 1) + std::size_t(corner.x); };
    std::vector<Vec2> largest;
    for (int y = 0; y <= size.y; ++y)
        for (int x = 0; x <= size.x; ++x) {
            // Each way round passes a lower edge, which goes to the right.
            constexpr Int2 right(1, 0);
            Int2 start(x, y), corner = start, way = right;
            if (!isEdge(start, way) || seen[at(start)]) continue;
            std::vector<Vec2> line;
            do {
                line.emplace_back(corner);
                if (way == right) seen[at(corner)] = true;
                corner += way;
                Int2 left(-way.y, way.x);
                // Trying left first keeps to the same pixel where two touch only diagonally, so
                // these get separate outlines. If neither left nor straight on is an edge, the
                // outline must turn right.
                way = isEdge(corner, left) ? left : isEdge(corner, way) ? way : -left;
            } while (corner != start || way != right);
            // Holes are walked clockwise and have a negative area, so they never replace even the
            // empty start.
            if (AreaOf(line) > AreaOf(largest)) largest = std::move(line);
        }
    if (largest.size() < 4) return {};
    // In two halves, from the first corner to the one furthest from it and back.
    auto middle = std::max_element(largest.begin(), largest.end(), [&](Vec2 a, Vec2 b) {
        // A closed line starts and ends at the same place, so it has no straight way to measure
        // from; the two halves have one each.
        return glm::distance(a, largest[0]) < glm::distance(b, largest[0]);
    });
    auto half = std::size_t(middle - largest.begin());
    largest.push_back(largest[0]);
    std::vector<Vec2> kept;
    Simplify(std::span(largest).first(half + 1), detail, kept);
    Simplify(std::span(largest).subspan(half), detail, kept);
    return kept;
}

std::vector<LinePoint> RoundCorners(std::span<const Vec2> corners, float radius, int steps, bool closed) {
    std::vector<Vec3> own;
    for (Vec2 corner : corners) own.emplace_back(corner, radius);
    return RoundCorners(std::move(own), steps, closed);
}

// The z of each corner is its radius. The list is taken by value because it may be reversed here.
std::vector<LinePoint> RoundCorners(std::vector<Vec3> given, int steps, bool closed) {
    std::vector<Vec2> corners;
    std::vector<float> radii;
    if (closed && AreaOf(std::vector<Vec2>(given.begin(), given.end())) < 0)
        std::reverse(given.begin(), given.end());
    // Corners in the same place have no direction between them, and normalising that would give no
    // valid number.
    for (Vec3 corner : given)
        if (corners.empty() || glm::distance(Vec2(corner), corners.back()) > 1e-5f) {
            corners.emplace_back(corner);
            radii.push_back(corner.z);
        }
    if (closed && corners.size() > 1 && glm::distance(corners.front(), corners.back()) < 1e-5f)
        corners.pop_back();
    std::vector<LinePoint> line;
    int count = int(corners.size());
    if (count < 2) return line;

    for (int i = 0; i < count; ++i) {
        Vec2 corner = corners[i];
        bool first = !closed && i == 0, last = !closed && i == count - 1;
        Vec2 before = corner - corners[(i + count - 1) % count], after = corners[(i + 1) % count] - corner;
        if (first || last) {
            line.push_back({corner, OuterSide(glm::normalize(first ? after : before))});
            continue;
        }
        // A side next to an open end need not leave room for another corner.
        float room = std::min(glm::length(before) * (!closed && i == 1 ? 0.999f : 0.4995f),
                              glm::length(after) * (!closed && i == count - 2 ? 0.999f : 0.4995f));
        before = glm::normalize(before), after = glm::normalize(after);
        float angle = std::atan2(Cross(before, after), glm::dot(before, after));
        Vec2 start = OuterSide(before), end = OuterSide(after);
        // Almost straight on, `half` would be close to zero and is divided by below, so one point
        // with the mean normal stands for the corner.
        if (std::abs(angle) < 0.01f) {
            line.push_back({corner, glm::normalize(start + end)});
            continue;
        }
        // `back` is how far before the corner the arc begins, and `bend` the radius that fits. At
        // a right angle `half` is 1: radius 2 between sides of length 10 stays 2, but between
        // sides of length 3 in a closed line it shrinks to 1.4985. Each corner takes less than
        // half of a shared side, so neighbouring arcs cannot overlap.
        float half = std::tan(std::abs(angle) / 2), back = std::min(radii[std::size_t(i)] * half, room),
              bend = back / half;
        Vec2 centre = corner - before * back - start * (angle > 0 ? bend : -bend);
        // `steps` is for a quarter turn: with 4, a right angle gets 4 parts and 45 degrees get 2.
        // The small subtraction keeps a rounding error from adding another part.
        int parts = std::max(1, int(std::ceil(steps * std::abs(angle) / glm::half_pi<float>() - 0.01f)));
        for (int part = 0; part <= parts; ++part) {
            float turned = angle * float(part) / float(parts);
            Vec2 normal(start.x * std::cos(turned) - start.y * std::sin(turned),
                        start.x * std::sin(turned) + start.y * std::cos(turned));
            // Normals point to the outer side in either turn. In a right turn the centre lies on
            // that side too, hence the negative `bend`.
            line.push_back({centre + normal * (angle > 0 ? bend : -bend), normal});
        }
    }
    return line;
}

// A Catmull-Rom curve, which passes through the given points. Each stretch leaves out its end, as
// the next one begins there: 4 points with 5 steps give 20 when closed, or 3 * 5 + 1 = 16 when
// open. Fewer than three points come back unchanged.
std::vector<Vec3> SmoothCurve(std::span<const Vec3> points, int steps, bool closed) {
    int count = int(points.size());
    std::vector<Vec3> curve;
    if (count < 3) return {points.begin(), points.end()};
    auto point = [&](int i) {
        if (closed) return points[(i + count) % count];
        // Beyond an open end, the neighbour is mirrored to make up the missing point.
        if (i < 0) return points[0] * 2.0f - points[1];
        if (i >= count) return points[count - 1] * 2.0f - points[count - 2];
        return points[i];
    };
    for (int i = 0; i < (closed ? count : count - 1); ++i) {
        Vec3 a = point(i - 1), b = point(i), c = point(i + 1), d = point(i + 2);
        for (int step = 0; step < steps; ++step) {
            float t = float(step) / float(steps);
            curve.push_back(0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                                    (3.0f * b - a - 3.0f * c + d) * t * t * t));
        }
    }
    if (!closed) curve.push_back(points[count - 1]);
    return curve;
}

// Cuts off one corner after another whose triangle holds no other corner. The result names corners
// by their place in `polygon`, even when the order is reversed here, and its triangles run
// anticlockwise.
std::vector<std::uint32_t> Triangulate(std::span<const Vec2> polygon) {
    std::vector<std::uint32_t> left(polygon.size()), triangles;
    for (std::size_t i = 0; i < left.size(); ++i) left[i] = std::uint32_t(i);
    if (AreaOf(polygon) < 0) std::reverse(left.begin(), left.end());

    auto holdsNone = [&](Vec2 a, Vec2 b, Vec2 c) {
        for (std::uint32_t i : left) {
            Vec2 p = polygon[i];
            // Corners in the same place as one of the triangle's own do not block it, so a line
            // may pass through a point twice. Others on its border do.
            if (p != a && p != b && p != c && Cross(b - a, p - a) >= 0 && Cross(c - b, p - b) >= 0 &&
                Cross(a - c, p - c) >= 0)
                return false;
        }
        return true;
    };
    while (left.size() > 3) {
        std::size_t count = left.size(), ear = count;
        for (std::size_t i = 0; i < count && ear == count; ++i) {
            Vec2 a = polygon[left[(i + count - 1) % count]], b = polygon[left[i]],
                 c = polygon[left[(i + 1) % count]];
            if (Cross(b - a, c - b) > 0 && holdsNone(a, b, c)) ear = i;
        }
        // Straight on, or a line that touches itself: the flattest corner goes without a triangle.
        bool clean = ear < count;
        float flattest = 1e30f;
        for (std::size_t i = 0; i < count && !clean; ++i) {
            Vec2 a = polygon[left[(i + count - 1) % count]], b = polygon[left[i]],
                 c = polygon[left[(i + 1) % count]];
            if (float bend = std::abs(Cross(b - a, c - b)); bend < flattest) flattest = bend, ear = i;
        }
        if (clean)
            triangles.insert(triangles.end(),
                             {left[(ear + count - 1) % count], left[ear], left[(ear + 1) % count]});
        // Every round removes one corner, with or without a triangle, so the loop ends. Five
        // corners give at most three triangles.
        left.erase(left.begin() + std::ptrdiff_t(ear));
    }
    if (left.size() == 3) triangles.insert(triangles.end(), left.begin(), left.end());
    return triangles;
}

}
