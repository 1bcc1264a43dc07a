#pragma once
#include "core/ui/lists/IListScrollTarget.h"
#include "engine/ui/Button.h"

namespace Kelvex::Games::Loading {
using namespace Engine;

/// An arrow that scrolls a list for as long as it is held.
///
///     ListScrollButton: {_button: Down, _parentRect: Friends, _direction: 1}
class ListViewScrollButton : public Component, public IPointerDown, public IPointerUp, public IPointerExit {
public:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnPointerDown(PointerEvent&) override { _pressed = true; }
    void OnPointerUp(PointerEvent&) override { _pressed = false; }
    void OnPointerExit(PointerEvent&) override { _pressed = false; }
    void OnDisabled() override { _pressed = false; }

private:
    Ref<Button> _button;
    /// The list.
    Ref<Component> _parentRect;
    int _direction = 1;
    /// Units a second.
    float _scrollMultiplier = 1000;
    /// Whether it stands beside its parent, so that the list doesn't clip it.
    bool _separateFromParent = false;
    Ref<IListScrollTarget> _scrollTarget;
    bool _pressed = false;
    DESCRIBE(ListViewScrollButton, (Component), _button, _parentRect, _direction, _scrollMultiplier, _separateFromParent)
};

class ListScrollButton : public ListViewScrollButton {
    DESCRIBE(ListScrollButton, (ListViewScrollButton))
};
class CoinLedgerListScrollButton : public ListViewScrollButton {
    DESCRIBE(CoinLedgerListScrollButton, (ListViewScrollButton))
};
class FriendListScrollButton : public ListViewScrollButton {
    DESCRIBE(FriendListScrollButton, (ListViewScrollButton))
};

/// Moves an element out of its parent, to stand beside it, as high above everything as its parent is.
void SeparateFromParent(SceneObject& element);

}
