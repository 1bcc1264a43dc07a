/*
 * Takes an item from its creation through the child's hand to the lawn, a mower or the basket, and
 * repeats drops on the other devices. Pointer events move it only where it is owned; on release
 * CheckAbilityToDrop looks at what is below and LetGo acts on the result. Calls from other devices
 * pass through MayMove before they change anything. Once laid, the item meets mowers through a ray
 * or contacts, and HideAfterTimeOut takes it away unless that is cancelled.
 */
#include "games/towerdefense/items/ItemController.h"

#include "engine/physics/Collider.h"
#include "framework/exit/MayPlay.h"
#include "games/towerdefense/Match.h"
#include "games/towerdefense/lanes/LaneController.h"
#include "games/towerdefense/mowers/MowerController.h"
#include "games/towerdefense/score/ScoreController.h"
#include "games/towerdefense/score/StorageController.h"

namespace Kelvex::Games::TowerDefense {

using Handler = TowerDefensePlayersInfoHandler;
using GamesFramework::MayPlay;

namespace {
/// Where nobody sees what is not on a lawn.
constexpr float parkingDepth = -1000;
// Above the orders of items that lie, which go up to 2.
constexpr int orderInHand = 10;
}

// Gives the height within the lane, the sorting order and whether the item shows its UI elements
// once laid.
ItemController::Lie ItemController::LieOf(ItemType type) {
    switch (type) {
        case ItemType::Hoop: return {0, 1, false};
        case ItemType::SandSpit: return {-0.25f, 0, false};
        case ItemType::Ball: return {0, 2, true};
        case ItemType::Gnome: return {0.5f, 2, false};
        case ItemType::BuildingBlocks: return {0.25f, 2, false};
        default: return {0.25f, 2, true};
    }
}

void ItemController::OnCreated() {
    m_NetworkView = Object().Find<Network::NetworkView>();
    mItemView = Object().Find<TowerDefense::ItemView>();
    mAnimator = Object().FindBelow<Animator>();
    // Stays off until the last quarter of the item's time on the lawn.
    if (mAnimator) mAnimator->SetOn(false);
    for (auto* camera : Camera::Live())
        if (camera->layers.Has(Object().Layer()) && !camera->target) mainCamera = camera;
}

void ItemController::OnMade(const Network::Values& values) {
    auto player = values.empty() ? std::nullopt : values[0].As<int>();
    mMaker = m_NetworkView->Sender();
    auto lane = player && Handler::MaySpeakFor(mMaker, *player) ? Handler::GetRemoteLaneForPlayer(*player) : nullptr;
    // Without a player, a lane or the maker's right to speak for that player, the item is switched
    // off.
    if (!lane) return Object().SetActive(false);
    mIsOwn = m_NetworkView->IsMine();
    Initialize(*lane);
    // A copy stays out of sight until its maker's drop arrives and Lay shows it.
    if (!mIsOwn) Disable();
}

void ItemController::Initialize(LaneController& lane) {
    mLane = lane;
    mItemView->SetSortingOrder(1);
}

void ItemController::Disable() {
    mItemView->Hide();
    Object().SetLocalPosition({Object().LocalPosition().x, parkingDepth, 0});
}

void ItemController::FastHide() {
    // No longer alive, it is ignored by Meet even if a contact still comes.
    mAlive = mIsBeingHeld = false;
    Object().SetLocalPosition({Object().LocalPosition().x, parkingDepth, 0});
    m_ContentRoot->SetActive(false);
}

void ItemController::Cancel() {
    Object().SetLocalPosition(Vec3(0));
    mItemView->SetSortingOrder(1);
    mIsBeingHeld = false;
}

// In the hand

Vec3 ItemController::PointerInWorld(Vec2 pixel) const {
    Vec3 at = mainCamera->ScreenToWorld({pixel, 0});
    return {at.x, at.y, Object().Position().z};
}

void ItemController::OnPointerDown(PointerEvent& event) {
    if (!mIsOwn || mDropped || mIsBeingHeld || !event.CanPress() || !MayPlay()) return;
    mIsBeingHeld = true;
    mPointer = event.pointer;
    // Keeps the item from jumping under the finger: pressed at x 5 with the item at 4, it is moved
    // to 6 when the pointer reaches 7.
    mGrab = PointerInWorld(event.position) - Object().Position();
    mItemView->PlayOnDragSFX();
    mItemView->SetSortingOrder(orderInHand);
}

void ItemController::OnPointerHeld(PointerEvent& event) {
    // Other fingers neither move the item nor let it go.
    if (!mIsBeingHeld || event.pointer != mPointer) return;
    if (!MayPlay()) return Cancel();
    Object().SetPosition(PointerInWorld(event.position) - mGrab);
}

void ItemController::OnPointerUp(PointerEvent& event) {
    if (!mIsBeingHeld || event.pointer != mPointer) return;
    CheckAbilityToDrop(event.position);
    LetGo();
}

void ItemController::CheckAbilityToDrop(Vec2 pixel) {
    mCanBeDroped = mIsAboveStorage = mIsAboveLaneSlot = false;
    mSlot = nullptr;
    // With the flags just cleared, LetGo sends the item back.
    if (!MayPlay()) return;
    std::array<Hit, 32> hits;
    int count = Flat::InBall(PointerInWorld(pixel), 0.01f, hits, {.triggers = true, .except = &Object()});
    auto isOwnLane = [&](int index) { return index == mLane->Index(); };
    // Mowers get a pass of their own, so that one wins over a slot or basket in whatever order the
    // hits come.
    for (int i = 0; i < count; ++i) {
        auto mower = hits[std::size_t(i)].Object().Find<MowerController>();
        if (!mower || !mower->IsAlive() || !isOwnLane(mower->LaneIndex())) continue;
        DropOnMower(*mower);
        // DropOnMower comes first because Meet ignores an item that is not yet alive.
        return Meet(*mower);
    }
    for (int i = 0; i < count; ++i) {
        auto& below = hits[std::size_t(i)].Object();
        auto item = below.Find<ItemController>();
        auto slot = below.Find<BotDropPointController>();
        // An item already lying there stands for its slot, so things can be put on top of each
        // other.
        if (item && item->Dropped() && item->Lane() && isOwnLane(item->Lane()->Index())) slot = item->mSlot;
        else if (!slot || !isOwnLane(slot->LaneIndex())) {
            if (below.Find<StorageController>()) mCanBeDroped = mIsAboveStorage = true, mIsAboveLaneSlot = false;
            continue;
        }
        // Each fitting hit replaces the one before, so the last decides between lawn and basket.
        mCanBeDroped = mIsAboveLaneSlot = true, mIsAboveStorage = false;
        mSlot = slot;
    }
}

void ItemController::LetGo() {
    if (mCanBeDroped && mIsAboveStorage) {
        ScoreController::UpdateScore(Handler::LocalPlayerIndex(), m_StoragePoints);
        mCanBeDroped = false;
        // Lets the game's wait end and the next question come.
        mDropped = true;
        FastHide();
    } else if (mCanBeDroped && mIsAboveLaneSlot) {
        DropOnLane(mSlot ? mSlot->Object().LocalPosition().x : mLane->Object().PointToLocal(Object().Position()).x);
    } else if (!mDropped) {
        Cancel();
        mItemView->Blink();
    }
    mIsBeingHeld = false;
}

// On the lawn

void ItemController::DropOnLane(float x) {
    m_NetworkView->Call(Network::To::Others, "OnDropOnLane", {x});
    OnDropOnLane(x);
}

void ItemController::DropOnMower(const MowerController& mower) {
    Vec3 at = mower.Object().LocalPosition();
    m_NetworkView->Call(Network::To::Others, "OnDropOnMower", {at.x, at.y});
    OnDropOnMower(at.x, at.y);
}

/// Nobody moves what belongs to another, and nothing is put down twice.
bool ItemController::MayMove() const {
    auto sender = m_NetworkView->Sender();
    // A call from another device must come from the item's maker; one without a sender counts for
    // an own item.
    return !mDropped && mLane && (sender == mMaker || (!sender && mIsOwn));
}

void ItemController::OnDropOnLane(float x) {
    if (!MayMove()) return;
    auto lie = LieOf(m_Type);
    mItemView->SetSortingOrder(lie.order);
    if (lie.hasMore) mItemView->ShowUIElements();
    mItemView->PlayOnDropSFX();
    bool isCopy = mMaker && !mIsOwn;
    // Only a copy uses the x that was sent. Otherwise the item's own position counts, which lets
    // the bot simply pass 0.
    if (!isCopy) x = mLane->Object().PointToLocal(Object().Position()).x;
    Lay({x, lie.height, mLane->Index()});
    OnDropped();
    // After Lay, since Meet needs the item alive; this finds mowers already standing along the
    // ray.
    Linecast();
}

void ItemController::OnDropOnMower(float x, float y) {
    if (!MayMove()) return;
    auto lie = LieOf(m_Type);
    bool isBeside = m_Type == ItemType::Hoop || m_Type == ItemType::SandSpit || m_Type == ItemType::Ball;
    if (isBeside) mItemView->SetSortingOrder(lie.order);
    if (m_Type == ItemType::Ball) mItemView->ShowUIElements();
    mItemView->PlayOnHitSFX();
    // For a mower at x 3, a ball lies at 4, a hoop or sand spit at 3.5 and the others at 3.
    Lay({x + (m_Type == ItemType::Ball ? 1 : isBeside ? 0.5f : 0), y, mLane->Index()});
    if (m_Type == ItemType::SandSpit) OnDropped();
}

void ItemController::Lay(Vec3 place) {
    mDropped = mAlive = true;
    mCanBeDroped = false;
    mItemView->Show();
    // The parent is set first, because the place is given in the lane's own coordinates.
    Object().SetParent(&mLane->Object());
    Object().SetLocalPosition(place);
    StartRoutine(*this, HideAfterTimeOut());
}

Routine ItemController::HideAfterTimeOut() {
    // With 20 seconds to live, the animator starts at 15 and the item goes at 20. Cancelling is
    // looked at after each wait, so it may come at any time before.
    co_await Pass(0.75f * m_TimeAlive);
    if (mAnimator && !mCancelTimeout && m_Type != ItemType::WaterPistol) mAnimator->SetOn(true);
    co_await Pass(0.25f * m_TimeAlive);
    if (!mCancelTimeout) FastHide();
    else if (mAnimator) mAnimator->SetOn(false);
}

// Mowers

void ItemController::Linecast() {
    std::array<Hit, 16> hits;
    int count = Flat::RayAll(Object().Position(), {-1, 0, 0}, linecastDistance, hits, {.triggers = true});
    for (int i = 0; i < count; ++i)
        if (auto mower = hits[std::size_t(i)].Object().Find<MowerController>()) Meet(*mower);
}

void ItemController::OnTriggerStay(Contact& contact) {
    if (!mAlive || !contact.other) return;
    if (auto mower = contact.other->Object().Find<MowerController>()) Meet(*mower);
}

void ItemController::Meet(MowerController& mower) {
    if (!mAlive || !mower.IsAlive() || mower.LaneIndex() != mLane->Index()) return;
    // Contacts repeat while a mower touches the item; this list makes the effect happen once.
    if (std::find(affectedMowers.begin(), affectedMowers.end(), &mower) != affectedMowers.end()) return;
    affectedMowers.push_back(mower);
    ApplyEffect(mower);
}

void ItemController::Forget(const MowerController& mower) {
    // Entries whose mower no longer exists go too. A forgotten mower can be affected again.
    std::erase_if(affectedMowers, [&](auto& known) { return !known || known == &mower; });
}

REGISTER_TYPE(ItemController)

}
