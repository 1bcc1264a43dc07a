#pragma once
#include "avatars/flat/CharacterController.h"
#include "core/splines/SplineDistanceWalker.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/network/NetworkView.h"
#include "engine/sound/AudioSource.h"
#include "framework/kit/objects/Objects.h"
#include "games/streetracer3d/cars/BotCar.h"
#include "games/streetracer3d/cars/CarSpeedModifier.h"
#include "games/streetracer3d/cars/CarWobbler.h"
#include "games/streetracer3d/cars/RaceTimer.h"

namespace Kelvex::Games::StreetRacer3D {

/// A car that drives along its lane by itself. Answers make it quicker or slower for a while, on all devices:
///
///     car->Boost(3);      // three times as long as one boost
///     car->Slow();        // after them
class SplineCar : public Component {
public:
    using Needs = Companions<Network::NetworkView, SplineDistanceWalker, StreetRacer3D::BotCar, StreetRacer3D::RaceTimer>;

    /// How long one boost or one slow takes, in seconds.
    float ModifierDuration = 2;
    /// 1 is twice as quick, -.5 half as quick.
    float BoostSpeedModifier = 1;
    Ref<CakeStack3D::SpriteAnimation> BoostEffect;
    AssetRef<AudioClip> BoostSound;
    float SlowSpeedModifier = -0.5f;
    Ref<ParticleSystem> SlowParticleEffect;
    /// What wobbles.
    Ref<SceneObject> SlowWobblePivot;
    /// In degrees, and how quickly it swings.
    float SlowWobbleRate = 20, SlowWobbleMagnitude = 10;
    AssetRef<AudioClip> SlowSound;
    Ref<StreetRacer3D::RaceTimer> RaceTimer;
    /// In metres.
    float FinishLineDistanceFromSplineEnd = 0;
    Event<Ref<SplineCar>> CrossedFinishLine;

    /// Whether a learner or the computer drives it.
    bool HasOwner = false;
    /// None for the computer.
    Network::PlayerRef Learner;

    void StartRacing();
    /// Here and on all other devices.
    void Boost(int n);
    void Slow();
    /// It rolls out, in or after the race.
    void Deactivate();
    void RenderHead(const AssetRef<Sprite>& head) { _head->SetHead(head); }
    void RemoveHead() { _head->Clear(); }
    bool HasHead() const { return bool(_head->Object().Find<SpriteRenderer>()->sprite); }
    const Ref<BotCar>& AutoPilot() const { return _botCar; }

    // From the device of whoever drives it
    void ApplyBoost(int n);
    void ApplySlow();

    void OnCreated() override;
    void OnStarted() override { _walker->MoveToSplineStart(); }
    void OnFrame() override;

private:
    /// More than any answer is worth.
    static constexpr int MOST_BOOSTS = 100;

    /// Whether the running call may move this car; others' are dropped.
    bool IsFromDriver(const char* call) const;
    void EnterState(ModifierState state);
    void ExitState(ModifierState state);
    void Play(const AssetRef<AudioClip>& sound) const;

    Ref<GamesFramework::Characters::Head> _head;

    Ref<Network::NetworkView> _view;
    Ref<SplineDistanceWalker> _walker;
    Ref<AudioSource> _audioSource;
    Ref<BotCar> _botCar;
    CarSpeedModifier _speedModifier;
    CarWobbler _wobbler;
    bool _racing = false, _raceComplete = false;
    DESCRIBE(SplineCar, (Component), _head, ModifierDuration, BoostSpeedModifier, BoostEffect, BoostSound, SlowSpeedModifier, SlowParticleEffect,
             SlowWobblePivot, SlowWobbleRate, SlowWobbleMagnitude, SlowSound, RaceTimer, FinishLineDistanceFromSplineEnd)
    REMOTE_CALLS(SplineCar, ApplyBoost, ApplySlow)
};

}
