#pragma once
#include "engine/events/Event.h"
#include "engine/input/PointerHooks.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Image.h"

namespace Engine {

class Text;

enum class ButtonState { Normal, Highlighted, Pressed, Selected, Disabled };

/// Colours that a control's graphic takes in its states, and how long the change lasts. A plate shows its states by
/// itself and takes only the normal colour.
struct ButtonColours {
    Colour normal, highlighted, pressed{0.9f, 0.9f, 0.9f, 1}, selected, disabled;
    float fade = 0.1f;
    DESCRIBE(ButtonColours, (), normal, highlighted, pressed, selected, disabled, fade)
};

/// What all controls share: they can be off, and show how the pointer stands to them. A plate on the same object sinks
/// while it is pressed, gets a white ring under the mouse, a yellow one when it is chosen, and greys while it is off, with
/// the texts on it.
class Control : public Component,
                public IPointerEnter,
                public IPointerExit,
                public IPointerDown,
                public IPointerUp {
public:
    using Needs = Companions<Rectangle>;

    bool IsInteractable() const;
    void SetInteractable(bool value);
    bool IsChosen() const { return chosen; }
    void SetChosen(bool value) { chosen = value; }
    ButtonColours GetColours() const { return colours; }
    void SetColours(const ButtonColours& value);
    /// The graphic that takes the colours; the one on the same object unless set.
    Ref<Graphic> targetGraphic;
    /// Heard when it is used, even if that leads to another scene.
    AssetRef<AudioClip> sound;

    void OnCreated() override;
    void OnEnabled() override { Show(true); }
    void OnDisabled() override;
    void OnFrame() override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

protected:
    /// Whether it is this pointer that holds it down.
    bool IsHeldBy(const PointerEvent& event) const { return _down && event.pointer == _pointer; }
    /// Whether a click counts: of two fingers on it only the first one does.
    bool TakesClick(const PointerEvent& event) const;
    /// Shows a state: override it for another look. Called whenever the state changes.
    virtual void ShowState(ButtonState state, bool instant);
    ButtonState State() const;
    void Show(bool instant);
    void PlaySound() const;

private:
    /// A text on the plate, with its own colours while it is grey.
    struct Letters {
        Ref<Text> text;
        Colour colour;
        float shadeDown, outline;
    };
    void MovePlate();
    void GreyTexts(bool grey);

    static constexpr int noPointer = -100;
    bool interactable = true, chosen = false;
    ButtonColours colours;
    bool _over = false, _down = false;
    /// Which pointer pressed it, and which came while it was pressed already.
    int _pointer = noPointer, _second = noPointer;
    ButtonState _shown = ButtonState::Normal;
    double _changed = -10;
    Ref<Plate> _plate;
    PlateLook _plateLook = PlateLook::Panel;
    std::vector<Letters> _greyed;
    DESCRIBE(Control, (Component), interactable, chosen, colours, targetGraphic, sound, SetInteractable, SetChosen)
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
