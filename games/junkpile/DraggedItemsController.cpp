/*
 * Takes one thing at a time through its stages: hanging on the hook, following the finger, moving
 * out of what it overlaps, and free on the pile. GetNewItem hooks a thing and listens to its
 * events; DragStart, OnFrame and DragEnd carry it along. AddItem is the single way out, and either
 * fetches the next thing or tells the game that the turns are used up. The flags for dragging and
 * repositioning tell which stage the current thing is in, and the list of colliders holds what it
 * overlaps.
 */
#include "games/junkpile/DraggedItemsController.h"

#include "engine/maths/Rotation.h"
#include "engine/maths/Vectors.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"
#include "games/junkpile/JunkpileGameX.h"
#include "games/junkpile/PileController.h"

namespace Kelvex::Games::Junkpile {

JunkpileItem& ItemsController::Next() const {
    // The upper bound is exclusive, so it can be the size itself. An empty list has no valid
    // index, and at() throws.
    return Copy(_stackableObjects.at(std::size_t(Random::Int(0, int(_stackableObjects.size())))));
}

void DraggedItemsController::OnPlayTimeStart(int numTurns) {
    _numTurns = numTurns;
    GetNewItem();
}

void DraggedItemsController::GetNewItem() {
    if (_itemCounter->NoMoreItems() || _game->IsOver()) return;
    _colliding = _repositioning = false;
    _otherColliders.clear();
    auto& item = _itemList->Next();
    _draggedItem = item;
    item.SetTint(NORMAL_TINT);
    item.SetZLayer(PileController::SORTING_LAYER_DRAGGED_ITEM);
    item.DragStart.Add({this, &DraggedItemsController::DragStart});
    item.DragEnd.Add({this, &DraggedItemsController::DragEnd});
    item.TriggerEnter2D.Add({this, &DraggedItemsController::OnTriggerEnter});
    item.TriggerExit2D.Add({this, &DraggedItemsController::OnTriggerExit});
    // On the hook the thing is placed by code, can't turn, and is solid; it becomes a trigger once
    // the finger takes it.
    item.Body->kind = BodyKind::Moved;
    item.Body->turns = Vec3(0);
    item.Collider2D->SetTrigger(false);
    _hookedRopeController->HookItem(item);
}

Vec3 DraggedItemsController::PointerInWorld() const {
    Vec3 at = _camera->ScreenToWorld({_draggedItem->PointerPosition(), 0});
    return {at.x, at.y, 0};
}

void DraggedItemsController::DragStart() {
    // A thing on its way out of another can't be grabbed again.
    if (_dragging || _repositioning || !_draggedItem) return;
    _dragging = true;
    auto& item = *_draggedItem;
    _hookedRopeController->UnhookItem();
    _itemScore->SetScore(float(item.StackableItem->Score()));
    _itemScore->FollowItem(item.Object(), *item.Collider2D);
    item.Body->turns = Vec3(1);
    // As a trigger it passes through the pile and reports overlaps instead of pushing things over.
    item.Collider2D->SetTrigger(true);
    // Keeps the distance at which it was grabbed, so it doesn't jump to the finger.
    _dragOffset = item.Object().Position() - PointerInWorld();
    _dragOffset.z = 0;
}

void DraggedItemsController::OnFrame() {
    if (!_draggedItem) return;
    auto& item = _draggedItem->Object();
    if (_dragging) {
        item.SetPosition(PointerInWorld() + _dragOffset);
        item.SetRotation(RotateTowards(item.Rotation(), Quat(1, 0, 0, 0), ROTATION_RESET_STEP_IN_DEGREES));
        // The offset changes by 2 units a second: one that is a unit away from its goal gets there
        // in half a second.
        _dragOffset = MoveTowards(_dragOffset, DRAG_OFFSET, Time::Step() / DRAG_DURATION);
    } else if (_repositioning) {
        // What it was in may have rolled away or been destroyed.
        std::erase_if(_otherColliders, [](auto& other) { return !other; });
        // A destroyed collider may send no exit, so the way out is also checked here in each
        // frame.
        if (_otherColliders.empty()) return AddItem();
        item.SetPosition(item.Position() + _repositionDirection * REPOSITION_SPEED * Time::Step());
    }
}

void DraggedItemsController::OnTriggerEnter(Collider& other) {
    // A collider is listed once, so a single exit is enough to remove it.
    if (std::find(_otherColliders.begin(), _otherColliders.end(), &other) == _otherColliders.end()) _otherColliders.push_back(other);
    _draggedItem->SetTint(RED_TINT);
    _colliding = true;
}

void DraggedItemsController::OnTriggerExit(const Ref<Collider>& other) {
    std::erase_if(_otherColliders, [&](auto& known) { return !known || known == other; });
    if (!_otherColliders.empty()) {
        // Sideways it would go on through the ground, out of the world.
        _repositionDirection = UP;
        return;
    }
    // The last overlap is gone, so the thing is dropped here; while it is still in the hand, only
    // its tint goes back to normal.
    if (_repositioning) return AddItem();
    if (std::exchange(_colliding, false)) _draggedItem->SetTint(NORMAL_TINT);
}

void DraggedItemsController::DragEnd() {
    // The item may report the end more than once, on a pause and again when the finger lifts; only
    // the first one counts.
    if (!std::exchange(_dragging, false)) return;
    _draggedItem->DragStart.Remove({this, &DraggedItemsController::DragStart});
    _draggedItem->DragEnd.Remove({this, &DraggedItemsController::DragEnd});
    _itemScore->RiseAndFade();
    if (!_colliding) return AddItem();
    _repositioning = true;
    _repositionDirection = WayOut();
}

Vec3 DraggedItemsController::WayOut() const {
    Vec3 middle = _draggedItem->Collider2D->WorldBounds().centre, shortest{0};
    bool found = false;
    for (auto& other : _otherColliders) {
        if (!other) continue;
        Vec3 away = middle - other->WorldBounds().centre;
        if (found && glm::length(away) >= glm::length(shortest)) continue;
        shortest = away, found = true;
    }
    // With a shortest way of (0.3, -0.4) the downward part is cut to 0 and the result is (1, 0,
    // 0). Straight below, nothing is left to normalise, and it goes up.
    Vec3 way(shortest.x, std::max(shortest.y, 0.0f), 0);
    return glm::length(way) > 1e-5f ? glm::normalize(way) : UP;
}

void DraggedItemsController::StopListening() {
    _draggedItem->TriggerEnter2D.Remove({this, &DraggedItemsController::OnTriggerEnter});
    _draggedItem->TriggerExit2D.Remove({this, &DraggedItemsController::OnTriggerExit});
}

void DraggedItemsController::AddItem() {
    // Must come first, as it needs _draggedItem, and before the collider stops being a trigger, so
    // that an exit caused by this finds no listener.
    StopListening();
    auto item = std::exchange(_draggedItem, nullptr);
    _repositioning = _colliding = false;
    item->Body->kind = BodyKind::Free;
    item->Collider2D->SetTrigger(false);
    item->SetTint(NORMAL_TINT);
    item->SetZLayer(PileController::SORTING_LAYER_JUNK);
    DraggedItemReleased(*item);
    // After an answer worth 3, the third release brings the count to 0 and ends the turns.
    if (--_numTurns <= 0) _game->TurnsOver();
    else GetNewItem();
}

REGISTER_TYPE(ItemsController)
REGISTER_TYPE(DraggedItemsController)

}
