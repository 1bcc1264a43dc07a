#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/drawing/Renderer.h"
#include "engine/events/Event.h"
#include "engine/physics/Body.h"
#include "engine/physics/FlatColliders.h"
#include "games/cakestack3d/cake/ContactCombiner2D.h"
#include "games/cakestack3d/hand/DraggableObject.h"

namespace Kelvex::Games::CakeStack3D {

class CakeStack;

/// A slice of cake. In the cake it can only be pulled sideways; once it is free of all others it follows the finger, and
/// when that lets go, it falls for good.
class CakeSlice : public KelvexGameObject {
public:
    static constexpr float GRAVITY_ON = 1, GRAVITY_OFF = 0;
    /// In units a second: how fast a free one comes to the finger.
    static constexpr float SNAP_TO_CURSOR_SPEED = 250;

    /// What lies right below it.
    struct ContactCheckResult {
        bool TouchingOtherSlice = false, TouchingFloor = false, TouchingPlate = false;
    };
    /// What a cake stands on, and what is below that.
    struct Ground {
        Ref<Collider> plate, floor;
    };

    int PointValue = 1;
    Ref<SpriteRenderer> BaseSprite;
    /// What some slices wear.
    Ref<SpriteRenderer> BitsSprite, NeapolitanSprite;
    /// Of its crumbs.
    Colour MainColour;
    Event<CakeSlice&> OnGrabbed, OnDropped;

    void Initialise(CakeStack& stack, const Ground& ground, Vec3 boundsMin, Vec3 boundsMax);
    /// The area that it may be moved in, as a whole.
    void SetBounds(Vec3 boundsMin, Vec3 boundsMax);
    void Decorate(bool bits, bool neapolitan);

    bool IsInStack() const { return !_freeOfStack; }
    bool IsGrabbable() const { return _grabbable; }
    bool IsGrabbed() const { return _grabbed; }
    void EnableGrabbing() { _grabbable = true; }
    /// Lets it go, if it is held.
    void DisableGrabbing();
    /// Let go half-way out, it may tip over and fall.
    void EnableFallingFree() { _canFallFree = true; }
    void DisableFallingFree();

    Vec3 Position() const { return Object().Position(); }
    /// By the monster.
    void Eat();

    void OnCreated() override;
    void OnFrame() override { Check(); }
    void OnFixedStep() override { Check(); }

private:
    void Grab();
    void Drag(Vec3 movement);
    void Release();
    void DropSlice();

    void Check();
    void CheckForFreeMovement();
    void CheckForReleaseFromStack();
    ContactCheckResult CheckContacts() const;
    static bool ShouldBeRemovedFromStack(const ContactCheckResult& result);
    void RemoveFromStack();
    void LetFall();
    void MoveClampedWithinBounds(Vec3 position);

    Ref<FlatBody> _rigidbody;
    Ref<FlatBox> _collider;
    Ref<DraggableObject> _draggable;
    Ref<ContactCombiner2D> _combiner;
    Ref<CakeStack> _parentStack;
    Ground _ground;
    Vec2 _size{0};
    Vec3 _boundsMin{0}, _boundsMax{0};
    /// Where the hand has it.
    Vec3 _heldAt{0};
    bool _freeOfStack = false, _grabbable = false, _canFallFree = false, _grabbed = false;
    DESCRIBE(CakeSlice, (KelvexGameObject), PointValue, BaseSprite, BitsSprite, NeapolitanSprite, MainColour)
};

}
