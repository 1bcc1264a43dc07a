#pragma once
#include "engine/animation/Animate.h"
#include "engine/routines/Routine.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

/// Drifts along some points, bobbing, and falls down to the last one.
class FloatingLog : public Component {
public:
    void Float(std::vector<Vec3> path);
    void OnCreated() override;

private:
    /// Of a whole bob.
    static constexpr float BOB_DURATION = 4;
    void Bob(float height);
    void Follow(std::size_t point);
    void Fall();

    /// What bobs and turns.
    Ref<SceneObject> logTf;
    float bobAmount = 0.075f;
    float fallRotateDuration = 1.5f, fallMoveSpeed = 15;
    Easing fallEase = Easing::InQuad;
    float moveSpeed = 5;
    std::vector<Vec3> _path;
    Vec3 _initialPosition{0}, _initialAngles{0};
    Animation _moving, _bobbing, _tipping;
    DESCRIBE(FloatingLog, (Component), logTf, bobAmount, fallRotateDuration, fallMoveSpeed, fallEase, moveSpeed)
};

/// Carries one log after the other, on one of its ways, over the fall.
class LogRiver : public Component {
public:
    void OnStarted() override;

private:
    static constexpr int INITIAL_POOL_SIZE = 3;
    static constexpr float MIN_LOG_AXIS = 0.5f, MAX_LOG_AXIS = 0.8f;
    FloatingLog& AddLog();
    FloatingLog& FreeLog();
    Routine SendLogs();

    /// What is copied.
    Ref<FloatingLog> log;
    Ref<SceneObject> floatingLogSpawnPoint, floatingLogParent;
    /// The points of each way.
    std::vector<std::vector<Ref<SceneObject>>> waypoints;
    float delayMin = 5, delayMax = 8;
    std::vector<Ref<FloatingLog>> _logs;
    DESCRIBE(LogRiver, (Component), log, floatingLogSpawnPoint, floatingLogParent, waypoints, delayMin, delayMax)
};

}
