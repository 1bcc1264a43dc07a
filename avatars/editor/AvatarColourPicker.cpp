/*
 * Shows a category's colours as a row of reusable buttons and passes a pressed colour to the
 * editor. Setup makes hidden buttons, and SetCategoryColours paints and shows as many as the
 * palette needs. Pressing and matching by hex both end in SelectColourButton, but only pressing
 * sets the avatar's colour.
 */
#include "avatars/editor/AvatarColourPicker.h"

#include "avatars/editor/AvatarEditor.h"
#include "core/helpers/UIExtensions.h"
#include "engine/maths/Colours.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

void AvatarColourPickerButton::SetColour(Colour value) {
    _colour = value;
    if (image) image->SetColour(value);
}

void AvatarColourPicker::Setup() {
    for (auto& button : std::exchange(_buttons, {})) Destroy(button->Object());
    for (int i = 0; i < DefaultColourButtonsNum; ++i) CreateNewButton();
}

AvatarColourPickerButton& AvatarColourPicker::CreateNewButton() {
    auto& object = Copy(*buttonTemplate, buttonsParent.Get());
    object.SetActive(false);
    auto button = object.Find<AvatarColourPickerButton>();
    button->Button()->onClick.Add({this, [this, button] { SelectColourButton(button.Get(), true); }});
    _buttons.push_back(button);
    return *button;
}

void AvatarColourPicker::SetCategoryColours(const AvatarColourPalette* palette) {
    if (!palette || palette->colors.empty()) {
        // The buttons stay as they are; forgetting the palette makes the next one fill them anew,
        // even if it is the same.
        _previous = nullptr;
        return;
    }
    if (std::exchange(_previous, palette) == palette) return;
    auto colours = palette->colors;
    if (auto& more = palette->additionalColors) colours.insert(colours.end(), more->colors.begin(), more->colors.end());
    // Runs to the larger count: with 10 buttons, 12 colours create two more, and 7 colours hide
    // the last three.
    for (std::size_t i = 0; i < std::max(colours.size(), _buttons.size()); ++i) {
        auto& button = i < _buttons.size() ? *_buttons[i] : CreateNewButton();
        button.Object().SetActive(i < colours.size());
        if (i < colours.size()) button.SetColour(colours[i]);
    }
}

void AvatarColourPicker::TryToSelectColourButtonWithMatchingHex(const std::string& hex, bool snapToCurrentColour) {
    if (_buttons.empty()) return;
    auto found = std::find_if(_buttons.begin(), _buttons.end(), [&](auto& button) {
        // Hidden buttons may still hold colours of an earlier palette, so they don't count.
        return button->Object().IsActive() && ToHex(button->GetColour()) == hex;
    });
    // Without a match the first button is highlighted, though the avatar keeps its colour.
    auto& button = found == _buttons.end() ? _buttons.front() : *found;
    SelectColourButton(button.Get(), false);
    if (snapToCurrentColour && Object().IsActiveInScene()) StartRoutine(*this, Snap(button));
}

Routine AvatarColourPicker::Snap(Ref<AvatarColourPickerButton> button) {
    // The row finds its places first.
    co_await NextFrame();
    co_await NextFrame();
    auto view = buttonsParent->FindInParents<ScrollView>();
    // Two frames have passed, so the button is tested again.
    if (!button || !view || !view->horizontal) co_return;
    float room = view->Content()->Size().x - view->Viewport().Size().x;
    // Everything fits, and dividing by room below would make no sense.
    if (room <= 0) co_return;
    auto box = UIExtensions::TransformBoundsTo(Rectangle::Of(button->Object()), view->Content()->Object());
    // The scroll distance that centres the button. With content 1000 wide, a viewport of 400 and
    // the button's centre at 500, it is 300 of 600, so the position is 0.5. Near the ends the
    // clamp holds it at 0 or 1.
    float from = box.centre.x - view->Content()->Area().x - view->Viewport().Size().x / 2;
    view->SetNormalisedPosition(0, std::clamp(from / room, 0.0f, 1.0f));
}

void AvatarColourPicker::SelectColourButton(AvatarColourPickerButton* chosen, bool setColour) {
    for (auto& button : _buttons) button->SetHighlighted(button == chosen);
    if (setColour && chosen && avatarEditor) avatarEditor->SetColour(chosen->GetColour(), colourPrecedence);
}

void AvatarColourPicker::SetColourPickerAvailability(bool available) {
    if (colourPickerBlocker) colourPickerBlocker->SetActive(!available);
    if (!available) DeselectColourButtons();
}

REGISTER_TYPE(AvatarColourPickerButton)
REGISTER_TYPE(AvatarColourPicker)

}
