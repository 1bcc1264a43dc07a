/*
 * Scrolls a view while an arrow is held and keeps the arrow's visibility tied to the view's scroll
 * bar. The pointer handlers only set a flag, and OnFrame does the moving. OnStarted may first lift
 * the arrow out of its parent, then puts an ActiveStateSyncer on the bar that shows and hides the
 * arrow.
 */
#include "framework/loading/ScrollButton.h"

#include <algorithm>

#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"

namespace Kelvex::Games::Loading {

void ActiveStateSyncer::SetSyncTo(const Ref<SceneObject>& value) {
    syncTo = value;
    // Applied at once, as the next enabling or disabling may be far off.
    Show(Object().IsActive());
}

void ActiveStateSyncer::Show(bool shown) const {
    if (syncTo) syncTo->SetActive(shown);
}

void ScrollButton::OnCreated() {
    if (!_contentRect && _parentRect) _contentRect = _parentRect->Content();
}

void ScrollButton::OnStarted() {
    if (_separateFromParent) LeaveParent();
    if (!_parentRect) return;
    if (auto bar = _parentRect->Bar()) bar->Object().Add<ActiveStateSyncer>().SetSyncTo(Object());
}

void ScrollButton::LeaveParent() {
    auto parent = Object().Parent();
    if (!parent || !parent->Parent()) return;
    Object().SetParent(parent->Parent().Get());
    // Read from the old parent, whose sorting the arrow takes over so that it keeps its depth in
    // the new place.
    auto before = parent->Find<Canvas>();
    if (!before) return;
    auto canvas = Object().Find<Canvas>();
    if (!canvas) canvas = Object().Add<Canvas>();
    canvas->overridesSorting = before->overridesSorting;
    canvas->SetSortingOrder(before->SortingOrder());
}

void ScrollButton::OnFrame() {
    if (!_pressed || !_parentRect || (_button && !_button->IsInteractable())) return;
    int axis = _parentRect->vertical ? 1 : 0;
    auto content = _parentRect->Content();
    // Content that fits into the viewport along the scrolled axis has nowhere to go.
    if (!content || content->Size()[axis] <= _parentRect->Viewport().Size()[axis]) return;
    // The content moves against the direction: with {0, -1}, a step of 0.1 s and 1000 units a
    // second, its y grows by 100 and lower parts come into sight.
    if (_contentRect) _contentRect->SetAnchoredPosition(_contentRect->AnchoredPosition() - _direction * Time::Step() * _relativeScrollMultiplier);
    else _parentRect->SetNormalisedPosition(_parentRect->NormalisedPosition() + _direction * Time::Step());
    // Never beyond the ends, however long it is held.
    _parentRect->SetNormalisedPosition(axis, std::clamp(_parentRect->NormalisedPosition(axis), 0.0f, 1.0f));
}

REGISTER_TYPE(ActiveStateSyncer)
REGISTER_TYPE(ScrollButton)

}
