#pragma once
#include <optional>
#include <string>

#include "core/content/AssetBundleManager.h"
#include "engine/describe/Type.h"

namespace Kelvex::GamesFramework::App {

/// For developers: opens any scene or game by name, with its content bundles. The scene "start" holds one, which takes
/// up the wishes of the launch link.
class ArbitrarySceneLauncher : public Engine::Component {
public:
    void LaunchScene(const std::string& sceneName);
    /// By the name of its record among the resources, "GameInformation/…".
    void LaunchGame(const std::string& gameName);
    /// Launches what a developer's link asked for. When there is no such thing, the wish is forgotten and `otherwise` runs.
    void LaunchFromLink(Engine::Callback<> otherwise);
    void OnFrame() override;

private:
    /// A scene on its way.
    struct Launch {
        std::string scene, bundle;
        std::optional<Assets::AssetBundleBatch> loading;
    };
    void GoOn(std::optional<Launch>& launch);
    void GiveUp(const std::string& error);
    std::optional<Launch> _scene, _game;
    Engine::Callback<> _otherwise;
    DESCRIBE(ArbitrarySceneLauncher, (Component), LaunchScene, LaunchGame)
};

}
