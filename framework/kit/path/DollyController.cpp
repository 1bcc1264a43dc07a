/*
 * Owns a path, ticks it each frame while moving, and passes its events on as its own. CreatePath
 * has to come before StartMoving and GetPoint, which use the path unchecked.
 */
#include "framework/kit/path/DollyController.h"

namespace Kelvex::GamesFramework::Stage {

REGISTER_TYPE(DollyController)

void DollyController::CreatePath(PathSystem path) {
    _dollyPath = std::make_shared<PathSystem>(std::move(path));
    _dollyPath->EndOfPath.Add({this, [this] { EndOfPath(); }});
    _dollyPath->CrossedFinishLine.Add({this, [this] { CrossedFinishLine(); }});
    _dollyPath->TransformChange.Add({this, &DollyController::NotifyTransformChange});
    _dollyPath->PathPointChanged.Add({this, [this](int index) { _currentPathPointIndex = index; }});
    // Tells listeners the starting place before anything moves.
    NotifyTransformChange(GetPoint(0));
    _finishLinePathIndex = _dollyPath->FinishLinePathIndex();
}

void DollyController::StartMoving() {
    _moving = true;
    _dollyPath->StartPath();
}

void DollyController::NotifyTransformChange(const TransformSystem& transform) {
    _transform = GetPoint(0);
    DollyTransformChange(transform);
}

void DollyController::OnFrame() {
    if (!_moving || !_dollyPath) return;
    // This copy keeps the path alive through its own Tick, even if a listener calls CreatePath and
    // replaces the member.
    auto path = _dollyPath;
    path->Tick();
    NotifyTransformChange(GetPoint(0));
}

}
