/*
 * Answers the pointer with scale and colour, and records usage events. Entering and leaving both
 * go through ScaleUp, which keeps a single tween and remembers which way it last went. A change of
 * button state goes through ShowState, which fetches the graphics afresh and fades each to that
 * state's colour.
 */
#include "core/ui/PointerComponents.h"

#include "core/outlets/Outlets.h"

namespace Common::Components {

void ScaleOnPointerEnterAndExit::OnCreated() {
    if (!visualsTf) return SetOn(false);
    visualsTf->SetLocalScale(defaultScale);
    _scaledUp = false;
}

void ScaleOnPointerEnterAndExit::ScaleUp(bool up) {
    // Asking again for the same state must not restart the tween.
    if (up == _scaledUp) return;
    _scaledUp = up;
    _scaleTween.Stop();
    float to = up ? onHoverScale : defaultScale;
    auto object = visualsTf;
    // Zero means at once, so it does not reach the tween as a speed.
    if (scaleDurationOrSpeed == 0) return object->SetLocalScale(to);
    // Starts from the present scale, so leaving halfway, at 0.95, shrinks from there without a
    // jump. By speed, 0.9 to 1 at 0.35 a second takes about 0.29 seconds.
    _scaleTween = Animate::Value(
        *object, [object] { return object->LocalScale().x; }, [object](float scale) { object->SetLocalScale(scale); },
        to, scaleDurationOrSpeed, {.easing = scaleEase, .bySpeed = isSpeedBased});
}

void MetricsButton::SendMetrics(const std::string& eventName) {
    // The outlet may be unset; the event is then dropped.
    if (Kelvex::Core::Outlets::RecordEvent) Kelvex::Core::Outlets::RecordEvent(eventName);
}

bool MultiTargetGraphicButton::GetGraphics() {
    if (!targetGraphics) targetGraphics = Object().Find<MultiImageTargetGraphics>();
    if (!targetGraphics) return false;
    graphics = targetGraphics->GetTargetGraphics();
    return !graphics.empty();
}

void MultiTargetGraphicButton::ShowState(ButtonState state, bool instant) {
    if (!GetGraphics()) return;
    auto colours = GetColours();
    Colour shown;
    switch (state) {
        case ButtonState::Normal: shown = colours.normal; break;
        case ButtonState::Highlighted: shown = colours.highlighted; break;
        case ButtonState::Pressed: shown = colours.pressed; break;
        case ButtonState::Selected: shown = colours.selected; break;
        case ButtonState::Disabled: shown = colours.disabled; break;
    }
    for (auto& graphic : graphics)
        if (graphic) graphic->CrossFade(shown, instant ? 0 : colours.fade);
}

REGISTER_TYPE(GenericFloatPointerButton)
REGISTER_TYPE(MouseEvents)
REGISTER_TYPE(ScaleOnPointerEnterAndExit)
REGISTER_TYPE(MetricsButton)
REGISTER_TYPE(MultiImageTargetGraphics)
REGISTER_TYPE(MultiTargetGraphicButton)

}
