#pragma once
#include "games/rollercoaster/track/Section.h"

/// The sections that turn the rider upside down.
namespace Kelvex::Games::RollerCoaster {

/// Folds back under itself, twice.
class BackAndForth : public Section {
public:
    BackAndForth();
};

/// A fall, a corner, and then something wild along the second side.
class FallAndTurn : public Section {
protected:
    FallAndTurn();
    /// Draws a loop from its distances, from 0 to twice the middle one, and its heights.
    void PutLoop(const std::vector<Vec2>& loop, float middle);
};

/// Once round the line on which it goes ahead.
class Corkscrew : public FallAndTurn {
public:
    Corkscrew();
};

class LoopTheLoop : public FallAndTurn {
public:
    LoopTheLoop();
};

/// The same hung below the track.
class InvertedLoopTheLoop : public FallAndTurn {
public:
    InvertedLoopTheLoop();
};

}
