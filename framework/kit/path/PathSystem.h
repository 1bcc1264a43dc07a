#pragma once
#include <array>
#include <optional>
#include <vector>

#include "engine/events/Event.h"
#include "engine/maths/Maths.h"

namespace Kelvex::GamesFramework::Manager {
using namespace Engine;

/// Three directions: across, up, ahead.
using CoordinateSystem = std::array<Vec3, 3>;

/// Where something on a path is, and how far it came since it was told last.
struct TransformSystem {
    Vec3 Position{0}, PositionDelta{0};
    Quat Rotation{0, 0, 0, 0};
    std::optional<Manager::CoordinateSystem> CoordinateSystem;
};

/// Moves along many points at one pace, and tells of the last stretch and the end.
///
///     PathSystem path(points, frames, .003f, 1);      // a second of cheering before the end
///     path.CrossedFinishLine.Add({this, &Ride::Cheer});
///     path.StartPath();
///     path.Tick();                                    // each frame
class PathSystem {
public:
    PathSystem(std::vector<Vec3> points, float timeForOneSegment);
    /// With directions for each point, of which the first and the last count.
    PathSystem(std::vector<Vec3> points, std::vector<CoordinateSystem> basis, float timeForOneSegment, float cheeringTime);

    Event<> EndOfPath, CrossedFinishLine;
    Event<const TransformSystem&> TransformChange;
    Event<int> PathPointChanged;

    void StartPath();
    void Tick();
    /// Where it is so many seconds from now.
    TransformSystem FutureTransform(float delta) const;
    float TimeToFloatingIndex(float time) const { return time * _pointsPerSegment; }
    int FinishLinePathIndex() const { return _finishLinePathIndex; }
    const TransformSystem& Transform() const { return _transform; }

private:
    void Advance();
    /// Ahead, with the reference direction to the side of it.
    static void Turn(TransformSystem& at, Vec3 ahead, Vec3 across);

    std::vector<Vec3> _pathPoints;
    std::vector<CoordinateSystem> _basis;
    float _timeForOneSegment = 1, _pointsPerSegment = 1, _cheeringTime = 0;

    TransformSystem _transform;
    Vec3 _lastPosition{0};
    int _currentPathIndex = 0, _finishLinePathIndex = 0;
    float _currentTime = 0;
    bool _moving = false, _crossedFinishLine = false;
};

}
