/*
 * Tests a cell against the six pairs of neighbours that would make a line of three with it: two on
 * one side, or one on each, upright and level.
 */
#include "games/zirizizuri/board/PossibleMatchDetector.h"

#include "games/zirizizuri/board/MatchGrid.h"

namespace Kelvex::Games::ZirizIzuri {

PossibleMatch PossibleMatchDetector::PlacementWillResultInMatch(const MatchGridObject& piece, int x, int y) const {
    const std::array<std::array<Cell, 2>, 6> lines{{
        {{{x, y - 1}, {x, y - 2}}},
        {{{x, y + 1}, {x, y + 2}}},
        {{{x, y + 1}, {x, y - 1}}},
        {{{x - 1, y}, {x - 2, y}}},
        {{{x + 1, y}, {x + 2, y}}},
        {{{x + 1, y}, {x - 1, y}}},
    }};
    for (auto& line : lines)
        if (Fits(piece, line[0]) && Fits(piece, line[1])) return {true, line};
    // The cells are only a filler here; IsMatch tells.
    return {false, lines[0]};
}

bool PossibleMatchDetector::Fits(const MatchGridObject& piece, Cell cell) const {
    auto there = Grid->GetObjectAt(cell.X, cell.Y);
    // A piece leaves its cell when it moves. Going from (1, 0) to (2, 0) beside an equal piece at
    // (3, 0), it must not count itself as the third. Cells outside the board hold nothing and
    // never fit.
    return there && there->TypeId == piece.TypeId && (SkipCheckForNoOps || there != &piece);
}

REGISTER_TYPE(PossibleMatchDetector)

}
