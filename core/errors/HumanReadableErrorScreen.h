#pragma once
#include <optional>
#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Common::Components {
using namespace Engine;

/// Tells the learner what went wrong, in a sentence, with one or two buttons. The error is reported too.
class HumanReadableErrorScreen : public Component {
public:
    struct Choice {
        std::string label;
        /// Without an action there is no such button.
        Callback<> action;
        /// Of the button; none for the usual one.
        std::optional<PlateLook> colour = {};
    };

    static void DisplayErrorScreen(const std::string& error, const std::string& message, const std::string& label,
                                   Callback<> action, bool showCode, std::optional<PlateLook> colour = {});
    /// The error is also the message.
    static void DisplayErrorScreen(const std::string& error, const std::string& label, Callback<> action, bool showCode,
                                   std::optional<PlateLook> colour = {}) {
        DisplayErrorScreen(error, error, label, std::move(action), showCode, colour);
    }
    /// With two buttons; `metricsText` stands in for the report's usual text.
    static void DisplayErrorScreen(const std::string& error, const std::string& message, const Choice& first,
                                   const Choice& second, bool showCode, std::optional<std::string> metricsText = {});

private:
    void Initialise(const std::string& error, const std::string& message, bool showCode);
    void SetCallbackButton(Button& button, Text& label, const Choice& choice);

    Ref<Text> _errorMessageText, _errorCodeText;
    PlateLook _standardButtonColour = PlateLook::Blue;
    Ref<Button> _actionButton1;
    Ref<Text> _actionButton1Text;
    Ref<Button> _actionButton2;
    Ref<Text> _actionButton2Text;
    DESCRIBE(HumanReadableErrorScreen, (Component), _errorMessageText, _errorCodeText, _standardButtonColour,
             _actionButton1, _actionButton1Text, _actionButton2, _actionButton2Text)
};

/// The translated code line of an error, such as "Code: 162A16FE".
std::string ErrorCodeLine(const std::string& error);

}
