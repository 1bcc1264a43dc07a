#pragma once
#include "engine/drawing/ParticleSystem.h"
#include "games/cakestack3d/cake/CakeSlice.h"
#include "games/cakestack3d/cake/DisableZone2D.h"

namespace Kelvex::Games::CakeStack3D {

class CakeSliceSpawner;
class CakeStack3DGame;

/// The cake: new slices come from above for those that are taken out, and three alike that touch become a bigger one.
class CakeStack : public Component {
public:
    static constexpr int THIN_SLICES_TO_REPLACE_COMBINATION = 2;

    void QueueStartingSlices() { _queuedSlices = _startingSlices; }
    /// From now on slices may be pulled out.
    void EnterGrabMode();
    void ExitGrabMode();
    /// After a win: it goes up in smoke, one slice after the other.
    void StartDestroyingSlices();

    void EatSlice(CakeSlice& slice);
    bool IsInGrabMode() const { return _inGrabMode; }
    bool IsSliceHeld() const { return _grabbedSlice && _grabbedSlice->IsGrabbed(); }
    const std::vector<Ref<CakeSlice>>& GetExistingSlices() const { return _spawnedSlices; }

    void OnStarted() override;
    void OnFrame() override;

private:
    using Joined = ContactCombiner2D::Group;

    bool IsTimeForSliceAction() const;
    void PrepareSlice(CakeSlice& slice, Callback<const Joined&> combined);
    void QueueSliceRespawn(int count);
    void GrabSlice(CakeSlice& slice);
    void DropSlice(CakeSlice& slice);
    void ReplaceWithMediumSlice(const Joined& joined);
    void ReplaceWithLargeSlice(const Joined& joined);
    void Replace(const Joined& joined, CakeSlice& bigger, Callback<const Joined&> combined);
    void DestroySliceAndQueueReplacement(SceneObject& object);
    bool DestroySlice(CakeSlice& slice);
    void PuffSmoke(Vec3 at);

    int _startingSlices = 8;
    /// In seconds, between two slices that come or go.
    float _sliceSpawnDelay = 0.4f;
    Ref<DisableZone2D> _cakeOutOfBoundsZone;
    Ref<CakeSliceSpawner> _sliceSpawner;
    Ref<CakeStack3DGame> _game;
    float _specialEffectDepth = -2;
    Ref<ParticleSystem> _smokeBurst;

    int _queuedSlices = 0;
    double _lastSliceActionTime = 0;
    bool _destroyingSlices = false, _inGrabMode = false;
    std::vector<Ref<CakeSlice>> _spawnedSlices;
    /// One that was let go in the cake stays the grabbed one.
    Ref<CakeSlice> _grabbedSlice, _lastTouchedSlice;
    DESCRIBE(CakeStack, (Component), _startingSlices, _sliceSpawnDelay, _cakeOutOfBoundsZone, _sliceSpawner, _game, _specialEffectDepth,
             _smokeBurst)
};

}
