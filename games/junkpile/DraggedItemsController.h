#pragma once
#include "games/junkpile/HookedRopeController.h"
#include "games/junkpile/JunkpileItemScoreController.h"

namespace Kelvex::Games::Junkpile {

class JunkpileGameX;
class JunkpileItemsCounterController;

/// Makes things at random.
class ItemsController : public Component {
public:
    JunkpileItem& Next() const;

private:
    std::vector<Ref<JunkpileItem>> _stackableObjects;
    DESCRIBE(ItemsController, (Component), _stackableObjects)
};

/// Hands out one thing after the other: from the hook into the child's hand, and onto the pile. What is let go inside
/// something first moves out of it.
class DraggedItemsController : public Component {
public:
    Event<JunkpileItem&> DraggedItemReleased;

    /// So many things, one after the other.
    void OnPlayTimeStart(int numTurns);
    void GetNewItem();
    void DragStart();
    void DragEnd();
    void AddItem();
    void OnFrame() override;

private:
    static constexpr Colour RED_TINT{1, 0, 0, 0.8f}, NORMAL_TINT{1, 1, 1, 1};
    /// Where a thing settles relative to the finger.
    static constexpr Vec3 DRAG_OFFSET{0, 0.3f, 0};
    static constexpr Vec3 UP{0, 1, 0};
    static constexpr float ROTATION_RESET_STEP_IN_DEGREES = 1, REPOSITION_SPEED = 7, DRAG_DURATION = 0.5f;

    void OnTriggerEnter(Collider& other);
    void OnTriggerExit(const Ref<Collider>& other);
    Vec3 PointerInWorld() const;
    /// Away from the nearest thing that it is in, never downwards.
    Vec3 WayOut() const;
    void StopListening();

    Ref<JunkpileGameX> _game;
    Ref<JunkpileItemScoreController> _itemScore;
    Ref<ItemsController> _itemList;
    Ref<HookedRopeController> _hookedRopeController;
    Ref<JunkpileItemsCounterController> _itemCounter;
    Ref<Camera> _camera;

    Ref<JunkpileItem> _draggedItem;
    int _numTurns = 0;
    bool _colliding = false, _repositioning = false, _dragging = false;
    Vec3 _repositionDirection{0}, _dragOffset{0};
    std::vector<Ref<Collider>> _otherColliders;
    DESCRIBE(DraggedItemsController, (Component), _game, _itemScore, _itemList, _hookedRopeController, _itemCounter, _camera)
};

}
