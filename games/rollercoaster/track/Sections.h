#pragma once
#include "games/rollercoaster/track/Section.h"

/// The sections on which the rider stays upright.
namespace Kelvex::Games::RollerCoaster {

/// Level, where the car gathers speed.
class AccelerationSection : public Section {
public:
    AccelerationSection();
};

/// Once round all four sides, two falls deep.
class StartSection : public Section {
public:
    StartSection();
};

/// The level quarter turn between two sections.
class LinkSection : public Section {
public:
    LinkSection();
};

class CornerDrop : public Section {
public:
    CornerDrop();
};

/// Swings from side to side.
class Snake : public Section {
public:
    Snake();
};

/// Three rounds inwards.
class Whirlpool : public Section {
public:
    Whirlpool();
};

/// Down to the last level run.
class End : public Section {
public:
    End();
};

}
