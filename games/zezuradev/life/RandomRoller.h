#pragma once
#include "engine/physics/Body.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::Zezuradev {
using namespace Engine;

/// Makes the body of its object wander about, by a push now and then.
class RandomRoller : public Component {
public:
    void OnCreated() override { _rigidbody = Object().Find<RigidBody>(); }
    void OnStarted() override { Push(); }
    void OnFrame() override;

private:
    void Push();

    /// In seconds.
    float _pushPeriodMin = 1, _pushPeriodMax = 3;
    /// Along x, and along z.
    float _minimumForce = 0, _maximumForce = 1;

    double _nextPush = 0;
    Ref<RigidBody> _rigidbody;
    DESCRIBE(RandomRoller, (Component), _pushPeriodMin, _pushPeriodMax, _minimumForce, _maximumForce)
};

}
