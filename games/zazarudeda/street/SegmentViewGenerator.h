#pragma once
#include "engine/routines/Routine.h"
#include "games/zazarudeda/street/ZazaruDedaObjects.h"

namespace Kelvex::Games::ZazaruDeda {

struct CornerCellData {
    Vec3 Position{0};
    ZazaruDeda::CellType CellType = ZazaruDeda::CellType::Line;
};

/// A stretch of street that has been built.
struct SegmentData {
    Ref<SceneObject> SegmentView;
    ZazaruDeda::CornerCellData CornerCellData;
    /// Of its first cell.
    Vec3 StartPosition{0};
};

/// Builds stretches of street, each where the one before has ended.
class SegmentViewGenerator : public Component {
public:
    static constexpr const char *SEGMENT_VIEW_NAME = "SegmentView", *CELL_VIEW_NAME = "CellView";

    /// One cell a frame, so that nobody notices.
    Routine GenerateSegmentView(SegmentModel segment, float cellWidth);
    /// The one that was finished last.
    const SegmentData& Segment() const { return _segment; }

private:
    SceneObject& BuildCell(const CellModel& cell, Vec3 position) const;

    Ref<ZazaruDedaObjects> _objects;

    Vec3 _previousCellPosition{0};
    Direction _currentTrackDirection = Direction::FORWARD;
    SegmentData _segment;
    DESCRIBE(SegmentViewGenerator, (Component), _objects)
};

}
