/*
 * Checks, hashes and prints places on a hexagon board, and holds the steps to the six neighbours.
 */
#include "framework/kit/hex/CubeIndex.h"

#include <stdexcept>

namespace Kelvex::GamesFramework::Generators {

CubeIndex::CubeIndex(int x, int y, int z) : X(x), Y(y), Z(z) {
    if (x + y + z != 0) throw std::out_of_range(NOT_ZERO_EXCEPTION);
}

// Z is left out because it follows from X and Y. The sums are unsigned so that overflow wraps
// instead of being undefined.
std::int32_t CubeIndex::Hash() const {
    return std::int32_t(std::uint32_t(X) ^
                        (std::uint32_t(Y) + std::uint32_t(X) * 64 + std::uint32_t(X >> 2) + 663608960u));
}

std::string CubeIndex::ToString() const {
    return "[" + std::to_string(X) + "," + std::to_string(Y) + "," + std::to_string(Z) + "]";
}

const std::array<CubeIndex, 6>& HexGrid::Directions() {
    // Entries next to each other are neighbouring directions, and opposite ones are three apart.
    static const std::array<CubeIndex, 6> directions = {CubeIndex(1, -1, 0), {1, 0, -1},  {0, 1, -1},
                                                        {-1, 1, 0},          {-1, 0, 1}, {0, -1, 1}};
    return directions;
}

}
