#pragma once
#include "engine/maths/Maths.h"

namespace Kelvex::Games::ZazaruDeda {
using namespace Engine;

/// What a piece of street does to the way.
enum class CellType { Line, LeftTurn, RightTurn };

enum class DirectionEnum { Forward, Right, Back, Left };

/// One of the four ways in which streets go.
class Direction {
public:
    static const Direction FORWARD, RIGHT, BACK, LEFT;
    static const Direction& EnumToDirection(DirectionEnum enumValue);

    const Direction& Left() const { return EnumToDirection(_left); }
    const Direction& Right() const { return EnumToDirection(_right); }
    bool operator==(const Direction& other) const { return Vector == other.Vector; }

    Vec3 Vector;

private:
    constexpr Direction(Vec3 vector, DirectionEnum left, DirectionEnum right) : Vector(vector), _left(left), _right(right) {}
    DirectionEnum _left, _right;
};

namespace DirectionService {

/// Where the way goes on after such a piece.
const Direction& GetNextDirection(const Direction& direction, CellType nextCornerType);
/// To the right of whoever goes that way.
inline const Direction& GetPerpendicularDirection(const Direction& direction) { return direction.Right(); }

}

}
