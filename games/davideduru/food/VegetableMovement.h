#pragma once
#include "engine/describe/IChecked.h"
#include "framework/game/Kit.h"
#include "games/davideduru/food/ObjectsPool.h"

namespace Kelvex::Games::DavidEduru {

class LlamaDashGame;
class FaceSwap;

/// Something that the truck has thrown: it flies in an arc, and bursts where it lands. Tins are thrown too.
class VegetableMovement : public Component, public IChecked {
public:
    std::string FindFault() const override;
    void Initialize(Vec3 from, Vec3 to, bool garbage);
    bool IsGarbage() const { return isGarbage; }
    /// Where it will land.
    Vec3 Target() const { return target; }
    /// It has landed, and lies there for a moment.
    bool Despawning = false;

    void OnCreated() override;
    void OnEnabled() override { Despawning = false; }
    void OnDisabled() override;
    void OnFrame() override;

private:
    void Land();
    Routine Despawn();

    /// How high it is during its flight, from 0 to 1, times a number between these two.
    Curve curve;
    Vec2 curveMultipliers{1};
    /// How long it flies, at least and at most.
    Vec2 secondsLimit{2};
    /// In degrees a second.
    float rotationSpeed = 0;
    /// In seconds: how long it lies there.
    float despawnTime = 1;
    /// What it is drawn over on the way up, and later.
    Int2 ordersInLayer{0};
    /// Who has its `ObjectsPool`.
    std::string poolName;
    Ref<SpriteRenderer> renderer;
    Ref<Animator> animator;
    /// Whole ones, and at the same place in the list what is left of them.
    std::vector<AssetRef<Sprite>> normalSprites, smashedSprites, garbageSprites, smashedGarbageSprites;
    Ref<AudioSource> audioSource;
    AssetRef<AudioClip> fallSound, smashSound, garbageSmashSound;
    /// Shows on the ground where it will land.
    Ref<SceneObject> spotTemplate;

    Ref<LlamaDashGame> gameManager;
    Ref<FaceSwap> faceSwap;
    Ref<ObjectsPool> pool;
    Ref<SceneObject> spot;
    Vec3 origin{0}, target{0};
    int spriteIndex = 0;
    bool isGarbage = false, targetReached = false;
    float elapsedTime = 0, seconds = 1, curveOffset = 1, rotationDirection = 1;
    DESCRIBE(VegetableMovement, (Component), curve, curveMultipliers, secondsLimit, rotationSpeed,
             despawnTime, ordersInLayer, poolName, renderer, animator, normalSprites, smashedSprites,
             garbageSprites, smashedGarbageSprites, audioSource, fallSound, smashSound, garbageSmashSound,
             spotTemplate)
};

}
