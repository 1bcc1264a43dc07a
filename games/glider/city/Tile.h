#pragma once
#include "engine/maths/Maths.h"

namespace Kelvex::Games::Glider {
using namespace Engine;

enum class TileType { Road, Target, Normal };
enum class RoadType { Straight, Intersection };

/// A square of the city's map.
class Tile {
public:
    static constexpr int LENGTH = 30, WIDTH = 30;
    const Int2 Position;

    explicit Tile(Int2 position) : Position(position) {}
    virtual ~Tile() = default;
    virtual TileType Type() const { return TileType::Road; }
    /// Of its roof; streets lie at 0.
    virtual int Height() const { return 0; }
    /// Above its middle.
    Vec3 At(float height) const { return {float(Position.x * LENGTH), height, float(Position.y * WIDTH)}; }
};

class RoadTile : public Tile {
public:
    using Tile::Tile;
    RoadType Type = RoadType::Straight;
    /// Of the street piece, in degrees.
    Vec3 Orientation{0};
};

class BuildingTile : public Tile {
public:
    /// Ordinary buildings have fewer than `MAX_STOREYS`.
    static constexpr int MIN_STOREYS = 2, MAX_STOREYS = 9, ROOF_HEIGHT = 10, LOBBY_HEIGHT = 10, STOREY_HEIGHT = 20, SIDES = 4;

    using Tile::Tile;
    TileType Type() const override { return TileType::Normal; }
    int Height() const override { return _height; }
    int Storeys() const { return _height / STOREY_HEIGHT; }
    void SetStoreys(int storeys) { _height = storeys * STOREY_HEIGHT; }

private:
    int _height = 0;
};

/// One to land on.
class TargetBuildingTile : public BuildingTile {
public:
    /// When its turn is, from 0 to 7.
    const int Sequence;
    TargetBuildingTile(Int2 position, int sequence) : BuildingTile(position), Sequence(sequence) {}
    TileType Type() const override { return TileType::Target; }
};

}
