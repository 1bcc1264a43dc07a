#pragma once
#include "engine/animation/Animator.h"
#include "engine/camera/Camera.h"
#include "engine/physics/PhysicsHooks.h"
#include "games/davideduru/llama/Controller2D.h"
#include "games/davideduru/llama/FaceSwap.h"

namespace Kelvex::Games::DavidEduru {

/// Runs to where the child's finger or mouse is held, or by keys. A cactus throws it back and dazes it.
class LlamaMovement : public Component, public IContactBegin {
public:
    void Initialize();
    /// Every frame, and every physics step, of a play phase.
    void Tick();
    void FixedTick();
    void Finish();
    /// No longer dazed.
    void Recover();
    void GetHit(Vec3 other);

    void OnContactBegin(Contact& contact) override;

    Ref<Animator> animator;
    Ref<FaceSwap> faceSwap;

private:
    void FollowPointer();
    void FollowKeys();
    Routine KnockBack();

    /// Times a physics step, in metres a second.
    float speed = 50;
    /// As near to the pointer, in units of the interface, it stands still.
    float mousePositionOffset = 50;
    /// In seconds.
    float stunTime = 2, knockBackDuration = 2;
    float knockbackMetersPerSecond = 2;
    Ref<Controller2D> controller;
    Ref<Camera> mainCamera;

    Ref<RigidBody> rigidBody;
    RunningRoutine _knockBack;
    /// 1 to the right, -1 to the left.
    float direction = 1, lastDirection = 1;
    /// What the last frame's input asks for; it lasts until the next one.
    float actualSpeed = 0;
    bool stuned = false, knockbacked = false;
    float timeStuned = 0;
    DESCRIBE(LlamaMovement, (Component), speed, mousePositionOffset, stunTime, knockBackDuration,
             knockbackMetersPerSecond, animator, controller, faceSwap, mainCamera)
};

}
