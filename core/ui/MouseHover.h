#pragma once
#include "engine/ui/Button.h"

namespace Kelvex::Common::UI {
using namespace Engine;

/// Shows its own mouse pointer while the mouse rests on something that can be used.
class MouseHover : public Component, public IPointerEnter, public IPointerExit {
public:
    void ResetCursor();

    void OnPointerEnter(PointerEvent&) override { _pointerIsOver = true; }
    void OnPointerExit(PointerEvent&) override { ResetCursor(); }
    void OnFrame() override;
    void OnDisabled() override { ResetCursor(); }

private:
    void ShowPointer(bool show);

    AssetRef<Texture> _pointer;
    Vec2 _hotspot{0};
    Ref<Control> _element;
    bool _pointerIsOver = false, _shouldChangeCursor = false, _shows = false;
    DESCRIBE(MouseHover, (Component), _pointer, _hotspot, _element, ResetCursor)
};

/// One that can outlast being switched off.
class MouseHover_Avatar : public MouseHover {
public:
    void OnDisabled() override;

private:
    bool _onDisableReset = false;
    DESCRIBE(MouseHover_Avatar, (MouseHover), _onDisableReset)
};

}
