#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/sound/AudioSource.h"
#include "framework/kit/objects/Objects.h"
#include "games/cakestack3d/monster/CakeMonsterCharacter.h"

namespace Kelvex::Games::CakeStack3D {

class CakeStack3DGame;
class CakeSlice;

/// Eats every slice that it touches, and grows fat and slow, until it bursts.
class CakeMonster : public KelvexGameObject, public IContactBegin {
public:
    static constexpr const char* FOREGROUND_MONSTER_LAYER = "HookedItem";
    /// How much it grows for each point: more to the sides.
    static constexpr Vec3 GROWTH_STEP{0.0522f, 0.0174f, 0};
    static constexpr int EXCITED_NOT = 0, EXCITED_MODERATELY = 1, EXCITED_VERY = 2;

    int Score() const { return _score; }
    int MaximumScore() const { return _maximumScore; }

    /// Slices can be pulled out: it expects some.
    void EnterGrabMode();
    void ExitGrabMode() { _minimumExcitementLevel = EXCITED_NOT; }
    void MakeVeryExcited();
    void ResetExcitement();

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnContactBegin(Contact& contact) override;

private:
    void EatSlice(CakeSlice& slice);
    void IncrementScore(int points);
    void KillMonster();
    void PlayExplosionSound();
    void Excite(int level);

    Vec3 _startScale{1};
    /// In scale units a second.
    float _growthRate = 0.5f;
    /// Where the crumbs fly, and how fast.
    Ref<SceneObject> _mouthTarget;
    Ref<SpriteAnimation> _sliceConsumptionEffect;
    float _sliceConsumptionHomingSpeed = 6;
    /// At so many points it bursts.
    int _maximumScore = 25;
    /// The part of its speed that it has lost by then.
    float _minimumSpeedMultiplier = 0.5f;
    AssetRef<AudioClip> _explosionSound, _eatSound;
    /// In seconds, from the last bite to the sound.
    float _explosionOffset = 0;
    Ref<CakeStack3DGame> _game;

    Ref<CakeMonsterCharacter> _character;
    Ref<AudioSource> _audioSource;
    int _score = 0, _minimumExcitementLevel = EXCITED_NOT, _excitementLevel = EXCITED_NOT;
    bool _exploding = false;
    DESCRIBE(CakeMonster, (KelvexGameObject), _startScale, _growthRate, _mouthTarget, _sliceConsumptionEffect, _sliceConsumptionHomingSpeed,
             _maximumScore, _minimumSpeedMultiplier, _explosionSound, _eatSound, _explosionOffset, _game)
};

}
