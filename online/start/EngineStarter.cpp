/*
 * Runs the start sequence as a chain of callbacks: subscribers first, then the client
 * configuration, the version check, a wait for texts, and at last a scene. The chain pauses at the
 * error screen until Retry and at the soft version screen until LoadMainScene is called from
 * outside. LoadMainScene can also run twice in one pass, when a scene or game asked for by a link
 * can't be opened.
 */
#include "online/start/EngineStarter.h"

#include "core/audio/VolumePrefsManager.h"
#include "core/build/BuildData.h"
#include "engine/base/ProcessWide.h"
#include "engine/device/Device.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "online/api/WebAPI.h"
#include "online/config/GlobalConfiguration.h"
#include "online/localisation/KelvexLocalizationManager.h"
#include "online/signin/GuestLogin.h"
#include "online/start/AppConfiguration.h"
#include "online/start/ArbitrarySceneLauncher.h"

namespace Kelvex::GamesFramework::App {

using Localization::KelvexLocalizationManager;

namespace {

// Process-wide, so others can subscribe before an EngineStarter exists.
Engine::ProcessWide<Engine::Event<>> appStarting;

void Say(const std::string& message) { Engine::Log::Info("[EngineStarter] " + message); }
void SayError(const std::string& message) { Engine::Log::Error("[EngineStarter] " + message); }

}

Engine::Event<>& OnAppStarting() { return *appStarting; }

void EngineStarter::OnStarted() {
    Engine::Log::SetAppLines(false);
    Say("Kelvex Zentu App Start");
    // A subscriber that throws a standard exception is logged and doesn't keep the app from
    // starting.
    try {
        OnAppStarting()();
    } catch (const std::exception& error) {
        SayError(std::string("An exception occurred in EngineStarter.PreVovezSetup: ") + error.what());
    }
    // From the first click on, all is as loud as it was left.
    Kelvex::Audio::VolumePrefsManager::LoadVolume();
    RequestConfiguration();
}

void EngineStarter::RequestConfiguration() {
    // Hidden before the request, so that a retry doesn't leave the old error standing; a new
    // failure shows it again.
    _errorScreen->SetActive(false);
    ::Synchronisation::WebAPI::GetClientConfiguration({this, &EngineStarter::OnConfiguration},
                                                      {this, &EngineStarter::OnConfigurationError});
}

void EngineStarter::Retry() { RequestConfiguration(); }

void EngineStarter::OnConfigurationError(int code, const std::string& message) {
    SayError("Error: (" + std::to_string(code) + ") " + message);
    _errorScreen->SetActive(true);
}

void EngineStarter::OnConfiguration(const ::Synchronisation::ClientConfiguration& configuration) {
    Say("Configuration: " + Engine::KindOf<::Synchronisation::ClientConfiguration>().Write(&configuration, {}).dump());
    // Stored before the version check, because the user can go on from the soft screen without
    // coming through here again.
    GlobalConfiguration::Now().LoadConfiguration(configuration);
    int version = BuildData::Current().VersionNumber;
    // The harder limit is tested first, as a version below it is usually below the other too. With
    // a minimum of 10 and 12 recommended, 9 gets the hard screen, 11 the soft one, and 12 goes on.
    // Either screen ends this path.
    if (version < configuration.options.minimum_version) return _versionScreenHard->SetActive(true);
    if (version < configuration.options.recommended_version) return _versionScreenSoft->SetActive(true);
    // Goes on when the texts are refreshed or the time is up, so a slow connection can't hold the
    // start for good.
    KelvexLocalizationManager::WaitForRefreshOrTimeout(LOCALIZATION_REFRESH_TIMEOUT,
                                                       {this, &EngineStarter::LoadMainScene});
}

void EngineStarter::LoadMainScene() {
    auto& wishes = GlobalConfiguration::Now();
    if (!wishes.LoadArbitraryGameWithName.empty() || !wishes.LoadArbitrarySceneWithName.empty()) {
        Say("Not performing normal start because we need to load an arbitrary game");
        // The launcher gets this same method as its way back. It clears the wishes before calling
        // it, so the second pass skips this branch and starts normally. The launcher is expected
        // in the scene "start".
        return Engine::World::Now().Find<ArbitrarySceneLauncher>()->LaunchFromLink({this, &EngineStarter::LoadMainScene});
    }
    Say("Performing normal start");
    // The soft screen may still be up when its "later" leads here.
    _versionScreenSoft->SetActive(false);
    _errorScreen->SetActive(false);
    // Single sign-on goes on in the web view, where the device has one.
    if (AppConfiguration::CleverOrWondeLogin() && Engine::Scenes::Has("app")) return Engine::Scenes::Load("app");
    // The login scene is loaded from the callback, so that the guest login flag has been checked
    // by then.
    Login::GuestLogin::GuestLoginFeatureFlagChecker::CheckForFeatureFlag([] { Engine::Scenes::Load("mobile-login"); });
}

void EngineStarter::OpenAppStore() {
    auto& device = Engine::Device::Now();
    // Android hands "market" addresses to the app store, which opens the page of the given
    // identifier.
    device.OpenAddress("market://details?id=" + device.AppIdentifier());
}

REGISTER_TYPE(EngineStarter)

}
