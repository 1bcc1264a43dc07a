/*
 * Keeps the list of living slices and a count of those still to come. A timer in OnFrame turns the
 * count into thin slices one by one, or takes the cake apart once the game is won. Slices report
 * grabs, drops and joins back to here, and whatever removes one goes through DestroySlice, so that
 * the list and the two remembered slices stay in step.
 */
#include "games/cakestack3d/cake/CakeStack.h"

#include "engine/time/Time.h"
#include "games/cakestack3d/CakeStack3DGame.h"
#include "games/cakestack3d/cake/CakeSliceSpawner.h"

namespace Kelvex::Games::CakeStack3D {

void CakeStack::OnStarted() { _cakeOutOfBoundsZone->OnDisableObject.Add({this, &CakeStack::DestroySliceAndQueueReplacement}); }

bool CakeStack::IsTimeForSliceAction() const { return Time::Seconds() - _lastSliceActionTime > _sliceSpawnDelay; }

void CakeStack::OnFrame() {
    if (!IsTimeForSliceAction()) return;
    // The clock starts again even if there is nothing to do, so a newly queued slice may wait up
    // to a whole delay.
    _lastSliceActionTime = Time::Seconds();
    if (_queuedSlices > 0) {
        --_queuedSlices;
        PrepareSlice(_sliceSpawner->SpawnThinSlice(), {this, &CakeStack::ReplaceWithMediumSlice});
    } else if (_destroyingSlices && !_spawnedSlices.empty()) {
        // A copy of the reference, since DestroySlice takes the entry out of the list.
        auto slice = _spawnedSlices.front();
        PuffSmoke(slice->Position());
        DestroySlice(*slice);
    }
}

void CakeStack::PrepareSlice(CakeSlice& slice, Callback<const Joined&> combined) {
    slice.OnGrabbed.Add({this, &CakeStack::GrabSlice});
    slice.OnDropped.Add({this, &CakeStack::DropSlice});
    // One that arrives in the middle of grab mode has missed the loop in EnterGrabMode.
    if (_inGrabMode) slice.EnableGrabbing();
    if (auto combiner = slice.Object().Find<ContactCombiner2D>()) {
        // Its own would fall silent with it.
        combiner->AudioPlayer = Object().Find<AudioSource>();
        combiner->OnCombine.Add(std::move(combined));
    }
    _spawnedSlices.emplace_back(slice);
}

void CakeStack::QueueSliceRespawn(int count) {
    // Once the cake is going up in smoke, nothing may refill it.
    if (!_destroyingSlices) _queuedSlices += count;
}

void CakeStack::EnterGrabMode() {
    if (_destroyingSlices) return;
    _inGrabMode = true;
    for (auto& slice : _spawnedSlices) slice->EnableGrabbing();
}

void CakeStack::ExitGrabMode() {
    _inGrabMode = false;
    // Goes through a copy, because letting go of a held slice calls back into the stack, and the
    // list might change under the loop.
    for (auto& slice : std::vector(_spawnedSlices)) {
        slice->DisableGrabbing();
        slice->DisableFallingFree();
    }
}

void CakeStack::StartDestroyingSlices() {
    _queuedSlices = 0;
    _destroyingSlices = true;
    ExitGrabMode();
}

void CakeStack::GrabSlice(CakeSlice& slice) {
    _grabbedSlice = slice;
    // Off for the old one before on for the new: if the same slice is grabbed twice, it must end
    // up able to fall.
    if (_lastTouchedSlice) _lastTouchedSlice->DisableFallingFree();
    _lastTouchedSlice = slice;
    slice.EnableFallingFree();
}

void CakeStack::DropSlice(CakeSlice&) {
    _grabbedSlice = nullptr;
    _game->UseTurn();
}

void CakeStack::EatSlice(CakeSlice& slice) {
    // Eaten while it still counts as grabbed, it uses up the turn here. If it was dropped before,
    // _grabbedSlice is empty already, and the turn is not counted twice.
    if (_grabbedSlice == &slice) DropSlice(slice);
    DestroySliceAndQueueReplacement(slice.Object());
}

void CakeStack::ReplaceWithMediumSlice(const Joined& joined) {
    // The last of the group touched the others, so the bigger slice takes its place.
    auto& between = joined.back()->Object();
    Replace(joined, _sliceSpawner->SpawnMediumSlice(between.Position(), between.Rotation()), {this, &CakeStack::ReplaceWithLargeSlice});
}

void CakeStack::ReplaceWithLargeSlice(const Joined& joined) {
    auto& between = joined.back()->Object();
    Replace(joined, _sliceSpawner->SpawnLargeSlice(between.Position(), between.Rotation()), {});
}

void CakeStack::Replace(const Joined& joined, CakeSlice& bigger, Callback<const Joined&> combined) {
    PrepareSlice(bigger, std::move(combined));
    PuffSmoke(bigger.Position());
    // With three joined, one bigger slice and two queued thin ones make up the number: 8 - 3 + 1 +
    // 2 = 8.
    QueueSliceRespawn(THIN_SLICES_TO_REPLACE_COMBINATION);
    for (auto& one : joined) DestroySlice(*one->Object().Find<CakeSlice>());
}

void CakeStack::DestroySliceAndQueueReplacement(SceneObject& object) {
    // Only a slice that was still in the list brings a new one, so being eaten and then reaching
    // the zone does not count twice.
    if (auto slice = object.Find<CakeSlice>(); slice && DestroySlice(*slice)) QueueSliceRespawn(1);
}

/// False for one that is gone already.
bool CakeStack::DestroySlice(CakeSlice& slice) {
    if (!std::erase(_spawnedSlices, &slice)) return false;
    if (_lastTouchedSlice == &slice) _lastTouchedSlice = nullptr;
    if (_grabbedSlice == &slice) _grabbedSlice = nullptr;
    slice.Destroy();
    return true;
}

void CakeStack::PuffSmoke(Vec3 at) {
    _smokeBurst->Object().SetPosition({at.x, at.y, _specialEffectDepth});
    _smokeBurst->Emit(_smokeBurst->burst);
}

REGISTER_TYPE(DisableZone2D)
REGISTER_TYPE(CakeStack)

}
