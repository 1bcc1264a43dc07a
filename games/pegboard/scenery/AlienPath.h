#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Pegboard {
using namespace Engine;

/// Something flies from point to point, hovers before some of them, and stays at the last.
class AlienPath : public Component {
public:
    /// Does nothing while it is on its way.
    void StartAlienMovement();
    void OnFrame() override;
    void OnDisabled() override { waitRoutine.Stop(); }

private:
    void Arrive();
    Routine Hover(float seconds);

    Ref<SceneObject> alienShip;
    /// In the same space as the ship.
    std::vector<Ref<SceneObject>> pathPoints;
    /// How long it hovers before it sets out for each point.
    std::vector<float> waitTime;
    float speed = 1;
    /// How high it hovers, and how long once up and down takes.
    float amountMove = 2, tweenTime = 1;

    Ref<SceneObject> curPoint;
    std::size_t currentPathPoint = 0;
    bool stopPath = true, isPlaying = false;
    Animation bounceSequence;
    RunningRoutine waitRoutine;
    DESCRIBE(AlienPath, (Component), alienShip, pathPoints, waitTime, speed, amountMove, tweenTime, StartAlienMovement)
};

}
