#pragma once
#include "framework/kit/tweaks/GameConfigPanel.h"
#include "games/minigolf/ball/MiniGolfBallController.h"

namespace Kelvex::Games::MiniGolf {

/// Lets the tweak panel change how the ball rolls.
class MiniGolfGameConfigApplier : public GameConfigManager::GameConfigApplier {
public:
    void OnValueChanged(const std::string& elementId, const std::string& value) override;
    void OnDataNotFound(GameConfigManager::GameConfigElementBase& element, const std::string& elementId) override;

private:
    /// The number of that key; null for others.
    float* NumberOf(const std::string& elementId);

    Ref<RigidBody> _ballRigidBody;
    /// Its material is changed.
    Ref<Collider> _ballMaterial;
    Ref<MiniGolfBallController> _ballController;
    DESCRIBE(MiniGolfGameConfigApplier, (GameConfigApplier), _ballRigidBody, _ballMaterial, _ballController)
};

}
