#pragma once
#include <array>
#include <cstdint>
#include <string>

namespace Kelvex::GamesFramework::Generators {

/// A place on a board of hexagons: three axes whose sum is 0.
struct CubeIndex {
    static constexpr const char* NOT_ZERO_EXCEPTION = "X + Y + Z must equal 0";
    int X = 0, Y = 0, Z = 0;

    CubeIndex() = default;
    CubeIndex(int x, int y) : X(x), Y(y), Z(-x - y) {}
    /// Throws std::out_of_range when the sum is not 0.
    CubeIndex(int x, int y, int z);

    CubeIndex operator+(const CubeIndex& b) const { return {X + b.X, Y + b.Y, Z + b.Z}; }
    bool operator==(const CubeIndex&) const = default;
    std::int32_t Hash() const;
    /// "[1,-1,0]", by which boards know their tiles.
    std::string ToString() const;
};

enum class HexMapShape { Rectangle, Hexagon, Parrallelogram, Triangle };
enum class HexOrientation { Pointy, Flat };

namespace HexGrid {

constexpr HexMapShape DEFAULT_MAP_SHAPE = HexMapShape::Rectangle;
constexpr int DEFAULT_MAP_WIDTH = 8, DEFAULT_MAP_HEIGHT = 8;
constexpr HexOrientation DEFAULT_HEX_ORIENTATION = HexOrientation::Flat;
/// To the six neighbours, round the tile.
const std::array<CubeIndex, 6>& Directions();

}

}
