#pragma once
#include "engine/physics/PhysicsHooks.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::Virav {
using namespace Engine;

/// What is heard of a match.
class SoundsEffectsHandler : public Component {
public:
    void Play(const AssetRef<AudioClip>& clip) { _audioSource->PlayOneShot(clip); }
    void PlayStartGame() { Play(_startGame); }
    void PlayEndGame() { Play(_endGame); }
    void PlayKick() { Play(_kick); }
    void PlayScore() { Play(_score); }
    void PlayMiss() { Play(_miss); }

private:
    AssetRef<AudioClip> _startGame, _endGame, _kick, _score, _miss;
    Ref<AudioSource> _audioSource;
    DESCRIBE(SoundsEffectsHandler, (Component), _startGame, _endGame, _kick, _score, _miss, _audioSource)
};

/// On a thing: sounds when something bumps into it, or when it goes through a trigger.
class ImpactSound : public Component, public IContactBegin, public ITriggerBegin {
public:
    void OnContactBegin(Contact& contact) override;
    void OnTriggerBegin(Contact&) override;

private:
    void Play();

    float _minPitch = 1, _maxPitch = 1;
    /// Slower bumps are not heard, in metres a second.
    float _velocityThreshold = 1;
    Ref<AudioSource> _audioSource;
    bool _playOnCollision = false, _playOnTriggerEnter = false;
    DESCRIBE(ImpactSound, (Component), _minPitch, _maxPitch, _velocityThreshold, _audioSource, _playOnCollision, _playOnTriggerEnter)
};

}
