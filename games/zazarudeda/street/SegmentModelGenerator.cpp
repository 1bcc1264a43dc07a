/*
 * Makes up a stretch of street as plain data: for each cell its type, a road and what stands on
 * its two closed sides. GenerateSegment settles the type and whether dead ends are allowed.
 * GenerateObjectsForCellType picks the walls and reports a dead end, which bars one from the next
 * cell.
 */
#include "games/zazarudeda/street/SegmentModelGenerator.h"

#include "core/collections/RandomExtension.h"
#include "engine/random/Random.h"

namespace Kelvex::Games::ZazaruDeda {

namespace {

using enum CellObject;
using GamesFramework::Utils::RandomExtension::RandomItem;

struct CellObjectsData {
    std::vector<CellObject> CellObjects;
    bool CanObjectsRepeat;
};
const CellObjectsData WALLS_DATA{{Wall1, Wall2, Wall3, Wall4, Wall5, DeadEnd, DeadEnd1, DeadEnd2}, true};
/// Bunting hangs from one side only.
const CellObjectsData BRIDGE_DATA{{WallBridge, WallEmpty}, false};
// A new dead end must be listed here too, or it would be neither held back nor reported.
constexpr CellObject DEAD_ENDS[] = {DeadEnd, DeadEnd1, DeadEnd2};

bool IsDeadEnd(CellObject object) { return std::ranges::find(DEAD_ENDS, object) != std::end(DEAD_ENDS); }

/// The two sides that are not open.
std::array<CellObjectPosition, 2> WalledSides(CellType cellType) {
    using enum CellObjectPosition;
    switch (cellType) {
        case CellType::Line: return {Left, Right};
        case CellType::LeftTurn: return {Front, Right};
        case CellType::RightTurn: return {Front, Left};
    }
    throw std::out_of_range("cellType");
}

}

CellObjects CellObjectsService::GenerateObjectsForCellType(CellType cellType, bool areDeadEndsAllowed) const {
    bool hasBridge = cellType == CellType::Line && Random::Int(0, 2) != 0;
    auto& data = hasBridge ? BRIDGE_DATA : WALLS_DATA;
    // A copy, since picking may erase from it and the tables are shared.
    auto candidates = data.CellObjects;
    if (!areDeadEndsAllowed) std::erase_if(candidates, IsDeadEnd);
    CellObjects objects{{{Road, CellObjectPosition::Center}}};
    for (auto side : WalledSides(cellType)) {
        auto wall = candidates.empty() ? Wall1 : RandomItem(candidates);
        objects.DoesIncludeDeadEnd |= IsDeadEnd(wall);
        // For a bridge this leaves the other of the pair, so one side has WallBridge and the other
        // WallEmpty.
        if (!data.CanObjectsRepeat) std::erase(candidates, wall);
        objects.Objects.push_back({wall, side});
    }
    return objects;
}

SegmentModel SegmentModelGenerator::GenerateSegment(int numberOfCells) {
    SegmentModel segment;
    for (int number = 1; number <= numberOfCells; ++number) {
        // The number is a place in CellType, whose order matters here: 1 is LeftTurn, 2 is
        // RightTurn, and Line at 0 stays out.
        auto type = number == numberOfCells ? CellType(Random::Int(1, 3)) : CellType::Line;
        // The houses round a corner take the room of a side street beside it.
        if (number == 1 || number == numberOfCells - 1) _didPreviousCellHaveDeadEnd = true;
        // With 7 cells, 1 and 6 get no dead end; 7 may have one, as 6 had none.
        auto objects = _cellObjectsService.GenerateObjectsForCellType(type, !_didPreviousCellHaveDeadEnd);
        _didPreviousCellHaveDeadEnd = objects.DoesIncludeDeadEnd;
        segment.Cells.push_back({std::move(objects.Objects), type});
    }
    return segment;
}

}
