#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/events/Event.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsHooks.h"
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::CakeStack3D {
using namespace Engine;

/// Things of one kind that touch become one: who touches enough others switches itself and them off, and tells.
class ContactCombiner2D : public KelvexGameObject, public IContactBegin, public IContactEnd {
public:
    using Group = std::vector<Ref<ContactCombiner2D>>;

    /// Only those with the same number combine.
    int CombineTypeId = 0;
    int NumberOfContactsRequiredForCombination = 2;
    Ref<AudioSource> AudioPlayer;
    AssetRef<AudioClip> CombineClip;
    /// With all that became one; the one that lay between the others comes last.
    Event<const Group&> OnCombine;

    bool CombinationEnabled() const { return !_disableCombination; }
    int NumberOfCombinableContacts() const { return int(_combinableContacts.size()); }
    /// For good.
    void DisableCombination();

    void OnContactBegin(Contact& contact) override;
    void OnContactEnd(Contact& contact) override;
    void OnDisabled() override { DisableCombination(); }

private:
    void AddContact(ContactCombiner2D& other);
    void RemoveContact(const ContactCombiner2D* other);
    void AttemptCombination();
    void Combine();

    Group _combinableContacts;
    bool _disableCombination = false;
    DESCRIBE(ContactCombiner2D, (KelvexGameObject), CombineTypeId, NumberOfContactsRequiredForCombination, AudioPlayer, CombineClip)
};

}
