/*
 * Opens error screens from templates, fills in their texts and buttons, and passes the error on to
 * the RecordError outlet. Both kinds of screen go the same way: the static call copies a template,
 * Initialise sets the texts, and Offer binds or hides each button. A screen destroys itself when
 * one of its buttons is pressed.
 */
#include "core/errors/ErrorScreen.h"

#include "core/errors/HumanReadableErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "core/outlets/Outlets.h"
#include "core/text/SafeString.h"
#include "core/text/StringExtension.h"
#include "engine/content/Assets.h"
#include "engine/http/Http.h"

namespace Common::Components {

using Kelvex::Core::Outlets::RecordError;

namespace {

/// A new copy of a screen's template that outlives scenes; none when the template is missing.
template <class Screen>
Ref<Screen> Open(const char* name) {
    // Without a template the result is an empty Ref, which callers must check before use.
    auto original = Assets::FindTemplate(name);
    if (!original) return {};
    auto& object = Copy(*original);
    KeepAcrossScenes(object);
    return object.Find<Screen>();
}

/// The button does its work, then its screen goes. Without an action there is no button.
void Offer(Button& button, Text& label, const std::string& words, SceneObject& screen, const Callback<>& action) {
    if (!action) return button.Object().SetActive(false);
    label.SetText(words);
    button.onClick.Add(action);
    button.onClick.Add({&screen, [object = &screen] { Destroy(*object); }});
    button.Object().SetActive(true);
}

}

std::string ErrorCodeLine(const std::string& error) {
    // The user sees a short hash in place of the error's own text.
    return Utils::SafeString::Format(ScriptLocalization::Errors::ErrorCode_Format(),
                                     Kelvex::GamesFramework::Utils::StringExtension::GetShortHash(error));
}

void ErrorScreen::DisplayErrorScreen(const std::string& error, const std::string& actionLabel, Callback<> action, Callback<> again) {
    // The connection is looked at now, once; a screen that is already open doesn't change when it
    // comes back.
    auto screen = Open<ErrorScreen>(Http::IsConnected() ? "ErrorScreen" : "NoConnectionScreen");
    if (screen) screen->Initialise(error, actionLabel, action, again);
}

void ErrorScreen::Initialise(const std::string& error, const std::string& actionLabel, const Callback<>& action, const Callback<>& again) {
    // A template may leave this text out, and then no code is shown.
    if (_errorCodeText) _errorCodeText->SetText(ErrorCodeLine(error));
    // Retry takes the first button and moves the caller's action to the second. If the template
    // has no second button, or there is no `again`, the action gets the first one and `again` is
    // not offered.
    if (_secondButton && again) {
        Offer(*_actionButton, *_actionButtonText, ScriptLocalization::Buttons::Retry(), Object(), again);
        Offer(*_secondButton, *_secondButtonText, actionLabel, Object(), action);
    } else {
        Offer(*_actionButton, *_actionButtonText, actionLabel, Object(), action);
    }
    // The outlet may be unset. It gets the full error, even where the screen shows no code.
    if (RecordError) RecordError(error);
}

void HumanReadableErrorScreen::DisplayErrorScreen(const std::string& error, const std::string& message,
                                                  const std::string& label, Callback<> action, bool showCode,
                                                  std::optional<PlateLook> colour) {
    // The empty second choice has no action, so Offer hides its button.
    DisplayErrorScreen(error, message, Choice{label, action, colour}, {}, showCode);
}

void HumanReadableErrorScreen::DisplayErrorScreen(const std::string& error, const std::string& message,
                                                  const Choice& first, const Choice& second, bool showCode,
                                                  std::optional<std::string> metricsText) {
    auto screen = Open<HumanReadableErrorScreen>("HumanReadableErrorScreen");
    if (!screen) return;
    screen->Initialise(error, message, showCode);
    screen->SetCallbackButton(*screen->_actionButton1, *screen->_actionButton1Text, first);
    // The second button is optional in the template, the first is not.
    if (screen->_actionButton2) screen->SetCallbackButton(*screen->_actionButton2, *screen->_actionButton2Text, second);
    // Message "No space" with error "write failed" gives "Message shown to user: No space Error:
    // write failed"; when both are the same, the text is recorded just once.
    auto usual = error == message ? error : "Message shown to user: " + message + " Error: " + error;
    // Any `metricsText` that is given wins, even an empty one.
    if (RecordError) RecordError(metricsText.value_or(usual));
}

void HumanReadableErrorScreen::Initialise(const std::string& error, const std::string& message, bool showCode) {
    if (_errorCodeText) {
        // Set either way, so the result doesn't depend on how the template left it.
        _errorCodeText->Object().SetActive(showCode);
        if (showCode) _errorCodeText->SetText(ErrorCodeLine(error));
    }
    _errorMessageText->SetText(message);
}

void HumanReadableErrorScreen::SetCallbackButton(Button& button, Text& label, const Choice& choice) {
    // A button without a Plate keeps its look; otherwise a choice without a colour gets the
    // standard one.
    if (auto plate = button.Object().Find<Plate>()) plate->SetLook(choice.colour.value_or(_standardButtonColour));
    Offer(button, label, choice.label, Object(), choice.action);
}

REGISTER_TYPE(ErrorScreen)
REGISTER_TYPE(HumanReadableErrorScreen)

}
