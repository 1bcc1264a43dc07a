/*
 * Opens a scene or game by name in two steps: a request is noted, then each frame moves it on
 * until its bundles are there and the scene can load. A scene and a game have separate slots, and
 * a new request replaces the one in its slot. Failures of either kind meet in GiveUp, which
 * returns control to whoever called LaunchFromLink.
 */
#include "online/start/ArbitrarySceneLauncher.h"

#include "core/build/BuildData.h"
#include "core/scenes/KelvexCore.h"
#include "engine/content/Assets.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scenes.h"
#include "online/config/GlobalConfiguration.h"
#include "online/records/GameMetadata.h"

namespace Kelvex::GamesFramework::App {

void ArbitrarySceneLauncher::LaunchScene(const std::string& sceneName) {
    auto bundles = KelvexCore::Scenes::ArbitraryBundledScenes();
    // Inserting leaves existing keys alone, so for a scene in both lists the bundle from
    // ArbitraryBundledScenes counts.
    bundles.insert(BuildData::Current().Scenes.begin(), BuildData::Current().Scenes.end());
    auto bundle = bundles.find(sceneName);
    // An unknown name is accepted here with an empty bundle; GoOn finds out whether such a scene
    // exists.
    _scene = Launch{sceneName, bundle == bundles.end() ? "" : bundle->second, {}};
}

void ArbitrarySceneLauncher::LaunchGame(const std::string& gameName) {
    auto game = Engine::Assets::Find<Common::GameMetadata>("GameInformation/" + gameName);
    if (!game) return GiveUp("Could not find game information for " + gameName);
    _game = Launch{game->GameSceneName, game->GameBundleName, {}};
}

void ArbitrarySceneLauncher::LaunchFromLink(Engine::Callback<> otherwise) {
    // Set before launching, because LaunchGame can give up at once.
    _otherwise = std::move(otherwise);
    // A copy on purpose: GiveUp clears the shared wishes, and the names passed on below must
    // survive that.
    auto wishes = GlobalConfiguration::Now();
    if (!wishes.LoadArbitrarySceneWithName.empty()) LaunchScene(wishes.LoadArbitrarySceneWithName);
    if (!wishes.LoadArbitraryGameWithName.empty()) LaunchGame(wishes.LoadArbitraryGameWithName);
}

void ArbitrarySceneLauncher::OnFrame() {
    GoOn(_scene);
    GoOn(_game);
}

// Without a bundle all is settled in one call. With one, the first call starts the download and
// later calls return until it is done.
void ArbitrarySceneLauncher::GoOn(std::optional<Launch>& launch) {
    if (!launch) return;
    if (!launch->bundle.empty() && !launch->loading)
        launch->loading = Assets::AssetBundleManager::LoadAllRequiredBundles(launch->bundle);
    if (launch->loading && !launch->loading->IsDone()) return;
    if (launch->loading && launch->loading->Failed())
        GiveUp("Load " + launch->scene + " failed because failed to download asset bundle for it");
    else if (!Engine::Scenes::Has(launch->scene))
        GiveUp("There is no scene called " + launch->scene);
    else if (launch->scene == Engine::Scenes::ActiveName())
        // It would follow the link once more, and so on.
        GiveUp("The link leads back to " + launch->scene);
    else
        Engine::Scenes::Load(launch->scene);
    // Failed or not, the request is over; otherwise the next frame would repeat it.
    launch.reset();
}

void ArbitrarySceneLauncher::GiveUp(const std::string& error) {
    Engine::Log::Error(error);
    if (!_otherwise) return;
    auto& wishes = GlobalConfiguration::Now();
    // The wishes go before the callback runs, since the start sequence would otherwise see them
    // and launch the same thing again.
    wishes.LoadArbitrarySceneWithName.clear();
    wishes.LoadArbitraryGameWithName.clear();
    // The member is emptied before the call, so the callback runs once and may set a new one.
    std::exchange(_otherwise, {})();
}

REGISTER_TYPE(ArbitrarySceneLauncher)

}
