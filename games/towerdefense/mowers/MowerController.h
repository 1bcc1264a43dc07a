#pragma once
#include "engine/network/NetworkView.h"
#include "engine/network/Things.h"
#include "games/towerdefense/players/TowerDefensePlayerInfo.h"

namespace Kelvex::Games::TowerDefense {

class MowerMovement;
class MowerView;

/// A greedy mower on its way to somebody's flowers. Its maker's device decides what becomes of it; the others show a copy
/// that lives much the same life. A dead one waits far below the garden for the end of the match.
class MowerController : public Component, public Network::IMade {
public:
    using Needs = Companions<Network::NetworkView>;

    int PointsToRemove() const { return m_PointsToRemove; }
    const Ref<MowerMovement>& MovementController() const { return m_MovementController; }
    const Ref<TowerDefense::MowerView>& MowerView() const { return m_MowerView; }
    const Ref<LaneController>& Lane() const { return mLane; }
    int LaneIndex() const;
    /// Whose lawn it is on.
    TowerDefensePlayerInfo* OwnerPlayer() const { return TowerDefensePlayersInfoHandler::GetPlayerInfoData(mOwnerPlayer); }
    bool IsAlive() const { return mAlive; }
    bool IsMine() const { return m_NetworkView->IsMine(); }

    void OnMade(const Network::Values& values) override;
    void Initialize(LaneController& lane);
    /// It now threatens that player's flowers.
    void SetLane(LaneController& lane, int ownerPlayer);
    void SetParent(SceneObject& parent) { Object().SetParent(&parent); }
    /// Here and, when it is ours, for everybody.
    void DoDeath();
    /// From its maker.
    void Death();
    /// A copy that died too early comes back.
    void Revive();

    void OnCreated() override;

private:
    void Die();

    int m_PointsToRemove = 6;
    Ref<SceneObject> deathEffect;
    Ref<MowerMovement> m_MovementController;
    Ref<TowerDefense::MowerView> m_MowerView;
    Ref<Network::NetworkView> m_NetworkView;

    Ref<LaneController> mLane;
    int mOwnerPlayer = -1;
    bool mAlive = false;
    Network::PlayerRef mMaker;
    DESCRIBE(MowerController, (Component), m_PointsToRemove, deathEffect)
    REMOTE_CALLS(MowerController, Death)
};

}
