/*
 * Asks the school for the games settings and hands them to whoever called, through the answer, the
 * failure or the timer, whichever comes first. The instance created last is the one that others
 * reach.
 */
#include "hub/shell/GamesSettingsResponseChecker.h"

#include "core/log/EditorDebug.h"
#include "engine/animation/Animate.h"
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
    // Only a real answer counts as a check, so after a failure or a timeout the school is asked
    // again even when rechecks are off.
    if (!allowForRechecks && _checks > 0) return onRequestComplete(*GamesSettings);
    EditorDebug::Log("Checking GamesSettings");
    // Called once, by whatever comes first.
    auto waiting = std::make_shared<OnSettings>(std::move(onRequestComplete));
    auto finish = [this, waiting] {
        // The fallback fills in only where nothing is known; earlier settings outlive a failed
        // recheck.
        if (!GamesSettings) GamesSettings = FallbackSettings();
        std::exchange(*waiting, {})(*GamesSettings);
    };
    Animate::Call(*this, GamesSettings ? PATIENCE_WHEN_KNOWN : PATIENCE, {this, finish});
    ::Synchronisation::WebAPI::GetGamesSettings(
        {this, [this, finish](const Settings& answer) {
             // An answer after the timer is still stored, though the caller has already been
             // served.
             GamesSettings = answer;
             ++_checks;
             finish();
             EditorDebug::Log("Checking GamesSettings: Success");
         }},
        {this, [finish](int, const std::string&, const std::string&) {
             finish();
             EditorDebug::LogError("Checking GamesSettings: Fail");
         }});
}

REGISTER_TYPE(GamesSettingsResponseChecker)

}
