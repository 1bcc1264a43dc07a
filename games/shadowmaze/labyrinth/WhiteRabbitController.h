#pragma once
#include "core/audio/SimpleMixerSource.h"
#include "engine/animation/Animate.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/Renderer.h"
#include "engine/physics/SolidColliders.h"

namespace Kelvex::Games::Labyrinth {
using namespace Engine;

class WhiteRabbitManager;

/// A white rabbit, brown in winter. It looks round when the child comes near, takes fright when it sees it close by, and runs
/// for some time.
class WhiteRabbitController : public Component {
public:
    enum class State { Alert, Relaxed, Panicked };
    static inline const int IsLookingOut = Animator::Id("isLookingOut"), IsRunning = Animator::Id("isRunning");

    void Initialise(WhiteRabbitManager& manager);
    State CurrentState() const { return _currentState; }
    bool CanPlayAudio() const { return _canPlayAudio; }

    void Mute(float seconds, Callback<> then = {});
    /// While the whole app is silent, so is the rabbit.
    void Unmute(float seconds);
    void SetVolumeTo(float volume, float seconds, Callback<> then = {});
    void AssignAlertAudioClip() { _audioSource->Source()->clip = _alertAudioClip; }
    void UnassignAlertAudioClip();
    /// It is gone, out of the garden.
    void OnExitReached();

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override { _changeVolumeTween.Stop(); }

private:
    void UpdateState();
    void ActOnState();
    /// What it shows and sounds like.
    void Show(bool looksOut, bool runs);
    bool CanSeePlayer() const;
    Ref<AudioSource> Voice() const { return _audioSource->Source(); }

    Ref<SphereCollider> sphereCol;
    Ref<Animator> animator;
    Ref<SceneObject> glowEffects;
    /// All of its body.
    Ref<SceneObject> looks;
    /// Its coat.
    std::vector<Ref<Renderer>> meshRenderers;
    AssetRef<Material> whiteRabbitMat, brownRabbitMat;
    /// In seconds: for a cell, for a turn, and until it looks round again after a fright.
    float _durationBetweenCoords = .9f, _turnSpeed = .3f, _panickedDuration = 12;
    /// What hides the child from it.
    LayerMask mask;
    Ref<Audio::SimpleMixerSource> _audioSource;
    AssetRef<AudioClip> _alertAudioClip;
    /// In metres.
    float distanceToBeAlert = 8, distanceToStartRunning = 5;

    State _currentState = State::Relaxed;
    /// Its own, once that was changed.
    std::optional<float> _defaultAudioVolume;
    bool _canPlayAudio = false;
    Animation _changeVolumeTween;
    std::optional<Vec3> initialColliderCenter;
    Ref<WhiteRabbitManager> _manager;
    float _panicLeft = 0;
    DESCRIBE(WhiteRabbitController, (Component), sphereCol, animator, glowEffects, looks, meshRenderers, whiteRabbitMat, brownRabbitMat,
             _durationBetweenCoords, _turnSpeed, _panickedDuration, mask, _audioSource, _alertAudioClip, distanceToBeAlert,
             distanceToStartRunning)
};

}
