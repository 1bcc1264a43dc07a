/*
 * Carries a gum from the dish to a stick. A drag makes a copy of the template, and each update
 * moves it to the finger, looks for a stick nearby and either snaps it on or shows that it does
 * not hold. Letting go over a stick leaves the gum there and reports success; elsewhere it stays
 * in the air as _currentGum for the next drag. Hiding the dish destroys a gum that is not yet
 * placed.
 */
#include "games/bubblegum3d/gum/GumDraggingController.h"

#include "engine/input/Input.h"
#include "engine/physics/Questions.h"
#include "framework/exit/MayPlay.h"
#include "games/bubblegum3d/sweets/CandyGameObject.h"

namespace Kelvex::Games::Bubblegum3D {

using GamesFramework::MayPlay;

void GumButtonObject::OnPointerDown(PointerEvent& event) {
    if (event.CanPress() && MayPlay()) Press();
}

// Where gum holds

bool GumAttachingService::IsStripyCandy(const Collider& collider) { return bool(collider.Object().Find<StripedCandy>()); }

bool GumAttachingService::DoesNotHaveOtherGumsAttached(const GumObject& gum, const Collider& collider) {
    auto gums = collider.Object().FindAllBelow<GumObject>();
    // While snapped, the dragged gum is itself a child of the stick. If it counted as another gum,
    // the next update would throw it off again.
    return gums.empty() || (gums.size() == 1 && gums[0] == &gum);
}

bool GumAttachingService::CanAttachGum(const GumObject& gum, const Collider& collider) const {
    return IsStripyCandy(collider) && DoesNotHaveOtherGumsAttached(gum, collider);
}

Ref<Collider> GumAttachingService::GetCandyCloseToGum(const GumObject& gum) const {
    std::array<Hit, 16> near;
    Vec3 at = gum.Object().Position();
    int count = Flat::InBall(at, SNAP_DISTANCE, near);
    Ref<Collider> nearest;
    for (int i = 0; i < count; ++i) {
        auto& found = near[std::size_t(i)].collider;
        auto distance = [&](const Ref<Collider>& stick) { return glm::distance(stick->Object().Position(), at); };
        // Distance is taken to the stick's own position, not to its surface, and on a tie the
        // later hit wins.
        if (CanAttachGum(gum, *found) && (!nearest || distance(found) <= distance(nearest))) nearest = found;
    }
    // With hits but no usable stick, the first hit is returned so that the caller can show the
    // cross. Null means that nothing is near.
    return nearest || count == 0 ? nearest : near[0].collider;
}

void GumAttachingService::SnapGumToCandy(GumObject& gum, const Collider& collider) const {
    auto& stick = collider.Object();
    // Only the place along the stick's x axis is kept: a nearest point at local (0.3, 0.1, 0) puts
    // the gum at (0.3, 0, 0).
    float along = stick.PointToLocal(collider.NearestPoint(gum.Object().Position())).x;
    gum.Object().SetParent(&stick);
    gum.Object().SetLocalPosition({along, 0, 0});
    gum.Object().SetLocalRotation({1, 0, 0, 0});
}

// In the hand

void GumDraggingController::OnCreated() {
    _dragInput->MinDragDistance = 0;
    _dragInput->DragStart.Add({this, &GumDraggingController::OnDragStart});
    _dragInput->DragUpdate.Add({this, &GumDraggingController::OnDragUpdate});
    _dragInput->DragEnd.Add({this, &GumDraggingController::OnDragEnd});
}

void GumDraggingController::Hide() {
    // Nobody can go on with what is left in the air.
    DestroyCurrentGum();
    _gumButton->Hide();
}

void GumDraggingController::OnDragStart(Vec3 position) {
    if (!MayPlay()) return;
    // A gum left in the air is taken up again, so GumCreated is raised once for each gum and not
    // for each drag.
    if (!_currentGum) {
        _currentGum = Copy(_gumTemplate, &Object());
        GumCreated(*_currentGum);
    }
    OnDragUpdate(position);
}

void GumDraggingController::OnDragUpdate(Vec3 position) {
    if (!MayPlay() || !_currentGum) return;
    _mouseWorldPosition = position;
    // Back to the finger before the search, which would otherwise start from where the last update
    // snapped the gum.
    UpdateGumPosition();
    SetTheGumState(_snapService->GetCandyCloseToGum(*_currentGum));
    // OnFrame reads this back to tell a missed press from one that has found a stick.
    _dragInput->SetDragAccepted(bool(_snappedOn));
}

void GumDraggingController::OnDragEnd(Vec3 position) {
    if (!MayPlay() || !_currentGum || !_snappedOn) return;
    _mouseWorldPosition = position;
    UpdateGumPosition();
    // No new search is made: the gum goes on the stick found by the last update, at the point
    // nearest to where the finger left it.
    _snapService->SnapGumToCandy(*_currentGum, *_snappedOn);
    // Let go before the event: its listeners may ask a question, which hides the dish and would
    // destroy the gum just placed if it were still held here.
    _currentGum = nullptr;
    _snappedOn = nullptr;
    PositionedSuccessfully();
}

void GumDraggingController::UpdateGumPosition() { _currentGum->Object().SetPosition(_mouseWorldPosition + GUM_ABOVE_FINGER_OFFSET); }

void GumDraggingController::SetTheGumState(const Ref<Collider>& near) {
    if (near && _snapService->CanAttachGum(*_currentGum, *near)) {
        _snappedOn = near;
        _snapService->SnapGumToCandy(*_currentGum, *near);
        return _currentGum->Squash();
    }
    _snappedOn = nullptr;
    RemoveGumFromParent();
    if (near) _currentGum->ShowX();
    else _currentGum->ShowNormal();
}

void GumDraggingController::RemoveGumFromParent() {
    // Taken off the stick, or it would go on moving and turning with it. The position is set again
    // under the new parent.
    _currentGum->Object().SetParent(&Object());
    _currentGum->Object().SetRotation({1, 0, 0, 0});
    UpdateGumPosition();
}

void GumDraggingController::OnFrame() {
    // Both the press and the release are tested, so one missed tap can report failure twice.
    bool pressed = MayPlay() && (Input::ButtonWentDown(0) || Input::ButtonWentUp(0));
    if (pressed && _dragInput->IsHovering() && !_dragInput->IsDragAccepted() && !_dragInput->IsHoveringOverInputHandler() && !Pointers::IsOverInterface())
        FailedToPosition();
}

void GumDraggingController::DestroyCurrentGum() {
    if (!_currentGum) return;
    Destroy(_currentGum->Object());
    _currentGum = nullptr;
    _snappedOn = nullptr;
    // A question can take the gum away in the middle of a drag, so the input is reset along with
    // it.
    _dragInput->ForceResetState();
}

REGISTER_TYPE(GumButtonObject)
REGISTER_TYPE(GumAttachingService)
REGISTER_TYPE(GumDraggingController)

}
