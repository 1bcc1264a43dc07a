#pragma once
#include "core/progress/PunchableText.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/ParticleSystem.h"
#include "games/snowtreasure/treasure/SnowTreasureScoreDisplay.h"

namespace Kelvex::Games::SnowTreasure {

class Cache;
class Depositer;
class Player;

/// How a box looks, empty or full.
struct ReceptacleConfig {
    Vec3 boxPos{0}, boxScale{1}, toysScale{0};
    DESCRIBE(ReceptacleConfig, (), boxPos, boxScale, toysScale)
};

/// The box that a player carries. What it takes flies in and swells it; what it loses to the bear is gone.
class Receptacle : public Component {
public:
    /// In points.
    int Store() const { return _store; }
    bool IsFull() const;
    /// One more thing is on its way and counts when it lands. It is lost, and nobody told, if its player has been seen by
    /// then.
    void AddTo(float duration, bool isSpecial, int value, int seed, Callback<> onComplete);
    /// Brings that much home.
    void Cache(int amount, float duration);
    void Empty(float duration);
    /// Falls to the ground at the player's feet.
    void Drop(Vec3 playerPosition);
    /// A new one grows.
    void Respawn(float duration);
    void OnGameEnd() { boxTf->SetActive(false); }
    /// From 0 to 1.
    float ReturnFillAmount() const;

    void OnCreated() override;

private:
    void Land(bool isSpecial, int value, const Callback<>& onComplete);
    int VisualFillCapacity() const;
    void Show(float filled);

    Ref<Player> player;
    Ref<SnowTreasure::Cache> cache;
    Ref<Depositer> depositer;
    Ref<SnowTreasureScoreDisplay> scoreDisplay;
    Ref<SceneObject> boxTf, toysTf;
    ReceptacleConfig depletedConfig, filledConfig;
    Ref<Text> gainText;
    Ref<Animator> gainTextAnimator;
    Colour gainTextCol_Standard, gainTextCol_Special;
    Ref<Text> boxText;
    Colour emptyTextCol, fullTextCol;
    Ref<ParticleSystem> onDropFeedbacks;
    float jumpPow = 1, dropDur = 1;
    /// How it tumbles, in degrees.
    Vec3 punch{1};
    Easing dropEase = Easing::InExpo;
    /// Whether it was a golden one.
    Event<bool> onDeposited;

    int _store = 0;
    /// What is shown of it, from 0 to 1.
    float _shown = 0;
    Animation _emptying;
    DESCRIBE(Receptacle, (Component), player, cache, depositer, scoreDisplay, boxTf, toysTf, depletedConfig, filledConfig, gainText,
             gainTextAnimator, gainTextCol_Standard, gainTextCol_Special, boxText, emptyTextCol, fullTextCol, onDropFeedbacks, jumpPow,
             dropDur, punch, dropEase, onDeposited)
};

}
