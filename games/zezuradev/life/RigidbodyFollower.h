#pragma once
#include "engine/physics/Body.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::Zezuradev {
using namespace Engine;

/// What one sees of an animal whose body rolls about: it goes where the body is, looks where it goes, and walks meanwhile.
class RigidbodyFollower : public Component {
public:
    void OnCreated() override { _lastPosition = _rigidbody->Object().Position(); }
    void OnFixedStep() override;
    void OnLateFrame() override { Object().SetPosition(_rigidbody->Object().Position()); }

    /// Since the last fixed step.
    bool IsMoving() const;

private:
    /// In metres.
    static constexpr float MOVEMENT_THRESHOLD = 0.001f;
    /// In degrees a second.
    static constexpr float TURNING_SPEED = 360;
    static const int ANIMATION_PROPERTY_WALKING;

    Ref<RigidBody> _rigidbody;
    Ref<Animator> _animator;

    Vec3 _lastPosition{0};
    DESCRIBE(RigidbodyFollower, (Component), _rigidbody, _animator)
};

}
