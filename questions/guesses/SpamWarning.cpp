/*
 * Holds the child on the warning until a countdown has run, and gives staff a panel for the limits
 * that decide what is guessing. The two components share no state. The panel reads the limits from
 * the global configuration when it opens and writes them back there when its button is pressed.
 */
#include "questions/guesses/SpamWarning.h"

#include <charconv>

#include "core/language/ScriptLocalization.h"
#include "engine/language/Format.h"
#include "engine/object/World.h"
#include "online/config/GlobalConfiguration.h"
#include "questions/display/ReadAloud.h"

namespace Kelvex::Questions {

void SpamWarningScreen::OnEnabled() {
    for (auto& voice : World::Now().FindAll<ReadAloud>()) voice->Stop();
    StartRoutine(*this, CountDown());
}

Routine SpamWarningScreen::CountDown() {
    co_await EndOfFrame();
    button->EnableButton(false);
    // With 5 the button reads "5..." down to "1...", a second each. Zero or less skips the loop.
    for (int left = holdTimeInSeconds; left > 0; --left) {
        buttonText->SetText(std::to_string(left) + "...");
        co_await Seconds(1);
    }
    buttonText->SetTerm("Buttons/Play");
    button->EnableButton(true);
}

void SpamWarningParametersManager::ShowHide() {
    content->SetActive(!content->IsActive());
    // The fields are filled on opening only, so text that was not applied gives way to the current
    // limits next time.
    if (!content->IsActive()) return;
    auto& limits = GamesFramework::App::GlobalConfiguration::Now();
    responseTimeThresholdInputField->SetText(std::to_string(limits.SpamResponseTimeThreshold));
    sampleSizeInputField->SetText(std::to_string(limits.SpamSampleSize));
    accuracyThresholdInputField->SetText(FormatValue(limits.SpamAccuracyThreshold).Text());
}

namespace {

/// Leaves the value as it is when the text is no number.
template <class Number>
void Take(const std::string& text, Number& value) {
    Number read{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
    // Parsing stops at the first character that does not fit, so the check of the end refuses
    // "12a". Empty text and numbers out of range give an error.
    if (error == std::errc() && end == text.data() + text.size()) value = read;
}

}

void SpamWarningParametersManager::ButtonHandler() {
    auto& limits = GamesFramework::App::GlobalConfiguration::Now();
    // Each field stands alone: a bad one keeps its old limit while the others are applied.
    Take(responseTimeThresholdInputField->GetText(), limits.SpamResponseTimeThreshold);
    Take(sampleSizeInputField->GetText(), limits.SpamSampleSize);
    Take(accuracyThresholdInputField->GetText(), limits.SpamAccuracyThreshold);
    content->SetActive(false);
}

REGISTER_TYPE(SpamWarningScreen)
REGISTER_TYPE(SpamWarningParametersManager)

}
