#include "core/errors/ErrorScreen.h"

#include "core/errors/HumanReadableErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "core/outlets/Outlets.h"
#include "core/text/SafeString.h"
#include "core/text/StringExtension.h"
#include "engine/content/Assets.h"

namespace Common::Components {

using Kelvex::Core::Outlets::RecordError;

namespace {

/// A new copy of a screen's template that outlives scenes; none when the template is missing.
template <class Screen>
Ref<Screen> Open(const char* name) {
    auto original = Assets::FindTemplate(name);
    if (!original) return {};
    auto& object = Copy(*original);
    KeepAcrossScenes(object);
    return object.Find<Screen>();
}

/// The button does its work, then its screen goes.
void Wire(Button& button, SceneObject& screen, const Callback<>& action) {
    button.onClick.Add(action);
    button.onClick.Add({&screen, [object = &screen] { Destroy(*object); }});
    button.Object().SetActive(true);
}

}

std::string ErrorCodeLine(const std::string& error) {
    return Utils::SafeString::Format(ScriptLocalization::Errors::ErrorCode_Format(),
                                     Kelvex::GamesFramework::Utils::StringExtension::GetShortHash(error));
}

void ErrorScreen::DisplayErrorScreen(const std::string& error, const std::string& actionLabel, Callback<> action) {
    if (auto screen = Open<ErrorScreen>("ErrorScreen")) screen->Initialise(error, actionLabel, action);
}

void ErrorScreen::Initialise(const std::string& error, const std::string& actionLabel, Callback<> action) {
    _errorCodeText->SetText(ErrorCodeLine(error));
    if (action) {
        _actionButtonText->SetText(actionLabel);
        Wire(*_actionButton, Object(), action);
    } else {
        _actionButton->Object().SetActive(false);
    }
    if (RecordError) RecordError(error);
}

void HumanReadableErrorScreen::DisplayErrorScreen(const std::string& error, const std::string& message,
                                                  const std::string& label, Callback<> action, bool showCode,
                                                  std::optional<PlateLook> colour) {
    DisplayErrorScreen(error, message, Choice{label, action, colour}, {}, showCode);
}

void HumanReadableErrorScreen::DisplayErrorScreen(const std::string& error, const std::string& message,
                                                  const Choice& first, const Choice& second, bool showCode,
                                                  std::optional<std::string> metricsText) {
    auto screen = Open<HumanReadableErrorScreen>("HumanReadableErrorScreen");
    if (!screen) return;
    screen->Initialise(error, message, showCode);
    screen->SetCallbackButton(*screen->_actionButton1, *screen->_actionButton1Text, first);
    if (screen->_actionButton2) screen->SetCallbackButton(*screen->_actionButton2, *screen->_actionButton2Text, second);
    auto usual = error == message ? error : "Message shown to user: " + message + " Error: " + error;
    if (RecordError) RecordError(metricsText.value_or(usual));
}

void HumanReadableErrorScreen::Initialise(const std::string& error, const std::string& message, bool showCode) {
    if (_errorCodeText) {
        _errorCodeText->Object().SetActive(showCode);
        if (showCode) _errorCodeText->SetText(ErrorCodeLine(error));
    }
    _errorMessageText->SetText(message);
}

void HumanReadableErrorScreen::SetCallbackButton(Button& button, Text& label, const Choice& choice) {
    if (!choice.action) return button.Object().SetActive(false);
    label.SetText(choice.label);
    if (auto plate = button.Object().Find<Plate>()) plate->SetLook(choice.colour.value_or(_standardButtonColour));
    Wire(button, Object(), choice.action);
}

REGISTER_TYPE(ErrorScreen)
REGISTER_TYPE(HumanReadableErrorScreen)

}
