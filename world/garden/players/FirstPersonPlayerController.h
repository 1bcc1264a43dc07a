#pragma once
#include "avatars/model/AvatarHelperMethods.h"
#include "core/messaging/MessageBroker.h"
#include "engine/physics/Walker.h"
#include "world/garden/players/GardenCamera.h"

namespace Kelvex::Games::Garden {

/// The learner as a pair of eyes that walks about.
class FirstPersonPlayerController : public Component, public Core::Messaging::ISubscriber {
public:
    static constexpr float SPEED = 1.4f, HEIGHT_ABOVE_GROUND = 0.01f;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;
    void Receive(const Core::Messaging::Message& message) override;

private:
    bool IsInBuildMode() const;
    void PlaceTarget();
    void Move(Vec2 input);

    Ref<GardenCamera> gardenCamera;
    Ref<Walker> characterController;
    bool shouldUseCustomPosition = true;
    /// Where the eyes are of somebody who sits, and of others.
    Ref<SceneObject> wheelchairTargetParent, noWheelchairTargetParent;
    Ref<SceneObject> _target;
    DESCRIBE(FirstPersonPlayerController, (Component), gardenCamera, characterController, shouldUseCustomPosition,
             wheelchairTargetParent, noWheelchairTargetParent)
};

}
