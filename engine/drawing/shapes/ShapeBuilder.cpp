/*
 * Builds one mesh, with its shade, out of a list of shape parts. BuildShape sorts the parts by
 * slot and gives them to one builder, where each copy is made around its own origin, painted,
 * moved to its place, tied to joints and then shaded. _first and _firstTriangle mark where the
 * current copy begins, and the steps work on what lies from there to the end, so their order
 * matters. A shape that paints or shades itself says so with _painted or _shaded. Sizes in pixels
 * decide how finely curves are divided and whether a copy is dropped.
 */
#include "engine/drawing/shapes/ShapeBuilder.h"

#include "engine/maths/Colours.h"
#include "engine/maths/Rotation.h"

namespace Engine {

// laterSlots holds where the triangles of slots 1, 2 and so on begin, so parts must come in the
// order of their slots. A skipped slot gets the same beginning as the next and stays empty.
void ShapeBuilder::Add(const ShapePart& part) {
    while (int(data.laterSlots.size()) < part.slot)
        data.laterSlots.push_back(std::uint32_t(data.triangles.size()));
    Add(part, Mat4(1));
    if (!part.twin) return;
    ShapePart twin = part;
    if (twin.bone.starts_with("Right")) twin.bone.replace(0, 5, "Left");
    Add(twin, glm::scale(Mat4(1), Vec3(-1, 1, 1)));
}

void ShapeBuilder::Add(const ShapePart& part, const Mat4& side) {
    Mat4 step = Place(part.copyAt, part.copyTurn, Vec3(1)), moved = Place(part.at, part.turn, part.scale);
    // The pickets of a fence stand so close that they throw one shade together.
    bool isStraight = part.kind == ShapeKind::Box || part.kind == ShapeKind::Outline;
    bool isRow =
        isStraight && part.copies > 1 && part.copyTurn == Vec3(0) && glm::length(part.copyAt) < shadeWidth;
    auto row = data.vertices.size();
    for (int copy = 0; copy < std::max(1, part.copies); ++copy) {
        ShapePart one = part;
        if (!part.copyColours.empty())
            one.colour = part.copyColours[std::size_t(copy) % part.copyColours.size()];
        _first = data.vertices.size();
        _firstTriangle = data.triangles.size();
        _painted = false;
        _stretch = glm::abs(part.scale);
        _scale = std::max({_stretch.x, _stretch.y, _stretch.z});
        Make(one);
        if (!_painted) Paint(_first, one, one.colour, one.tint);
        Finish(side * moved, part.inset);
        Carry(part);
        // The step is applied from the left, so copies turn about the origin and not about
        // themselves: 4 copies away from it, with a turn of 90 degrees, form a ring.
        moved = step * moved;
        if (IsTooSmall()) {
            data.vertices.resize(_first);
            data.triangles.resize(_firstTriangle);
            _shaded = false;
            continue;
        }
        // In a row only the last copy throws the shade, with _first set back so that it covers
        // them all.
        if (isRow && copy + 1 < part.copies) continue;
        if (isRow) _first = row;
        auto shade = data.shade.size();
        Shade(one);
        for (; shade < data.shade.size(); ++shade) data.shade[shade].bone = data.vertices[_first].bend[0];
    }
}

// Drops what is less than 2 pixels across, such as 0.015 at 100 pixels a metre. What comes first
// in the mesh stays, so that it isn't left empty, and figures with joints keep everything.
bool ShapeBuilder::IsTooSmall() const {
    if (_first == 0 || !_joints.empty()) return false;
    Vec3 low(1e9f), high(-1e9f);
    for (std::size_t i = _first; i < data.vertices.size(); ++i) {
        low = glm::min(low, data.vertices[i].position);
        high = glm::max(high, data.vertices[i].position);
    }
    return glm::distance(low, high) * _pixelsAMetre < 2;
}

Mat4 ShapeBuilder::Place(Vec3 at, Vec3 turn, Vec3 scale) {
    return glm::scale(glm::translate(Mat4(1), at) * glm::mat4_cast(FromEuler(turn)), scale);
}

// The number is even and grows with the root of the size: 25 pixels give 14 corners, 100 give 28.
int ShapeBuilder::Corners(float pixels) {
    return glm::clamp(int(3 * std::sqrt(pixels) - 1) & ~1, pixels < 2 ? 4 : pixels < 5 ? 6 : 8, 64);
}

std::vector<Vec3> ShapeBuilder::Curve(const ShapePoints& points, int mostSteps, float pixels,
                                      bool closed) const {
    float length = 0;
    for (std::size_t i = 1; i < points.list.size(); ++i)
        length += glm::distance(points.list[i - 1], points.list[i]);
    int steps = int(length * _scale * _pixelsAMetre / (pixels * float(points.list.size()))) + 1;
    return SmoothCurve(points.list, std::min(steps, mostSteps), closed);
}

int ShapeBuilder::BevelSteps(float bevel) const {
    float pixels = bevel * _scale * _pixelsAMetre;
    return pixels > 40 ? 8 : pixels > 12 ? 4 : pixels > 3 ? 2 : 1;
}

void ShapeBuilder::Make(const ShapePart& p) {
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

std::vector<Vec2> ShapeBuilder::Flat(const ShapePoints& points) {
    std::vector<Vec2> flat;
    for (Vec3 point : points.list) flat.emplace_back(point);
    return flat;
}

// Needs the corners to be there already, with their normals. Triangles without area are dropped,
// which lets rings shrink to a point, as in the middle of Terrain.
void ShapeBuilder::Triangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
    auto& v = data.vertices;
    Vec3 face = glm::cross(v[b].position - v[a].position, v[c].position - v[a].position);
    if (glm::dot(face, face) < 1e-16f) return;
    // Whatever way round it was given, its face is where the normals point.
    if (glm::dot(face, v[a].normal + v[b].normal + v[c].normal) < 0) std::swap(b, c);
    data.triangles.insert(data.triangles.end(), {a, b, c});
}

// closed joins the last column to the first, but rows never join up, so shapes that go round put
// their first ring again at the end.
void ShapeBuilder::Net(std::uint32_t first, int rows, int columns, bool closed) {
    for (int row = 0; row + 1 < rows; ++row)
        for (int column = 0; column < (closed ? columns : columns - 1); ++column) {
            auto a = first + std::uint32_t(row * columns + column);
            auto b = first + std::uint32_t(row * columns + (column + 1) % columns);
            Triangle(a, b, b + std::uint32_t(columns));
            Triangle(a, b + std::uint32_t(columns), a + std::uint32_t(columns));
        }
}

std::array<std::uint8_t, 4> ShapeBuilder::Surface(const ShapePart& p) {
    // Stripes fill the lower half of their byte, water the upper one.
    float pattern = p.water > 0 ? 0.51f + 0.49f * std::min(p.water / 5, 1.0f) : 0.49f * p.stripes;
    return {ToByte(p.gloss), ToByte(p.glow), ToByte(pattern), ToByte(p.shadeless)};
}

void ShapeBuilder::Paint(std::size_t first, const ShapePart& p, Colour colour, Tint tint) {
    _painted = true;
    // Painting comes before moving, so the part's turn is applied here just to find which way is
    // up: a part that lies on its side still has its foot colour at the bottom.
    Mat4 turned = Place(Vec3(0), p.turn, Vec3(1));
    float low = 1e9f, high = -1e9f;
    auto height = [&](const MeshVertex& v) { return (turned * Vec4(v.position, 0)).y; };
    for (std::size_t i = first; i < data.vertices.size(); ++i) {
        low = std::min(low, height(data.vertices[i]));
        high = std::max(high, height(data.vertices[i]));
    }
    for (std::size_t i = first; i < data.vertices.size(); ++i) {
        auto& v = data.vertices[i];
        float t = high - low > 0.02f ? (height(v) - low) / (high - low) : 0.5f;
        // otherColour replaces the tint, but only when painting starts at _first; the crown of a
        // tree or the petals of a flower start later and take the tint.
        v.colour = ToBytes(p.otherColour && first == _first ? Mix(*p.otherColour, colour, t)
                                                            : Tinted(colour, tint, t));
        v.surface = Surface(p);
    }
}

Colour ShapeBuilder::Tinted(Colour c, Tint tint, float t) {
    if (tint == Tint::None) return c;
    bool grows = tint != Tint::Toy;
    Colour foot = grows ? Colour{c.r * 0.70f, c.g * 0.84f, c.b * 0.88f, c.a}
                        : Colour{c.r * 0.80f + 0.02f, c.g * 0.74f, c.b * 0.90f + 0.05f, c.a};
    Colour light = tint == Tint::Leaf      ? HexColour(0xEDFA6B)
                   : tint == Tint::Blossom ? HexColour(0xFFEDE6)
                                           : HexColour(0xFFF7B8);
    Colour top = Mix(c, light, grows ? 0.45f : 0.16f);
    // The colour itself is at 0.5, so flat parts, which get 0.5 from Paint, keep it unchanged.
    return t < 0.5f ? Mix(foot, c, t * 2) : Mix(c, top, t * 2 - 1);
}

void ShapeBuilder::Finish(const Mat4& moved, float inset) {
    // Under an uneven scale normals need the transposed inverse to stay square to their faces, so
    // no axis may be scaled to 0. The inset comes after the move and is therefore in the final
    // size.
    glm::mat3 normals = glm::transpose(glm::inverse(glm::mat3(moved)));
    for (std::size_t i = _first; i < data.vertices.size(); ++i) {
        auto& v = data.vertices[i];
        v.position = Vec3(moved * Vec4(v.position, 1));
        v.normal = glm::normalize(normals * v.normal);
        v.position -= v.normal * inset;
    }
    // A mirror turns the triangles round, so two corners are swapped to bring their faces back to
    // the front.
    if (glm::determinant(glm::mat3(moved)) < 0)
        for (std::size_t i = _firstTriangle; i < data.triangles.size(); i += 3)
            std::swap(data.triangles[i + 1], data.triangles[i + 2]);
}

// Must follow Finish, since joints are compared with final places. bend holds the bone, the bone
// above, the share of the latter and the slot. An unknown name falls to the first joint.
void ShapeBuilder::Carry(const ShapePart& part) {
    auto named =
        std::find_if(_joints.begin(), _joints.end(), [&](auto& joint) { return joint.name == part.bone; });
    auto* own = named == _joints.end() ? _joints.data() : &*named;
    // From 0 before a joint to 1 behind it.
    auto past = [](const FigureJoint& joint, Vec3 at) {
        // At the joint this is 0.5. With soft 0.1, a corner 0.05 behind it gets 0.75, and the bone
        // above keeps a share of about 0.16.
        return glm::dot(at - joint.at, joint.along) / std::max(2 * joint.soft, 1e-4f) + 0.5f;
    };
    for (std::size_t i = _first; i < data.vertices.size(); ++i) {
        auto& v = data.vertices[i];
        v.bend[3] = std::uint8_t(part.slot);
        if (!own) continue;
        v.bend[0] = std::uint8_t(own - _joints.data());
        if (part.stiff) continue;
        // Goes down the chain as long as the corner has reached the soft zone of the next joint,
        // then up while it lies before that of the present one.
        auto* bone = own;
        while (bone->next >= 0 && past(_joints[bone->next], v.position) > 0) bone = &_joints[bone->next];
        while (bone->above >= 0 && past(*bone, v.position) <= 0) bone = &_joints[bone->above];
        v.bend[0] = std::uint8_t(bone - _joints.data());
        if (bone->above < 0) continue;
        v.bend[1] = std::uint8_t(bone->above);
        v.bend[2] = ToByte(1 - glm::smoothstep(0.0f, 1.0f, past(*bone, v.position)));
    }
}

MeshData BuildShape(std::span<const ShapePart> parts, float pixelsAMetre,
                    std::span<const FigureJoint> joints) {
    // A single part without copies counts as alone, which lets Shade put the ground under a ball
    // at the origin.
    ShapeBuilder builder(parts.size() == 1 && parts[0].copies <= 1, pixelsAMetre, joints);
    std::vector<const ShapePart*> bySlot;
    for (auto& part : parts) bySlot.push_back(&part);
    // The sort is stable, so parts of one slot keep the order they came in.
    std::stable_sort(bySlot.begin(), bySlot.end(), [](auto* a, auto* b) { return a->slot < b->slot; });
    for (auto* part : bySlot) builder.Add(*part);
    return std::move(builder.data);
}

}
