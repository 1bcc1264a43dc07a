// Builds meshes out of the numbers that describe them.
#include <glm/gtc/constants.hpp>

#include "engine/drawing/Mesh.h"
#include "engine/drawing/Outline.h"
#include "engine/maths/Colours.h"
#include "engine/maths/Rotation.h"

namespace Engine {

REGISTER_TYPE(ShapePart)

std::string KindFor<ShapePoints>::Name() const { return "list of points [x, y] or [x, y, z]"; }

// The old list is emptied first, so reading replaces the points instead of adding to them. An item
// that is not a pair goes to the reader of Vec3, which also deals with items of a wrong form.
void KindFor<ShapePoints>::ReadValue(const Json& data, ShapePoints& points, const Reader& reader) const {
    if (!data.is_array()) Refuse(data);
    points.list.clear();
    for (auto& item : data) {
        Vec3 point(0);
        if (item.is_array() && item.size() == 2) {
            Vec2 flat(0);
            KindOf<Vec2>().Read(item, &flat, reader);
            point = Vec3(flat, 0);
        } else {
            KindOf<Vec3>().Read(item, &point, reader);
        }
        points.list.push_back(point);
    }
}

// The short form is not kept: a point read as [3, 4] is written as [3, 4, 0], which reads back as
// the same point.
Json KindFor<ShapePoints>::WriteValue(const ShapePoints& points, const Writer&) const {
    Json list = Json::array();
    for (Vec3 point : points.list) list.push_back({point.x, point.y, point.z});
    return list;
}

namespace {

constexpr float pi = glm::pi<float>();

constexpr Colour trunkColour = HexColour(0x9A6246), stemColour = HexColour(0x4FA64A),
                 blossomCentre = HexColour(0xFFCB3D);

// Rounds to the nearest step, so 0.5 gives 128 and not 127. What lies outside 0 to 1 is clamped
// before the cast, which could not hold it.
std::uint8_t ToByte(float part) { return std::uint8_t(std::lround(glm::clamp(part, 0.0f, 1.0f) * 255)); }
std::array<std::uint8_t, 4> ToBytes(Colour c) { return {ToByte(c.r), ToByte(c.g), ToByte(c.b), ToByte(c.a)}; }

/// Always the same "random" numbers from 0 to 1.
float Noise(int x, int y) {
    // Unsigned numbers wrap round on overflow, which this mixing relies on, and negative places
    // are welcome too. The lowest 16 bits divided by 65535 reach both 0 and 1.
    unsigned n = unsigned(x) * 374761393u + unsigned(y) * 668265263u;
    n = (n ^ n >> 13) * 1274126177u;
    return float((n ^ n >> 16) & 0xffff) / 65535;
}
// Blends the noise of the four whole-numbered places around a point. The weights are eased, so the
// slope is 0 at whole numbers and no creases show there: u = 0.25 becomes 0.0625 * 2.5 = 0.156.
// Rounding down instead of towards 0 keeps it continuous below 0: -0.3 lies between -1 and 0 with
// u = 0.7.
float SmoothNoise(float x, float y) {
    float fx = std::floor(x), fy = std::floor(y), u = x - fx, v = y - fy;
    int ix = int(fx), iy = int(fy);
    u = u * u * (3 - 2 * u), v = v * v * (3 - 2 * v);
    return glm::mix(glm::mix(Noise(ix, iy), Noise(ix + 1, iy), u),
                    glm::mix(Noise(ix, iy + 1), Noise(ix + 1, iy + 1), u), v);
}

/// Puts one part after the other into a mesh.
class Builder {
public:
    // The joints are only looked at, not copied, so they must outlive the builder. The pixels a
    // metre covers decide how finely everything is divided and what is left out.
    Builder(bool alone, float pixelsAMetre, std::span<const FigureJoint> joints)
        : _joints(joints), _pixelsAMetre(pixelsAMetre), _alone(alone) {}
    MeshData data;

    // Each entry of laterSlots is the place in the triangles where the next slot begins, so parts
    // have to arrive in the order of their slots. If the first part has slot 2, slots 1 and 2 both
    // begin at 0, and slot 1 is empty.
    void Add(const ShapePart& part) {
        while (int(data.laterSlots.size()) < part.slot)
            data.laterSlots.push_back(std::uint32_t(data.triangles.size()));
        Add(part, Mat4(1));
        if (!part.twin) return;
        ShapePart twin = part;
        if (twin.bone.starts_with("Right")) twin.bone.replace(0, 5, "Left");
        // The mirror is applied after the part's own place and after its copies, so the whole row
        // appears on the other side of x = 0.
        Add(twin, glm::scale(Mat4(1), Vec3(-1, 1, 1)));
    }

private:
    // Each copy is made round its own origin, painted, moved to its place, given its bones and
    // then its shade. Painting comes before moving because it measures heights in the part's own
    // space; bones and shade come after it because they depend on where the vertices end up.
    void Add(const ShapePart& part, const Mat4& side) {
        // The step is multiplied from the left, so each copy is moved and turned about the shape's
        // origin and not about its own middle. A part at x = 1 with a copyAt of 0.5 along x stands
        // at 1, 1.5 and 2; with a turn about y instead, its copies go round the origin.
        Mat4 step = Place(part.copyAt, part.copyTurn, Vec3(1)), moved = Place(part.at, part.turn, part.scale);
        // The pickets of a fence stand so close that they throw one shade together.
        bool isStraight = part.kind == ShapeKind::Box || part.kind == ShapeKind::Outline;
        bool isRow = isStraight && part.copies > 1 && part.copyTurn == Vec3(0) && glm::length(part.copyAt) < shadeWidth;
        auto row = data.vertices.size();
        for (int copy = 0; copy < std::max(1, part.copies); ++copy) {
            ShapePart one = part;
            if (!part.copyColours.empty())
                one.colour = part.copyColours[std::size_t(copy) % part.copyColours.size()];
            // These marks must be set before Make: the steps after it take everything from here to
            // the end as the present copy.
            _first = data.vertices.size();
            _firstTriangle = data.triangles.size();
            _painted = false;
            _stretch = glm::abs(part.scale);
            _scale = std::max({_stretch.x, _stretch.y, _stretch.z});
            Make(one);
            if (!_painted) Paint(_first, one, one.colour, one.tint);
            Finish(side * moved, part.inset);
            Carry(part);
            moved = step * moved;
            // What is too small is cut off again at the marks. The flag is cleared by hand because
            // Shade, which does so otherwise, is skipped; a leftover would cost the next part its
            // shade.
            if (IsTooSmall()) {
                data.vertices.resize(_first);
                data.triangles.resize(_firstTriangle);
                _shaded = false;
                continue;
            }
            // Earlier pickets wait for the last one, which moves the mark back to the beginning of
            // the row. Ten pickets 0.1 apart thus get one strip round them all instead of ten that
            // darken each other.
            if (isRow && copy + 1 < part.copies) continue;
            if (isRow) _first = row;
            auto shade = data.shade.size();
            Shade(one);
            // The shade follows the bone that carries the first vertex it was made for.
            for (; shade < data.shade.size(); ++shade) data.shade[shade].bone = data.vertices[_first].bend[0];
        }
    }

    /// What was made since `_first` would hardly cover a pixel, and something else stands there already.
    bool IsTooSmall() const {
        // The first thing made stays, however small, so that a mesh seen from far away does not
        // vanish. Figures keep all their parts.
        if (_first == 0 || !_joints.empty()) return false;
        Vec3 low(1e9f), high(-1e9f);
        for (std::size_t i = _first; i < data.vertices.size(); ++i) {
            low = glm::min(low, data.vertices[i].position);
            high = glm::max(high, data.vertices[i].position);
        }
        // Measured across the corners of the surrounding box, after scaling. At 100 pixels a
        // metre, something 1.5 cm across covers 1.5 pixels and is dropped, while 3 cm stays.
        return glm::distance(low, high) * _pixelsAMetre < 2;
    }

    // Scales first, then turns, then moves, so a part is stretched along its own axes.
    static Mat4 Place(Vec3 at, Vec3 turn, Vec3 scale) {
        return glm::scale(glm::translate(Mat4(1), at) * glm::mat4_cast(FromEuler(turn)), scale);
    }

    /// How many corners a circle needs to look round that is so many pixels in radius.
    static int Corners(float pixels) {
        // Grows with the square root of the radius, since the gap between a round line and its
        // sides shrinks with the square of their number. A radius of 100 pixels gives 3 * 10 - 1 =
        // 29, made even: 28. A radius of 4 gives 4, raised to 6. The result is even and lies
        // between 4 and 64.
        return glm::clamp(int(3 * std::sqrt(pixels) - 1) & ~1, pixels < 2 ? 4 : pixels < 5 ? 6 : 8, 64);
    }
    /// Lets the corners of a circle stand out as far as its sides lie inside the round line.
    static float Out(int corners) { return 2 / (1 + std::cos(pi / float(corners))); }
    int Segments(float radius) const { return Corners(std::abs(radius) * _scale * _pixelsAMetre); }
    /// A smooth curve through the points, with a step every so many pixels.
    std::vector<Vec3> Curve(const ShapePoints& points, int mostSteps, float pixels, bool closed) const {
        float length = 0;
        for (std::size_t i = 1; i < points.list.size(); ++i)
            length += glm::distance(points.list[i - 1], points.list[i]);
        // Shares the pixels of the whole line out among its points. Four points along 3 m at 100
        // pixels a metre, with a step every 10 pixels, make 300 / 40 = 7 and one more, 8, before
        // the limit is applied.
        int steps = int(length * _scale * _pixelsAMetre / (pixels * float(points.list.size()))) + 1;
        return SmoothCurve(points.list, std::min(steps, mostSteps), closed);
    }
    // Counts the steps by the size on the screen: a bevel of 5 cm at 100 pixels a metre covers 5
    // pixels and gets 2.
    int BevelSteps(float bevel) const {
        float pixels = bevel * _scale * _pixelsAMetre;
        return pixels > 40 ? 8 : pixels > 12 ? 4 : pixels > 3 ? 2 : 1;
    }
    /// Edges that are rounded by less than a pixel look sharp anyway, and cost most where there are many small things.
    float Seen(float bevel) const { return bevel * _scale * _pixelsAMetre < 1.2f ? 0 : bevel; }

    // Each kind appends its vertices and triangles with its foot or middle at the origin; Finish
    // moves them later. A kind that colours itself sets _painted, and one that brings its own
    // shade, or wants none, sets _shaded.
    void Make(const ShapePart& p) {
        switch (p.kind) {
            case ShapeKind::Box:
                return Box(p);
            case ShapeKind::Ball:
                return Ball(Vec3(0), Vec3(p.radius));
            case ShapeKind::Tube:
                return Tube(p);
            case ShapeKind::Capsule:
                return Capsule(p);
            case ShapeKind::Cone:
                return Cone(0, p.radius, p.height, p.bevel.value_or(0.2f * p.radius));
            case ShapeKind::Outline:
                return Outline(p, p.points.list);
            case ShapeKind::Star:
                return Star(p);
            case ShapeKind::Border:
                return Border(p);
            case ShapeKind::Lathe:
                return Lathe(p);
            case ShapeKind::Path:
                return Path(p);
            case ShapeKind::Band:
                return Band(p);
            case ShapeKind::Terrain:
                return Terrain(p);
            case ShapeKind::Tree:
                return Tree(p);
            case ShapeKind::Pine:
                return Pine(p);
            case ShapeKind::Bush:
                return Bush(p);
            case ShapeKind::Cloud:
                return Cloud(p);
            case ShapeKind::Flower:
                return Flower(p);
            case ShapeKind::Cap:
                return Cap(p);
        }
    }

    static std::vector<Vec2> Flat(const ShapePoints& points) {
        std::vector<Vec2> flat;
        for (Vec3 point : points.list) flat.emplace_back(point);
        return flat;
    }

    std::uint32_t Next() const { return std::uint32_t(data.vertices.size()); }
    // Colour, surface and bones stay empty here; Paint and Carry fill them in.
    void Put(Vec3 at, Vec3 normal, Vec2 uv) { data.vertices.push_back({at, normal, uv, {}, {}}); }
    void Triangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        auto& v = data.vertices;
        Vec3 face = glm::cross(v[b].position - v[a].position, v[c].position - v[a].position);
        // Drops triangles without an area. The nets count on this: rows that shrink to a point at
        // a pole, and edges without a bevel, need no special case.
        if (glm::dot(face, face) < 1e-16f) return;
        // Whatever way round it was given, its face is where the normals point.
        if (glm::dot(face, v[a].normal + v[b].normal + v[c].normal) < 0) std::swap(b, c);
        data.triangles.insert(data.triangles.end(), {a, b, c});
    }
    /// Covers a net of rows and columns of vertices that begins at `first`.
    void Net(std::uint32_t first, int rows, int columns, bool closed = false) {
        // Splits each field of the net into two triangles. A closed net joins its last column to
        // the first, so 4 columns make 4 fields a row instead of 3. Nets whose texture runs once
        // round stay open and repeat the first column at the end, as one vertex cannot have both u
        // = 0 and u = 1.
        for (int row = 0; row + 1 < rows; ++row)
            for (int column = 0; column < (closed ? columns : columns - 1); ++column) {
                auto a = first + std::uint32_t(row * columns + column);
                auto b = first + std::uint32_t(row * columns + (column + 1) % columns);
                Triangle(a, b, b + std::uint32_t(columns));
                Triangle(a, b + std::uint32_t(columns), a + std::uint32_t(columns));
            }
    }

    /// A ball of eight corners, drawn apart to the box's size: its sides come out flat by themselves.
    void Box(const ShapePart& p) {
        Vec3 half = p.size * 0.5f;
        float thinnest = std::min({half.x, half.y, half.z});
        // The sides are halved already, so 0.4 of the thinnest half is a fifth of the whole side:
        // a box of 1 x 0.5 x 2 gets 0.4 * 0.25 = 0.1. A bevel beyond the thinnest half would turn
        // the inner box inside out.
        float bevel = Seen(std::min(p.bevel.value_or(0.4f * thinnest), thinnest));
        Vec3 inner = half - bevel;
        // Each quarter has its own first and last column, so the direction between two quarters
        // occurs twice, once at each corner. The field between those two is the flat side. In the
        // same way the level row occurs twice, once for the lower and once for the upper corners.
        int steps = bevel > 0 ? BevelSteps(bevel) : 1, columns = 4 * (steps + 1);
        auto first = Next();
        for (int side = -1; side <= 1; side += 2)
            for (int i = 0; i <= steps; ++i) {
                float up = (side < 0 ? i - steps : i) * pi / 2 / float(steps);
                for (int quarter = 0; quarter < 4; ++quarter)
                    for (int j = 0; j <= steps; ++j) {
                        float round = (float(quarter) + float(j) / float(steps)) * pi / 2;
                        Vec3 n(std::cos(up) * std::cos(round), std::sin(up), std::cos(up) * std::sin(round));
                        Vec3 corner(quarter == 0 || quarter == 3 ? 1 : -1, side, quarter < 2 ? 1 : -1);
                        Vec3 at = corner * inner + n * bevel;
                        // Lifted by half its height, so that it stands on the origin.
                        Put(at + Vec3(0, half.y, 0), n, Vec2(at.x, at.y) / (2.0f * Vec2(half)) + 0.5f);
                    }
            }
        Net(first, 2 * (steps + 1), columns, true);
        if (p.taper != Vec2(1)) Narrow(first, p.size.y, p.taper);
        auto stride = std::uint32_t(steps + 1);
        // The first and the last row look straight down and up and leave the floor and the lid
        // open. In each, the vertices one stride apart are the four corners of that opening, which
        // two triangles fill.
        for (auto row : {first, first + std::uint32_t(columns * (2 * steps + 1))}) {
            Triangle(row, row + stride, row + 2 * stride);
            Triangle(row, row + 2 * stride, row + 3 * stride);
        }
    }

    /// Draws what was made since `first` together towards its top, surfaces included.
    void Narrow(std::uint32_t first, float height, Vec2 left) {
        // The width left at a height y is 1 + slope * y. With a height of 2 and half the width
        // left at the top, the slope is -0.25, so 0.75 is left at y = 1. It never falls below a
        // thousandth, because the normals are divided by it.
        for (std::size_t i = first; i < data.vertices.size(); ++i) {
            auto& [at, n, uv, colour, surface, bend] = data.vertices[i];
            Vec2 slope = (left - 1.0f) / height, now = glm::max(1.0f + slope * at.y, Vec2(1e-3f));
            n.x /= now.x, n.z /= now.y;
            // Tilts the normal up or down as the side now leans. This needs the old x and z and
            // the new normal, so the position is drawn in last.
            n.y -= at.x * slope.x * n.x + at.z * slope.y * n.z;
            n = glm::normalize(n);
            at.x *= now.x, at.z *= now.y;
        }
    }

    void Ball(Vec3 centre, Vec3 radii) {
        Vec3 seen = glm::abs(radii) * _stretch * _pixelsAMetre;
        // The flatter it is, the fewer rows it needs.
        float wide = std::max(seen.x, seen.z), bend = wide * seen.y / std::max(std::hypot(wide, seen.y) * 0.7071f, 1e-6f);
        int columns = Corners(wide), rows = Corners(bend) / 2 + 1;
        // The rows cover half a circle, so the whole circle they belong to has 2 * rows - 2
        // corners.
        float out = Out(columns), outUp = Out(2 * rows - 2);
        auto first = Next();
        for (int row = 0; row < rows; ++row)
            for (int column = 0; column <= columns; ++column) {
                float v = float(row) / float(rows - 1), u = float(column) / float(columns);
                float up = (v - 0.5f) * pi, round = u * 2 * pi;
                Vec3 n(std::cos(up) * std::cos(round), std::sin(up), std::cos(up) * std::sin(round));
                bool isPole = row == 0 || row == rows - 1;
                // The poles are not pushed outwards, so the height stays exact. Dividing by the
                // radii gives the normal of a flattened ball; the direction from its centre would
                // light it wrongly.
                Put(centre + n * radii * Vec3(out, 1, out) * (isPole ? 1 : outUp), glm::normalize(n / radii), {u, v});
            }
        Net(first, rows, columns + 1);
    }

    /// Turns a line about the upright axis through `centre`.
    void Turn(const std::vector<LinePoint>& line, Vec3 centre = Vec3(0), float arc = 360) {
        // Each point of the line holds its distance from the axis and its height, and becomes one
        // row. The line needs at least two points, as the texture divides by their number less
        // one. The widest one decides the corners of all rows, so that they fit together.
        float widest = 0;
        for (auto& point : line) widest = std::max(widest, point.at.x);
        // Part of a circle gets its share of the corners: 28 for the whole round and an arc of 90
        // make 7.
        int corners = Segments(1.4f * widest), columns = std::max(2, int(float(corners) * arc / 360));
        float outwards = Out(corners);
        auto first = Next();
        for (std::size_t row = 0; row < line.size(); ++row)
            for (int column = 0; column <= columns; ++column) {
                float u = float(column) / float(columns);
                // A part of a circle is centred on a quarter turn, which is +z; a full one begins
                // at +x.
                float round = arc < 360 ? pi / 2 + (u - 0.5f) * glm::radians(arc) : u * 2 * pi;
                Vec3 out(std::cos(round), 0, std::sin(round));
                auto& [at, normal] = line[row];
                Put(centre + out * at.x * outwards + Vec3(0, at.y, 0), out * normal.x + Vec3(0, normal.y, 0),
                    {u, float(row) / float(line.size() - 1)});
            }
        Net(first, int(line.size()), columns + 1);
    }

    // The line begins and ends on the axis, which closes floor and lid. The bevel is 0.4 of the
    // smallest of radius, top and half the height: a radius of 0.5 and a height of 1 give 0.2. A
    // top of 0 counts as 1 cm there, so a pointed tube still has round edges.
    void Tube(const ShapePart& p) {
        float top = p.top.value_or(p.radius);
        float bevel =
            Seen(p.bevel.value_or(0.4f * std::min(std::min(p.radius, std::max(top, 0.01f)), p.height / 2)));
        Vec2 corners[] = {{0, 0}, {p.radius, 0}, {top, p.height}, {0, p.height}};
        Turn(RoundCorners(corners, bevel, BevelSteps(bevel), false));
    }

    void Capsule(const ShapePart& p) {
        // At least as high as its two round ends together, or these would run into each other.
        float top = p.top.value_or(p.radius), height = std::max(p.height, p.radius + top);
        std::vector<LinePoint> line;
        // Two keep its ends round.
        int steps = std::max(2, Segments(p.radius) / 4);
        // The level direction occurs twice, at the end of the lower ball and at the beginning of
        // the upper one, and the straight side lies between them. Two steps give the angles -90,
        // -45, 0, 0, 45 and 90.
        for (int i = 0; i <= 2 * steps + 1; ++i) {
            bool upper = i > steps;
            float angle = float(i - steps - (upper ? 1 : 0)) / float(steps) * pi / 2;
            Vec2 n(std::cos(angle), std::sin(angle));
            line.push_back({n * (upper ? top : p.radius) + Vec2(0, upper ? height - top : p.radius), n});
        }
        // The cosine of a quarter turn is not quite 0 in floats, which would leave tiny holes at
        // the ends.
        line.front().at.x = line.back().at.x = 0;
        Turn(line);
    }

    // Ends in a small flat top, 0.12 of the radius wide, whose edge is rounded like that of the
    // foot. Pine stacks these, hence the height of the foot.
    void Cone(float foot, float radius, float height, float bevel) {
        Vec2 corners[] = {{0, 0}, {radius, 0}, {0.12f * radius, height}, {0, height}};
        auto line = RoundCorners(corners, Seen(bevel), std::min(BevelSteps(bevel), 3), false);
        Turn(line, {0, foot, 0});
    }

    void Lathe(const ShapePart& p) {
        std::vector<LinePoint> line;
        if (p.smooth) {
            auto curve = Curve(p.points, 4, 10, false);
            for (std::size_t i = 0; i < curve.size(); ++i) {
                // The direction from the last point to the next, turned to the right, is the
                // normal. For a line that goes up this points away from the axis, so the points
                // should run from the foot to the top. At both ends the point itself stands in for
                // the missing neighbour.
                Vec2 way = Vec2(curve[std::min(i + 1, curve.size() - 1)]) - Vec2(curve[i ? i - 1 : 0]);
                line.push_back(
                    {{std::max(0.0f, curve[i].x), curve[i].y}, glm::normalize(Vec2(way.y, -way.x))});
            }
        } else {
            line = RoundCorners(Flat(p.points), p.corners, BevelSteps(p.corners), false);
        }
        if (line.size() > 1) Turn(line, Vec3(0), p.arc);
    }

    // Takes its own copy of the points, because z, which holds the radius of a corner and not a
    // depth, is overwritten. A point without one takes the common radius. A bevel of 0.09 needs
    // corners of at least 0.1.
    void Outline(const ShapePart& p, std::vector<Vec3> points) {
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
        // Puts the outline once more, drawn in by the inset at the depth z. The normal's x is its
        // share sideways and its y the share along z.
        auto ring = [&](float inset, float z, Vec2 normal) {
            for (auto& point : line) {
                Vec2 at = point.at - point.normal * inset;
                Put({at, z}, {point.normal * normal.x, normal.y}, (at - low) / size);
            }
        };
        // The back stays flat: it stands against a wall or on the ground.
        auto first = Next();
        // The side runs from the back at z = 0 to where the bevel begins, then in steps round to
        // the front at -height. Without a bevel these two rings are the whole side.
        ring(0, 0, {1, 0});
        ring(0, bevel - p.height, {1, 0});
        for (int i = 1; i <= steps; ++i) {
            float angle = float(i) / float(steps) * pi / 2;
            Vec2 n(std::cos(angle), -std::sin(angle));
            ring(bevel * (1 - n.x), bevel * (1 + n.y) - p.height, n);
        }
        Net(first, 2 + steps, int(line.size()), true);
        // The front is smaller by the bevel, and it is the one that gets triangulated. The back
        // has the same points in the same order, only wider, so the same triangles serve both.
        std::vector<Vec2> face;
        for (auto& point : line) face.push_back(point.at - point.normal * bevel);
        auto order = Triangulate(face);
        for (float side : {-1.0f, 1.0f}) {
            auto cap = Next();
            ring(side < 0 ? bevel : 0, side < 0 ? -p.height : 0, {0, side});
            for (std::size_t i = 0; i < order.size(); i += 3)
                Triangle(cap + order[i], cap + order[i + 1], cap + order[i + 2]);
        }
    }

    // Goes round in ten steps of 36 degrees from the top, where the first tip is. Even steps are
    // tips and odd ones the notches between them, at 0.55 of the radius unless top says otherwise.
    void Star(const ShapePart& p) {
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

    void Border(const ShapePart& p) {
        float bevel = std::min({p.bevel.value_or(0.28f * p.width), p.width / 2, p.height / 2});
        // The inner side of the wall lies half a width within the line; corners tighter than the
        // width could fold there.
        float corners = std::max(p.corners, p.width);
        auto line = RoundCorners(Flat(p.points), corners, glm::clamp(Segments(corners) / 4, 2, 6), true);
        // Its lower edges lie in the ground.
        Vec2 section[] = {
            {-p.width / 2, -bevel}, {p.width / 2, -bevel}, {p.width / 2, p.height}, {-p.width / 2, p.height}};
        auto around = RoundCorners(section, bevel, BevelSteps(bevel) + 1, true);
        auto first = Next();
        float length = 0;
        // The first row is put again at the end with the full length as its u, so that the texture
        // does not run backwards across the last piece.
        for (std::size_t i = 0; i <= line.size(); ++i) {
            auto& [at, normal] = line[i % line.size()];
            if (i) length += glm::distance(at, line[i - 1].at);
            for (std::size_t j = 0; j < around.size(); ++j) {
                auto& side = around[j];
                // The line's y is the ground's z: the wall is planned in the plane and stands up
                // along y.
                Vec2 place = at + normal * side.at.x;
                Put({place.x, side.at.y, place.y},
                    {normal.x * side.normal.x, side.normal.y, normal.y * side.normal.x},
                    {length, float(j) / float(around.size())});
            }
        }
        Net(first, int(line.size()) + 1, int(around.size()), true);
        // Without strength it may leave early: Shade reads the same value afterwards and adds
        // nothing either.
        if (p.shade.value_or(0.6f) <= 0) return;
        // Soft shade along both sides.
        _shaded = true;
        for (float side : {-1.0f, 1.0f}) {
            auto shade = std::uint32_t(data.shade.size());
            for (std::size_t i = 0; i <= line.size(); ++i) {
                auto& [at, normal] = line[i % line.size()];
                // Dark at the wall and gone at shadeWidth from it. The strip begins 2 cm inside
                // the wall so that no light gap shows at its foot.
                for (float out : {0.0f, shadeWidth}) {
                    Vec2 place = at + normal * side * (p.width / 2 + out - 0.02f);
                    data.shade.push_back(
                        {{place.x, 0, place.y}, out == 0 ? 1.0f : 0.0f, p.shade.value_or(0.6f)});
                }
                if (!i) continue;
                auto last = shade + std::uint32_t(i) * 2;
                data.shadeTriangles.insert(data.shadeTriangles.end(),
                                           {last - 2, last - 1, last + 1, last - 2, last + 1, last});
            }
        }
    }

    void Path(const ShapePart& p) {
        auto curve = p.points.list.size() > 2 ? Curve(p.points, 6, 6, p.closed) : p.points.list;
        int count = int(curve.size()), columns = Segments(p.radius);
        if (count < 2) return;
        // The direction at a point is that from the one before to the one after, so a ring stands
        // half-way between the two pieces it joins. A closed path looks across its seam; an open
        // one uses the end itself.
        auto way = [&](int i) {
            Vec3 next = p.closed ? curve[std::size_t(i + 1) % curve.size()]
                                 : curve[std::size_t(std::min(i + 1, count - 1))];
            Vec3 last = p.closed ? curve[std::size_t(i + count - 1) % curve.size()]
                                 : curve[std::size_t(std::max(i - 1, 0))];
            return glm::normalize(next - last);
        };
        float outwards = Out(columns);
        // Any direction across the path will do to begin with. Nearly upright paths take x, since
        // the product with the y axis would shrink to nothing.
        Vec3 side = glm::cross(way(0), std::abs(way(0).y) < 0.9f ? Vec3(0, 1, 0) : Vec3(1, 0, 0));
        auto first = Next();
        int rows = 0;
        auto ring = [&](Vec3 centre, Vec3 forward, float radius, float lean, float v) {
            // Each ring takes the side of the one before and only removes what points along the
            // path. Corners thus follow one another without a sudden twist, but the rings must be
            // made in their order along the path.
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
        // Closes an end with half a ball: the rings shrink by the cosine while they move outwards
        // by the sine. The first cap begins at its tip and the last one ends there, so all rows
        // run the same way. The tube therefore reaches one radius beyond its end points.
        auto cap = [&](int end, float radius, float sign) {
            for (int i = 0; i <= capSteps; ++i) {
                float lean = float(sign < 0 ? capSteps - i : i) / float(capSteps) * pi / 2;
                ring(curve[std::size_t(end)] + way(end) * (sign * radius * std::sin(lean)), way(end),
                     radius * std::cos(lean), sign * lean, sign < 0 ? 0 : 1);
            }
        };
        if (!p.closed) cap(0, p.radius, -1);
        // An open path leaves out both its end points here, because the caps have a full ring
        // there already.
        for (int i = p.closed ? 0 : 1; i < (p.closed ? count : count - 1); ++i) {
            float t = float(i) / float(count - 1);
            // A closed path keeps its first radius all round, or there would be a step where it
            // meets itself.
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

    void Band(const ShapePart& p) {
        auto curve = p.points.list.size() > 2 ? Curve(p.points, 8, 8, p.closed) : p.points.list;
        if (curve.size() < 2) return;
        if (p.closed) curve.push_back(curve.front());
        std::vector<Vec3> line;
        std::vector<float> lengths{0};
        // Shifts the line sideways first and measures it afterwards, so that dashes have their
        // true length even on the outside of a bend.
        for (std::size_t i = 0; i < curve.size(); ++i) {
            line.push_back(curve[i] + RightOf(curve, i, p.closed) * p.aside);
            if (i) lengths.push_back(lengths.back() + glm::distance(line[i], line[i - 1]));
        }
        // Lay makes the shade itself; without this Shade would add a disc under the whole road.
        _shaded = true;
        if (p.dash.x <= 0) return Lay(p, line, p.closed);
        // Finds the place so far along the line by mixing the two points around it. The index is
        // clamped so that both exist, also at the very beginning and end.
        auto at = [&](float along) {
            auto next = std::size_t(std::upper_bound(lengths.begin(), lengths.end(), along) - lengths.begin());
            next = glm::clamp(next, std::size_t(1), line.size() - 1);
            float gap = std::max(lengths[next] - lengths[next - 1], 1e-6f);
            return glm::mix(line[next - 1], line[next], glm::clamp((along - lengths[next - 1]) / gap, 0.0f, 1.0f));
        };
        // Half a gap comes first. Pieces of 2 with gaps of 3 on a line of 10 cover 1.5 to 3.5 and
        // 6.5 to 8.5, which leaves the same 1.5 free at either end. The least step of 2 cm bounds
        // the number of pieces.
        for (float from = p.dash.y / 2; from < lengths.back(); from += std::max(p.dash.x + p.dash.y, 0.02f)) {
            float to = std::min(from + p.dash.x, lengths.back());
            // Between its two cut ends a piece keeps the points of the line, so that it follows
            // bends. Points within 1 cm of an end are left out, as such short pieces have no
            // dependable direction.
            std::vector<Vec3> piece{at(from)};
            for (std::size_t i = 0; i < line.size(); ++i)
                if (lengths[i] > from + 0.01f && lengths[i] < to - 0.01f) piece.push_back(line[i]);
            piece.push_back(at(to));
            Lay(p, piece, false);
        }
    }

    /// The level direction to the right of a line at one of its points.
    static Vec3 RightOf(const std::vector<Vec3>& line, std::size_t i, bool closed) {
        // A closed line holds its first point again at the end, so the neighbour across the seam
        // is the second or the last but one. Going along +z, the right is +x. A line that goes
        // straight up has no right, and x is used.
        std::size_t last = line.size() - 1;
        Vec3 way = line[i < last ? i + 1 : closed ? 1 : last] - line[i > 0 ? i - 1 : closed ? last - 1 : 0];
        Vec3 right = glm::cross(Vec3(0, 1, 0), way);
        return glm::length(right) > 1e-6f ? glm::normalize(right) : Vec3(1, 0, 0);
    }

    /// One piece of a band: an arch without a floor, and its two ends.
    void Lay(const ShapePart& p, const std::vector<Vec3>& line, bool closed) {
        // The section goes up on the right, across and down on the left. Its foot stays open,
        // since it lies on the ground. The bevel leaves at least a fifth of the width flat.
        float half = p.width / 2, bevel = std::min({p.bevel.value_or(0.4f * p.height), 0.8f * half, p.height});
        Vec2 section[] = {{half, 0}, {half, p.height}, {-half, p.height}, {-half, 0}};
        auto arch = RoundCorners(section, bevel, BevelSteps(bevel), false);
        auto first = Next();
        float length = 0;
        for (std::size_t i = 0; i < line.size(); ++i) {
            if (i) length += glm::distance(line[i], line[i - 1]);
            Vec3 right = RightOf(line, i, closed);
            for (auto& [at, normal] : arch)
                Put(line[i] + right * at.x + Vec3(0, at.y, 0), right * normal.x + Vec3(0, normal.y, 0),
                    {at.x / p.width + 0.5f, length / p.width});
        }
        Net(first, int(line.size()), int(arch.size()));
        // A closed band has no ends, and those of one thinner than 3 cm are too low to matter.
        // Each end gets vertices of its own, as its normal points along the band, and is filled as
        // a fan from its first corner.
        for (std::size_t end : {std::size_t(0), line.size() - 1}) {
            if (closed || p.height < 0.03f) break;
            Vec3 right = RightOf(line, end, false), out = glm::cross(right, Vec3(0, end ? 1 : -1, 0));
            auto cap = Next();
            for (auto& point : arch) Put(line[end] + right * point.at.x + Vec3(0, point.at.y, 0), out, {0, 0});
            for (std::uint32_t i = 2; i < arch.size(); ++i) Triangle(cap, cap + i - 1, cap + i);
        }
        // Paint and lane marks thinner than 3 cm throw no shade unless told to. For others the
        // shade grows with the height: 0.1 high gives 0.15 wide, up to shadeWidth.
        float strength = p.shade.value_or(p.height < 0.03f ? 0 : 0.5f);
        if (strength <= 0) return;
        for (float side : {-1.0f, 1.0f}) {
            auto shade = std::uint32_t(data.shade.size());
            for (std::size_t i = 0; i < line.size(); ++i) {
                Vec3 out = RightOf(line, i, closed) * side;
                data.shade.push_back({line[i] + out * (half - 0.02f), 1, strength});
                data.shade.push_back({line[i] + out * (half + std::min(shadeWidth, 1.5f * p.height)), 0, strength});
                if (!i) continue;
                auto last = shade + std::uint32_t(i) * 2;
                data.shadeTriangles.insert(data.shadeTriangles.end(),
                                           {last - 2, last - 1, last + 1, last - 2, last + 1, last});
            }
        }
    }

    void Terrain(const ShapePart& p) {
        constexpr int rings = 24, columns = 80;
        float extent = std::max(p.size.x, p.size.z) / 2;
        // Flat within the radius, then rising softly over 0.6 of the extent. Coarse noise makes
        // the hills and finer noise roughens them; together they reach at most 1.2 times the
        // height. The seed only shifts the place where the noise is read.
        auto height = [&](Vec2 at) {
            float away = glm::length(at) - p.radius;
            if (away <= 0 || p.height == 0) return 0.0f;
            float rise = glm::smoothstep(0.0f, extent * 0.6f, away);
            float seed = float(p.seed) * 17;
            return p.height * rise *
                   (0.25f + 0.75f * SmoothNoise(at.x / extent * 5 + seed, at.y / extent * 5) +
                    0.2f * SmoothNoise(at.x / extent * 13 + seed, at.y / extent * 13));
        };
        Colour other = p.otherColour.value_or(p.colour);
        auto first = Next();
        for (int ring = 0; ring <= rings; ++ring)
            for (int column = 0; column <= columns; ++column) {
                float part = float(ring) / rings, round = float(column) / columns * 2 * pi;
                // Rings lie closer together near the middle: half-way through them, the radius is
                // 0.5 * (0.25 + 0.1875) = 0.22 of the extent. The last one lies exactly on it.
                Vec2 at =
                    Vec2(std::cos(round), std::sin(round)) * (extent * part * (0.25f + 0.75f * part * part));
                float y = height(at), reach = 0.02f * extent;
                // The slope comes from the heights a little to either side and not from the
                // triangles, so the hills look smooth even where the rings are far apart.
                Vec3 normal(height(at - Vec2(reach, 0)) - height(at + Vec2(reach, 0)), 2 * reach,
                            height(at - Vec2(0, reach)) - height(at + Vec2(0, reach)));
                Put({at.x, y, at.y}, glm::normalize(normal), at);
                float patch = SmoothNoise(at.x / 5 + 31, at.y / 7) * 0.65f +
                              SmoothNoise(at.x / 13, at.y / 17 + 7) * 0.35f;
                auto& vertex = data.vertices.back();
                vertex.colour = ToBytes(Mix(p.colour, other, glm::smoothstep(0.25f, 0.75f, patch)));
                vertex.surface = Surface(p);
            }
        Net(first, rings + 1, columns + 1);
        // It has coloured its own vertices in patches, which Paint would cover, and ground throws
        // no shade on itself.
        _painted = _shaded = true;
    }

    /// Lets the normals of overlapping balls lean half-way to their common centre, so that their seams go
    /// soft.
    void Melt(std::size_t first, Vec3 centre) {
        for (std::size_t i = first; i < data.vertices.size(); ++i) {
            auto& v = data.vertices[i];
            v.normal = glm::normalize(v.normal + glm::normalize(v.position - centre));
        }
    }

    // Places and radii are parts of the size. The squash flattens each ball but leaves the places
    // alone, so they have to be given as they end up.
    void Balls(std::initializer_list<Vec4> balls, Vec3 centre, float size, Vec3 squash = Vec3(1)) {
        auto first = data.vertices.size();
        for (Vec4 ball : balls) Ball(Vec3(ball) * size, ball.w * size * squash);
        Melt(first, centre * size);
    }

    Vec4 Around(float degrees, float out, float y, float radius) const {
        float angle = glm::radians(degrees);
        return {out * std::cos(angle), y, out * std::sin(angle), radius};
    }

    // The top stays open, since a crown covers it. It paints everything since the copy's
    // beginning, so it must be the first thing made. An empty part lends the bark its surface,
    // which keeps the tree's own gloss and second colour off it.
    void Trunk(const ShapePart& p, float radius, float top, float height) {
        Vec2 corners[] = {{0, 0}, {radius * p.height, 0}, {top * p.height, height * p.height}};
        Turn(RoundCorners(corners, 0.1f * radius * p.height, 2, false));
        ShapePart bark;
        Paint(_first, bark, trunkColour, Tint::Toy);
    }

    // Seeds 2, 5, 8 and so on give three flattened balls on top of each other. The others give a
    // big ball with three small ones round it, 120 degrees apart, and one on top; there the seed
    // also turns the three.
    void Tree(const ShapePart& p) {
        Trunk(p, 0.10f, 0.055f, 0.55f);
        auto crown = data.vertices.size();
        float turn = float(p.seed) * 67 - 100;
        if (p.seed % 3 == 2)
            Balls({{0, 0.485f, 0, 0.32f}, {0, 0.68f, 0, 0.255f}, {0, 0.865f, 0, 0.17f}}, {0, 0.6f, 0},
                  p.height, {1, 0.74f, 1});
        else
            Balls({{0, 0.60f, 0, 0.31f},
                   Around(turn, 0.22f, 0.50f, 0.17f),
                   Around(turn + 120, 0.22f, 0.55f, 0.17f),
                   Around(turn + 240, 0.22f, 0.60f, 0.17f),
                   {0.02f, 0.84f, 0, 0.18f}},
                  {0, 0.62f, 0}, p.height);
        // Toy is what a part has unless set, so here it stands for leaves; only another tint is
        // taken as it is.
        Paint(crown, p, p.colour, p.tint == Tint::Toy ? Tint::Leaf : p.tint);
    }

    void Pine(const ShapePart& p) {
        Trunk(p, 0.075f, 0.06f, 0.3f);
        // The cones overlap: the lowest reaches from 0.17 to 0.57 of the height, and the next
        // begins at 0.42. Each is painted by itself, so each is dark at its foot and light at its
        // tip, which sets the tiers apart.
        constexpr float radii[] = {0.30f, 0.235f, 0.17f}, feet[] = {0.17f, 0.42f, 0.65f};
        for (int i = 0; i < 3; ++i) {
            auto cone = data.vertices.size();
            Cone(feet[i] * p.height, radii[i] * p.height, 0.4f * p.height, 0.07f * p.height);
            Paint(cone, p, p.colour, p.tint == Tint::Toy ? Tint::Leaf : p.tint);
        }
    }

    void Bush(const ShapePart& p) {
        // Odd seeds swap the bigger and the smaller side.
        float side = p.seed % 2 ? -1 : 1;
        Balls({{0, 0.40f, -0.05f, 0.60f}, {-0.66f * side, 0.26f, 0, 0.46f}, {0.70f * side, 0.24f, 0, 0.42f}},
              {0, 0, 0}, p.height);
        Paint(_first, p, p.colour, p.tint == Tint::Toy ? Tint::Leaf : p.tint);
    }

    void Cloud(const ShapePart& p) {
        Balls({{0, 0.5f, 0, 0.62f},
               {-0.75f, 0.32f, 0.05f, 0.42f},
               {0.72f, 0.36f, 0, 0.46f},
               {-1.25f, 0.22f, 0, 0.28f},
               {1.25f, 0.22f, 0.04f, 0.3f}},
              {0, 0.1f, 0}, p.height, {1, 0.8f, 0.8f});
        // A copy takes the glow and the bluish foot. The caller's part does not glow, so Shade
        // could not tell from it that a cloud wants no shade; the flag does.
        ShapePart cloud = p;
        cloud.otherColour = p.otherColour.value_or(HexColour(0xC9D3F6));
        cloud.glow = 0.55f, cloud.gloss = 0;
        Paint(_first, cloud, cloud.colour, Tint::None);
        _shaded = true;
    }

    void Flower(const ShapePart& p) {
        float h = p.height;
        Vec2 corners[] = {{0, 0}, {0.035f * h, 0}, {0.03f * h, 0.8f * h}};
        Turn(RoundCorners(corners, 0, 1, false));
        Paint(_first, ShapePart(), stemColour, Tint::Toy);
        // Petals lean back so that they face who looks down at them.
        Mat4 lean = Place({0, 0.85f * h, 0}, {55, 0, 0}, Vec3(1));
        // The petals are made upright round the origin and painted there, and then leant and
        // lifted together with the centre. The stalk was made before this mark and stays as it is.
        auto petals = data.vertices.size();
        for (int i = 0; i < 5; ++i) {
            float angle = (float(i) / 5 + 0.05f) * 2 * pi;
            Ball(Vec3(std::cos(angle), std::sin(angle), 0) * 0.17f * h, Vec3(0.14f, 0.14f, 0.06f) * h);
        }
        Paint(petals, p, p.colour, Tint::None);
        auto centre = data.vertices.size();
        Ball({0, 0, -0.04f * h}, Vec3(0.1f, 0.1f, 0.07f) * h);
        // The second colour goes to the centre. The petals do not fade into it, because Paint uses
        // it so only for what begins with the copy.
        Paint(centre, p, p.otherColour.value_or(blossomCentre), Tint::None);
        for (std::size_t i = petals; i < data.vertices.size(); ++i) {
            auto& v = data.vertices[i];
            v.position = Vec3(lean * Vec4(v.position, 1));
            v.normal = Vec3(lean * Vec4(v.normal, 0));
        }
    }

    // The points of the hem must be in rising order of their degrees round, as the search takes
    // the first one not before the wanted place. If the last is at 180 or less, the other side
    // mirrors it: 270 is read as 90.
    void Cap(const ShapePart& p) {
        auto& hem = p.points.list;
        if (hem.empty()) return;
        bool mirrored = hem.back().x <= 180;
        auto depth = [&](float round) {
            if (mirrored && round > 180) round = 360 - round;
            auto next = std::find_if(hem.begin(), hem.end(), [&](Vec3 point) { return point.x >= round; });
            // Behind the last point an unmirrored hem goes on to its first, a full round later.
            // Before the first point its depth stays the same. Between two points the depth is
            // eased: from 60 at 0 degrees to 120 at 180, it is 90 at 90 degrees.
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
                // The rows go down from the crown to the hem, wherever it is in that column. The
                // last ones stay at the hem and roll the edge instead.
                float down = depth(round * 360) * float(std::min(row, rows)) / float(rows);
                Vec3 side(std::sin(turn), 0, std::cos(turn)), up(0, 1, 0);
                Vec3 out = side * std::sin(down) + up * std::cos(down),
                     along = side * std::cos(down) - up * std::sin(down);
                // The size is measured across the whole ball, hence the half. Dividing by it gives
                // the normal of a stretched ball.
                Vec3 on = out * p.size * 0.5f, normal = glm::normalize(out / p.size);
                // Rolled in at the edge.
                float roll = float(std::max(row - rows, 0)) / edge * pi;
                Vec3 face = normal * std::cos(roll) + along * std::sin(roll);
                // While the roll is 0, the surface lies the full width outside the ball. Half-way
                // round the edge it lies half the width outside and as much beyond the hem, and
                // after half a turn, with face opposite to normal, it is back on the ball.
                Put(on + (normal + face) * (p.width / 2), face, {round, float(row) / float(rows + edge)});
            }
        Net(first, rows + edge + 1, columns, true);
    }

    // Stripes come out as bytes from 0 to 125 and water from 130 to 255, so that rounding cannot
    // mix them up. Water of 1 gives 0.51 + 0.49 / 5 = 0.608, or 155; from 5 on it stays at 255. A
    // part with water loses its stripes.
    static std::array<std::uint8_t, 4> Surface(const ShapePart& p) {
        // Stripes fill the lower half of their byte, water the upper one.
        float pattern = p.water > 0 ? 0.51f + 0.49f * std::min(p.water / 5, 1.0f) : 0.49f * p.stripes;
        return {ToByte(p.gloss), ToByte(p.glow), ToByte(pattern), ToByte(p.shadeless)};
    }

    /// Colours what was made since `first`, changing from its foot to its top.
    void Paint(std::size_t first, const ShapePart& p, Colour colour, Tint tint) {
        _painted = true;
        // Foot and top are taken as the part is turned, so a log that lies on its side is dark
        // along its lower side and not at one end. Its place would only shift all heights alike
        // and is left out.
        Mat4 turned = Place(Vec3(0), p.turn, Vec3(1));
        float low = 1e9f, high = -1e9f;
        auto height = [&](const MeshVertex& v) { return (turned * Vec4(v.position, 0)).y; };
        for (std::size_t i = first; i < data.vertices.size(); ++i) {
            low = std::min(low, height(data.vertices[i]));
            high = std::max(high, height(data.vertices[i]));
        }
        for (std::size_t i = first; i < data.vertices.size(); ++i) {
            auto& v = data.vertices[i];
            // Things flatter than 2 cm take the middle, where Tinted gives back the plain colour;
            // otherwise tiny differences in height would spread over the whole range.
            float t = high - low > 0.02f ? (height(v) - low) / (high - low) : 0.5f;
            // A second colour replaces the tint, but only for what begins with the copy. Crowns,
            // petals and other later pieces are tinted as usual.
            v.colour = ToBytes(p.otherColour && first == _first ? Mix(*p.otherColour, colour, t)
                                                                : Tinted(colour, tint, t));
            v.surface = Surface(p);
        }
    }

    // Gives a darker foot at 0, the colour itself at 0.5 and a lighter top at 1. Plants go further
    // towards the light colour, 0.45 against 0.16.
    static Colour Tinted(Colour c, Tint tint, float t) {
        if (tint == Tint::None) return c;
        bool grows = tint != Tint::Toy;
        Colour foot = grows ? Colour{c.r * 0.70f, c.g * 0.84f, c.b * 0.88f, c.a}
                            : Colour{c.r * 0.80f + 0.02f, c.g * 0.74f, c.b * 0.90f + 0.05f, c.a};
        Colour light = tint == Tint::Leaf      ? HexColour(0xEDFA6B)
                       : tint == Tint::Blossom ? HexColour(0xFFEDE6)
                                               : HexColour(0xFFF7B8);
        Colour top = Mix(c, light, grows ? 0.45f : 0.16f);
        return t < 0.5f ? Mix(foot, c, t * 2) : Mix(c, top, t * 2 - 1);
    }

    // Normals need the inverse transposed, or uneven scaling would tilt them off the surface; no
    // axis may therefore be scaled to 0. The inset comes after the move, so it is in metres of the
    // finished shape whatever the scale.
    void Finish(const Mat4& moved, float inset) {
        glm::mat3 normals = glm::transpose(glm::inverse(glm::mat3(moved)));
        for (std::size_t i = _first; i < data.vertices.size(); ++i) {
            auto& v = data.vertices[i];
            v.position = Vec3(moved * Vec4(v.position, 1));
            v.normal = glm::normalize(normals * v.normal);
            v.position -= v.normal * inset;
        }
        // Mirroring turns every triangle to face inwards. Two corners change places to set them
        // right, only in those of this copy.
        if (glm::determinant(glm::mat3(moved)) < 0)
            for (std::size_t i = _firstTriangle; i < data.triangles.size(); i += 3)
                std::swap(data.triangles[i + 1], data.triangles[i + 2]);
    }

    /// Tells which bones carry what was made since `_first`. That depends on the place alone, so that parts
    /// that meet at a joint bend alike.
    void Carry(const ShapePart& part) {
        // A bone that is not found gives the part to the first joint.
        auto named = std::find_if(_joints.begin(), _joints.end(),
                                  [&](auto& joint) { return joint.name == part.bone; });
        auto* own = named == _joints.end() ? _joints.data() : &*named;
        // From 0 before a joint to 1 behind it.
        auto past = [](const FigureJoint& joint, Vec3 at) {
            // The change is spread over soft on either side of the joint. With a soft of 0.05, a
            // place 0.05 before it gives 0, the joint itself 0.5 and 0.05 behind it 1.
            return glm::dot(at - joint.at, joint.along) / std::max(2 * joint.soft, 1e-4f) + 0.5f;
        };
        for (std::size_t i = _first; i < data.vertices.size(); ++i) {
            auto& v = data.vertices[i];
            v.bend[3] = std::uint8_t(part.slot);
            if (!own) continue;
            v.bend[0] = std::uint8_t(own - _joints.data());
            if (part.stiff) continue;
            // Goes down the limb as long as the vertex lies past the beginning of the next joint's
            // change, then up as long as it lies before the present one's. The named bone is only
            // where the search starts.
            auto* bone = own;
            while (bone->next >= 0 && past(_joints[bone->next], v.position) > 0) bone = &_joints[bone->next];
            while (bone->above >= 0 && past(*bone, v.position) <= 0) bone = &_joints[bone->above];
            v.bend[0] = std::uint8_t(bone - _joints.data());
            if (bone->above < 0) continue;
            v.bend[1] = std::uint8_t(bone->above);
            // The share of the bone above. At the joint itself it is a half, or 128. With a soft
            // of 0.05, a place 0.025 behind the joint gives 0.75, eased to 0.844, which leaves
            // 0.156, or 40. Beyond the change nothing is left of it.
            v.bend[2] = ToByte(1 - glm::smoothstep(0.0f, 1.0f, past(*bone, v.position)));
        }
    }

    /// Soft shade round a part that stands on the ground: a disc under round things, a strip along straight
    /// ones.
    void Shade(const ShapePart& p) {
        // Reads and clears the flag in one go, so that it counts for one copy only.
        if (std::exchange(_shaded, false) || data.vertices.size() == _first) return;
        float strength = p.shade.value_or(p.kind == ShapeKind::Ball ? 0.75f : 0.6f);
        Vec3 low(1e9f), high(-1e9f);
        for (std::size_t i = _first; i < data.vertices.size(); ++i) {
            low = glm::min(low, data.vertices[i].position);
            high = glm::max(high, data.vertices[i].position);
        }
        // A ball alone in its mesh lies round the origin, so its foot is one radius below; its
        // shade goes there and not to 0.
        bool rolls = _alone && p.kind == ShapeKind::Ball && p.at == Vec3(0);
        // Only what stands within 2 cm of the ground and is at least 3 cm high throws shade, and
        // nothing that glows strongly does.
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
        // Higher things throw wider shade: 0.5 high gives 0.15 + 0.05 = 0.2. From about 0.83 on it
        // stays at shadeWidth.
        Strip(strength, std::min(shadeWidth, 0.3f * (high.y - low.y) + 0.05f));
    }

    // A fan that is dark in the middle and fades to nothing at its rim. The half sizes are in
    // metres of the finished shape already, so the scale is not counted again.
    void Disc(Vec2 centre, Vec2 half, float ground, float strength) {
        int sides = glm::clamp(Corners(std::max(half.x, half.y) * _pixelsAMetre), 6, 20);
        auto first = std::uint32_t(data.shade.size());
        data.shade.push_back({{centre.x, ground, centre.y}, 1, strength});
        for (int i = 0; i < sides; ++i) {
            float round = float(i) / float(sides) * 2 * pi;
            data.shade.push_back(
                {{centre.x + half.x * std::cos(round), ground, centre.y + half.y * std::sin(round)},
                 0,
                 strength});
            data.shadeTriangles.insert(data.shadeTriangles.end(),
                                       {first, first + 1 + std::uint32_t(i), first + 1 + std::uint32_t((i + 1) % sides)});
        }
    }

    /// Along the hull of what touches the ground.
    void Strip(float strength, float width) {
        // Takes what lies lower than 25 cm as the foot. There is at least one such vertex, since
        // Shade has found the lowest near the ground; the hull below needs that.
        std::vector<Vec2> feet;
        for (std::size_t i = _first; i < data.vertices.size(); ++i)
            if (auto& at = data.vertices[i].position; at.y < 0.25f) feet.emplace_back(at.x, at.z);
        // The hull is built by walking through the points in the order of x, once forwards for one
        // side and once backwards for the other. Equal x are ordered by y so that the way back is
        // the exact reverse.
        std::sort(feet.begin(), feet.end(),
                  [](Vec2 a, Vec2 b) { return a.x != b.x ? a.x < b.x : a.y < b.y; });
        std::vector<Vec2> hull;
        // Corners that stand out by less than a pixel don't count.
        float least = 0.5f / (_pixelsAMetre * _pixelsAMetre);
        auto half = [&](auto begin, auto end) {
            auto start = hull.size();
            for (auto at = begin; at != end; ++at) {
                // Throws out the point before whenever the way to the new one does not turn
                // outwards by enough. It stops at the start of this half, so the other side is
                // left alone.
                while (hull.size() > start + 1 &&
                       AreaOf(std::array{hull[hull.size() - 2], hull.back(), *at}) <= least)
                    hull.pop_back();
                hull.push_back(*at);
            }
            // The last point of one half is the first of the other and would occur twice.
            hull.pop_back();
        };
        half(feet.begin(), feet.end());
        half(feet.rbegin(), feet.rend());
        constexpr float corners = 0.03f;
        // The hull is made of placed vertices, while BevelSteps multiplies by the scale; dividing
        // by it first cancels that out.
        auto line = RoundCorners(hull, corners, BevelSteps(corners / _scale), true);
        if (line.size() < 3) return;
        auto first = std::uint32_t(data.shade.size()), count = std::uint32_t(line.size());
        for (auto& [at, normal] : line) {
            Vec2 out = at + normal * width;
            data.shade.push_back({{at.x, 0, at.y}, 1, strength});
            data.shade.push_back({{out.x, 0, out.y}, 0, strength});
        }
        for (std::uint32_t i = 0; i < count; ++i) {
            // Two triangles make each piece of the fading strip. A fan from the first point fills
            // the inside, which works because the hull has no hollows; four points need only those
            // at 1 and 2.
            std::uint32_t a = first + 2 * i, b = first + 2 * ((i + 1) % count);
            data.shadeTriangles.insert(data.shadeTriangles.end(), {a, a + 1, b + 1, a, b + 1, b});
            if (i > 0 && i + 1 < count) data.shadeTriangles.insert(data.shadeTriangles.end(), {first, a, b});
        }
    }

    static constexpr float shadeWidth = 0.3f;
    std::span<const FigureJoint> _joints;
    // Where the present copy begins in the vertices and in the triangles.
    std::size_t _first = 0, _firstTriangle = 0;
    /// How the present part is scaled, and the most of it.
    Vec3 _stretch{1};
    float _scale = 1, _pixelsAMetre;
    /// A single part: a ball then rolls.
    bool _alone, _painted = false, _shaded = false;
};

}

// Sorts by slot because Add can only open slots in rising order. The sort is stable, so parts of
// one slot keep the order they were described in, which decides which of them comes first and is
// kept however small. Pointers spare copying the parts, and the finished data is moved out, which
// leaves the builder empty.
MeshData BuildShape(std::span<const ShapePart> parts, float pixelsAMetre, std::span<const FigureJoint> joints) {
    Builder builder(parts.size() == 1 && parts[0].copies <= 1, pixelsAMetre, joints);
    std::vector<const ShapePart*> bySlot;
    for (auto& part : parts) bySlot.push_back(&part);
    std::stable_sort(bySlot.begin(), bySlot.end(), [](auto* a, auto* b) { return a->slot < b->slot; });
    for (auto* part : bySlot) builder.Add(*part);
    return std::move(builder.data);
}

}
