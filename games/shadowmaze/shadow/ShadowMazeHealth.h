#pragma once
#include "core/effects/ObjectShaker.h"
#include "core/timer/Timer.h"
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::ShadowMaze {
using namespace Engine;

class FadeFilter;
class ShadowMazeGame;

/// How much of the shadow the child can bear. Then it is caught, and finds itself in the first room again.
class ShadowMazeHealth : public Component {
public:
    /// Nothing while the last hit still hurts, or once it is caught.
    void TakeHit();

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    void BeCaught();
    void Reset();

    Ref<ShadowMazeGame> _game;
    int _maximumHealth = 3;
    float _damageInterval = 1.2f;
    Ref<Kelvex::Common::Utilities::ObjectShaker> _damageShaker;
    float _deathTime = 3;
    Ref<AudioSource> _audioSource;
    AssetRef<AudioClip> _caughtSound;
    Ref<SceneObject> _caughtTextObj;
    Ref<FadeFilter> _caughtColourFilter;

    int _currentHealth = 0;
    /// Until the next hit counts.
    float _damageTime = 0;
    Common::Timer _timer;
    DESCRIBE(ShadowMazeHealth, (Component), _game, _maximumHealth, _damageInterval, _damageShaker, _deathTime, _audioSource, _caughtSound,
             _caughtTextObj, _caughtColourFilter)
};

}
