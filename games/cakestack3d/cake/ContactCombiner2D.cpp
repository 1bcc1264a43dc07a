/*
 * Collects touching things of the same type and joins them once there are enough. Contacts are
 * noted on begin and struck out on end, and each new one may set off Combine. After that, or once
 * it is switched off, a combiner takes no more part.
 */
#include "games/cakestack3d/cake/ContactCombiner2D.h"

namespace Kelvex::Games::CakeStack3D {

void ContactCombiner2D::OnContactBegin(Contact& contact) {
    auto other = contact.other->Object().Find<ContactCombiner2D>();
    if (!other || !other->CombinationEnabled() || !CombinationEnabled() || other->CombineTypeId != CombineTypeId) return;
    AddContact(*other);
    AttemptCombination();
}

void ContactCombiner2D::OnContactEnd(Contact& contact) {
    // One that is gone has taken its leave.
    if (contact.other) RemoveContact(contact.other->Object().Find<ContactCombiner2D>().Get());
}

void ContactCombiner2D::AddContact(ContactCombiner2D& other) {
    // Taking it out first keeps a second contact with the same thing from counting twice, and
    // clears away those that are gone.
    RemoveContact(&other);
    _combinableContacts.emplace_back(other);
}

void ContactCombiner2D::RemoveContact(const ContactCombiner2D* other) {
    std::erase_if(_combinableContacts, [&](auto& known) { return !known || known.Get() == other; });
}

void ContactCombiner2D::AttemptCombination() {
    if (CombinationEnabled() && NumberOfCombinableContacts() >= NumberOfContactsRequiredForCombination) Combine();
}

void ContactCombiner2D::Combine() {
    // Copied before DisableCombination empties the list. With 2 required, the group has three
    // members: the first two contacts, then this one.
    Group group(_combinableContacts.begin(), _combinableContacts.begin() + NumberOfContactsRequiredForCombination);
    group.emplace_back(*this);
    if (AudioPlayer && CombineClip) AudioPlayer->PlayOneShot(CombineClip);
    // First they are out of the game, whatever is made of them.
    for (auto& one : group) one->DisableCombination();
    OnCombine(group);
    for (auto& one : group) one->SetActive(false);
}

void ContactCombiner2D::DisableCombination() {
    if (std::exchange(_disableCombination, true)) return;
    // The list is emptied before the others are told, and they strike this one out so that it no
    // longer counts for them.
    for (auto& other : std::exchange(_combinableContacts, {}))
        if (other) other->RemoveContact(this);
}

REGISTER_TYPE(ContactCombiner2D)

}
