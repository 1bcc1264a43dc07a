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

/// On the camera: looks lower while a question is up, so that the llama stands above it.
class QuestionTilt : public Component {
public:
    void OnFrame() override;

private:
    /// In degrees.
    float lower = 0;
    Ref<LlamaDashGame> game;

    float _angle = 0, _speed = 0;
    DESCRIBE(QuestionTilt, (Component), lower, game)
};

}
