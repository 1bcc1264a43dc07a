/*
 * Scrolls a list in every frame while its arrow is held. The pointer events only set a flag, which
 * OnFrame reads; the target is looked up once, on creation.
 */
#include "core/ui/lists/ListViewScrollButton.h"

#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"

namespace Kelvex::Games::Loading {

REGISTER_TYPE(ListViewScrollButton)
REGISTER_TYPE(ListScrollButton)
REGISTER_TYPE(CoinLedgerListScrollButton)
REGISTER_TYPE(FriendListScrollButton)

void SeparateFromParent(SceneObject& element) {
    auto parent = element.Parent();
    // Without a grandparent there is nowhere to move to.
    if (!parent || !parent->Parent()) return;
    element.SetParent(parent->Parent().Get());
    if (auto canvas = parent->Find<Canvas>()) {
        auto own = element.Find<Canvas>();
        auto& above = own ? *own : element.Add<Canvas>();
        above.overridesSorting = canvas->overridesSorting;
        above.SetSortingOrder(canvas->SortingOrder());
    }
}

// Null if the component can't be scrolled this way; OnFrame then does nothing.
void ListViewScrollButton::OnCreated() { _scrollTarget = dynamic_cast<IListScrollTarget*>(_parentRect.Get()); }

void ListViewScrollButton::OnStarted() {
    if (_separateFromParent) SeparateFromParent(Object());
}

void ListViewScrollButton::OnFrame() {
    // Scaled by the frame's time: 1000 at a step of 0.02 moves 20 units.
    if (_pressed && _button && _button->IsInteractable() && _scrollTarget)
        _scrollTarget->ScrollByAbstractDelta(_scrollMultiplier * (Time::Step() * float(_direction)));
}

}
