#pragma once
#include "engine/physics/Collider.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::Virav {
using namespace Engine;

/// Counts the dummies that were knocked over.
class CollisionManager : public Component {
public:
    /// The scene's.
    static Ref<CollisionManager> Instance() { return World::Now().Find<CollisionManager>(); }
    /// Each counts once.
    void NotifyFall(SceneObject& obstacle) { _theFallen.insert(obstacle.Id()); }
    int DummiesHit() const { return int(_theFallen.size()); }

private:
    std::set<int> _theFallen;
    DESCRIBE(CollisionManager, (Component))
};

/// On a dummy: tells when it has fallen.
class ObstacleFelledDetector : public Component {
public:
    void OnStarted() override;
    void OnFixedStep() override;

private:
    /// Of its middle.
    float Height() const { return _collider->WorldBounds().centre.y; }

    /// So much lower is its middle then, in metres.
    float _fallDistance = 0.1f;
    Ref<Collider> _collider;
    bool _fallen = false;
    float _startHeight = 0;
    DESCRIBE(ObstacleFelledDetector, (Component), _fallDistance)
};

}
