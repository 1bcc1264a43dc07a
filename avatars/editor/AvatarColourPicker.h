#pragma once
#include "avatars/catalogue/AvatarItemsCollection.h"
#include "engine/routines/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"

namespace Kelvex::Avatar3D {

class AvatarEditor;

/// Which of a thing's two colours.
enum class ColourPrecedence { PrimaryColour, SecondaryColour };
DESCRIBE_ENUM(ColourPrecedence, PrimaryColour, SecondaryColour)

/// A colour to press.
class AvatarColourPickerButton : public Engine::Component {
public:
    Engine::Colour GetColour() const { return _colour; }
    void SetColour(Engine::Colour value);
    void SetHighlighted(bool on) { button->SetChosen(on); }
    Engine::Ref<Engine::Button> Button() const { return button; }

private:
    Engine::Ref<Engine::Graphic> image;
    Engine::Ref<Engine::Button> button;
    Engine::Colour _colour;
    DESCRIBE(AvatarColourPickerButton, (Engine::Component), image, button)
};

/// The colours that a category's things may have.
class AvatarColourPicker : public Engine::Component {
public:
    static constexpr int DefaultColourButtonsNum = 40;
    /// Makes its buttons, before any colours are shown.
    void Setup();
    /// None leaves the colours as they are.
    void SetCategoryColours(const AvatarColourPalette* palette);
    /// The first colour when there is no such one.
    void TryToSelectColourButtonWithMatchingHex(const std::string& hex, bool snapToCurrentColour);
    void DeselectColourButtons() { SelectColourButton(nullptr, false); }
    void SetColourPickerAvailability(bool available);

private:
    void SelectColourButton(AvatarColourPickerButton* chosen, bool setColour);
    AvatarColourPickerButton& CreateNewButton();
    Engine::Routine Snap(Engine::Ref<AvatarColourPickerButton> button);

    Engine::Ref<AvatarEditor> avatarEditor;
    Engine::Ref<Engine::SceneObject> buttonsParent, buttonTemplate, colourPickerBlocker;
    ColourPrecedence colourPrecedence = ColourPrecedence::PrimaryColour;

    const AvatarColourPalette* _previous = nullptr;
    std::vector<Engine::Ref<AvatarColourPickerButton>> _buttons;
    DESCRIBE(AvatarColourPicker, (Engine::Component), avatarEditor, buttonsParent, buttonTemplate, colourPickerBlocker,
             colourPrecedence)
};

}
