#pragma once
#include "engine/physics/Collider.h"

/// The outsides of things in flat games, which move along x and y and turn about z. Lengths are in the
/// object's own space: they grow with it. What is left out fits what the object shows.
namespace Engine {

class FlatCollider : public Collider {
public:
    bool IsFlat() const final { return true; }
    DESCRIBE(FlatCollider, (Collider))
};

/// FlatBox: {size: [2, .5]}
class FlatBox : public FlatCollider {
public:
    Vec2 Centre() const { return centre.value_or(Vec2(ShownBox().centre)); }
    void SetCentre(Vec2 value);
    Vec2 Size() const { return size.value_or(Vec2(ShownBox().size)); }
    void SetSize(Vec2 value);
    void AddPieces(std::vector<Piece>& pieces, bool whole) const override;

private:
    std::optional<Vec2> centre, size;
    DESCRIBE(FlatBox, (FlatCollider), centre, size, SetCentre, SetSize)
};

/// FlatCircle: {radius: .4}
class FlatCircle : public FlatCollider {
public:
    Vec2 Centre() const { return centre.value_or(Vec2(ShownBox().centre)); }
    void SetCentre(Vec2 value);
    float Radius() const;
    void SetRadius(float value);
    void AddPieces(std::vector<Piece>& pieces, bool whole) const override;

private:
    std::optional<Vec2> centre;
    std::optional<float> radius;
    DESCRIBE(FlatCircle, (FlatCollider), centre, radius, SetCentre, SetRadius)
};

/// Any outline without holes; it may have inward corners. Without points it goes round the picture that the
/// object shows.
///
///     SpriteRenderer: {sprite: emoji/teddy bear, height: .8}
///     FlatOutline: {}
class FlatOutline : public FlatCollider {
public:
    std::vector<Vec2> Points() const;
    void SetPoints(std::vector<Vec2> value);
    void AddPieces(std::vector<Piece>& pieces, bool whole) const override;

private:
    std::vector<Vec2> points;
    DESCRIBE(FlatOutline, (FlatCollider), points)
};

/// A line without an inside, such as the ground. FlatEdge: {points: [[-9, 0], [0, -.4], [9, 0]]}
class FlatEdge : public FlatCollider {
public:
    const std::vector<Vec2>& Points() const { return points; }
    void SetPoints(std::vector<Vec2> value);
    void AddPieces(std::vector<Piece>& pieces, bool whole) const override;

private:
    std::vector<Vec2> points;
    DESCRIBE(FlatEdge, (FlatCollider), points)
};

}
