/*
 * Moves between the app, its web pages and the sign-in scene. TransitionToWeb leaves the address
 * in the process-wide WebviewConfiguration and the session cookie in the web view, then loads the
 * scene "app", where the web view controller picks the address up. The page methods merely build
 * addresses for it, and SignOut undoes the session on both the HTTP and the web side.
 */
#include "online/web/WebTransitioner.h"

#include "engine/base/ProcessWide.h"
#include "engine/device/Device.h"
#include "engine/http/Http.h"
#include "engine/scenes/Scenes.h"
#include "engine/web/WebView.h"
#include "online/config/GlobalConfiguration.h"
#include "online/localisation/KelvexLocalizationManager.h"
#include "online/user/User.h"

namespace Kelvex::GamesFramework::App {

namespace {
Engine::ProcessWide<WebviewConfiguration> configuration;
}

WebviewConfiguration& WebviewConfiguration::Instance() { return *configuration; }

}

namespace Kelvex::GamesFramework::Manager {

using App::GlobalConfiguration;
using Common::User;

void WebTransitioner::TransitionToWeb(const std::string& address, bool afterGettingAnError) {
    auto user = User::Current();
    // The stored address and the cookies stay untouched on this way out.
    if (!user || afterGettingAnError) return Engine::Scenes::Load("mobile-login");
    // Address and cookie must be in place before the scene loads, since the first page is
    // requested as soon as its controller starts.
    App::WebviewConfiguration::Instance().Uri = address;
    Engine::WebView::SetCookie(address, user->CookieName, user->CookieValue);
    Engine::Scenes::Load("app");
}

void WebTransitioner::TransitionToFamilyPage() { TransitionToWeb(GlobalConfiguration::Now().FamilyPageUrl(), false); }
void WebTransitioner::TransitionToCityPage() { TransitionToWeb(GlobalConfiguration::Now().CityPageUrl(), false); }
void WebTransitioner::TransitionToPetsPage() { TransitionToWeb(GlobalConfiguration::Now().PetsPageUrl(), false); }

// For "7" the name is "7_table", and the address ends in "?table=7_table#/table_progress/7_table":
// once as the query and once in the fragment.
void WebTransitioner::TransitionToTablesProgress(const std::string& table) {
    auto name = table + "_table";
    TransitionToWeb(GlobalConfiguration::Now().TablesPageUrl() + "?table=" + name + "#/table_progress/" + name, false);
}

void WebTransitioner::TransitionToCompetitionLeaderboard() {
    TransitionToWeb(GlobalConfiguration::Now().CityPageUrl() + "#/competition/progress", false);
}
void WebTransitioner::TransitionToContestLeaderboard() {
    TransitionToWeb(GlobalConfiguration::Now().CityPageUrl() + "#/contest/progress", false);
}

// HTTP requests and the web view have cookies of their own, so both are cleared; otherwise one
// side would still carry the old session.
void WebTransitioner::SignOut() {
    Engine::Http::ClearCookies();
    Engine::WebView::ForgetCookies();
    User::Unload();
    Localization::KelvexLocalizationManager::SetToPreferredAppLanguageOrDefault(false, {});
    Engine::Scenes::Load("mobile-login");
}

REGISTER_TYPE(WebTransitioner)

}

namespace Login {

void UrlOpener::OpenUrl(const std::string& address) { Engine::Device::Now().OpenAddress(address); }
// The tail is appended as it is, so it has to bring its own leading slash if the base address has
// none.
void UrlOpener::OpenUsingBaseUrl(const std::string& tail) {
    OpenUrl(Kelvex::GamesFramework::App::GlobalConfiguration::Now().BaseUrl + tail);
}

REGISTER_TYPE(UrlOpener)

}
