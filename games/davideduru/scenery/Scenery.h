#pragma once
#include "engine/physics/PhysicsHooks.h"
#include "games/davideduru/LlamaDashGame.h"

/// What stands and drifts round the llama.
namespace Kelvex::Games::DavidEduru {

/// A cactus that sways and complains when something runs into it.
class CactusAnimation : public Component, public IContactBegin {
public:
    void OnContactBegin(Contact& contact) override;

private:
    Ref<Animator> animator;
    Ref<AudioSource> audioSource;
    Ref<LlamaDashGame> gameManager;
    DESCRIBE(CactusAnimation, (Component), animator, audioSource, gameManager)
};

/// Drifts sideways; beyond one margin it comes in at the other.
class CloudMovement : public Component {
public:
    void OnFrame() override;

private:
    Ref<SceneObject> marginLeft, marginRight;
    /// In metres a second; below 0 to the left.
    float speed = 0;
    DESCRIBE(CloudMovement, (Component), marginLeft, marginRight, speed)
};

}
