#pragma once
#include "engine/log/Log.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "online/device/age/AgeTestSettings.h"

/// For screens of development builds; elsewhere these objects remove themselves.
namespace AgeVerification {
using namespace Engine;

/// Asks the store and hands its answer on as text.
class AgeVerificationTestButton : public Component {
public:
    Event<std::string> callback;
    void MakeAgeVerificationRequest();
    void OnCreated() override;
    void OnStarted() override;

private:
    DESCRIBE(AgeVerificationTestButton, (Component), callback, MakeAgeVerificationRequest)
};

/// Sets whether the store gives test answers, and which one.
class AgeVerificationTestConfig : public Component {
public:
    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;

    /// The scenario of that name, in any letters, or of that number.
    template <class Scenario>
    static bool TryParseScenarioId(const std::string& text, Scenario& scenario) {
        return Parse(text, ScenarioNames<Scenario>(), [&](int number) { scenario = Scenario(number); });
    }

private:
    using Names = std::vector<std::pair<std::string, int>>;
    template <class Scenario>
    static Names ScenarioNames() {
        Names names;
        boost::mp11::mp_for_each<boost::describe::describe_enumerators<Scenario>>(
            [&](auto d) { names.emplace_back(d.name, int(d.value)); });
        return names;
    }
    static bool Parse(const std::string& text, const Names& names, const std::function<void(int)>& found);
    void OnTesterTestApisToggled(bool on);
    void OnTestScenarioChanged(std::string text);
    void Refresh();

    Ref<TextInput> testScenarioField;
    Ref<Toggle> debugModeToggle;
    DESCRIBE(AgeVerificationTestConfig, (Component), testScenarioField, debugModeToggle)
};

}
