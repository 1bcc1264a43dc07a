#pragma once
#include "engine/ui/Button.h"

namespace Engine {

/// Something to switch on and off. While it is on its mark shows; without a mark a ring round its plate tells.
///
///     Toggle: {mark: Tick, onChanged: SettingsPanel.SetReadAloud}
class Toggle : public Control, public IPointerClick {
public:
    /// Told only when the value changes.
    Event<bool> onChanged;

    bool Value() const { return value; }
    void SetValue(bool on);
    /// Tells nobody.
    void SetSilently(bool on);

    void OnEnabled() override;
    void OnPointerClick(PointerEvent& event) override;

private:
    bool value = false;
    Ref<SceneObject> mark;
    DESCRIBE(Toggle, (Control), value, mark, onChanged, SetValue, SetSilently)
};

}
