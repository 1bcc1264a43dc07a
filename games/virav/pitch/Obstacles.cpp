/*
 * Reports a dummy once its middle has sunk far enough below the height it started at, then stays
 * silent.
 */
#include "games/virav/pitch/Obstacles.h"

namespace Kelvex::Games::Virav {

void ObstacleFelledDetector::OnStarted() {
    _collider = Object().Find<Collider>();
    _startHeight = Height();
}

void ObstacleFelledDetector::OnFixedStep() {
    // Started at 0.9 with 0.1 to fall, it counts from 0.8 down.
    if (_fallen || Height() > _startHeight - _fallDistance) return;
    _fallen = true;
    if (auto manager = CollisionManager::Instance()) manager->NotifyFall(Object());
}

REGISTER_TYPE(CollisionManager)
REGISTER_TYPE(ObstacleFelledDetector)

}
