/*
 * Carries out what things do to mowers once the base class reports a first meeting through
 * ApplyEffect. Most effects are routines: they stop or change the mower, wait, and then let it go
 * on and hide the thing. A mower can die or vanish during a wait, so the routines hold a Ref and
 * test it again before they touch it. Effects that outlast the meeting call CancelTimeout first,
 * while the hoop and the sand keep their time on the lawn and watch Alive instead.
 */
#include "games/towerdefense/items/Items.h"

#include "engine/animation/Animate.h"
#include "engine/physics/Collider.h"
#include "games/towerdefense/Match.h"
#include "games/towerdefense/lanes/LaneController.h"
#include "games/towerdefense/mowers/MowerController.h"
#include "games/towerdefense/mowers/MowerMovement.h"
#include "games/towerdefense/mowers/MowerView.h"

namespace Kelvex::Games::TowerDefense {

namespace {
/// How long a mower stands stunned, and how long it then flies.
constexpr float stun = 0.5f, flight = 0.5f;

/// It may have died, or gone with the player who made it.
bool Lives(const Ref<MowerController>& mower) { return mower && mower->IsAlive(); }

// Pairs with GoOn. Stop only halts the driving, so fuel is still used while the mower stands.
void Stun(MowerController& mower) {
    mower.MowerView()->HitDefault();
    mower.MovementController()->Stop();
}
void GoOn(MowerController& mower) {
    mower.MowerView()->Idle();
    mower.MovementController()->Resume();
}
}

void BallItem::OnDropped() {
    if (auto animator = Object().FindBelow<Animator>()) animator->SetOn(true);
}

// The collider goes off before the routine starts, so that the ball meets no second mower while it
// deals with this one.
void BallItem::ApplyEffect(MowerController& mower) {
    CancelTimeout();
    if (auto collider = Object().Find<Collider>()) collider->SetOn(false);
    StartRoutine(*this, Hit(mower));
}

// The loss of fuel can kill the mower at once. The waits still run then, and OnApplyEffect hides
// the ball without waking the dead mower.
Routine BallItem::Hit(Ref<MowerController> mower) {
    Stun(*mower);
    mower->MovementController()->ReduceFuel(m_MowerEnergyDamage);
    ItemView().PlayOnHitSFX();
    co_await Pass(stun);
    if (Lives(mower)) mower->MowerView()->MoveBackWards(m_XOffset);
    co_await Pass(flight);
    OnApplyEffect(mower);
}

void BallItem::OnApplyEffect(const Ref<MowerController>& mower) {
    if (Lives(mower)) GoOn(*mower);
    FastHide();
}

void BuildingBlocksItem::OnDropped() {
    if (dragCollider) dragCollider->SetOn(false);
    if (dropCollider) dropCollider->SetOn(true);
    ItemView().SetSprite(m_DropedSprite);
}

void BuildingBlocksItem::ApplyEffect(MowerController& mower) {
    CancelTimeout();
    StartRoutine(*this, Toss(mower));
}

// The target lane is looked up before the first wait, from the player whose lawn the mower is on
// now. Without an owner the lookup gets -1.
Routine BuildingBlocksItem::Toss(Ref<MowerController> mower) {
    auto* owner = mower->OwnerPlayer();
    int enemy = owner ? owner->EnemyPlayerIndex : -1;
    auto target = TowerDefensePlayersInfoHandler::GetRemoteLaneForPlayer(enemy);
    Stun(*mower);
    co_await Pass(stun);
    FastHide();
    ItemView().PlayOnHitSFX();
    if (!Lives(mower) || !target) co_return;
    // The new parent comes first, because the height passed to MoveToLane is local to the target
    // lane.
    mower->SetParent(target->Object());
    mower->MowerView()->MoveToLane(m_XOffset, target->StartPoint().LocalPosition().y, float(target->Index()));
    co_await Pass(flight);
    if (!Lives(mower)) co_return;
    // Lane and owner change only after the flight. Until then LaneIndex gives the old lane, so the
    // slots of the new one ignore the mower.
    mower->SetLane(*target, enemy);
    OnApplyEffect(*mower);
}

void BuildingBlocksItem::OnApplyEffect(MowerController& mower) { GoOn(mower); }

void GardenGnomeItem::ApplyEffect(MowerController& mower) {
    CancelTimeout();
    StartRoutine(*this, Hit(mower));
}

// The gnome is gone after the first 0.5 s, the mower after another 0.5 s, in which its fuel bar
// runs down. Its own use of fuel is switched off before that.
Routine GardenGnomeItem::Hit(Ref<MowerController> mower) {
    Stun(*mower);
    ItemView().PlayOnHitSFX();
    co_await Pass(stun);
    FastHide();
    if (!Lives(mower)) co_return;
    mower->MovementController()->SetCanConsumeFuel(false);
    mower->MowerView()->ConsumeFuelBar();
    mower->MovementController()->ConsumeAllFuel();
    co_await Pass(stun);
    // A null test is enough here, since DoDeath returns at once for a mower that is already dead.
    if (mower) mower->DoDeath();
}

// Counts the mowers under way to or in the hoop. With two of them, the first to be freed leaves 1
// and the second leaves 0, which hides the hoop.
void HoopItem::ApplyEffect(MowerController& mower) {
    ++_waitedFor;
    StartRoutine(*this, Hold(mower));
}

Routine HoopItem::Hold(Ref<MowerController> mower) {
    constexpr float near = 0.5f;
    while (Lives(mower) && Alive() && glm::distance(Vec2(mower->Object().Position()), Vec2(Object().Position())) >= near) co_await NextFrame();
    if (Lives(mower) && Alive()) {
        // It falls over the mower.
        Vec3 at = Object().LocalPosition();
        Animate::LocalPosition(Object(), {mower->Object().LocalPosition().x, at.y, at.z}, 0.15f);
        ItemView().PlayOnHitSFX();
        mower->MowerView()->Angry();
        mower->MovementController()->Stop();
        co_await Pass(m_TimeInHoop);
    }
    OnApplyEffect(mower);
}

void HoopItem::OnApplyEffect(const Ref<MowerController>& mower) {
    if (Lives(mower)) GoOn(*mower);
    if (!--_waitedFor) FastHide();
}

void SandSpitItem::OnDropped() { ItemView().SetSprite(m_DropedSprite); }

void SandSpitItem::ApplyEffect(MowerController& mower) { StartRoutine(*this, Slow(mower)); }

bool SandSpitItem::IsIn(const MowerController& mower) const {
    auto own = Object().Find<Collider>(), other = mower.Object().Find<Collider>();
    if (!Alive() || !own || !other || mower.LaneIndex() != Lane()->Index()) return false;
    auto sand = own->WorldBounds(), box = other->WorldBounds();
    return std::abs(sand.centre.x - box.centre.x) < (sand.size.x + box.size.x) / 2;
}

Routine SandSpitItem::Slow(Ref<MowerController> mower) {
    mower->MowerView()->Tired();
    mower->MovementController()->ModifySpeed(m_SpeedModifier);
    ItemView().PlayOnHitSFX();
    while (Lives(mower) && IsIn(*mower)) co_await NextFrame();
    if (mower) OnApplyEffect(*mower);
}

// The speed is restored even for a dead mower, so that no factor is left if it is revived. It must
// be the same factor that Slow applied, because RestoreSpeed looks it up by value.
void SandSpitItem::OnApplyEffect(MowerController& mower) {
    mower.MovementController()->RestoreSpeed(m_SpeedModifier);
    if (mower.IsAlive()) mower.MowerView()->Idle();
    Forget(mower);
}

// Needs no routine: nothing is undone later, so the pistol can go at once.
void WaterPistolItem::ApplyEffect(MowerController& mower) {
    CancelTimeout();
    ItemView().PlayOnHitSFX();
    mower.MowerView()->HitElectrocute();
    mower.MovementController()->IncreaseFuelConsumptionTime(m_FuelConsumptionTimeMultiplier);
    FastHide();
}

REGISTER_TYPE(BallItem)
REGISTER_TYPE(BuildingBlocksItem)
REGISTER_TYPE(GardenGnomeItem)
REGISTER_TYPE(HoopItem)
REGISTER_TYPE(SandSpitItem)
REGISTER_TYPE(WaterPistolItem)

}
