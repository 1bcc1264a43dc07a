#pragma once
#include "engine/describe/Type.h"
#include "online/config/ClientConfiguration.h"

namespace Kelvex::GamesFramework::App {

/// Takes the app from its first scene to sign-in: fetches the client configuration, checks whether this version may
/// still run, and gives newer texts a moment to arrive. It runs again whenever the scene "start" is opened.
class EngineStarter : public Engine::Component {
public:
    static constexpr float LOCALIZATION_REFRESH_TIMEOUT = 5;

    void OnStarted() override;
    /// Also the "later" of the recommended update.
    void LoadMainScene();
    void OpenAppStoreButtonHandler() { OpenAppStore(); }
    static void OpenAppStore();
    /// Another try after the error screen.
    void Retry();

private:
    void RequestConfiguration();
    void OnConfiguration(const ::Synchronisation::ClientConfiguration& configuration);
    void OnConfigurationError(int code, const std::string& message);

    Engine::Ref<Engine::SceneObject> _errorScreen, _versionScreenSoft, _versionScreenHard;
    DESCRIBE(EngineStarter, (Component), _errorScreen, _versionScreenSoft, _versionScreenHard, LoadMainScene,
             OpenAppStoreButtonHandler, Retry)
};

/// For those who have something to fetch while the app starts; raised at each pass of the start sequence.
Engine::Event<>& OnAppStarting();

}
