#include "hub/shell/GamesSettingsResponseChecker.h"

#include "core/log/EditorDebug.h"
#include "engine/base/ProcessWide.h"
#include "online/api/WebAPI.h"

namespace Kelvex::Vovez {

namespace EditorDebug = ::Common::EditorDebug;

namespace {
ProcessWide<Ref<GamesSettingsResponseChecker>> latest;
}

Ref<GamesSettingsResponseChecker> GamesSettingsResponseChecker::Instance() { return *latest; }

const GamesSettingsResponseChecker::Settings& GamesSettingsResponseChecker::FallbackSettings() {
    static const Settings settings{true};
    return settings;
}

void GamesSettingsResponseChecker::OnCreated() {
    *latest = this;
    if (checkOnAwake) CheckGamesSettings();
}

void GamesSettingsResponseChecker::CheckGamesSettings(OnSettings onRequestComplete) {
    if (!allowForRechecks && _checks > 0) return onRequestComplete(*GamesSettings);
    EditorDebug::Log("Checking GamesSettings");
    ::Synchronisation::WebAPI::GetGamesSettings(
        {this, [this, onRequestComplete](const Settings& answer) {
             GamesSettings = answer;
             ++_checks;
             onRequestComplete(answer);
             EditorDebug::Log("Checking GamesSettings: Success");
         }},
        {this, [this, onRequestComplete](int, const std::string&, const std::string&) {
             if (!GamesSettings) GamesSettings = FallbackSettings();
             onRequestComplete(*GamesSettings);
             EditorDebug::LogError("Checking GamesSettings: Fail");
         }});
}

REGISTER_TYPE(GamesSettingsResponseChecker)

}
