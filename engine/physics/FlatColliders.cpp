/*
 * Turns the settings of flat colliders into pieces for the simulation. Setters store a value and
 * refit; `AddPieces` reads it back and multiplies it by the object's world scale. What is not set
 * for a box, circle or outline is worked out from the shown picture at each call, so it follows
 * the picture whenever the pieces are built again.
 */
#include "engine/physics/FlatColliders.h"

#include "engine/drawing/Renderer.h"
#include "engine/physics/Pieces.h"

namespace Engine {

void FlatBox::SetCentre(Vec2 value) {
    centre = value;
    Refit();
}
void FlatBox::SetSize(Vec2 value) {
    size = value;
    Refit();
}
// A mirrored object has a negative scale, but half sizes must not be: size (2, 0.5) at scale (-3,
// 2) gives (3, 0.5). The centre keeps its sign and so moves to the other side.
void FlatBox::AddPieces(std::vector<Piece>& pieces, bool) const {
    Vec3 scale = Object().WorldScale();
    pieces.push_back({.form = Piece::Box,
                      .pose = {Vec3(Centre(), 0) * scale},
                      .half = glm::abs(Vec3(Size(), 0) * scale) * 0.5f});
}

void FlatCircle::SetCentre(Vec2 value) {
    centre = value;
    Refit();
}
void FlatCircle::SetRadius(float value) {
    radius = value;
    Refit();
}
float FlatCircle::Radius() const {
    // Half the longer side: a picture of 1 by 0.6 gets 0.5.
    return radius ? *radius : std::max(ShownBox().size.x, ShownBox().size.y) / 2;
}
// An uneven scale can't make it an ellipse, so the larger one counts: radius 0.4 at scale (2, -3)
// becomes 1.2.
void FlatCircle::AddPieces(std::vector<Piece>& pieces, bool) const {
    Vec3 scale = Object().WorldScale();
    pieces.push_back({.form = Piece::Ball,
                      .pose = {Vec3(Centre(), 0) * scale},
                      .radius = Radius() * std::max(std::abs(scale.x), std::abs(scale.y))});
}

std::vector<Vec2> FlatOutline::Points() const {
    auto shown = Object().Find<SpriteRenderer>();
    // Points that were set go before the picture; without a sprite the list comes back empty.
    if (!points.empty() || !shown || !shown->sprite) return points;
    std::vector<Vec2> around;
    Bounds box = ShownBox();
    for (Vec2 texel : shown->sprite->outline) {
        // The place within the sprite's area as a share of its size: texel (20, 30) in an area at
        // (10, 10) of 40 by 40 gives (0.25, 0.5). Mirrored, x becomes 0.75. The share is then laid
        // over the shown box.
        Vec2 part = (texel - Vec2(shown->sprite->area.x, shown->sprite->area.y)) / shown->sprite->Size();
        if (shown->mirrored) part.x = 1 - part.x;
        around.push_back(Vec2(box.Min()) + part * Vec2(box.size));
    }
    return around;
}
void FlatOutline::SetPoints(std::vector<Vec2> value) {
    points = std::move(value);
    Refit();
}
void FlatOutline::AddPieces(std::vector<Piece>& pieces, bool) const {
    Vec3 scale = Object().WorldScale();
    // Inward corners don't fit into one hull, so each convex cut becomes its own.
    for (auto& cut : CutConvex(Points())) {
        Piece hull{.form = Piece::Hull};
        for (Vec2 point : cut) hull.points.push_back(Vec3(point, 0) * scale);
        pieces.push_back(std::move(hull));
    }
}

void FlatEdge::SetPoints(std::vector<Vec2> value) {
    points = std::move(value);
    Refit();
}
void FlatEdge::AddPieces(std::vector<Piece>& pieces, bool) const {
    Piece line{.form = Piece::Line};
    for (Vec2 point : points) line.points.push_back(Vec3(point, 0) * Object().WorldScale());
    // Fewer than two points make no line, and the collider then has no pieces.
    if (line.points.size() > 1) pieces.push_back(std::move(line));
}

REGISTER_TYPE(FlatBox)
REGISTER_TYPE(FlatCircle)
REGISTER_TYPE(FlatOutline)
REGISTER_TYPE(FlatEdge)

}
