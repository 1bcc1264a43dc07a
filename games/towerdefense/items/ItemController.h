#pragma once
#include "engine/animation/Animator.h"
#include "engine/camera/Camera.h"
#include "engine/input/PointerHooks.h"
#include "engine/network/NetworkView.h"
#include "engine/network/Things.h"
#include "engine/physics/PhysicsHooks.h"
#include "games/towerdefense/items/ItemType.h"
#include "games/towerdefense/items/ItemView.h"

namespace Kelvex::Games::TowerDefense {

class BotDropPointController;
class LaneController;
class MowerController;

/// Something against mowers. It waits until its owner drags it onto the own lawn, onto a mower there, or into the own
/// basket; on the lawn it lies for a while and acts on the mowers that it meets. Each kind derives what it does to them.
class ItemController : public Component, public Network::IMade, public IPointerDown, public IPointerHeld, public IPointerUp, public ITriggerStay {
public:
    using Needs = Companions<Network::NetworkView>;

    TowerDefense::ItemView& ItemView() const { return *mItemView; }
    bool Dropped() const { return mDropped; }
    /// On the lawn and not used up.
    bool Alive() const { return mAlive; }
    ItemType Type() const { return m_Type; }
    const Ref<LaneController>& Lane() const { return mLane; }
    int StoragePoints() const { return m_StoragePoints; }

    void Initialize(LaneController& lane);
    /// It waits at its parent's place.
    void Cancel();
    /// For good.
    void FastHide();
    void SetCanBeDropped(bool can) { mCanBeDroped = can; }
    /// What its owner does, for everybody.
    void DropOnLane(float x);
    void DropOnMower(const MowerController& mower);
    // From its owner. Copies take the place that is told.
    void OnDropOnLane(float x);
    void OnDropOnMower(float x, float y);

    void OnMade(const Network::Values& values) override;
    void OnCreated() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerHeld(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnTriggerStay(Contact& contact) override;

protected:
    /// It has met a mower of its lane, for the first time.
    virtual void ApplyEffect(MowerController& mower) = 0;
    /// It has just been put on the lawn.
    virtual void OnDropped() {}
    /// From now on it goes when it has acted, not when its time is over.
    void CancelTimeout() { mCancelTimeout = true; }
    /// Lets it meet that mower again.
    void Forget(const MowerController& mower);

private:
    /// How it lies on a lawn.
    struct Lie {
        float height;
        int order;
        bool hasMore;
    };
    static Lie LieOf(ItemType type);

    void Disable();
    void Lay(Vec3 place);
    void Linecast();
    void Meet(MowerController& mower);
    Routine HideAfterTimeOut();
    bool MayMove() const;
    Vec3 PointerInWorld(Vec2 pixel) const;
    /// What is below the finger, and so what letting go does. On a mower it acts at once.
    void CheckAbilityToDrop(Vec2 pixel);
    void LetGo();

    ItemType m_Type = ItemType::Hoop;
    /// In seconds, on the lawn.
    float m_TimeAlive = 25;
    int m_StoragePoints = 3;
    Ref<SceneObject> m_ContentRoot;
    /// How far back it looks for mowers as it is put down.
    float linecastDistance = 1;

    Ref<Network::NetworkView> m_NetworkView;
    Network::PlayerRef mMaker;
    Ref<Animator> mAnimator;
    Ref<TowerDefense::ItemView> mItemView;
    Ref<LaneController> mLane;
    bool mAlive = false, mCancelTimeout = false, mIsBeingHeld = false, mDropped = false, mCanBeDroped = false;
    /// Ours to drag.
    bool mIsOwn = false;
    bool mIsAboveStorage = false, mIsAboveLaneSlot = false;
    Ref<BotDropPointController> mSlot;
    /// The finger that holds it, and where it holds it.
    int mPointer = 0;
    Vec3 mGrab{0};
    Ref<Camera> mainCamera;
    std::vector<Ref<MowerController>> affectedMowers;
    DESCRIBE(ItemController, (Component), m_Type, m_TimeAlive, m_StoragePoints, m_ContentRoot, linecastDistance)
    REMOTE_CALLS(ItemController, OnDropOnLane, OnDropOnMower)
};

}
