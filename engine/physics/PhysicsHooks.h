#pragma once
#include <span>

#include "engine/object/SceneObject.h"

/// What a component can hear of the things that its object meets. Those on the collider's object are told,
/// and those on its body's:
///
///     class Bucket : public Component, public ITriggerBegin {
///         void OnTriggerBegin(Contact& contact) override { Take(contact.other); }
///     };
///
/// They are told after the fixed step, triggers before contacts, so they may make, destroy and switch what
/// they like. A partner that vanishes while it touches, destroyed, switched off or moved away, brings its end
/// with the next step.
namespace Engine {

class Collider;

/// Where two things touch.
struct ContactPoint {
    Vec3 at{0};
    /// Away from the other thing, towards the one that is told.
    Vec3 normal{0};
};

struct Contact {
    /// What was met; at an end it may be gone already and then reads as none.
    Ref<Collider> other;
    Ref<Collider> own;
    /// How fast the other one came, seen from this side, before they pushed each other off.
    Vec3 speed{0};
    /// As a contact begins. Triggers have none.
    std::span<const ContactPoint> points;
};

#define ENGINE_CONTACT_HOOK(Name)            \
    class I##Name {                          \
    public:                                  \
        virtual ~I##Name() = default;        \
        virtual void On##Name(Contact&) = 0; \
    };
/// Something is inside a trigger; the trigger itself may be on either side.
ENGINE_CONTACT_HOOK(TriggerBegin)
/// Each further fixed step.
ENGINE_CONTACT_HOOK(TriggerStay)
ENGINE_CONTACT_HOOK(TriggerEnd)
/// Two solid things touch, one of which moves freely.
ENGINE_CONTACT_HOOK(ContactBegin)
ENGINE_CONTACT_HOOK(ContactEnd)
#undef ENGINE_CONTACT_HOOK

}
