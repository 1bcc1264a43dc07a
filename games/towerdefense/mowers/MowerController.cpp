/*
 * Takes a mower from its making on a lane to its death and back. OnMade checks who sent it and
 * puts it on the lane, then Initialize starts the movement, whose fuel routine may later call
 * DoDeath. Deaths found here and deaths told by the maker both end in Die.
 */
#include "games/towerdefense/mowers/MowerController.h"

#include "games/towerdefense/lanes/LaneController.h"
#include "games/towerdefense/mowers/MowerMovement.h"
#include "games/towerdefense/mowers/MowerView.h"

namespace Kelvex::Games::TowerDefense {

using Handler = TowerDefensePlayersInfoHandler;

namespace {
constexpr Vec3 parkingPlace{0, -1000, 0}, effectOffset{0, 0.9f, 0};
}

void MowerController::OnCreated() {
    m_MovementController = Object().Find<MowerMovement>();
    m_MowerView = Object().Find<TowerDefense::MowerView>();
    m_NetworkView = Object().Find<Network::NetworkView>();
}

int MowerController::LaneIndex() const { return mLane ? mLane->Index() : -1; }

void MowerController::OnMade(const Network::Values& values) {
    auto player = values.empty() ? std::nullopt : values[0].As<int>();
    mMaker = m_NetworkView->Sender();
    auto lane = player && Handler::MaySpeakFor(mMaker, *player) ? Handler::GetRemoteLaneForPlayer(*player) : nullptr;
    // No number, a sender who may not speak for that player, or a player without a lane: the mower
    // is switched off and never comes alive.
    if (!lane) return Object().SetActive(false);
    mOwnerPlayer = *player;
    SetParent(lane->Object());
    Vec3 start = lane->StartPoint().LocalPosition();
    Object().SetLocalPosition({start.x, start.y, float(lane->Index())});
    Initialize(*lane);
}

void MowerController::Initialize(LaneController& lane) {
    // Lane and life are set before the movement starts, because its fuel routine reads the lane
    // and DoDeath ignores a mower that isn't alive.
    mLane = lane;
    mAlive = true;
    m_MovementController->Initialize(*this, lane.EndPoint());
}

void MowerController::SetLane(LaneController& lane, int ownerPlayer) {
    mLane = lane;
    mOwnerPlayer = ownerPlayer;
}

void MowerController::DoDeath() {
    if (!mAlive) return;
    if (IsMine()) m_NetworkView->Call(Network::To::Others, "Death");
    Die();
}

// Word from anybody but the maker is ignored.
void MowerController::Death() {
    if (m_NetworkView->Sender() == mMaker) Die();
}

void MowerController::Die() {
    // A copy may die by itself and then hear of it from its maker; the exchange lets only the
    // first of the two through.
    if (!std::exchange(mAlive, false)) return;
    // Must come before the parking, or the effect would show far below the garden.
    if (deathEffect) Copy(*deathEffect, Object().Position() + effectOffset, Quat(1, 0, 0, 0));
    m_MovementController->Stop();
    m_MovementController->SetCanConsumeFuel(false);
    m_MowerView->StopMoving();
    Object().SetLocalPosition(parkingPlace);
}

// Place and fuel are left as they are.
void MowerController::Revive() {
    mAlive = true;
    m_MowerView->Idle();
    m_MovementController->GoOn();
}

REGISTER_TYPE(MowerController)

}
