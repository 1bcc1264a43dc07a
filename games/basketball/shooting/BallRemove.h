#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsHooks.h"
#include "engine/routines/Routine.h"

namespace Kelvex::Games::Basketball {
using namespace Engine;

class BasketballAudio;
class ObjectPoolBasketball;
class ScoreBasketball;
class Shooter;

/// A thrown ball, or a toaster. It judges its own throw: through the hoop from above is a basket, the ground before that a
/// miss. Then it swells, pops and goes back into the pool.
class BallRemove : public Component, public ITriggerBegin, public IContactBegin {
public:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFixedStep() override;
    void OnTriggerBegin(Contact& contact) override;
    void OnContactBegin(Contact& contact) override;

private:
    /// What has not landed by then lies somewhere. In seconds.
    static constexpr float LongestFlight = 6;

    void Basket();
    void Land();
    void MakeDust();
    /// Once a throw.
    bool Swish();
    void Remove();
    Routine Removal();
    /// A toaster that got stuck.
    Routine Despawn();

    /// How many times gravity pulls while it falls, and while it rises.
    float fallMultiplier = 2.5f, throwMultiplier = 2;
    /// What a basket is worth, before those in a row count.
    float ballPoints = 1;
    /// In seconds.
    float toasterDespawnTime = 10;
    bool isToaster = false;
    Ref<SceneObject> fire;
    Ref<MeshRenderer> mesh;

    Ref<BasketballAudio> audio;
    Ref<Shooter> shooter;
    Ref<ScoreBasketball> score;
    Ref<ObjectPoolBasketball> objPooler;
    Ref<RigidBody> rb;
    std::vector<Ref<SceneObject>> dusts;
    Ref<SceneObject> shadow;
    RunningRoutine _despawn;
    float _flown = 0;
    /// Judged; has come into the hoop from above; is being removed.
    bool hasScored = false, firstTrigger = false, isRunning = false;
    /// Fell fast since it bounced last.
    bool hasFallen = false;
    /// Heard already.
    bool hasBackboard = false, hasNet = false;
    /// The child goes on to the next spot because of this throw.
    bool isUpdatingLocation = false;
    DESCRIBE(BallRemove, (Component), fallMultiplier, throwMultiplier, ballPoints, toasterDespawnTime, isToaster, fire, mesh)
};

}
