/*
 * Keeps a chain of stretches about the runner. BuildStreet lays the first ones, and each corner
 * reached then removes the oldest and adds one at the far end. Corners wait in a queue until
 * GetNextCornerPosition takes them, and every late frame settles which objects are shown.
 */
#include "games/zazarudeda/street/TrackController.h"

#include "engine/camera/Camera.h"
#include "engine/drawing/DrawGroup.h"
#include "games/zazarudeda/runner/AvatarDisplacementController.h"

namespace Kelvex::Games::ZazaruDeda {

void TrackController::OnCreated() {
    StartRoutine(*this, BuildStreet());
    _avatarDisplacementController->CornerReached.Add({this, &TrackController::AddNewSegment});
}

Routine TrackController::BuildStreet() {
    // Each is awaited before the next, because the view generator carries place and direction
    // over.
    for (int i = 0; i < _numberOfVisibleSegments; ++i) co_await CreateNewSegmentView(i == _segmentWherePlayerStarts);
}

Routine TrackController::CreateNewSegmentView(bool isStart) {
    co_await _segmentGenerator->GenerateSegmentView(_generator.GenerateSegment(_roadSegmentLength), _cellWidth);
    auto& segment = _segmentGenerator->Segment();
    if (isStart) {
        _startPosition = segment.StartPosition;
        _isPlayerPositionSet = true;
    }
    // With the start in stretch 1, the corner of stretch 0 only turns the start direction; those
    // of 1, 2 and 3 are queued.
    if (_isPlayerPositionSet) _cornerPositions.push_back(segment.CornerCellData);
    else _startDirection = DirectionService::GetNextDirection(_startDirection, segment.CornerCellData.CellType);
    _segmentQueue.push_back(segment.SegmentView);
}

std::string TrackController::FindFault() const {
    return _numberOfVisibleSegments < _segmentWherePlayerStarts + 2 ? "the street ends at the first corner" : "";
}

void TrackController::AddNewSegment(Vec3) {
    // At the first corner, with the start in stretch 1, this is stretch 0; the one just run still
    // stands.
    Destroy(_segmentQueue.front());
    _segmentQueue.pop_front();
    StartRoutine(*this, CreateNewSegmentView(false));
}

CornerCellData TrackController::GetNextCornerPosition() {
    // Needs HasNextCorner() to be true, as an empty deque has no front.
    auto corner = _cornerPositions.front();
    _cornerPositions.pop_front();
    return corner;
}

void TrackController::OnLateFrame() {
    Vec3 runner = _avatarDisplacementController->AvatarParentWorldPosition(), eye = Camera::Main()->Object().Position();
    for (auto& segment : _segmentQueue)
        for (int i = 0; i < segment->ChildCount(); ++i) ShowCell(segment->Child(i), runner, eye);
}

/// A crossing street can be seen near its corner only. In a bend the camera swings through the houses behind it: it never
/// sees one from the back.
void TrackController::ShowCell(SceneObject& cell, Vec3 runner, Vec3 eye) const {
    constexpr float room = 0.3f;
    Vec3 way = glm::abs(cell.Position() - runner);
    // One axis is near 0 along the runner's own street, so all of it counts. With cells of 5.5 the
    // limit is 13.75: a crossing street shows cells at 5.5 and 11, not at 16.5.
    bool isInSight = std::min(way.x, way.z) < 2.5f * _cellWidth;
    for (int i = 0; i < cell.ChildCount(); ++i) {
        auto& object = cell.Child(i);
        Vec3 edge = object.Position() - cell.Position();
        // A wall shows once the eye is at least 0.3 inside it. A road lies in the middle, where
        // the edge is zero, and is not hidden by this.
        bool isFromBehind = glm::dot(eye - object.Position(), edge) > -room * glm::length(edge);
        object.Find<DrawGroup>()->shown = isInSight && !isFromBehind;
    }
}

REGISTER_TYPE(TrackController)

}
