/*
 * Turns the model of a stretch into scene objects, one cell a frame. The last position and
 * direction stay between calls, so a stretch goes on where the one before ended. Calls must
 * therefore run one after another, as two at once would mix their places.
 */
#include "games/zazarudeda/street/SegmentViewGenerator.h"

#include "engine/drawing/DrawGroup.h"
#include "engine/maths/Rotation.h"

namespace Kelvex::Games::ZazaruDeda {

namespace {

struct Place {
    Vec3 position, euler;
};

/// At the edge of a cell, with its front to the middle; a road looks down.
Place PlaceOf(CellObjectPosition positionEnum) {
    // Half of the cell width of 5.5 that TrackController has by default; the two must change
    // together.
    constexpr float edge = 2.75f;
    switch (positionEnum) {
        case CellObjectPosition::Center: return {{0, 0, 0}, {90, 0, 0}};
        case CellObjectPosition::Left: return {{-edge, 0, 0}, {0, 90, 0}};
        case CellObjectPosition::Right: return {{edge, 0, 0}, {0, -90, 0}};
        case CellObjectPosition::Front: return {{0, 0, edge}, {0, 180, 0}};
        case CellObjectPosition::Back: return {{0, 0, -edge}, {0, 0, 0}};
    }
    throw std::out_of_range("positionEnum");
}

}

Routine SegmentViewGenerator::GenerateSegmentView(SegmentModel segment, float cellWidth) {
    SegmentData data{.SegmentView = SceneObject::Create(SEGMENT_VIEW_NAME)};
    for (std::size_t i = 0; i < segment.Cells.size(); ++i) {
        auto& cell = segment.Cells[i];
        Vec3 position = _previousCellPosition + _currentTrackDirection.Vector * cellWidth;
        BuildCell(cell, position).SetParent(&*data.SegmentView);
        _previousCellPosition = position;
        if (i == 0) data.StartPosition = position;
        // Written for each cell, so the last one, the corner, remains.
        data.CornerCellData = {position, cell.CellType};
        // Turned after the cell is built: the corner still faces the way by which it is entered,
        // and the next cell lies round it.
        _currentTrackDirection = DirectionService::GetNextDirection(_currentTrackDirection, cell.CellType);
        co_await NextFrame();
    }
    // Set at the end, so Segment() never shows a half-built stretch.
    _segment = data;
}

SceneObject& SegmentViewGenerator::BuildCell(const CellModel& cell, Vec3 position) const {
    auto& view = SceneObject::Create(CELL_VIEW_NAME);
    view.SetPosition(position);
    view.SetRotation(LookRotation(_currentTrackDirection.Vector));
    for (auto& object : cell.CellObjects) {
        auto& built = Copy(*_objects->GetCellObjectTemplate(object.ObjectId), &view);
        // Nobody sees it being built.
        built.Add<DrawGroup>().shown = false;
        auto place = PlaceOf(object.ObjectPosition);
        // Local to a cell that faces along the way, so left and right are those of the runner.
        built.SetLocalPosition(place.position);
        built.SetLocalEuler(place.euler);
    }
    return view;
}

REGISTER_TYPE(SegmentViewGenerator)

}
