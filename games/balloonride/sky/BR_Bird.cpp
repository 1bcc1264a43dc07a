/*
 * Flies a bird along a straight or bent path and destroys it at the end. Launch picks its layer
 * and sets its direction before SetInMotion builds the path, since TurnAlong needs the direction
 * at each step. A loop pauses the path until the animator calls OnLoopDeLoopComplete, which must
 * come for the bird to fly on.
 */
#include "games/balloonride/sky/BR_Bird.h"

#include "games/balloonride/BR_Constants.h"

namespace Kelvex::Games::BalloonRide {

using namespace BR_Constants;
using namespace BR_Constants::Animations;

void BR_Bird::Launch(Vec3 endPoint, bool leftToRight) {
    _leftToRight = leftToRight;
    if (animator) animator->SetNumber(SPEED, speed);
    auto layer = Random::Float() > 0.5f ? Layers::Birds::BACKGROUND : Layers::Birds::FOREGROUND;
    for (auto& renderer : renderers)
        if (renderer) renderer->drawLayer = int(layer);
    SetInMotion(Object().Position(), endPoint);
}

void BR_Bird::SetInMotion(Vec3, Vec3 endPoint) {
    _start = Object().Position();
    std::vector<Vec3> path{_start, endPoint};
    if (Random::Float() < swoopProbability) {
        float side = Random::Float() < 0.5f ? -1 : 1;
        // From (-60, 0) to (60, 10) with a swoopHeight of 1, the added point is (0, 6) or (0, 4).
        path.insert(path.begin() + 1, (_start + endPoint) * 0.5f + Vec3(0, side * swoopHeight, 0));
    }
    _waypoints = int(path.size());
    pathTween.Stop();
    pathTween = Animate::Along(Object(), path, speed * SPEED_MULTIPLIER,
                               {.easing = Easing::Linear, .bySpeed = true, .onStep = {this, &BR_Bird::TurnAlong},
                                .onComplete = {this, [this] { Destroy(Object()); }}},
                               {this, &BR_Bird::OnWaypoint});
}

/// Half a turn about its own length keeps one that flies to the left upright.
void BR_Bird::TurnAlong() {
    // Measured from the start of the path and not from the last step, so the tilt changes
    // gradually after a bend.
    Vec3 way = Object().Position() - _start;
    if (glm::length(way) <= 1e-5f) return;
    float angle = glm::degrees(std::atan2(way.y, way.x));
    Object().SetLocalEuler(_leftToRight ? Vec3(0, 0, angle) : Vec3(180, 0, -angle));
}

void BR_Bird::OnWaypoint(int waypoint) {
    // Whole-number division gives 1 for paths of 2 and of 3 points; on a swoop that is the index
    // of the added point.
    if (waypoint != _waypoints / 2 || !animator || Random::Float() >= loopDeLoopProbability) return;
    pathTween.Pause();
    animator->SetTrigger(LOOP_DE_LOOP);
}

void BR_Bird::OnLoopDeLoopComplete() {
    EditorDebug::Log("OnLoopDeLoopComplete");
    pathTween.Resume();
}

REGISTER_TYPE(BR_Bird)

}
