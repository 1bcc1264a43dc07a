#pragma once
#include <glm/gtc/constants.hpp>

#include "engine/drawing/Mesh.h"
#include "engine/drawing/Outline.h"

namespace Engine {

/// Puts one part after the other into a mesh.
class ShapeBuilder {
public:
    ShapeBuilder(bool alone, float pixelsAMetre, std::span<const FigureJoint> joints)
        : _joints(joints), _pixelsAMetre(pixelsAMetre), _alone(alone) {}
    MeshData data;

    void Add(const ShapePart& part);

private:
    static constexpr float pi = glm::pi<float>();
    static constexpr float shadeWidth = 0.3f;

    // One part: made, coloured, put into its place, given to its bones
    void Add(const ShapePart& part, const Mat4& side);
    void Make(const ShapePart& p);
    /// Colours what was made since `first`, changing from its foot to its top.
    void Paint(std::size_t first, const ShapePart& p, Colour colour, Tint tint);
    static Colour Tinted(Colour c, Tint tint, float t);
    static std::array<std::uint8_t, 4> Surface(const ShapePart& p);
    void Finish(const Mat4& moved, float inset);
    /// Tells which bones carry what was made since `_first`. That depends on the place alone, so that parts
    /// that meet at a joint bend alike.
    void Carry(const ShapePart& part);
    /// What was made since `_first` would hardly cover a pixel, and something else stands there already.
    bool IsTooSmall() const;

    static std::uint8_t ToByte(float part) {
        return std::uint8_t(std::lround(glm::clamp(part, 0.0f, 1.0f) * 255));
    }
    static std::array<std::uint8_t, 4> ToBytes(Colour c) {
        return {ToByte(c.r), ToByte(c.g), ToByte(c.b), ToByte(c.a)};
    }

    // How finely it is made
    /// How many corners a circle needs to look round that is so many pixels in radius.
    static int Corners(float pixels);
    /// Lets the corners of a circle stand out as far as its sides lie inside the round line.
    static float Out(int corners) { return 2 / (1 + std::cos(pi / float(corners))); }
    int Segments(float radius) const { return Corners(std::abs(radius) * _scale * _pixelsAMetre); }
    int BevelSteps(float bevel) const;
    /// Edges that are rounded by less than a pixel look sharp anyway, and cost most where there are many
    /// small things.
    float Seen(float bevel) const { return bevel * _scale * _pixelsAMetre < 1.2f ? 0 : bevel; }
    /// A smooth curve through the points, with a step every so many pixels.
    std::vector<Vec3> Curve(const ShapePoints& points, int mostSteps, float pixels, bool closed) const;

    // Vertices and triangles
    static Mat4 Place(Vec3 at, Vec3 turn, Vec3 scale);
    static std::vector<Vec2> Flat(const ShapePoints& points);
    std::uint32_t Next() const { return std::uint32_t(data.vertices.size()); }
    void Put(Vec3 at, Vec3 normal, Vec2 uv) { data.vertices.push_back({at, normal, uv, {}, {}}); }
    void Triangle(std::uint32_t a, std::uint32_t b, std::uint32_t c);
    /// Covers a net of rows and columns of vertices that begins at `first`.
    void Net(std::uint32_t first, int rows, int columns, bool closed = false);

    // Solids
    /// A ball of eight corners, drawn apart to the box's size: its sides come out flat by themselves.
    void Box(const ShapePart& p);
    /// Draws what was made since `first` together towards its top, surfaces included.
    void Narrow(std::uint32_t first, float height, Vec2 left);
    void Ball(Vec3 centre, Vec3 radii);
    /// Turns a line about the upright axis through `centre`.
    void Turn(const std::vector<LinePoint>& line, Vec3 centre = Vec3(0), float arc = 360);
    void Tube(const ShapePart& p);
    void Capsule(const ShapePart& p);
    void Cone(float foot, float radius, float height, float bevel);
    void Lathe(const ShapePart& p);
    void Outline(const ShapePart& p, std::vector<Vec3> points);
    void Star(const ShapePart& p);
    void Cap(const ShapePart& p);

    // What follows a line
    void Border(const ShapePart& p);
    void Path(const ShapePart& p);
    void Band(const ShapePart& p);
    /// The level direction to the right of a line at one of its points.
    static Vec3 RightOf(const std::vector<Vec3>& line, std::size_t i, bool closed);
    /// A place on the line that a band follows, and the level direction to its right there.
    struct Row {
        Vec3 at, right;
        static Row Between(const Row& a, const Row& b, float t) { return {glm::mix(a.at, b.at, t), glm::mix(a.right, b.right, t)}; }
    };
    /// As few rows as look as smooth: none where the line goes straight on. `half` is half the band's width.
    std::vector<Row> Thinned(const std::vector<Row>& line, float half) const;
    /// One piece of a band: an arch without a floor, and its two ends.
    void Lay(const ShapePart& p, const std::vector<Row>& line, bool closed);

    // Land, and what grows on it or floats above it
    void Terrain(const ShapePart& p);
    /// Lets the normals of overlapping balls lean half-way to their common centre, so that their seams go
    /// soft.
    void Melt(std::size_t first, Vec3 centre);
    void Balls(std::initializer_list<Vec4> balls, Vec3 centre, float size, Vec3 squash = Vec3(1));
    Vec4 Around(float degrees, float out, float y, float radius) const;
    void Trunk(const ShapePart& p, float radius, float top, float height);
    void Tree(const ShapePart& p);
    void Pine(const ShapePart& p);
    void Bush(const ShapePart& p);
    void Cloud(const ShapePart& p);
    void Flower(const ShapePart& p);

    // Soft shade on the ground
    /// Soft shade round a part that stands on the ground: a disc under round things, a strip along straight
    /// ones.
    void Shade(const ShapePart& p);
    void Disc(Vec2 centre, Vec2 half, float ground, float strength);
    /// Along the hull of what touches the ground.
    void Strip(float strength, float width);

    std::span<const FigureJoint> _joints;
    /// Where the present copy begins.
    std::size_t _first = 0, _firstTriangle = 0;
    /// How the present part is scaled, and the most of it.
    Vec3 _stretch{1};
    float _scale = 1, _pixelsAMetre;
    /// A single part: a ball then rolls.
    bool _alone, _painted = false, _shaded = false;
};

}
