#pragma once
#include "engine/describe/Type.h"
#include "engine/physics/PhysicsHooks.h"

namespace Kelvex::Games::TowerDefense {
using namespace Engine;

class ItemController;
class MowerController;
class PlantsController;

/// A lawn: mowers drive from its start to the flowers at its end, things lie in its slots. Lane 0 is the own one.
class LaneController : public Component {
public:
    SceneObject& StartPoint() const { return *m_StartPoint; }
    SceneObject& EndPoint() const { return *m_EndPoint; }
    const Ref<TowerDefense::PlantsController>& PlantsController() const { return m_PlantsController; }
    int Index() const { return m_Index; }
    float Length() const;

    void Init();
    void Highlight(bool on);
    /// Somebody plays here.
    void OpenGate();
    SceneObject& DropPoint(int index) const { return *m_PossibleDropPoints.at(std::size_t(index)); }
    int PossibleDropPointsCount() const { return int(m_PossibleDropPoints.size()); }

    void OnCreated() override;

private:
    Ref<SceneObject> m_StartPoint, m_EndPoint;
    Ref<TowerDefense::PlantsController> m_PlantsController;
    std::vector<Ref<SceneObject>> m_PossibleDropPoints;
    Ref<SceneObject> m_HighlightFX, m_Gate;
    int m_Index = 0;
    DESCRIBE(LaneController, (Component), m_StartPoint, m_EndPoint, m_PlantsController, m_PossibleDropPoints, m_HighlightFX,
             m_Gate, m_Index)
};

class LanesController : public Component {
public:
    void Init();
    /// None for an index that no lane has.
    Ref<LaneController> GetLane(int index) const;

private:
    std::vector<Ref<LaneController>> m_Lanes;
    DESCRIBE(LanesController, (Component), m_Lanes)
};

/// A slot of a lane: knows what lies on it and who drives over it.
class BotDropPointController : public Component, public ITriggerStay, public ITriggerEnd {
public:
    void Init(int laneIndex) { mLaneIndex = laneIndex; }
    int LaneIndex() const { return mLaneIndex; }
    bool MowerAbove() const;
    bool Available() const;
    void DropItem(ItemController& item);
    void RemoveItem(const ItemController& item);
    /// Those that still do something.
    std::vector<Ref<ItemController>> DroppedItems() const;

    void OnTriggerStay(Contact& contact) override;
    void OnTriggerEnd(Contact& contact) override;

private:
    int mLaneIndex = 0;
    std::vector<Ref<ItemController>> mDroppedItems;
    std::vector<Ref<MowerController>> mMowers;
    DESCRIBE(BotDropPointController, (Component))
};

}
