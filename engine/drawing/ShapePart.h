#pragma once
#include <optional>
#include <vector>

#include "engine/describe/Type.h"

namespace Engine {

/// Everything stands with its foot at the origin, but balls and paths, which lie round it.
enum class ShapeKind {
    Box,      // size, bevel, taper
    Ball,     // radius
    Tube,     // radius, top (the upper radius), height, bevel
    Capsule,  // radius, height
    Cone,     // radius, height, bevel; round at the tip
    Outline,  // points [x, y] or [x, y, radius of that corner], corners, height (its thickness, towards the
              // viewer), bevel
    Star,     // radius, top (the inner radius), height (thickness), corners, bevel
    Border,   // a low wall along closed points [x, z]: corners, width, height, bevel
    Lathe,    // points [distance from the axis, y] turned about the axis; corners, or smooth; arc
    Path,     // a tube through points [x, y, z]: radius, top (the last radius), closed
    Band,     // a road, kerb or rail through points [x, y, z]: width, height (its thickness), aside, dash, bevel, closed
    Terrain,  // size (its extent), radius (how far it is flat), height (of the hills); otherColour in patches
    Tree,     // height; round crown
    Pine,     // height
    Bush,     // height
    Cloud,    // height
    Flower,   // height
    Cap  // lies on a ball of that size, width thick; points [degrees round from the front, degrees from the
         // crown] are its hem, the same on both sides unless they go beyond 180: hair, hats, hoods
};
DESCRIBE_ENUM(ShapeKind, Box, Ball, Tube, Capsule, Cone, Outline, Star, Border, Lathe, Path, Band, Terrain, Tree,
              Pine, Bush, Cloud, Flower, Cap)

/// How colours change from a part's foot to its top.
enum class Tint { Toy, Leaf, Blossom, None };
DESCRIBE_ENUM(Tint, Toy, Leaf, Blossom, None)

/// Points in the plane or in space, written [x, y] or [x, y, z].
struct ShapePoints {
    std::vector<Vec3> list;
};
template <>
class KindFor<ShapePoints> : public BasicKind<ShapePoints> {
public:
    std::string Name() const override;
    void ReadValue(const Json&, ShapePoints&, const Reader&) const override;
    Json WriteValue(const ShapePoints&, const Writer&) const override;
};

/// One part of a shape, described by numbers instead of modelled. Lengths in metres, angles in degrees.
struct ShapePart {
    ShapeKind kind = ShapeKind::Box;
    Vec3 size{1};
    float radius = 0.5f, height = 1, width = 0.3f;
    std::optional<float> top;
    /// What is left of a box's width and depth at its top.
    Vec2 taper{1};
    ShapePoints points;
    /// How far edges and corners are rounded; edges by a fifth of the thinnest side unless set.
    std::optional<float> bevel;
    float corners = 0;
    /// How far round a lathe goes, with +z in the middle.
    float arc = 360;
    bool smooth = false, closed = false;
    /// How far to the right of its points a band lies, seen along them; and of how long pieces and gaps it is made, as
    /// lane marks and sleepers are.
    float aside = 0;
    Vec2 dash{0};
    /// Varies what grows.
    int seed = 0;

    Vec3 at{0}, turn{0}, scale{1};
    /// Further copies, each moved and turned from the one before; their colours take turns.
    int copies = 1;
    Vec3 copyAt{0}, copyTurn{0};
    std::vector<Colour> copyColours;
    /// Another one on the other side, x being mirrored. When its bone is called Right-something, that one's
    /// is the Left.
    bool twin = false;

    Colour colour;
    /// At the foot, where it fades from one colour to another.
    std::optional<Colour> otherColour;
    Tint tint = Tint::Toy;
    float gloss = 0.15f, glow = 0, stripes = 0, shadeless = 0;
    /// Makes it a water surface, with light dancing about so many metres apart: .3 in a tub, 1 in a pond, 3 in a bay.
    float water = 0;
    /// Which of the mesh's materials it takes.
    int slot = 0;
    /// In a figure: the bone that carries it. Beyond the joint it passes over to the bone above, and along a
    /// limb to the bones below.
    std::string bone;
    /// It stays with that bone alone: a shoe, a head.
    bool stiff = false;
    /// In a figure: the amount by which clothes thin it.
    std::string thinnedBy;
    /// How far its surface is drawn in.
    float inset = 0;
    /// Strength of the soft shade on the ground round its foot; as its kind needs unless set.
    std::optional<float> shade;

    BOOST_DESCRIBE_CLASS(ShapePart, (),
                         (kind, size, radius, height, width, top, taper, points, bevel, corners, arc, smooth,
                          closed, aside, dash, seed, at, turn, scale, copies, copyAt, copyTurn, copyColours, twin, colour,
                          otherColour, tint, gloss, glow, stripes, shadeless, water, slot, bone, stiff, thinnedBy,
                          inset, shade),
                         (), ())
};

}
