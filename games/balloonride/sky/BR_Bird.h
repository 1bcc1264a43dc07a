#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::BalloonRide {
using namespace Engine;

/// Something that flies across the picture, with a swoop or a loop if it feels like it. Its picture looks to the right.
class BR_Bird : public Component {
public:
    float Commonness() const { return commonness; }
    /// In metres: it flies between these heights.
    bool FliesAbove(int height) const { return minimumSpawnHeight < height; }
    bool FliesBelow(int height) const { return height < maximumSpawnHeight; }

    /// Sets out from where it is.
    void Launch(Vec3 endPoint, bool leftToRight);
    /// Flies on to another place.
    void SetInMotion(Vec3 previousPosition, Vec3 endPoint);
    /// Told by its animator.
    void OnLoopDeLoopComplete();

private:
    static constexpr float SPEED_MULTIPLIER = 10;
    void TurnAlong();
    void OnWaypoint(int waypoint);

    Ref<Animator> animator;
    std::vector<Ref<Renderer>> renderers;
    float commonness = 1;
    int minimumSpawnHeight = 20, maximumSpawnHeight = 500;
    float speed = 1;
    float loopDeLoopProbability = 0.5f, swoopProbability = 0.5f, swoopHeight = 1;

    Animation pathTween;
    Vec3 _start{0};
    int _waypoints = 0;
    bool _leftToRight = true;
    DESCRIBE(BR_Bird, (Component), animator, renderers, commonness, minimumSpawnHeight, maximumSpawnHeight, speed, loopDeLoopProbability,
             swoopProbability, swoopHeight, OnLoopDeLoopComplete)
};

}
