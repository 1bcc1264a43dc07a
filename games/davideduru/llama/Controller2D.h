#pragma once
#include "engine/describe/Type.h"
#include "engine/physics/Body.h"

namespace Kelvex::Games::DavidEduru {
using namespace Engine;

/// Drives its body to the left and right, and turns it round to face that way.
class Controller2D : public Component {
public:
    /// So far in a second as the speed times a physics step; below 0 to the left.
    void Move(float speed);
    bool IsMoving() const { return rigidBody->Velocity() != Vec3(0); }
    void Stop() { rigidBody->SetVelocity({}); }

    void OnCreated() override;

private:
    bool isFacingRight = true, flipSprite = true;
    Ref<RigidBody> rigidBody;
    DESCRIBE(Controller2D, (Component), isFacingRight, flipSprite, rigidBody)
};

}
