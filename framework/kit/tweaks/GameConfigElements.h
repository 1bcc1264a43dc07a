/*
 * Holds a tweakable value as a string under an ID: a base class stores and reports changes, and
 * three derived ones tie the value to a widget. The panel finds the elements, has them initialised
 * from the kept strings and later reads ID and Value to save them. An empty string stands for no
 * value, in Value as in defaultValue.
 */
#pragma once
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"

namespace Kelvex::GameConfigManager {
using namespace Engine;

// Declared rather than included, because the panel's header includes this one.
class GameConfigPanel;

/// A value of a game that can be changed while it runs.
class GameConfigElementBase : public Component {
public:
    const std::string& ID() const { return elementId; }
    const std::string& DisplayName() const { return elementDisplayName.empty() ? elementId : elementDisplayName; }
    const std::string& Value() const { return _value; }

    /// Shows its caption, and the value if there is one.
    virtual void Initialise(const std::string& value);
    virtual void ResetToDefault();

protected:
    void ChangeValue(const std::string& value);

    Ref<Text> displayNameText;
    std::string elementDisplayName, elementId;
    /// What a reset brings back; nothing when empty.
    std::string defaultValue;
    // Derived classes change it through ChangeValue, so that the panel hears of it; a direct
    // assignment would stay unsaved until the next reported change.
    std::string _value;

private:
    Ref<GameConfigPanel> _parentConfigPanel;
    DESCRIBE(GameConfigElementBase, (Component), displayNameText, elementDisplayName, elementId, defaultValue)
};

class GameConfigElementSlider : public GameConfigElementBase {
public:
    void Initialise(const std::string& value) override;
    void ResetToDefault() override;

private:
    void TakeNumber(float number);
    void TakeText(std::string text);
    void Show();

    Ref<Slider> slider;
    Ref<Text> valueText;
    Ref<TextInput> inputField;
    float minValue = 0, maxValue = 1;
    bool wholeNumbers = false;
    DESCRIBE(GameConfigElementSlider, (GameConfigElementBase), slider, valueText, inputField, minValue, maxValue, wholeNumbers)
};

class GameConfigElementText : public GameConfigElementBase {
public:
    void Initialise(const std::string& value) override;
    void ResetToDefault() override;

private:
    Ref<TextInput> inputField;
    DESCRIBE(GameConfigElementText, (GameConfigElementBase), inputField)
};

class GameConfigElementToggle : public GameConfigElementBase {
public:
    void Initialise(const std::string& value) override;
    void ResetToDefault() override;

private:
    // StateIn ignores case, so a saved "True" is read back as true.
    void TakeState(bool on) { ChangeValue(on ? "True" : "False"); }

    Ref<Toggle> toggle;
    DESCRIBE(GameConfigElementToggle, (GameConfigElementBase), toggle)
};

}
