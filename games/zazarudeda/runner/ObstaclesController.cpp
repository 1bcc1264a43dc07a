/*
 * Lays obstacles and boosts between the runner and the next corner, by a routine. StartStreet
 * answers both events of the runner: it notes the corner and, in play, clears the street and
 * starts the routine anew. Outside play the corner is still noted, because EnterPlayTime places
 * objects by it.
 */
#include "games/zazarudeda/runner/ObstaclesController.h"

#include "core/collections/RandomExtension.h"
#include "engine/maths/Rotation.h"
#include "engine/random/Random.h"
#include "games/zazarudeda/runner/AvatarDisplacementController.h"
#include "games/zazarudeda/street/TrackController.h"

namespace Kelvex::Games::ZazaruDeda {

using GamesFramework::Utils::RandomExtension::RandomItem;

void ObstaclesController::OnCreated() {
    _avatarController->CornerReached.Add({this, &ObstaclesController::StartStreet});
    _avatarController->StartedRunning.Add({this, &ObstaclesController::StartStreet});
}

void ObstaclesController::StartStreet(Vec3 nextCorner) {
    _nextCornerPosition = nextCorner;
    if (!_isInPlayTime) return;
    RemoveObjects();
    _placing = StartRoutine(*this, PlaceObjects());
}

void ObstaclesController::EnterPlayTime() {
    _isInPlayTime = true;
    _placing = StartRoutine(*this, PlaceObjects());
}

void ObstaclesController::ExitPlayTime() {
    _isInPlayTime = false;
    RemoveObjects();
}

void ObstaclesController::RemoveObjects() {
    // Stopped first, or the routine could add to the list after it was emptied.
    _placing.Stop();
    for (auto& object : _spawnedObjects) Destroy(object);
    _spawnedObjects.clear();
}

/// Nothing lies in the bend; the faster the runner, the more room there is before it.
int ObstaclesController::Count() const {
    // With 38.5 to the corner, a cell of 5.5 and a factor of 1, this is ceil((35.75 - 12) / 7) =
    // 4, for things at 12, 19, 26 and 33. A factor of 1.5 leaves 3. Zero or less places nothing.
    float way = glm::distance(_avatarController->AvatarParentWorldPosition(), _nextCornerPosition) - _trackController->CellWidth() / 2;
    float first = _firstObstacleDistanceFromPlayer * std::max(_avatarController->ForwardMovementFactor(), 1.0f);
    return int(std::ceil((way - first) / _distanceBetweenObstacles));
}

Routine ObstaclesController::PlaceObjects() {
    // The runner moves between frames, so the count and each place are worked out afresh from
    // where it is now.
    for (int i = 0; i < Count(); ++i) {
        // With 2 obstacles before a boost, every third turn is a boost. The counter carries on
        // from street to street.
        bool isBoost = _obstaclesSinceLastBoost == _obstaclesBeforeBoost;
        _obstaclesSinceLastBoost = isBoost ? 0 : _obstaclesSinceLastBoost + 1;
        float most = _trackController->CellWidth() / 2 * _maxHorizontalOffsetRatioFromTrackCenter;
        float offset = std::floor(Random::Float(-most, most));
        // A copy, so the erasing below leaves the shared lists whole.
        auto views = isBoost ? _objects->Boosts() : _objects->Obstacles();
        if (std::abs(offset) <= CENTRE_LANE_EXCLUSION_RADIUS)
            std::erase_if(views, [](auto& view) { return view->DoNotSpawnInCentreLane; });
        float distance = _firstObstacleDistanceFromPlayer + _distanceBetweenObstacles * float(i);
        if (auto view = RandomItem(views)) PlaceObject(*view, distance, offset);
        co_await NextFrame();
    }
}

void ObstaclesController::PlaceObject(const ObjectView& view, float distance, float offset) {
    auto& way = _avatarController->AvatarDirection();
    Vec3 place = _avatarController->AvatarParentWorldPosition() + way.Vector * distance +
                 DirectionService::GetPerpendicularDirection(way).Vector * offset + view.PositionOffset;
    auto& object = Copy(view.Object(), place, LookRotation(-way.Vector));
    object.SetActive(true);
    _spawnedObjects.push_back(object);
}

REGISTER_TYPE(ObstaclesController)

}
