/*
 * Keeps the four ways as constants and turns one into another. Each names its neighbours by enum
 * value, and EnumToDirection leads from there back to the constant.
 */
#include "games/zazarudeda/street/Direction.h"

namespace Kelvex::Games::ZazaruDeda {

// Left and right must undo each other: the left of FORWARD is LEFT, and the right of LEFT is
// FORWARD.
constinit const Direction Direction::FORWARD{{0, 0, 1}, DirectionEnum::Left, DirectionEnum::Right};
constinit const Direction Direction::RIGHT{{1, 0, 0}, DirectionEnum::Forward, DirectionEnum::Back};
constinit const Direction Direction::BACK{{0, 0, -1}, DirectionEnum::Right, DirectionEnum::Left};
constinit const Direction Direction::LEFT{{-1, 0, 0}, DirectionEnum::Back, DirectionEnum::Forward};

const Direction& Direction::EnumToDirection(DirectionEnum enumValue) {
    switch (enumValue) {
        case DirectionEnum::Forward: return FORWARD;
        case DirectionEnum::Right: return RIGHT;
        case DirectionEnum::Back: return BACK;
        case DirectionEnum::Left: return LEFT;
    }
    // Each named value has returned by now; a number cast to the enum ends here.
    throw std::out_of_range("enumValue");
}

const Direction& DirectionService::GetNextDirection(const Direction& direction, CellType nextCornerType) {
    switch (nextCornerType) {
        case CellType::Line: return direction;
        case CellType::LeftTurn: return direction.Left();
        case CellType::RightTurn: return direction.Right();
    }
    throw std::out_of_range("nextCornerType");
}

}
