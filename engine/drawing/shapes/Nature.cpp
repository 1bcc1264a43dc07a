// Hills, trees, bushes, flowers and clouds.
#include "engine/drawing/shapes/ShapeBuilder.h"
#include "engine/maths/Colours.h"

namespace Engine {

namespace {

constexpr Colour trunkColour = HexColour(0x9A6246), stemColour = HexColour(0x4FA64A),
                 blossomCentre = HexColour(0xFFCB3D);

/// Always the same "random" numbers from 0 to 1.
float Noise(int x, int y) {
    // Unsigned numbers wrap around when they overflow, so negative places work as well. The lowest
    // 16 bits divided by 65535 give 0 to 1, both included.
    unsigned n = unsigned(x) * 374761393u + unsigned(y) * 668265263u;
    n = (n ^ n >> 13) * 1274126177u;
    return float((n ^ n >> 16) & 0xffff) / 65535;
}
float SmoothNoise(float x, float y) {
    // It takes floor and not a cast, so that -0.3 falls in cell -1 with 0.7 left over instead of
    // in cell 0.
    float fx = std::floor(x), fy = std::floor(y), u = x - fx, v = y - fy;
    int ix = int(fx), iy = int(fy);
    // The curve is level at both ends, so no creases show where cells meet; 0.25 becomes about
    // 0.156.
    u = u * u * (3 - 2 * u), v = v * v * (3 - 2 * v);
    return glm::mix(glm::mix(Noise(ix, iy), Noise(ix + 1, iy), u),
                    glm::mix(Noise(ix, iy + 1), Noise(ix + 1, iy + 1), u), v);
}

}

void ShapeBuilder::Terrain(const ShapePart& p) {
    constexpr int rings = 24, columns = 80;
    float extent = std::max(p.size.x, p.size.z) / 2;
    // The ground is flat within radius and then rises over 0.6 of the extent. The noise can bring
    // it to 1.2 times the height at most. The seed shifts the hills, but not the patches of colour
    // below.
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
            // Rings lie closer together near the middle: a part of 0.5 gives about 0.22 of the
            // extent.
            Vec2 at =
                Vec2(std::cos(round), std::sin(round)) * (extent * part * (0.25f + 0.75f * part * part));
            float y = height(at), reach = 0.02f * extent;
            // Takes the slope from the height function and not from the triangles, so the light
            // doesn't depend on how wide the rings are there.
            Vec3 normal(height(at - Vec2(reach, 0)) - height(at + Vec2(reach, 0)), 2 * reach,
                        height(at - Vec2(0, reach)) - height(at + Vec2(0, reach)));
            Put({at.x, y, at.y}, glm::normalize(normal), at);
            float patch =
                SmoothNoise(at.x / 5 + 31, at.y / 7) * 0.65f + SmoothNoise(at.x / 13, at.y / 17 + 7) * 0.35f;
            auto& vertex = data.vertices.back();
            vertex.colour = ToBytes(Mix(p.colour, other, glm::smoothstep(0.25f, 0.75f, patch)));
            vertex.surface = Surface(p);
        }
    Net(first, rings + 1, columns + 1);
    // Keeps Add from painting over the patches and from laying a shade under the hills.
    _painted = _shaded = true;
}

// Turns each normal halfway towards the direction away from the centre, so that overlapping balls
// catch the light as one soft body.
void ShapeBuilder::Melt(std::size_t first, Vec3 centre) {
    for (std::size_t i = first; i < data.vertices.size(); ++i) {
        auto& v = data.vertices[i];
        v.normal = glm::normalize(v.normal + glm::normalize(v.position - centre));
    }
}

// squash flattens the balls but doesn't bring them closer together. A ball of {0, 0.485, 0, 0.32}
// with size 2 and a squash of 0.74 in y has its centre at 0.97 and reaches 0.47 above it.
void ShapeBuilder::Balls(std::initializer_list<Vec4> balls, Vec3 centre, float size, Vec3 squash) {
    auto first = data.vertices.size();
    for (Vec4 ball : balls) Ball(Vec3(ball) * size, ball.w * size * squash);
    Melt(first, centre * size);
}

Vec4 ShapeBuilder::Around(float degrees, float out, float y, float radius) const {
    float angle = glm::radians(degrees);
    return {out * std::cos(angle), y, out * std::sin(angle), radius};
}

// Must come before the crown, as it paints everything from _first on. The fresh part keeps the
// look of the leaves off the bark. The outline doesn't return to the axis at the top, so that end
// has to be hidden in the crown.
void ShapeBuilder::Trunk(const ShapePart& p, float radius, float top, float height) {
    Vec2 corners[] = {{0, 0}, {radius * p.height, 0}, {top * p.height, height * p.height}};
    Turn(RoundCorners(corners, 0.1f * radius * p.height, 2, false));
    ShapePart bark;
    Paint(_first, bark, trunkColour, Tint::Toy);
}

void ShapeBuilder::Tree(const ShapePart& p) {
    Trunk(p, 0.10f, 0.055f, 0.55f);
    auto crown = data.vertices.size();
    float turn = float(p.seed) * 67 - 100;
    if (p.seed % 3 == 2)
        Balls({{0, 0.485f, 0, 0.32f}, {0, 0.68f, 0, 0.255f}, {0, 0.865f, 0, 0.17f}}, {0, 0.6f, 0}, p.height,
              {1, 0.74f, 1});
    else
        Balls({{0, 0.60f, 0, 0.31f},
               Around(turn, 0.22f, 0.50f, 0.17f),
               Around(turn + 120, 0.22f, 0.55f, 0.17f),
               Around(turn + 240, 0.22f, 0.60f, 0.17f),
               {0.02f, 0.84f, 0, 0.18f}},
              {0, 0.62f, 0}, p.height);
    Paint(crown, p, p.colour, p.tint == Tint::Toy ? Tint::Leaf : p.tint);
}

void ShapeBuilder::Pine(const ShapePart& p) {
    Trunk(p, 0.075f, 0.06f, 0.3f);
    constexpr float radii[] = {0.30f, 0.235f, 0.17f}, feet[] = {0.17f, 0.42f, 0.65f};
    for (int i = 0; i < 3; ++i) {
        auto cone = data.vertices.size();
        Cone(feet[i] * p.height, radii[i] * p.height, 0.4f * p.height, 0.07f * p.height);
        // Each tier is painted by itself, so that it goes from dark to light anew.
        Paint(cone, p, p.colour, p.tint == Tint::Toy ? Tint::Leaf : p.tint);
    }
}

void ShapeBuilder::Bush(const ShapePart& p) {
    float side = p.seed % 2 ? -1 : 1;
    Balls({{0, 0.40f, -0.05f, 0.60f}, {-0.66f * side, 0.26f, 0, 0.46f}, {0.70f * side, 0.24f, 0, 0.42f}},
          {0, 0, 0}, p.height);
    Paint(_first, p, p.colour, p.tint == Tint::Toy ? Tint::Leaf : p.tint);
}

void ShapeBuilder::Cloud(const ShapePart& p) {
    Balls({{0, 0.5f, 0, 0.62f},
           {-0.75f, 0.32f, 0.05f, 0.42f},
           {0.72f, 0.36f, 0, 0.46f},
           {-1.25f, 0.22f, 0, 0.28f},
           {1.25f, 0.22f, 0.04f, 0.3f}},
          {0, 0.1f, 0}, p.height, {1, 0.8f, 0.8f});
    ShapePart cloud = p;
    cloud.otherColour = p.otherColour.value_or(HexColour(0xC9D3F6));
    cloud.glow = 0.55f, cloud.gloss = 0;
    // Painting from _first makes Paint blend from otherColour at the foot to the colour at the
    // top, so the tint plays no part.
    Paint(_first, cloud, cloud.colour, Tint::None);
    _shaded = true;
}

void ShapeBuilder::Flower(const ShapePart& p) {
    float h = p.height;
    Vec2 corners[] = {{0, 0}, {0.035f * h, 0}, {0.03f * h, 0.8f * h}};
    Turn(RoundCorners(corners, 0, 1, false));
    Paint(_first, ShapePart(), stemColour, Tint::Toy);
    // Petals lean back so that they face who looks down at them.
    Mat4 lean = Place({0, 0.85f * h, 0}, {55, 0, 0}, Vec3(1));
    auto petals = data.vertices.size();
    for (int i = 0; i < 5; ++i) {
        float angle = (float(i) / 5 + 0.05f) * 2 * pi;
        Ball(Vec3(std::cos(angle), std::sin(angle), 0) * 0.17f * h, Vec3(0.14f, 0.14f, 0.06f) * h);
    }
    Paint(petals, p, p.colour, Tint::None);
    auto centre = data.vertices.size();
    Ball({0, 0, -0.04f * h}, Vec3(0.1f, 0.1f, 0.07f) * h);
    Paint(centre, p, p.otherColour.value_or(blossomCentre), Tint::None);
    // The head was built and painted around the origin and only now goes to the end of the stem.
    // The matrix doesn't scale, so it serves the normals too.
    for (std::size_t i = petals; i < data.vertices.size(); ++i) {
        auto& v = data.vertices[i];
        v.position = Vec3(lean * Vec4(v.position, 1));
        v.normal = Vec3(lean * Vec4(v.normal, 0));
    }
}

}
