#pragma once
#include <deque>

#include "games/zazarudeda/street/SegmentViewGenerator.h"

namespace Kelvex::Games::ZazaruDeda {

class AvatarDisplacementController;

/// A street without an end: at each corner that is reached, the oldest stretch goes and a new one comes at the far end.
class TrackController : public Component, public IChecked {
public:
    void OnCreated() override;
    void OnLateFrame() override;
    std::string FindFault() const override;

    /// The stretch where the runner starts is there.
    bool IsReady() const { return _isPlayerPositionSet; }
    Vec3 StartPosition() const { return _startPosition; }
    const Direction& StartDirection() const { return _startDirection; }
    float CellWidth() const { return _cellWidth; }
    /// A very slow device may still be building it.
    bool HasNextCorner() const { return !_cornerPositions.empty(); }
    /// Each corner once, in the order of the way.
    CornerCellData GetNextCornerPosition();

private:
    Routine BuildStreet();
    Routine CreateNewSegmentView(bool isStart);
    void AddNewSegment(Vec3);
    void ShowCell(SceneObject& cell, Vec3 runner, Vec3 eye) const;

    Ref<SegmentViewGenerator> _segmentGenerator;
    Ref<AvatarDisplacementController> _avatarDisplacementController;
    float _cellWidth = 5.5f;
    /// In cells, the corner included.
    int _roadSegmentLength = 7;
    int _numberOfVisibleSegments = 4, _segmentWherePlayerStarts = 1;

    SegmentModelGenerator _generator;
    std::deque<CornerCellData> _cornerPositions;
    std::deque<Ref<SceneObject>> _segmentQueue;
    Vec3 _startPosition{0};
    Direction _startDirection = Direction::FORWARD;
    bool _isPlayerPositionSet = false;
    DESCRIBE(TrackController, (Component), _segmentGenerator, _avatarDisplacementController, _cellWidth, _roadSegmentLength,
             _numberOfVisibleSegments, _segmentWherePlayerStarts)
};

}
