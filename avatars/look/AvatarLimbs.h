#pragma once
#include "avatars/look/AvatarVisualiser.h"

namespace Kelvex::Avatar3D {

/// Takes an avatar's hands to places: a steering wheel, a gift. Sits beside its visualiser.
class AvatarHandsIK : public Engine::Component {
public:
    /// Without one the hand moves as the rest of the body.
    Engine::Ref<Engine::SceneObject> RightHandTarget, LeftHandTarget;
    void OnFrame() override;
    DESCRIBE(AvatarHandsIK, (Engine::Component), RightHandTarget, LeftHandTarget)
};

/// Keeps the feet on the footrests of the avatar's wheelchair, when it has one.
class AvatarWheelchairIK : public Engine::Component {
public:
    void OnFrame() override;
    DESCRIBE(AvatarWheelchairIK, (Engine::Component))
};

}
