/*
 * Finds lanes by index and keeps track, for the slots, of what lies on them and drives over them.
 * Slots stay inactive until Init gives them their lane's number, which they then compare with that
 * of the mowers and things they touch. Contacts fill their lists and the end of a contact empties
 * them.
 */
#include "games/towerdefense/lanes/LaneController.h"

#include "engine/physics/Collider.h"
#include "games/towerdefense/items/ItemController.h"
#include "games/towerdefense/lanes/PlantsController.h"
#include "games/towerdefense/mowers/MowerController.h"

namespace Kelvex::Games::TowerDefense {

namespace {
/// Objects that were destroyed leave an entry without a target.
template <class T>
bool HasAny(const std::vector<Ref<T>>& list) {
    return std::any_of(list.begin(), list.end(), [](auto& entry) { return bool(entry); });
}
// Contacts are reported again and again while they last, so the same object arrives here many
// times.
template <class T>
void AddOnce(std::vector<Ref<T>>& list, T& entry) {
    if (std::find(list.begin(), list.end(), &entry) == list.end()) list.push_back(entry);
}
}

// Measured along local x, so both points need the same parent; it is negative if the end lies left
// of the start.
float LaneController::Length() const { return m_EndPoint->LocalPosition().x - m_StartPoint->LocalPosition().x; }

void LaneController::OnCreated() {
    for (auto& slot : m_PossibleDropPoints) slot->SetActive(false);
}

void LaneController::Init() {
    for (auto& slot : m_PossibleDropPoints) {
        slot->SetActive(true);
        slot->Find<BotDropPointController>()->Init(m_Index);
    }
}

void LaneController::Highlight(bool on) {
    if (m_HighlightFX) m_HighlightFX->SetActive(on);
}

void LaneController::OpenGate() {
    if (m_Gate) m_Gate->SetActive(false);
}

void LanesController::Init() {
    for (auto& lane : m_Lanes) lane->Init();
}

Ref<LaneController> LanesController::GetLane(int index) const {
    for (auto& lane : m_Lanes)
        if (lane->Index() == index) return lane;
    return {};
}

bool BotDropPointController::MowerAbove() const { return HasAny(mMowers); }
// A used-up thing still blocks the slot until it is removed or destroyed, although DroppedItems no
// longer lists it.
bool BotDropPointController::Available() const { return !MowerAbove() && !HasAny(mDroppedItems); }

void BotDropPointController::DropItem(ItemController& item) { AddOnce(mDroppedItems, item); }
// Also sweeps out entries whose objects are gone.
void BotDropPointController::RemoveItem(const ItemController& item) {
    std::erase_if(mDroppedItems, [&](auto& known) { return !known || known == &item; });
}

std::vector<Ref<ItemController>> BotDropPointController::DroppedItems() const {
    std::vector<Ref<ItemController>> alive;
    for (auto& item : mDroppedItems)
        if (item && item->Alive()) alive.push_back(item);
    return alive;
}

// Checked during the whole contact and not just at its start, because a thing may be dropped, or a
// mower change lanes, while it already touches the slot.
void BotDropPointController::OnTriggerStay(Contact& contact) {
    if (!contact.other) return;
    auto& other = contact.other->Object();
    if (auto mower = other.Find<MowerController>(); mower && mower->LaneIndex() == mLaneIndex) AddOnce(mMowers, *mower);
    auto item = other.Find<ItemController>();
    if (item && item->Dropped() && item->Lane() && item->Lane()->Index() == mLaneIndex) DropItem(*item);
}

// If the other object is already gone, the pointer is null and matches no living entry, so only
// the empty ones are erased.
void BotDropPointController::OnTriggerEnd(Contact& contact) {
    auto* other = contact.other ? &contact.other->Object() : nullptr;
    std::erase_if(mMowers, [&](auto& known) { return !known || &known->Object() == other; });
    std::erase_if(mDroppedItems, [&](auto& known) { return !known || &known->Object() == other; });
}

REGISTER_TYPE(LaneController)
REGISTER_TYPE(LanesController)
REGISTER_TYPE(BotDropPointController)

}
