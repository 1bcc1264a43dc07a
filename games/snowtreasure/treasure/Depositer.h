#pragma once
#include "core/audio/SimpleMixerSource.h"
#include "core/motion/Randomizers.h"
#include "engine/animation/Animate.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

class Receptacle;

/// A treasure as it looks on its way into a box; the same on every device for the same seed.
class SnowTreasureCollectable : public Component {
public:
    virtual void Randomize(int seed);
    void SetActive(bool active) { Object().SetActive(active); }

private:
    Ref<GamesFramework::Utils::MeshRandomizer> meshRandomizer;
    DESCRIBE(SnowTreasureCollectable, (Component), meshRandomizer)
};

class RegularCollectable : public SnowTreasureCollectable {
    DESCRIBE(RegularCollectable, (SnowTreasureCollectable))
};

/// A golden one.
class SpecialCollectable : public SnowTreasureCollectable {
public:
    void Randomize(int seed) override;

private:
    Ref<GamesFramework::Utils::ColourRandomizer> colourRandomizer;
    DESCRIBE(SpecialCollectable, (SnowTreasureCollectable), colourRandomizer)
};

/// What flies: one of the two.
class CollectableParent : public Component {
public:
    void HandleCollectableType(bool isSpecial, int seed);

private:
    Ref<RegularCollectable> regularCollectable;
    Ref<SpecialCollectable> specialCollectable;
    DESCRIBE(CollectableParent, (Component), regularCollectable, specialCollectable)
};

/// Lets treasure fly from the heap into a player's box.
class Depositer : public Component {
public:
    void DepositCollectable(float duration, bool isSpecial, int seed, Callback<> onComplete);

private:
    CollectableParent& Take();

    Ref<CollectableParent> collectableParent;
    /// Where it takes off.
    Ref<SceneObject> chestStartPos;
    /// What it flies in, and past what.
    Ref<SceneObject> positionTfsParent;
    std::vector<Ref<SceneObject>> collectablePosTfs;
    Easing ease = Easing::OutCubic;
    /// Those that don't fly are hidden.
    std::vector<Ref<CollectableParent>> _pool;
    DESCRIBE(Depositer, (Component), collectableParent, chestStartPos, positionTfsParent, collectablePosTfs, ease)
};

/// What treasure sounds like as it drops into a box: the fuller, the lower.
class DepositerSounds : public Component {
public:
    void PlayCollectableSound(bool isSpecialCollectable);

private:
    Ref<Receptacle> receptacle;
    Ref<AudioSource> source;
    std::vector<float> pitchIncrements{1.05f, 0.95f, 0.85f};
    std::vector<AssetRef<AudioClip>> regularCollectableSounds, specialCollectableSounds;
    Event<> onRegularCollectable, onSpecialCollectable;
    DESCRIBE(DepositerSounds, (Component), receptacle, source, pitchIncrements, regularCollectableSounds, specialCollectableSounds,
             onRegularCollectable, onSpecialCollectable, PlayCollectableSound)
};

}
