#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/animation/Animator.h"
#include "engine/camera/Camera.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/events/Event.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsHooks.h"
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::Bubblegum3D {
using namespace Engine;

class StarRatingController;

/// The dog that looks on, where sweets may hit it.
class KelvexObject : public KelvexGameObject, public ITriggerBegin {
public:
    /// By this sweet.
    Event<Collider&> KelvexHit;
    Ref<Animator> animator;

    void EnableCollision() { _collider->SetOn(true); }
    void DisableCollision() { _collider->SetOn(false); }

    void OnCreated() override { _collider = Object().Find<Collider>(); }
    void OnLateFrame() override;
    void OnTriggerBegin(Contact& contact) override;

private:
    /// Sees the land that the dog stands in.
    Ref<Camera> _landCamera;
    Ref<ParticleSystem> _starFirework;
    Ref<Collider> _collider;
    DESCRIBE(KelvexObject, (KelvexGameObject), animator, _landCamera, _starFirework)
};

/// It cheers for stars, and growls when it is hit.
class KelvexController : public Component {
public:
    Event<Collider&> KelvexHit;
    void PlayCheer(int stars);
    void OnCreated() override;

private:
    static constexpr int MIN_RATING = 1, MAX_RATING = 3;
    static constexpr const char* GROWL_ANIMATION = "hit2";
    /// For one, two and three stars.
    static constexpr const char* _cheerAnimations[] = {"cheer3", "cheer2", "cheer1"};

    void PlayGrowl();
    void DispatchKelvexHitEvent(Collider& candy);

    Ref<StarRatingController> _ratingEvents;
    Ref<KelvexObject> _kelvexObject;
    Ref<AudioSource> _growlSource;
    DESCRIBE(KelvexController, (Component), _ratingEvents, _kelvexObject, _growlSource)
};

}
