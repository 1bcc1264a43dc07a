/*
 * Shows build facts, an error count and the scenes on offer, and decides by the current user's
 * superuser flag who gets staff features. The tools keep little state: the skip choice goes into
 * preferences, and actions are passed on to the overlay, the scene launcher or the localisation
 * manager. Registration lets content place the types and connect the fields and handlers they
 * describe.
 */
#include "online/staff/StaffTools.h"

#include "core/build/BuildData.h"
#include "engine/device/Device.h"
#include "engine/storage/Preferences.h"
#include "online/localisation/KelvexLocalizationManager.h"
#include "online/staff/PerformanceOverlay.h"
#include "online/user/User.h"

namespace Kelvex::Vovez {

namespace {

// With no current user this is false, so callers needn't check for one.
bool IsStaff() {
    auto user = ::Common::User::Current();
    return user && user->IsSuperUser;
}

}

void SuperuserComponent::OnCreated() { Object().SetActive(IsStaff()); }

void AdminMenu::OnCreated() {
    auto& build = BuildData::Current();
    _versionText->SetText("Version: " + build.VersionName);
    _buildNumberText->SetText("Build Number: " + std::to_string(build.VersionNumber));
}

void AdminMenu::TogglePerformanceOverlay() { PerformanceOverlay::Toggle(); }

// The stored choice alone isn't enough: a 1 left on the device has no effect while the current
// user isn't staff.
bool SkipQuestionsTool::ShouldSkipQuestions() {
    return IsStaff() && Preferences::Now().GetInt(SKIP_QUESTIONS_PREFS_KEY) == 1;
}

void SkipQuestionsTool::ToggleHandler(bool on) {
    Preferences::Now().SetInt(SKIP_QUESTIONS_PREFS_KEY, on);
    Preferences::Now().Save();
}

void DeveloperConsoleToggle::ToggleHandler(bool on) {
    if (toggle) toggle->SetSilently(on);
    // A repeated "on" finds the copy still there and makes no second one.
    if (on && !_open) _open = Copy(console);
    if (!on && _open) _open->Object().SetActive(false);
}

void DevelopmentBuildChecker::OnEnabled() {
    text->SetText(Device::Now().IsDevelopmentBuild() ? DEVELOPMENT_BUILD_LABEL : PRODUCTION_BUILD_LABEL);
}

void ErrorCount::OnFrame() { text->SetText("Errors: " + std::to_string(LogWriter::ErrorsSoFar())); }

void SceneList::OnStarted() {
    for (auto& [scene, bundle] : BuildData::Current().Scenes) {
        // What the build takes a game's picture of is no place to go.
        if (scene.ends_with("-picture")) continue;
        auto& button = Copy(row, rows.Get());
        button.Object().FindBelow<Text>()->SetText(scene);
        // The handler keeps its own copy of the name, because it runs after the loop's variables
        // are gone.
        button.onClick.Add({this, [this, name = scene] { launcher->LaunchScene(name); }});
    }
}

REGISTER_TYPE(SuperuserComponent)
REGISTER_TYPE(AdminMenu)
REGISTER_TYPE(SkipQuestionsTool)
REGISTER_TYPE(DeveloperConsoleToggle)
REGISTER_TYPE(DevelopmentBuildChecker)
REGISTER_TYPE(ErrorCount)
REGISTER_TYPE(SceneList)

}

namespace Kelvex::Common::TestTools {

void RefreshLocalisationButton::Refresh() { Localization::KelvexLocalizationManager::Refresh({}); }

REGISTER_TYPE(RefreshLocalisationButton)

}
