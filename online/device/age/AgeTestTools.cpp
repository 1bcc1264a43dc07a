/*
 * Lets testers question the store by hand and choose which test answer it gives. The button sends
 * a request through AgeVerificationManager and passes the result on as JSON; the config screen
 * writes its toggle and text field into the process-wide AgeVerificationBuildBehaviour. Both
 * remove their object on creation unless the build is a development one.
 */
#include "online/device/age/AgeTestTools.h"

#include "core/build/BuildData.h"
#include "core/text/StringExtension.h"
#include "engine/json/JsonText.h"
#include "engine/language/Culture.h"
#include "online/device/age/AgeVerificationManager.h"

namespace AgeVerification {

namespace {

using Behaviour = AgeVerificationBuildBehaviour;

void RemoveUnlessDeveloping(SceneObject& object) {
    if (!Behaviour::IsDevelopmentBuild()) Destroy(object);
}

}

void AgeVerificationTestButton::OnCreated() { RemoveUnlessDeveloping(Object()); }

void AgeVerificationTestButton::OnStarted() {
    Object().Find<Button>()->onClick.Add({this, &AgeVerificationTestButton::MakeAgeVerificationRequest});
}

void AgeVerificationTestButton::MakeAgeVerificationRequest() {
    // Goes straight to GetUserAgeData and not through VerifyAge, so it asks even when the age
    // check is switched off in the configuration, and records no metrics event.
    AgeVerificationManager::Instance().GetUserAgeData({this, [this](const AgeVerificationResult& result) {
        auto json = StrictJson::Write(result);
        Log::Info(std::string("Age Verification Result: ") + NameOf(result.ResponseStatus) + " ||| " + json);
        callback(json);
    }});
}

void AgeVerificationTestConfig::OnCreated() { RemoveUnlessDeveloping(Object()); }

void AgeVerificationTestConfig::OnEnabled() {
    // Set silently, so that showing the stored value is not taken for a change made by the tester.
    debugModeToggle->SetSilently(Behaviour::Now().UseTestAgeApis);
    Refresh();
}

void AgeVerificationTestConfig::OnStarted() {
    debugModeToggle->onChanged.Add({this, &AgeVerificationTestConfig::OnTesterTestApisToggled});
    testScenarioField->onEndEdit.Add({this, &AgeVerificationTestConfig::OnTestScenarioChanged});
}

void AgeVerificationTestConfig::Refresh() {
    auto& tests = Behaviour::Now();
    // Shows the number, not the name; Parse accepts the same number when it is typed back in.
    testScenarioField->SetText(std::to_string(AgeVerificationManager::IsAmazonDevice() ? int(tests.AmazonTestScenario)
                                                                                       : int(tests.GoogleTestScenario)));
}

void AgeVerificationTestConfig::OnTesterTestApisToggled(bool on) {
    auto& tests = Behaviour::Now();
    tests.UseTestAgeApis = on;
    auto word = [](bool value) { return value ? "True" : "False"; };
    Log::Info(std::string("Tester test age APIs: '") + word(on) +
              "' (effective IsDebugMode: " + word(tests.IsDebugMode()) + ")");
}

bool AgeVerificationTestConfig::Parse(const std::string& text, const Names& names,
                                      const std::function<void(int)>& found) {
    // Numbers are compared as text, so "4" matches but "04" does not. When nothing matches,
    // `found` is not called and the caller's scenario keeps its old value.
    for (auto& [name, number] : names)
        if (Culture::EqualIgnoringCase(text, name) || text == std::to_string(number)) return found(number), true;
    return false;
}

void AgeVerificationTestConfig::OnTestScenarioChanged(std::string text) {
    auto trimmed = Kelvex::GamesFramework::Utils::StringExtension::Trim(text);
    if (trimmed.empty()) return;
    auto& store = Kelvex::BuildData::Current().IapStore;
    // Only a warning: the scenario is still stored below, for the store that IsAmazonDevice picks.
    if (store != "AmazonAppStore" && store != "GooglePlay")
        Log::Warning("Test scenario only applies for Amazon/Google Android test builds (IapStore or device). Current IapStore: '" +
                     store + "'.");
    // Generic because the two stores have different enum types. `scenario` refers to the shared
    // settings, so a successful parse changes them at once.
    auto take = [&](auto& scenario, const std::string& store, const std::string& setting) {
        if (TryParseScenarioId(trimmed, scenario))
            Log::Info(setting + " test scenario set to: '" + boost::describe::enum_to_string(scenario, "") + "'");
        else
            Log::Warning("Invalid " + store + " test scenario value: '" + text + "' (use enum name or 1–11).");
    };
    if (AgeVerificationManager::IsAmazonDevice()) take(Behaviour::Now().AmazonTestScenario, "Amazon", "Amazon");
    else take(Behaviour::Now().GoogleTestScenario, "Google", "Google Age Signals");
}

REGISTER_TYPE(AgeVerificationTestButton)
REGISTER_TYPE(AgeVerificationTestConfig)

}
