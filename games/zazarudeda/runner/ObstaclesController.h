#pragma once
#include "engine/routines/Routine.h"
#include "games/zazarudeda/street/ZazaruDedaObjects.h"

namespace Kelvex::Games::ZazaruDeda {

class AvatarDisplacementController;
class TrackController;

/// Puts things in the runner's way, up to the next corner.
class ObstaclesController : public Component {
public:
    /// As near to the middle as this, a thing lies in the centre lane.
    static constexpr float CENTRE_LANE_EXCLUSION_RADIUS = 0.8f;

    void OnCreated() override;
    void EnterPlayTime();
    /// Everything goes.
    void ExitPlayTime();

private:
    void StartStreet(Vec3 nextCorner);
    void RemoveObjects();
    /// One a frame.
    Routine PlaceObjects();
    int Count() const;
    void PlaceObject(const ObjectView& view, float distance, float offset);

    Ref<ZazaruDedaObjects> _objects;
    Ref<AvatarDisplacementController> _avatarController;
    Ref<TrackController> _trackController;
    float _distanceBetweenObstacles = 7, _firstObstacleDistanceFromPlayer = 12;
    int _obstaclesBeforeBoost = 2;
    /// How far from the middle things may lie, in parts of half a cell.
    float _maxHorizontalOffsetRatioFromTrackCenter = 0.72f;

    Vec3 _nextCornerPosition{0};
    bool _isInPlayTime = false;
    int _obstaclesSinceLastBoost = 0;
    std::vector<Ref<SceneObject>> _spawnedObjects;
    RunningRoutine _placing;
    DESCRIBE(ObstaclesController, (Component), _objects, _avatarController, _trackController, _distanceBetweenObstacles,
             _firstObstacleDistanceFromPlayer, _obstaclesBeforeBoost, _maxHorizontalOffsetRatioFromTrackCenter)
};

}
