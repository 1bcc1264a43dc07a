#pragma once
#include "engine/animation/Animator.h"
#include "framework/kit/pool/ObjectPool.h"

namespace Kelvex::Games::Common {
using namespace Engine;

/// Sits in its cage until it may go, then flies off and is gone after a while. `kit/FlyingChicken` is one.
///
///     _chicken->FlyFreeChicken({0, 1, .5f});
class CastleChicken : public CannonBall::Poolable {
public:
    void Instantiate(Poolable& from, CannonBall::ObjectPool& pool) override;
    /// It leaves whatever it sits in, and turns that way on its flight.
    void FlyFreeChicken(Vec3 direction);
    void OnFrame() override;

private:
    Ref<Animator> _chickenAnimator;
    std::string _chickenReleaseTriggerName = "Fly";
    /// In metres a second, and how much it gains in each.
    float _flightSpeed = 6, _flightAccelerationFactor = 6;
    /// In degrees a second.
    float _flightTurnRate = 120;
    /// How long it is seen once it flies, in seconds.
    float _lifespan = 6;

    bool _released = false;
    float _currentSpeed = 0, _currentLifespan = 0;
    Quat _targetOrientation{1, 0, 0, 0};
    DESCRIBE(CastleChicken, (Poolable), _chickenAnimator, _chickenReleaseTriggerName, _flightSpeed, _flightAccelerationFactor,
             _flightTurnRate, _lifespan)
};

}
