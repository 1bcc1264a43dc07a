/*
 * Takes one slice from the cake to the hand or the floor. OnCreated measures it before Initialise
 * narrows its bounds by that size. In the cake a held slice follows the pointer sideways only;
 * Check notices when it has lost touch with the stack and frees it, and from then on it chases the
 * pointer in both directions. It counts as dropped when let go while free, or when it comes loose
 * by itself.
 */
#include "games/cakestack3d/cake/CakeSlice.h"

#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"
#include "games/cakestack3d/CakeStack3DGame.h"
#include "games/cakestack3d/cake/CakeStack.h"

namespace Kelvex::Games::CakeStack3D {

void CakeSlice::OnCreated() {
    _rigidbody = Object().Find<FlatBody>();
    _collider = Object().Find<FlatBox>();
    _size = _collider->Size();
    _draggable = Object().Find<DraggableObject>();
    _combiner = Object().Find<ContactCombiner2D>();
}

void CakeSlice::Initialise(CakeStack& stack, const Ground& ground, Vec3 boundsMin, Vec3 boundsMax) {
    _parentStack = stack;
    _ground = ground;
    SetBounds(boundsMin, boundsMax);
    _draggable->MouseDown.Add({this, &CakeSlice::Grab});
    _draggable->MouseDrag.Add({this, &CakeSlice::Drag});
    _draggable->MouseUp.Add({this, &CakeSlice::Release});
}

// The bounds are for the middle of the slice: from 0 to 10, one that is 2 wide may go from 1 to 9.
void CakeSlice::SetBounds(Vec3 boundsMin, Vec3 boundsMax) {
    Vec3 half(_size / 2.0f, 0);
    _boundsMin = boundsMin + half;
    _boundsMax = boundsMax - half;
}

void CakeSlice::Decorate(bool bits, bool neapolitan) {
    if (BitsSprite) BitsSprite->SetOn(bits);
    if (NeapolitanSprite) NeapolitanSprite->SetOn(neapolitan);
}

// In the hand

void CakeSlice::Grab() {
    if (!_grabbable || _parentStack->IsSliceHeld()) return;
    _rigidbody->kind = BodyKind::Moved;
    _rigidbody->gravity = GRAVITY_OFF;
    Object().SetRotation(Quat(1, 0, 0, 0));
    _heldAt = Position();
    _grabbed = true;
    OnGrabbed(*this);
}

void CakeSlice::Drag(Vec3 movement) {
    // Each movement is added to the last held place, which the clamp has already kept within the
    // bounds.
    if (_grabbed && IsInStack()) MoveClampedWithinBounds(_heldAt + Vec3(movement.x, 0, 0));
}

// DisableGrabbing calls this too, held or not. A slice let go inside the cake just settles again
// and isn't reported as dropped.
void CakeSlice::Release() {
    if (!_grabbed) return;
    _grabbed = false;
    LetFall();
    if (_freeOfStack) DropSlice();
}

void CakeSlice::DropSlice() {
    _draggable->DisableDragging();
    OnDropped(*this);
}

void CakeSlice::DisableFallingFree() {
    _canFallFree = false;
    if (IsInStack()) _rigidbody->turns = Vec3(0);
}

void CakeSlice::DisableGrabbing() {
    _grabbable = false;
    Release();
}

void CakeSlice::LetFall() {
    _rigidbody->kind = BodyKind::Free;
    _rigidbody->gravity = GRAVITY_ON;
    _rigidbody->turns = Vec3(1);
    // In the cake all slide easily.
    if (_freeOfStack) _collider->material = nullptr;
}

void CakeSlice::MoveClampedWithinBounds(Vec3 position) {
    _heldAt = {glm::clamp(Vec2(position), Vec2(_boundsMin), Vec2(_boundsMax)), position.z};
    _rigidbody->GoTo(_heldAt);
}

void CakeSlice::Eat() {
    // Cleared first, so that lifting the finger later doesn't drop a slice that was eaten.
    _grabbed = false;
    _parentStack->EatSlice(*this);
}

// Out of the cake

void CakeSlice::Check() {
    if (!_parentStack) return;
    CheckForFreeMovement();
    CheckForReleaseFromStack();
}

void CakeSlice::CheckForFreeMovement() {
    if (!_freeOfStack || !_grabbed) return;
    Vec3 finger(Vec2(_draggable->PointerPosition()), _heldAt.z);
    MoveClampedWithinBounds(MoveTowards(_heldAt, finger, SNAP_TO_CURSOR_SPEED * Time::Step()));
}

void CakeSlice::CheckForReleaseFromStack() {
    if (IsInStack() && (_grabbed || _canFallFree) && ShouldBeRemovedFromStack(CheckContacts())) RemoveFromStack();
}

CakeSlice::ContactCheckResult CakeSlice::CheckContacts() const {
    std::array<Hit, 3> found;
    Quat turn = Object().Rotation();
    // The middle of the lower edge, turned with the slice, so a tilted one still looks under
    // itself.
    Vec3 below = Position() - turn * Vec3(0, _size.y / 2, 0);
    LayerMask cakeAndForeground(1u << Object().Layer() | 1u << CakeStack3DGame::ForegroundLayer());
    int count = Flat::InBox(below, {_size.x, _size.y / 2, 1}, turn, found, {.layers = cakeAndForeground});
    ContactCheckResult result;
    int slices = 0;
    for (auto& hit : std::span(found).first(std::size_t(count))) {
        result.TouchingPlate |= hit.collider == _ground.plate;
        result.TouchingFloor |= hit.collider == _ground.floor;
        if (hit.Object().Find<CakeSlice>()) ++slices;
    }
    // It finds itself too.
    result.TouchingOtherSlice = slices > 1;
    return result;
}

bool CakeSlice::ShouldBeRemovedFromStack(const ContactCheckResult& result) {
    // On the plate it stays unless it touches the floor as well. Off the plate it stays as long as
    // it touches another slice.
    return result.TouchingPlate ? result.TouchingFloor : !result.TouchingOtherSlice;
}

void CakeSlice::RemoveFromStack() {
    // Set before LetFall, which takes the slippery material off only if the slice is free. A held
    // slice stops halfway, and Release does the rest.
    _freeOfStack = true;
    if (_combiner) _combiner->DisableCombination();
    Object().SetLayerOfTree(CakeStack3DGame::ForegroundLayer());
    for (auto& sprite : Object().FindAllBelow<SpriteRenderer>()) sprite->drawLayer = int(CakeStack3DGame::ForegroundSortingLayer);
    if (_grabbed) return;
    LetFall();
    DropSlice();
}

REGISTER_TYPE(CakeSlice)

}
