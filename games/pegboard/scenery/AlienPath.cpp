/*
 * Flies a ship through a list of points. StartAlienMovement puts it on the first, OnFrame moves
 * it, and Arrive picks the next goal or ends the flight. stopPath halts the movement, also during
 * a hover, while isPlaying stays set until the last point and blocks a new start.
 */
#include "games/pegboard/scenery/AlienPath.h"

#include "engine/maths/Vectors.h"

namespace Kelvex::Games::Pegboard {

void AlienPath::StartAlienMovement() {
    if (isPlaying || pathPoints.empty()) return;
    curPoint = pathPoints.front();
    alienShip->SetLocalPosition(curPoint->LocalPosition());
    currentPathPoint = 0;
    stopPath = false;
    isPlaying = true;
}

void AlienPath::OnFrame() {
    if (stopPath) return;
    Vec3 goal = curPoint->LocalPosition();
    alienShip->SetLocalPosition(MoveTowards(alienShip->LocalPosition(), goal, speed * Time::Step()));
    if (glm::distance(alienShip->LocalPosition(), goal) < 0.001f) Arrive();
}

void AlienPath::Arrive() {
    stopPath = true;
    if (currentPathPoint + 1 == pathPoints.size()) {
        isPlaying = false;
        return;
    }
    curPoint = pathPoints[++currentPathPoint];
    // Indexed by the point it is about to fly to, so entry 0 is not read; a missing entry means no
    // wait.
    float wait = currentPathPoint < waitTime.size() ? waitTime[currentPathPoint] : 0;
    if (wait > 0) waitRoutine = StartRoutine(*this, Hover(wait));
    else stopPath = false;
}

Routine AlienPath::Hover(float seconds) {
    // Half of tweenTime for each direction.
    bounceSequence = Animate::LocalPosition(*alienShip, {0, amountMove, 0}, tweenTime / 2, {.relative = true, .loops = 0, .loop = Motion::Loop::BackAndForth});
    co_await Seconds(seconds);
    bounceSequence.Stop();
    stopPath = false;
}

REGISTER_TYPE(AlienPath)

}
