#pragma once

namespace Kelvex::Games::SnowTreasure {

/// Seconds that all devices of a match count alike. Who loses the line counts on from there, and then stands still while
/// the child pauses.
double MatchTime();

}
