#pragma once
#include "engine/events/Event.h"
#include "engine/input/PointerHooks.h"
#include "engine/ui/Image.h"

namespace Engine {

enum class ButtonState { Normal, Highlighted, Pressed, Selected, Disabled };

/// Colours that a control's graphic takes in its states, and how long the change lasts.
struct ButtonColours {
    Colour normal, highlighted, pressed{0.9f, 0.9f, 0.9f, 1}, selected, disabled;
    float fade = 0.1f;
    DESCRIBE(ButtonColours, (), normal, highlighted, pressed, selected, disabled, fade)
};

/// What all controls share: they can be off, and show how the pointer stands to them. A plate on the same object sinks
/// while it is pressed and greys while it is off.
class Control : public Component,
                public IPointerEnter,
                public IPointerExit,
                public IPointerDown,
                public IPointerUp {
public:
    using Needs = Companions<Rectangle>;

    bool IsInteractable() const;
    void SetInteractable(bool value);
    ButtonColours GetColours() const { return colours; }
    void SetColours(const ButtonColours& value);
    /// The graphic that takes the colours; the one on the same object unless set.
    Ref<Graphic> targetGraphic;

    void OnCreated() override;
    void OnEnabled() override { Show(true); }
    void OnDisabled() override;
    void OnFrame() override;
    void OnPointerEnter(PointerEvent&) override;
    void OnPointerExit(PointerEvent&) override;
    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;

protected:
    /// Shows a state: override it for another look.
    virtual void ShowState(ButtonState state, bool instant);
    ButtonState State() const;
    void Show(bool instant) { ShowState(State(), instant); }

private:
    void SinkPlate();
    bool interactable = true;
    ButtonColours colours;
    bool _over = false, _down = false;
    double _changed = -10;
    Ref<Plate> _plate;
    PlateLook _plateLook = PlateLook::Panel;
    std::vector<std::pair<Ref<SceneObject>, Vec3>> _onFace;
    DESCRIBE(Control, (Component), interactable, colours, targetGraphic, SetInteractable)
};

/// Something to press.
///
///     Button: {onClick: Panel.Open}
class Button : public Control, public IPointerClick {
public:
    Event<> onClick;
    /// Clicks it, if it is in use.
    void Press();
    void OnPointerClick(PointerEvent& event) override;
    DESCRIBE(Button, (Control), onClick, Press)
};

}
