#pragma once
#include "engine/physics/PhysicsHooks.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::Dozeved {
using namespace Engine;

/// A pod ends on the first thing that it touches.
class PodCollisionHandler : public Component, public IContactBegin {
public:
    /// The name of what was hit, and where the pod was.
    Event<const std::string&, Vec3> BallDestroyed;

    void OnContactBegin(Contact& contact) override;

private:
    bool _collided = false;
    DESCRIBE(PodCollisionHandler, (Component))
};

}
