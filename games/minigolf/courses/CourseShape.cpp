/*
 * Turns the described outline of a lane into triangles: striped felt with holes cut in it, the
 * cup, and a rim along each closed side. CourseBuilder gathers vertices and indices in its own
 * fields while its steps run, and hands them over by moving them, so one builder makes one mesh.
 * CourseShape builds its mesh when it is first asked for and keeps it. CourseGuard walks the same
 * rim lines with a guard height set, which yields plain upright faces for a collider instead. In
 * the plane a Vec2's y is the world's z.
 */
#include "games/minigolf/courses/CourseShape.h"

#include "engine/drawing/Outline.h"
#include "engine/maths/Colours.h"
#include "engine/physics/SolidColliders.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(CourseShape)
REGISTER_TYPE(CourseGuard)

using Polygon = std::vector<Vec2>;

namespace {

/// The part of a polygon that bulges everywhere for which `side` is not below 0.
template <class Side>
Polygon Clip(const Polygon& polygon, const Side& side) {
    // Walks round the edges, keeping each corner on the good side and adding a point where an edge
    // crosses over. With `side` 1 at a and -3 at b, the crossing lies at 1 / (1 + 3) = 0.25 of the
    // way.
    Polygon kept;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        Vec2 a = polygon[i], b = polygon[(i + 1) % polygon.size()];
        float from = side(a), to = side(b);
        if (from >= 0) kept.push_back(a);
        // A corner exactly on the line is kept by the test above, so no crossing is added for it;
        // it would be there twice.
        if ((from < 0) != (to < 0) && from != 0 && to != 0) kept.push_back(glm::mix(a, b, from / (from - to)));
    }
    // Slivers count as nothing. Callers test for an empty polygon before they go on.
    if (kept.size() < 3 || std::abs(AreaOf(kept)) < 1e-7f) return {};
    return kept;
}

/// Cuts a hole that bulges everywhere, its inside to the left, out of polygons that do so too.
std::vector<Polygon> Without(const std::vector<Polygon>& polygons, const Polygon& hole) {
    std::vector<Polygon> kept;
    for (auto rest : polygons)
        for (std::size_t i = 0; i < hole.size() && !rest.empty(); ++i) {
            // Each edge of the hole splits what is left: the part outside the edge is final and
            // kept, the part inside goes on to the next edge. What is still there after the last
            // edge lies in the hole and is dropped, so the kept pieces never overlap.
            Vec2 a = hole[i], way = hole[(i + 1) % hole.size()] - a;
            auto inside = [&](Vec2 p) { return way.x * (p.y - a.y) - way.y * (p.x - a.x); };
            if (auto outer = Clip(rest, [&](Vec2 p) { return -inside(p); }); !outer.empty()) kept.push_back(outer);
            rest = Clip(rest, inside);
        }
    return kept;
}

// The corners run from x towards y, which puts the inside to the left, as Without needs it.
Polygon Circle(Vec2 centre, float radius, int corners) {
    Polygon circle;
    for (int i = 0; i < corners; ++i) {
        float angle = 2 * glm::pi<float>() * float(i) / float(corners);
        circle.push_back(centre + radius * Vec2(std::cos(angle), std::sin(angle)));
    }
    return circle;
}

}

/// Puts a lane's mesh together.
class CourseBuilder {
public:
    explicit CourseBuilder(const CourseShape& course) : _course(course) {}

    MeshData Build() {
        LayFelt(Round(_course.outline));
        MakeCup();
        // Everything added so far, felt and cup, is drawn with the first material, and the rims
        // from this index on with the second. So the rims have to come last.
        auto felt = _triangles.size();
        BuildRims();
        _data.triangles = std::move(_triangles);
        _data.laterSlots = {std::uint32_t(felt)};
        return std::move(_data);
    }

    /// Upright faces above the rims, as high as that.
    MeshData BuildGuard(float height) {
        // Must be set before BuildRims: only a height above 0 makes Rim put up guards and leaves
        // out the closed ends. With 0 this would build ordinary rims.
        _guardHeight = height;
        BuildRims();
        _data.triangles = std::move(_triangles);
        return std::move(_data);
    }

private:
    static constexpr float stripe = 0.13f, rimHeight = 0.085f, rimWidth = 0.07f, rimBevel = 0.02f, shadeWidth = 0.06f;
    static constexpr int cupCorners = 20;

    std::vector<LinePoint> Round(const ShapePoints& points) const {
        // A copy, as the course itself is const. A third number of 0 stands for the lane's common
        // radius.
        auto corners = points.list;
        for (auto& corner : corners)
            if (corner.z == 0) corner.z = _course.corners;
        return RoundCorners(corners, 8, true);
    }
    static Polygon Points(const std::vector<LinePoint>& line) {
        Polygon points;
        for (auto& point : line) points.push_back(point.at);
        return points;
    }
    // Needs the keys in rising order of z; before the first and after the last the height stays
    // level. With keys [1, 0] and [2, 0.2], z = 1.25 gives 0.05. Two keys at the same z make a
    // step and no division by 0, as the earlier one has already answered for that z.
    float HeightAt(float z) const {
        auto& keys = _course.heights.list;
        if (keys.empty()) return 0;
        if (z <= keys.front().x) return keys.front().y;
        for (std::size_t i = 1; i < keys.size(); ++i)
            if (z <= keys[i].x) return glm::mix(keys[i - 1].y, keys[i].y, (z - keys[i - 1].x) / (keys[i].x - keys[i - 1].x));
        return keys.back().y;
    }
    // Adds a vertex and returns its index. Colours are clamped before they become bytes, so a tint
    // brighter than 1 stays at 255 instead of wrapping round to dark.
    std::uint32_t Put(Vec3 at, Vec3 normal, Colour colour, float gloss = 0) {
        auto byte = [](float part) { return std::uint8_t(std::lround(glm::clamp(part, 0.0f, 1.0f) * 255)); };
        _data.vertices.push_back({.position = at, .normal = normal, .colour = {byte(colour.r), byte(colour.g), byte(colour.b), 255},
                                  .surface = {byte(gloss), 0, 0, 0}});
        return std::uint32_t(_data.vertices.size()) - 1;
    }
    /// Turned so that it faces where its corners do.
    void Face(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        // Swaps two corners if the triangle looks away from the sum of its vertex normals. Callers
        // may thus give corners in either order, but the normals must be final by then.
        auto& v = _data.vertices;
        Vec3 face = glm::cross(v[b].position - v[a].position, v[c].position - v[a].position);
        if (glm::dot(face, v[a].normal + v[b].normal + v[c].normal) < 0) std::swap(b, c);
        _triangles.insert(_triangles.end(), {a, b, c});
    }
    // A fan from the first corner, which is right only for polygons that bulge everywhere. Clipped
    // triangles do, and so do the pieces that Without leaves.
    void Floor(const Polygon& polygon, Colour colour) {
        std::vector<std::uint32_t> corners;
        for (Vec2 at : polygon) corners.push_back(Put({at.x, HeightAt(at.y), at.y}, {0, 1, 0}, colour));
        for (std::size_t i = 2; i < corners.size(); ++i) Face(corners[0], corners[i - 1], corners[i]);
    }

    // Triangulates the outline, cuts the triangles into bands across z, takes islands, gaps and
    // the cup out of each band, and lays what remains at the felt's height.
    void LayFelt(const std::vector<LinePoint>& line) {
        auto points = Points(line);
        auto triangles = Triangulate(points);
        Vec2 low = points[0], high = low;
        for (Vec2 p : points) low = glm::min(low, p), high = glm::max(high, p);
        // Stripes across the lane; the felt also bends where its height does.
        std::vector<std::pair<float, int>> cuts;
        for (int i = 0; low.y + float(i) * stripe < high.y; ++i) cuts.emplace_back(low.y + float(i) * stripe, i);
        // A bend keeps the number of the stripe it falls in, so the tint goes on across it. With
        // the lane starting at z = 0, a key at 0.3 gets int(0.3 / 0.13) = 2.
        for (auto& key : _course.heights.list)
            if (key.x > low.y && key.x < high.y) cuts.emplace_back(key.x, int((key.x - low.y) / stripe));
        // The bands below run from one cut to the next, so order matters. Two cuts at the same z
        // enclose no area, and Clip drops that band.
        std::sort(cuts.begin(), cuts.end());
        Vec2 cup(_course.cup.x, _course.cup.z);
        // The same radius and number of corners as the outer edge in MakeCup, so that the white
        // ring fits the hole left in the felt.
        float rim = _course.cupRadius + 0.01f;
        for (std::size_t cut = 0; cut < cuts.size(); ++cut) {
            // The last band reaches past the far end, so nothing there is cut off by rounding.
            float from = cuts[cut].first, to = cut + 1 < cuts.size() ? cuts[cut + 1].first : high.y + 1;
            std::vector<Polygon> pieces;
            for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
                auto piece = Clip({points[triangles[i]], points[triangles[i + 1]], points[triangles[i + 2]]},
                                  [&](Vec2 p) { return p.y - from; });
                if (!piece.empty()) piece = Clip(piece, [&](Vec2 p) { return to - p.y; });
                if (!piece.empty()) pieces.push_back(piece);
            }
            for (auto& island : _course.islands) pieces = Without(pieces, Points(Round(island)));
            for (auto& gap : _course.gaps) pieces = Without(pieces, Points(Round(gap)));
            // Without splits even pieces that lie beside the hole, so bands away from the cup are
            // spared the needless triangles.
            if (from < cup.y + rim && to > cup.y - rim) pieces = Without(pieces, Circle(cup, rim, cupCorners));
            float dark = cuts[cut].second % 2 ? 0.93f : 1;
            Colour c = _course.colour;
            for (auto& piece : pieces) Floor(piece, {c.r * dark, c.g * dark, c.b * dark, 1});
        }
    }

    /// A white edge, and the hole below it.
    void MakeCup() {
        Vec2 centre(_course.cup.x, _course.cup.z);
        float top = HeightAt(centre.y), bottom = top - _course.cupDepth;
        auto edge = Circle(centre, _course.cupRadius + 0.01f, cupCorners), inside = Circle(centre, _course.cupRadius, cupCorners);
        constexpr Colour white = HexColour(0xFDFBFF), dark = HexColour(0x3B2F57), deep = HexColour(0x241B38);
        for (std::size_t i = 0; i < edge.size(); ++i) {
            auto next = (i + 1) % edge.size();
            Floor({edge[i], edge[next], inside[next], inside[i]}, white);
            auto wall = [&](Vec2 at, float height, Colour colour) {
                // Points to the middle of the cup, so that Face turns the wall to be seen from
                // inside.
                Vec2 in = (centre - at) / _course.cupRadius;
                return Put({at.x, height, at.y}, {in.x, 0, in.y}, colour);
            };
            auto a = wall(inside[i], top, dark), b = wall(inside[next], top, dark), c = wall(inside[next], bottom, deep),
                 d = wall(inside[i], bottom, deep);
            Face(a, b, c);
            Face(a, c, d);
            // The bottom has vertices of its own at the wall's foot, because its normals point up
            // and not inwards.
            auto e = Put({inside[i].x, bottom, inside[i].y}, {0, 1, 0}, deep), f = Put({inside[next].x, bottom, inside[next].y}, {0, 1, 0}, deep),
                 g = Put({centre.x, bottom, centre.y}, {0, 1, 0}, deep);
            Face(e, f, g);
        }
    }

    /// Whether a stretch of the outline lies on a side that is open.
    bool IsOpen(Vec2 at, const std::vector<int>* open) const {
        // Takes the middle of a rounded stretch and measures it against the straight sides as
        // described: it must lie strictly between a side's two corners and within 0.002 of it. The
        // remainder lets the last side end at corner 0; with four corners, side 3 runs from corner
        // 3 to corner 0. Islands pass null and are closed all round.
        auto& corners = _course.outline.list;
        return open && std::any_of(open->begin(), open->end(), [&](int side) {
                   Vec2 a(corners[std::size_t(side) % corners.size()]), b(corners[std::size_t(side + 1) % corners.size()]);
                   float along = glm::dot(at - a, b - a) / glm::dot(b - a, b - a);
                   return along > 0 && along < 1 && glm::distance(at, glm::mix(a, b, along)) < 0.002f;
               });
    }

    void BuildRims() {
        BuildRim(Round(_course.outline), 1, &_course.open);
        for (auto& island : _course.islands) BuildRim(Round(island), -1, nullptr);
    }

    /// `out` is 1 when the felt lies inside the line, -1 when it lies round it.
    void BuildRim(const std::vector<LinePoint>& line, float out, const std::vector<int>* open) {
        for (std::size_t i = 0; i < line.size(); ++i) {
            auto from = line[i], to = line[(i + 1) % line.size()];
            bool closed = !IsOpen((from.at + to.at) * 0.5f, open);
            if (!closed) continue;
            // In pieces that are straight, also up and down.
            std::vector<float> cuts{0, 1};
            // Cuts only where the key lies between the two ends, so the divisor is not 0. From z =
            // 0 to z = 2, a key at 0.5 cuts at 0.25.
            for (auto& key : _course.heights.list)
                if ((from.at.y < key.x) != (to.at.y < key.x)) cuts.push_back((key.x - from.at.y) / (to.at.y - from.at.y));
            std::sort(cuts.begin(), cuts.end());
            // A blend of two different unit normals is shorter than 1 and would make the rim
            // narrower there, hence the normalising.
            auto at = [&](float t) { return LinePoint{glm::mix(from.at, to.at, t), glm::normalize(glm::mix(from.normal, to.normal, t)) * out}; };
            for (std::size_t cut = 1; cut < cuts.size(); ++cut) Rim(at(cuts[cut - 1]), at(cuts[cut]));
            auto before = line[(i + line.size() - 1) % line.size()], after = line[(i + 2) % line.size()];
            if (_guardHeight > 0) continue;
            // An end is closed only where the neighbouring stretch is open; its face looks away
            // from this stretch, into the opening.
            if (IsOpen((before.at + from.at) * 0.5f, open)) CloseRim(at(0), from.at - to.at);
            if (IsOpen((to.at + after.at) * 0.5f, open)) CloseRim(at(1), to.at - from.at);
        }
    }

    struct SectionPoint {
        /// Away from the felt, and up from it.
        Vec2 at, normal;
    };
    /// Upright to above the ball's middle, so that it bounces off without a hop.
    static std::vector<SectionPoint> Section() {
        // Runs from just below the felt up the inner side, over two rounded edges, to the top of
        // the outer side. The first corner turns the normal from the felt to upright, the second
        // from upright to outwards. The upright inner part ends at 0.085 - 0.02 = 0.065.
        std::vector<SectionPoint> section{{{0, -0.01f}, {-1, 0}}};
        constexpr int steps = 3;
        for (int corner = 0; corner < 2; ++corner)
            for (int i = 0; i <= steps; ++i) {
                float angle = glm::half_pi<float>() * (float(corner) + float(i) / steps);
                Vec2 normal(-std::cos(angle), std::sin(angle));
                section.push_back({Vec2(corner ? rimWidth - rimBevel : rimBevel, rimHeight - rimBevel) + normal * rimBevel, normal});
            }
        return section;
    }

    std::uint32_t PutRim(const LinePoint& line, const SectionPoint& point, bool atGround) {
        Vec2 at = line.at + line.normal * point.at.x;
        // Taken at the line and not at the point itself, so the rim stays level across its width
        // on a slope.
        float felt = HeightAt(line.at.y);
        float y = atGround ? _course.ground - 0.01f : felt + point.at.y;
        // Darker towards its foot.
        float light = atGround ? 0.72f : glm::mix(0.86f, 1.06f, glm::clamp(point.at.y / rimHeight, 0.0f, 1.0f));
        Colour c = _course.rimColour;
        return Put({at.x, y, at.y}, {line.normal.x * point.normal.x, point.normal.y, line.normal.y * point.normal.x},
                   {c.r * light, c.g * light, c.b * light, 1}, 0.5f);
    }

    void Rim(const LinePoint& from, const LinePoint& to) {
        if (_guardHeight > 0) return Guard(from, to);
        auto section = Section();
        // The outer foot. Its height of 0 is not used, because the last point is put at the
        // ground.
        section.push_back({{rimWidth, 0}, {1, 0}});
        for (std::size_t i = 1; i < section.size(); ++i) {
            bool last = i + 1 == section.size();
            auto a = PutRim(from, section[i - 1], false), b = PutRim(to, section[i - 1], false), c = PutRim(to, section[i], last),
                 d = PutRim(from, section[i], last);
            Face(a, b, c);
            Face(a, c, d);
        }
        // One strip lies on the felt along the inner side, the other on the ground, starting where
        // the rim's width ends.
        Shade(from, to, -1, HeightAt(from.at.y), HeightAt(to.at.y), 0);
        Shade(from, to, 1, _course.ground, _course.ground, rimWidth);
    }

    // A single upright face on the rim's inner line, from slightly below the felt to the guard's
    // height. The normals are turned round to look at the felt.
    void Guard(const LinePoint& from, const LinePoint& to) {
        auto put = [&](const LinePoint& line, float height) {
            return Put({line.at.x, HeightAt(line.at.y) + height, line.at.y}, {-line.normal.x, 0, -line.normal.y}, {});
        };
        auto a = put(from, -0.02f), b = put(to, -0.02f), c = put(to, _guardHeight), d = put(from, _guardHeight);
        Face(a, b, c);
        Face(a, c, d);
    }

    /// Soft shade beside it.
    void Shade(const LinePoint& from, const LinePoint& to, float side, float fromHeight, float toHeight, float away) {
        // Read before the four corners are added, as their indices count from here. The value
        // beside the rim is 1 and falls to 0 at `shadeWidth` from it.
        auto first = std::uint32_t(_data.shade.size());
        auto put = [&](const LinePoint& line, float height, float out) {
            Vec2 at = line.at + line.normal * (side > 0 ? away + out : -out);
            _data.shade.push_back({{at.x, height - 0.008f, at.y}, out > 0 ? 0.0f : 1.0f, 0.6f});
        };
        put(from, fromHeight, 0), put(from, fromHeight, shadeWidth), put(to, toHeight, shadeWidth), put(to, toHeight, 0);
        _data.shadeTriangles.insert(_data.shadeTriangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }

    /// Where it ends beside an open side.
    void CloseRim(const LinePoint& line, Vec2 way) {
        // Fills the rim's cross-section with a fan, going from the inner foot over the top to the
        // outer foot. PutRim makes new vertices, so their normals can be set to face the opening
        // without changing the rim's own; this must happen before Face, which goes by them.
        way = glm::normalize(way);
        std::vector<std::uint32_t> corners;
        auto put = [&](const SectionPoint& point, bool atGround) {
            corners.push_back(PutRim(line, point, atGround));
            _data.vertices.back().normal = {way.x, 0, way.y};
        };
        put({{0, 0}, {-1, 0}}, true);
        for (auto& point : Section()) put(point, false);
        put({{rimWidth, 0}, {1, 0}}, true);
        for (std::size_t i = 2; i < corners.size(); ++i) Face(corners[0], corners[i - 1], corners[i]);
    }

    // Only referred to, so the course has to outlive the builder.
    const CourseShape& _course;
    float _guardHeight = 0;
    MeshData _data;
    std::vector<std::uint32_t> _triangles;
};

const Mesh* CourseShape::DrawnMesh() const {
    // With fewer than three corners there is no lane and the result is null. Once built, the mesh
    // no longer follows changes to the fields.
    if (!_built && outline.list.size() > 2) _built = std::make_shared<Mesh>(CourseBuilder(*this).Build());
    return _built.get();
}

// Needs a CourseShape on the same object and does nothing without one. The collider gets a child
// object of its own, with faces that are never drawn.
void CourseGuard::OnStarted() {
    auto course = Object().Find<CourseShape>();
    if (!course) return;
    auto& collider = SceneObject::Create("Guard", &Object()).Add<MeshCollider>();
    collider.material = material;
    collider.SetExact(true);
    collider.SetMesh(std::make_shared<Mesh>(CourseBuilder(*course).BuildGuard(height)));
}

}
