#pragma once
#include "games/zazarudeda/street/Direction.h"

namespace Kelvex::Games::ZazaruDeda {

/// What a street is made of.
enum class CellObject { Road, Wall1, Wall2, Wall3, Wall4, Wall5, WallBridge, WallEmpty, DeadEnd, DeadEnd1, DeadEnd2 };
/// Where it stands, as seen by whoever comes along.
enum class CellObjectPosition { Center, Left, Right, Front, Back };

struct CellObjectModel {
    CellObject ObjectId = CellObject::Road;
    CellObjectPosition ObjectPosition = CellObjectPosition::Center;
};

struct CellModel {
    std::vector<CellObjectModel> CellObjects;
    ZazaruDeda::CellType CellType = ZazaruDeda::CellType::Line;
};

struct SegmentModel {
    std::vector<CellModel> Cells;
};

struct CellObjects {
    std::vector<CellObjectModel> Objects;
    bool DoesIncludeDeadEnd = false;
};

/// Puts houses beside a piece of road.
class CellObjectsService {
public:
    CellObjects GenerateObjectsForCellType(CellType cellType, bool areDeadEndsAllowed) const;
};

/// Thinks up stretches of street, each a straight way that ends in a corner.
class SegmentModelGenerator {
public:
    SegmentModel GenerateSegment(int numberOfCells);

private:
    CellObjectsService _cellObjectsService;
    /// Also of the last cell of the stretch before. Two side streets never lie beside each other.
    bool _didPreviousCellHaveDeadEnd = false;
};

}
