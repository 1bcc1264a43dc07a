#pragma once
#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Common::Components {
using namespace Engine;

/// Says that the app can't go on here, with a short code that matches the error's report, and one button. Without a
/// connection it says that, as the start does, and has no code.
///
///     ErrorScreen::DisplayErrorScreen(error, ScriptLocalization::Buttons::Retry(), [this] { Load(); });
///
/// Each call shows a screen of its own, which stays across scenes until its button is pressed.
class ErrorScreen : public Component {
public:
    /// When only the connection is missing, `again` is offered first.
    static void DisplayErrorScreen(const std::string& error, const std::string& actionLabel, Callback<> action,
                                   Callback<> again = {});

private:
    void Initialise(const std::string& error, const std::string& actionLabel, const Callback<>& action, const Callback<>& again);

    Ref<Text> _errorCodeText;
    Ref<Button> _actionButton;
    Ref<Text> _actionButtonText;
    /// Only where the connection is missing.
    Ref<Button> _secondButton;
    Ref<Text> _secondButtonText;
    DESCRIBE(ErrorScreen, (Component), _errorCodeText, _actionButton, _actionButtonText, _secondButton, _secondButtonText)
};

}
