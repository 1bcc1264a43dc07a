#pragma once
#include "framework/kit/pool/ObjectPool.h"
#include "games/pegboard/PegboardManager.h"
#include "games/pegboard/scenery/AlienPath.h"
#include "games/pegboard/score/PegboardScoreUI.h"

namespace Kelvex::Games::Pegboard {

/// How hard the view shakes.
struct PegboardScoreShakeValues {
    float shakeDuration = 0.1f, shakeAmplitude = 0.1f;
    BOOST_DESCRIBE_CLASS(PegboardScoreShakeValues, (), (shakeDuration, shakeAmplitude), (), ())
};

/// Adds up the points, counts the gems and celebrates both. Whatever the scene leaves out is not celebrated, but counts.
class PegboardScoreManager : public CannonBall::ObjectPool, public PegboardInterface {
public:
    /// With so many points there is a badge.
    static constexpr int PEGBOARD_ACHIEVEMENT_SCORE = 1300;

    void OnEnter() override;
    void ProcessJob(const PegboardMessage& message) override;
    int CurScore() const { return curScore; }
    /// Also tells of the badge's feat, again and again.
    void SetCurScore(int score);
    int GemsCollected() const { return gemsCollected; }

private:
    void ProcessScoreStateMessage(const PegboardScoreStateMessage& message);
    void SlotScoreReactions(PegboardPointEnum rank);
    void GemCameraShakeReaction() { Shake(gemScoreShakeValues); }
    void Shake(const PegboardScoreShakeValues& values);
    void ShineTween(PegboardPointEnum rank);

    void PointsSlotVFXTween(SceneObject& slot, int points, const Ref<CannonBall::Poolable>& particles);
    void IncreaseAndThenRestoreTheSlotRendererSortingOrder(SceneObject& slot, float seconds);
    void GemVFXTween(SceneObject& gem, int points);
    void BoardPegsVFXTween(SceneObject& peg);
    void Sparkle(const Ref<CannonBall::Poolable>& particles, const SceneObject& at);
    /// A floating number, from the pool; none without a template.
    Ref<CannonBall::Poolable> FloatPoints(int points, const SceneObject& at);
    Animation Tremble(SceneObject& text) const;

    Ref<PegboardManager> pegboardManager;
    Ref<PegboardScoreUI> scoreUI;
    /// What flies past after a landing in a high or in a medium bucket.
    Ref<AlienPath> alienPath;
    std::vector<Ref<AlienPath>> starPaths;

    /// A gleam across the board: how long it travels, and fades.
    float shineMovementSpeed = 1, shineFadeoutSpeed = 1;
    Ref<SpriteRenderer> shineObject;
    AssetRef<Sprite> rainbowSprite, gradientSprite;
    Vec3 shineEndPos{0};

    Ref<CannonBall::Poolable> slotParticleHigh, slotParticleMedium, slotParticleLow;
    Vec3 slotPunchSize{0.1f, 0.1f, 0};
    float slotElasticity = 0.1f;
    int slotVibrato = 10;
    float slotScaleTweenTime = 1;

    Ref<CannonBall::Poolable> pointsAmountTextTemplate;
    /// To which height a bucket's number rises.
    float moveYAmount = -3.66f;
    float moveYTweenTime = 1;
    float shakeTweenTime = 2, shakeStrength = 10;
    int shakeVibrato = 3;
    float shakeRandomness = 90;

    Ref<CannonBall::Poolable> gemParticleTemplate;
    Vec2 gemPunchSize{0.6f};
    float gemScaleTweenTime = 0.2f;

    Ref<CannonBall::Poolable> pegParticleTemplate;
    Vec3 pegPunchSize{0.1f, 0.1f, 0};
    float pegElasticity = 0.1f;
    int pegVibrato = 10;
    float pegScaleTweenTime = 1;

    PegboardScoreShakeValues lowScoreShakeValues, mediumScoreShakeValues, highScoreShakeValues, gemScoreShakeValues;

    CameraShakeStateMessage cameraShakeStateMessage;
    /// That of the first peg that was hit: all pegs are as large.
    Vec2 pegStartSize{0};
    Vec3 shineObjectStartPos{0};
    Ref<SceneObject> previousPeg;
    int curScore = 0, gemsCollected = 0;
    Animation shineSequence;
    std::string sceneName;
    DESCRIBE(PegboardScoreManager, (ObjectPool), pegboardManager, scoreUI, alienPath, starPaths, shineMovementSpeed, shineFadeoutSpeed, shineObject,
             rainbowSprite, gradientSprite, shineEndPos, slotParticleHigh, slotParticleMedium, slotParticleLow, slotPunchSize, slotElasticity,
             slotVibrato, slotScaleTweenTime, pointsAmountTextTemplate, moveYAmount, moveYTweenTime, shakeTweenTime, shakeStrength, shakeVibrato,
             shakeRandomness, gemParticleTemplate, gemPunchSize, gemScaleTweenTime, pegParticleTemplate, pegPunchSize, pegElasticity, pegVibrato,
             pegScaleTweenTime, lowScoreShakeValues, mediumScoreShakeValues, highScoreShakeValues, gemScoreShakeValues)
};

}
