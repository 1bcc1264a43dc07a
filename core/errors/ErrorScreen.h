#pragma once
#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Common::Components {
using namespace Engine;

/// Says that the app can't go on here, with a short code that matches the error's report, and one button.
///
///     ErrorScreen::DisplayErrorScreen(error, ScriptLocalization::Buttons::Retry(), [this] { Load(); });
///
/// Each call shows a screen of its own, which stays across scenes until its button is pressed.
class ErrorScreen : public Component {
public:
    static void DisplayErrorScreen(const std::string& error, const std::string& actionLabel, Callback<> action);

private:
    void Initialise(const std::string& error, const std::string& actionLabel, Callback<> action);

    Ref<Text> _errorCodeText;
    Ref<Button> _actionButton;
    Ref<Text> _actionButtonText;
    DESCRIBE(ErrorScreen, (Component), _errorCodeText, _actionButton, _actionButtonText)
};

}
