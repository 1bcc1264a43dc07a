#pragma once
#include <array>

#include "games/zirizizuri/board/MatchGridObject.h"

namespace Kelvex::Games::ZirizIzuri {

/// A place on the board, counted from its lower left corner.
struct Cell {
    int X = 0, Y = 0;
    bool operator==(const Cell&) const = default;
};

/// A line of three that a piece would complete, and where the other two are.
struct PossibleMatch {
    bool IsMatch = false;
    std::array<Cell, 2> Components;
};

/// Tells whether a piece would complete a line somewhere.
class PossibleMatchDetector : public Component {
public:
    PossibleMatch PlacementWillResultInMatch(const MatchGridObject& piece, int x, int y) const;

private:
    bool Fits(const MatchGridObject& piece, Cell cell) const;

    Ref<MatchGrid> Grid;
    /// Whether the piece counts as its own neighbour, which it leaves.
    bool SkipCheckForNoOps = false;
    DESCRIBE(PossibleMatchDetector, (Component), Grid, SkipCheckForNoOps)
};

}
