/*
 * Lays out a whole track from top to bottom and makes its meshes. For each section BuildRoad has
 * the generator place it, draws it together with the link behind it, and appends its ride to the
 * lists of the car. Heights and sides are handed down so that each piece begins where the one
 * before ended. The lists only grow, in the order of the ride, and positions and bases keep the
 * same index.
 */
#include "games/rollercoaster/track/RoadBuilder.h"

#include "games/rollercoaster/track/RcParams.h"

namespace Kelvex::Games::RollerCoaster {

REGISTER_TYPE(RoadBuilder)

namespace {
/// After so many metres the rail's picture comes again.
constexpr float pattern = 1.088f;

// Expects channels from 0 to 1 and cuts off the fraction, so 0.5 becomes 127. The result is always
// opaque.
std::array<std::uint8_t, 4> Bytes(Colour c) {
    return {std::uint8_t(c.r * 255), std::uint8_t(c.g * 255), std::uint8_t(c.b * 255), 255};
}
}

void RoadBuilder::BuildRoad() {
    constexpr float H = 443.2f, fall = RcParams::FallDistance;
    constexpr int count = 10;
    // The height is that of the section's own zero, which for most is where they end. A section
    // that falls 30 m therefore starts 30 above it.
    auto put = [&](Type type, bool corner, bool rotate, float height) {
        auto section = _rollerCoasterGen.GenerateRollercoaster(type, rotate, height);
        BuildRoad(section, corner, rotate, height);
        Collect(section);
    };
    put(Type::Acceleration, false, true, H);
    put(Type::Start, true, true, H - 2 * fall);
    for (int i = 0; i < count; ++i) {
        bool odd = i % 2;
        // Only the ride of the link is collected here, as its rail was drawn with the section
        // before. Side and height must be those of that section: for i = 0 they are true and H -
        // 60, just as for the start.
        Collect(_rollerCoasterGen.GenerateRollercoaster(Type::Corner, !odd, H - fall * float(i + 2)));
        // The sides alternate, and each section lies 30 m below the last. The tenth gets no link,
        // since none is collected between it and the end.
        put(i < int(sections.size()) ? sections[std::size_t(i)] : _rollerCoasterGen.NextType(), i + 1 < count, odd, H - fall * float(i + 3));
    }
    put(Type::End, false, false, H - 40 - (count + 2) * fall);
}

void RoadBuilder::Collect(const RollercoasterTools& rollercoaster) {
    auto& positions = rollercoaster.GetDollyPosition();
    // A fresh list, made by value, with one entry for each position.
    auto bases = rollercoaster.GetLocalDollyBases();
    _dollyPos.insert(_dollyPos.end(), positions.begin(), positions.end());
    _dollyBases.insert(_dollyBases.end(), bases.begin(), bases.end());
}

void RoadBuilder::BuildRoad(const RollercoasterTools& rollercoaster, bool corner, bool rotated, float height) {
    auto squares = rollercoaster.GetSquares();
    if (corner) {
        auto link = _rollerCoasterGen.GenerateRollercoaster(Type::Corner, rotated, height).GetSquares();
        // The link goes into the same mesh, so the box between the last square of the section and
        // its first closes the joint.
        squares.insert(squares.end(), link.begin(), link.end());
    }
    MeshData data;
    for (std::size_t i = 1; i < squares.size(); ++i) {
        // Holds references into the squares, so the list must not grow while boxes are in use.
        Box box{squares[i - 1], squares[i]};
        // What these cover needs no colour any more.
        AddStripes(data, box);
        AddBox(data, box);
    }
    auto& renderer = SceneObject::Create("Roadstuff").Add<MeshRenderer>();
    renderer.mesh = std::make_shared<Mesh>(std::move(data));
    renderer.materials = {_rollercoasterMaterial};
    renderer.throwsShadow = false;
}

// The order matters: AddBox finds the side of a triangle by halving its index. The upper side is
// split from the back left to the front right corner, and AddStripes folds along that same line.
RoadBuilder::Box::Triangles RoadBuilder::Box::GetTraingles() const {
    auto corner = [](const Square& square, Place place) { return Corner{&square, place}; };
    auto &F = FrontSquare, &B = BackSquare;
    constexpr Place topLeft = &Square::TopLeft, topRight = &Square::TopRight, botLeft = &Square::BotLeft, botRight = &Square::BotRight;
    return {{{corner(F, topLeft), corner(F, topRight), corner(B, topLeft)},
             {corner(B, topRight), corner(B, topLeft), corner(F, topRight)},
             {corner(F, botLeft), corner(F, topLeft), corner(B, botLeft)},
             {corner(B, topLeft), corner(B, botLeft), corner(F, topLeft)},
             {corner(F, botRight), corner(F, botLeft), corner(B, botLeft)},
             {corner(B, botLeft), corner(B, botRight), corner(F, botRight)},
             {corner(F, topRight), corner(F, botRight), corner(B, botRight)},
             {corner(B, botRight), corner(B, topRight), corner(F, topRight)}}};
}

void RoadBuilder::AddBox(MeshData& data, const Box& box) const {
    float length = box.GetLength() / pattern;
    // Which way each side looks, and where its edges lie in the picture.
    struct Side {
        int way;
        float direction;
        Vec3 Square::*first;
        float from, to;
    };
    constexpr Side faces[] = {{1, 1, &Square::TopLeft, 0, 0.458984375f},
                              {0, -1, &Square::BotLeft, 0.947265625f, 0.9765625f},
                              {1, -1, &Square::BotRight, 0.48828125f, 0.947265625f},
                              {0, 1, &Square::TopRight, 0.458984375f, 0.48828125f}};
    auto triangles = box.GetTraingles();
    for (std::size_t i = 0; i < triangles.size(); ++i)
        for (auto& corner : triangles[i]) {
            auto& side = faces[i / 2];
            // Every corner of every triangle gets its own vertex, 24 a box, because the sides need
            // different normals and colours at the same place.
            data.triangles.push_back(std::uint32_t(data.vertices.size()));
            MeshVertex vertex;
            vertex.position = corner.square->*corner.place;
            vertex.normal = corner.square->Basis[std::size_t(side.way)] * side.direction;
            vertex.uv = {corner.place == side.first ? side.from : side.to, corner.square == &box.FrontSquare ? length : 0};
            vertex.colour = Bytes(i < 2 ? top : sides);
            vertex.surface = {90, 0, 0, 0};
            data.vertices.push_back(vertex);
        }
}

void RoadBuilder::AddStripes(MeshData& data, const Box& box) const {
    auto &F = box.FrontSquare, &B = box.BackSquare;
    constexpr float left = 0.08f, right = 0.92f, above = 0.03f;
    // Where the track twists, the upper side is folded along its diagonal; so is a stripe.
    auto surface = [&](float side, float part) {
        return side >= part ? B.TopLeft + (B.TopRight - B.TopLeft) * side + (F.TopRight - B.TopRight) * part
                            : B.TopLeft + (F.TopLeft - B.TopLeft) * part + (F.TopRight - F.TopLeft) * side;
    };
    // One stripe for about every 2.18 m, so a box of 8 m gets four and one shorter than 1.09 m
    // none.
    int count = int(box.GetLength() / (2 * pattern) + 0.5f);
    for (int i = 0; i < count; ++i)
        for (bool beyondFold : {false, true}) {
            auto first = std::uint32_t(data.vertices.size());
            for (float end : {0.3f, 0.7f}) {
                // Each stripe fills the middle two fifths of its share. It is made of two pieces
                // that meet at the fold; where the fold lies outside the stripe's edges, one of
                // them narrows to nothing.
                float part = (float(i) + end) / float(count), fold = glm::clamp(part, left, right);
                for (float side : {beyondFold ? fold : left, beyondFold ? right : fold}) {
                    MeshVertex vertex;
                    vertex.normal = glm::mix(B.Basis[1], F.Basis[1], part);
                    // Lifted 3 cm along the normal, so that it does not flicker with the surface
                    // beneath.
                    vertex.position = surface(side, part) + vertex.normal * above;
                    vertex.colour = Bytes(stripes);
                    data.vertices.push_back(vertex);
                }
            }
            // Near left, near right, far left, far right are 0 to 3; the triangles wind the same
            // way as those of the upper side.
            for (std::uint32_t corner : {0, 2, 1, 1, 2, 3}) data.triangles.push_back(first + corner);
        }
}

}
