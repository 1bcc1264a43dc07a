/*
 * Hangs a thing on a swinging hook at the top of the view until it is taken. The pivot follows the
 * camera plus an offset, which glides towards its target: down to hold something, up to retract.
 * HookItem finds the spot where the hook grips, and from then on the thing copies the hook's place
 * and rotation in each frame until UnhookItem lets go.
 */
#include "games/junkpile/HookedRopeController.h"

#include "engine/maths/Vectors.h"
#include "engine/random/Random.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::Junkpile {

void RopeWithHook::OnCreated() {
    Pivot = Object().Child("pivot");
    Hook = Object().Child("hook");
}

void HookedRopeController::OnStarted() {
    _hookedLayer = Layers::Use("HookedItem");
    _hookBody = _ropeWithHook->Hook->Find<FlatBody>();
    _pivotBody = _ropeWithHook->Pivot->Find<FlatBody>();
    PlacePivot();
}

void HookedRopeController::PlacePivot() {
    Vec3 top = _camera->Object().Position() + Vec3(0, _camera->HalfHeight(), 0);
    // An offset of 0 is the middle of the view's upper edge; positive heights are out of sight.
    _pivotBody->GoTo(Vec3(top.x + _hookOffset.x, top.y + _hookOffset.y, 0));
}

void HookedRopeController::PlaceItem() {
    auto& hook = *_ropeWithHook->Hook;
    auto& item = _hangingItem->Object();
    item.SetRotation(hook.Rotation());
    // The grip is turned with the hook before it is subtracted, so that this point of the thing,
    // and not its origin, stays on the hook.
    item.SetPosition(hook.Position() - hook.Rotation() * _localHookingPos);
}

void HookedRopeController::OnFrame() {
    PlacePivot();
    if (_hangingItem) PlaceItem();
    // At 1.5 seconds a unit, the 1.1 units from retracted to normal take 1.65 seconds.
    _hookOffset = MoveTowards(_hookOffset, _hookOffsetTarget, Time::Step() / RETRACT_SPEED);
}

void HookedRopeController::HookItem(JunkpileItem& item) {
    _hangingItem = item;
    // Remembered for UnhookItem; on the hooked layer the ray below can't meet the pile.
    _itemLayer = item.Object().Layer();
    item.Object().SetLayer(_hookedLayer);
    _ropeWithHook->SetActive(true);
    if (auto rattle = _ropeWithHook->Object().Find<AudioSource>()) rattle->Play();

    // Where something coming down from above would touch it.
    Vec3 at = item.Object().Position();
    float height = item.Collider2D->WorldBounds().size.y;
    // Starts one height above and reaches as far below: a thing 2 high at 5 is searched from 7 to
    // 3.
    auto hit = Flat::Ray(at + Vec3(0, height, 0), {0, -1, 0}, height * 2, {.layers = LayerMask(1u << _hookedLayer), .except = &*_ropeWithHook->Hook});
    // If the ray misses it, the thing hangs by its origin.
    _localHookingPos = hit && hit->collider == item.Collider2D ? item.Object().PointToLocal(hit->point) : Vec3(0);
    MoveHookTo(NORMAL_HOOK_OFFSET);
    PlacePivot();
    PlaceItem();
}

void HookedRopeController::UnhookItem() {
    if (!_hangingItem) return;
    _hangingItem->Object().SetLayer(_itemLayer);
    _hangingItem = nullptr;
    MoveHookTo(RETRACTED_HOOK_OFFSET);
    // Freed of its load it springs up, to the left or not at all aside.
    _hookBody->Push(Vec3(float(Random::Int(-1, 1)) * 100, 100, 0) * Time::FixedStep());
}

REGISTER_TYPE(RopeWithHook)
REGISTER_TYPE(HookedRopeController)

}
