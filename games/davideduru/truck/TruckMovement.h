#pragma once
#include "engine/animation/Animator.h"
#include "engine/physics/SolidColliders.h"
#include "engine/sound/AudioSource.h"
#include "games/davideduru/food/ObjectsPool.h"
#include "games/davideduru/llama/Controller2D.h"
#include "games/davideduru/llama/FaceSwap.h"

namespace Kelvex::Games::DavidEduru {

class LlamaDashGame;

/// Drives past and throws its load into the air. Each time it comes it has another speed and number of things
/// to throw.
class TruckMovement : public Component {
public:
    void Initialize(LlamaDashGame& game);
    void SetPosition(Vec3 position, float direction);
    /// Every frame, and every physics step, of a play phase.
    void LaunchVegetables();
    void FixedTick();
    void Stop();
    void Finish();
    void SpawnVegetable();
    void PlayThrowAwaySound();

    void IncreaseMaxVegetables(int by) { maxNumVegetables += by; }
    void IncreaseLaunchProbability(float by) { launchPorbability += by; }
    void IncreaseMinTimeBetweenLaunches(float by) { minSecondsBetweenLaunches += by; }

private:
    void Launch();

    /// At least and at most; times a physics step, in metres a second.
    Vec2 speedLimit{0};
    /// One fewer is the most that it throws each time.
    int maxNumVegetables = 5;
    /// After each of these intervals it throws, with this chance.
    float minSecondsBetweenLaunches = 0.5f, launchPorbability = 0.5f;
    /// Where things are thrown from.
    Ref<SceneObject> truckBox;
    Ref<Animator> animator;
    Ref<ObjectsPool> vegetablesPool;
    /// Where they land, and where it throws.
    Ref<BoxCollider> groundArea, launchZone;
    /// They take turns.
    std::vector<Ref<AudioSource>> throwVegAudioSources;
    /// Heard while it drives; it may do without.
    Ref<SceneObject> motor;

    Ref<LlamaDashGame> gameManager;
    Ref<Controller2D> controller;
    Ref<FaceSwap> faceSwap;
    int lastAudioSource = 0;
    float speed = 0, direction = 1;
    int numVegetables = 0;
    float elapsedTime = 0;
    /// When nothing has been thrown until that interval, something is.
    int pityLaunchAfterElapsedIntervals = 1, elapsedIntervals = 0;
    bool launchedAtLeastOnce = false;
    DESCRIBE(TruckMovement, (Component), speedLimit, maxNumVegetables, minSecondsBetweenLaunches,
             launchPorbability, truckBox, animator, vegetablesPool, groundArea, launchZone,
             throwVegAudioSources, motor)
};

}
