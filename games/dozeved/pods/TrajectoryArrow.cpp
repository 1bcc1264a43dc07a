/*
 * Draws a line from the pod to where it would be after a short flight, and sets the head on its
 * end.
 */
#include "games/dozeved/pods/TrajectoryArrow.h"

#include "engine/physics/Physics.h"

namespace Kelvex::Games::Dozeved {

void TrajectoryArrow::UpdateArrow(Vec3 launchVector) {
    Vec3 speed = launchVector / 50.0f, from = Object().Position();
    // A launch of length 1000 gives speed 20 and 0.05 s.
    float time = 1 / glm::length(speed);
    Vec3 to = from + speed * time + Physics::Now().gravity * (time * time / 2);
    _lineRenderer->points = {_arrowPointer->PointToLocal(from), _arrowPointer->PointToLocal(to)};
    _arrowHead->SetPosition(to);
    _arrowHead->LookAt(to + to - from);
}

REGISTER_TYPE(TrajectoryArrow)

}
