/*
 * Turns links into settings that the start sequence reads later: the site's address, a wished
 * scene or game, and sign-in links. The launch link and links that arrive while the app runs both
 * end in SetOptions, which picks the handling by scheme and then makes sure the scene "start" is
 * open, so that the settings are taken up. The object behind this is made before the first scene
 * and kept across scenes.
 */
#include "online/start/AppConfiguration.h"

#include "engine/base/ProcessWide.h"
#include "engine/device/Device.h"
#include "engine/language/Culture.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scenes.h"
#include "online/config/Deployment.h"
#include "online/config/GlobalConfiguration.h"
#include "online/web/WebTransitioner.h"

namespace Kelvex::GamesFramework::App {

using Engine::Url;

namespace {

// Held outside the component, so the static accessors work without finding it.
struct State {
    bool cleverOrWondeLogin = false;
    std::string qrDeepLinkUrl;
};
Engine::ProcessWide<State> state;

// Only beginnings are compared: "/user/auth/clever/done" fits the entry "/user/auth/clever".
bool StartsWithAny(const std::string& path, std::initializer_list<const char*> starts) {
    return std::any_of(starts.begin(), starts.end(), [&](const char* start) { return path.starts_with(start); });
}

void ApplySiteLink(const Url& url, const std::string& link) {
    // This comes before any change, so a link to a foreign host alters neither the site nor the
    // sign-in state.
    if (!Deployment::Current().Owns(url.host)) return;
    GlobalConfiguration::Now().SetBaseUrl(url.scheme + "://" + url.host);
    if (StartsWithAny(url.path, {"/user/auth/clever", "/user/auth/wonde"})) {
        Engine::Log::Info("[AppConfiguration]: SSO Auth URI - " + Engine::UrlForLog(link));
        state->cleverOrWondeLogin = true;
        // The web view needs the whole link, since the query carries the sign-in grant that the
        // log line leaves out.
        WebviewConfiguration::Instance().Uri = link;
    }
    if (StartsWithAny(url.path, {"/qr", "/kelvex-qr-code-login"})) state->qrDeepLinkUrl = link;
}

void ApplyDeveloperLink(const Url& url) {
    auto& configuration = GlobalConfiguration::Now();
    for (auto& [name, value] : url.query) {
        auto is = [&name = name](const char* key) { return Engine::Culture::EqualIgnoringCase(name, key); };
        if (is(AppConfiguration::QUERYSTRING_KEY_HOST)) {
            auto address = value.find("://") == value.npos ? "https://" + value : value;
            auto site = Url::Parse(address);
            // A development build may go to any address that can be parsed, other builds only to
            // hosts the deployment owns.
            if (site && (Engine::Device::Now().IsDevelopmentBuild() || Deployment::Current().Owns(site->host)))
                configuration.SetBaseUrl(address);
        } else if (is(AppConfiguration::QUERYSTRING_KEY_WEBVIEWDEBUG)) {
            // Any value but "true", in whichever case, turns the debug mode off.
            configuration.UseWebViewDebugMode = Engine::Culture::EqualIgnoringCase(value, "true");
        } else if (is(AppConfiguration::QUERYSTRING_KEY_ARBITRARY_SCENE)) {
            configuration.LoadArbitrarySceneWithName = value;
        } else if (is(AppConfiguration::QUERYSTRING_KEY_ARBITRARY_GAME)) {
            configuration.LoadArbitraryGameWithName = value;
        }
    }
}

}

std::string AppBridge::GetLaunchUri() {
    auto link = Engine::Device::Now().LaunchLink();
    Engine::Log::Info("[AppBridge]: GetLaunchUri - " + (link.empty() ? link : Engine::UrlForLog(link)));
    return link;
}

void AppBridge::OnCreated() { Engine::Device::Now().OnLink().Add({this, &AppBridge::ReceiveIncomingUrl}); }
// Must name the same object and method as the Add above, or the device would go on calling a
// destroyed component.
void AppBridge::OnDestroyed() { Engine::Device::Now().OnLink().Remove({this, &AppBridge::ReceiveIncomingUrl}); }

void AppBridge::ReceiveIncomingUrl(const std::string& url) {
    Engine::Log::Info("[AppBridge]: ReceiveIncomingUrl(" + Engine::UrlForLog(url) + ")");
    if (url.empty()) return;
    // Goes through a copy, because a callback may subscribe another one and so move the vector's
    // contents.
    for (auto& callback : std::vector(_uriCallbacks)) callback(url);
}

bool AppConfiguration::CleverOrWondeLogin() { return state->cleverOrWondeLogin; }
std::string& AppConfiguration::QRDeepLinkUrl() { return state->qrDeepLinkUrl; }

void AppConfiguration::LoadAppConfiguration() {
    auto& object = Engine::SceneObject::Create("AppConfiguration");
    // SetOptions itself changes scenes, and later links must still find this object.
    Engine::KeepAcrossScenes(object);
    auto& configuration = object.Add<AppConfiguration>();
    // The bridge comes with AppConfiguration through `Needs`. Subscribing precedes the launch
    // link, which is fetched and applied by hand because it isn't delivered through the
    // subscription.
    object.Find<AppBridge>()->SubscribeForNewUris({&configuration, &AppConfiguration::SetOptions});
    if (auto link = AppBridge::GetLaunchUri(); !link.empty()) configuration.SetOptions(link);
}

void AppConfiguration::SetOptions(const std::string& link) {
    auto url = Url::Parse(link);
    if (!url) return Engine::Log::Warning("[AppConfiguration]: a link can't be read and is ignored");
    if (url->scheme == "http" || url->scheme == "https") ApplySiteLink(*url, link);
    if (url->scheme == "kelvex3d") ApplyDeveloperLink(*url);
    // A readable link leads to "start" even if neither branch used it. If that scene is already
    // active, it isn't loaded again.
    if (Engine::Scenes::ActiveName() != "start") Engine::Scenes::Load("start");
}

REGISTER_TYPE(AppBridge)
REGISTER_TYPE(AppConfiguration)
BEFORE_FIRST_SCENE(AppConfiguration::LoadAppConfiguration)

}
