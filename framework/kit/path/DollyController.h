#pragma once
#include <memory>

#include "engine/describe/Type.h"
#include "framework/kit/path/PathSystem.h"

namespace Kelvex::GamesFramework::Stage {
using namespace Engine;
using Manager::PathSystem;
using Manager::TransformSystem;

/// Takes a path along frame by frame. What rides on it listens to `DollyTransformChange`, which comes twice a frame:
/// first with the way since the last frame, then with the place alone.
class DollyController : public Component {
public:
    Event<> EndOfPath, CrossedFinishLine;
    Event<const TransformSystem&> DollyTransformChange;

    void CreatePath(PathSystem path);
    void StartMoving();
    /// Where it is so many seconds from now.
    TransformSystem GetPoint(float delta) const { return _dollyPath->FutureTransform(delta); }
    const TransformSystem& Transform() const { return _transform; }
    int CurrentPathPointIndex() const { return _currentPathPointIndex; }
    int FinishLinePathIndex() const { return _finishLinePathIndex; }

    void OnFrame() override;

private:
    void NotifyTransformChange(const TransformSystem& transform);

    /// Shared, since a listener may set out on a new one at the end of the old.
    std::shared_ptr<PathSystem> _dollyPath;
    bool _moving = false;
    TransformSystem _transform;
    int _currentPathPointIndex = 0, _finishLinePathIndex = 0;
    DESCRIBE(DollyController, (Component), StartMoving)
};

}
