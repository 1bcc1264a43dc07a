#pragma once
#include "engine/ui/Button.h"

namespace Engine {

/// Something to switch on and off. While it is on its mark shows, and its knob has slid from the left end to the right
/// one; without either a ring round its plate tells.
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

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnPointerClick(PointerEvent& event) override;

private:
    void Show(float part);

    bool value = false;
    Ref<SceneObject> mark;
    Ref<Rectangle> knob;
    /// How far it has come, from off to on, and the knob's distance from the end.
    float _part = 0, _margin = 0;
    DESCRIBE(Toggle, (Control), value, mark, knob, onChanged, SetValue, SetSilently)
};

}
