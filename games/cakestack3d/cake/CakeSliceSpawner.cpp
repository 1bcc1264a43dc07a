/*
 * Copies slice templates into the cake and readies the copies for play. At the start it settles
 * how each kind of thin slice looks, then works out the spawn point and the bounds, and does the
 * latter again when the screen borders move. A thin slice takes the kind that was queued before,
 * and then the next kind is drawn.
 */
#include "games/cakestack3d/cake/CakeSliceSpawner.h"

#include "engine/random/Random.h"
#include "games/cakestack3d/cake/CakeStack.h"

namespace Kelvex::Games::CakeStack3D {

void CakeSliceSpawner::OnStarted() {
    ChooseDecorations();
    ScreenBounds->Moved.Add({this, &CakeSliceSpawner::MatchScreen});
    MatchScreen();
}

void CakeSliceSpawner::ChooseDecorations() {
    int special = Random::Int(0, int(ThinSliceTemplates.size()));
    // The drawn kind is neapolitan and gets no bits; each other kind has its own chance of them.
    for (int kind = 0; kind < int(ThinSliceTemplates.size()); ++kind)
        _decorations.push_back(kind == special ? Decoration{.neapolitan = true} : Decoration{.bits = Random::Float() < RaisinsProbability});
}

void CakeSliceSpawner::MatchScreen() {
    _thinSliceSpawnPoint = {Vec2(GameCamera->ViewToWorld({CakeSpawnViewportPoint, 0})), CakeZDepth};
    _boundsMin = ScreenBounds->GetWorldFloorPoint(ScreenBorders2D::VIEWPORT_LEFT, 0);
    _boundsMax = ScreenBounds->GetScreenWorldMax();
    // Slices made earlier still have the old bounds.
    for (auto& slice : ParentStack->GetExistingSlices()) slice->SetBounds(_boundsMin, _boundsMax);
}

CakeSlice& CakeSliceSpawner::SpawnThinSlice() {
    auto variation = std::size_t(_queuedVariation);
    auto& slice = CreateSliceObject(ThinSliceTemplates.at(variation), _thinSliceSpawnPoint, Quat(1, 0, 0, 0));
    slice.Decorate(_decorations[variation].bits, _decorations[variation].neapolitan);
    ChooseNextThinVariation();
    return slice;
}

void CakeSliceSpawner::ChooseNextThinVariation() {
    int count = int(ThinSliceTemplates.size()), next;
    // A draw is refused only if it equals both the slice just made and the one before: after 1, 1
    // anything but 1 may come, after 0, 1 anything. With a single kind, refusing would loop for
    // ever.
    do next = Random::Int(0, count);
    while (count > 1 && next == _lastSpawnedVariation && next == _queuedVariation);
    _lastSpawnedVariation = std::exchange(_queuedVariation, next);
}

CakeSlice& CakeSliceSpawner::CreateSliceObject(const Ref<CakeSlice>& original, Vec3 position, Quat rotation) {
    auto& slice = *Copy(original->Object(), position, rotation, &ParentStack->Object()).Find<CakeSlice>();
    slice.Object().Find<DraggableObject>()->Input = Input;
    slice.Initialise(*ParentStack, {CakePlateCollider, ScreenBounds->BottomBorder}, _boundsMin, _boundsMax);
    return slice;
}

REGISTER_TYPE(CakeSliceSpawner)

}
