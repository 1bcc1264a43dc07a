/*
 * Takes a game from its session to its open scene, checking on each frame how far it has come.
 * StartLoading asks for the scene's bundles; OnFrame waits for them, then for the avatar
 * collection, and StartSceneLoad then opens the scene in the background. A failure seen on the way
 * goes through ShowError to Leave, which a cancel reaches directly and which acts only once. Two
 * further components show coin bonuses by copying a template for each bonus model.
 */
#include "framework/loading/GameLoader.h"

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "core/text/SafeString.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"

namespace Kelvex::Games::Loading {

using Avatar3D::AvatarAssetBundleLoader;
using GamesFramework::Assets::AssetBundleManager;
using GamesFramework::Manager::GameExitReason;

void PersistentLoaderContentContainer::ShowGameLaunchScreen(const GamesFramework::Common::GameMetadata& game, const std::string& scope,
                                                            const std::optional<::Synchronisation::GameStatisticsResponse>& statistics) {
    if (_gameLaunchScreen) _gameLaunchScreen->Show(game, scope, statistics);
}

void GameLoader::OnCreated() {
    _errorCanvas->SetActive(false);
    _lobby->Object().SetActive(false);
    _loadingText->SetTerm(_loadingBarLoadingMessage.term);
}

void GameLoader::StartLoading(SceneSession& session) {
    _sceneSession = session;
    auto pattern = _gameTitlePattern.Text();
    // The space comes with the name, not with the pattern: with the fallback, "Chess" gives
    // "Loading Chess..." and an empty name gives "Loading...".
    _gameTitle->SetText(Utils::SafeString::Format(pattern.empty() ? "Loading{0}..." : pattern, session.DisplayName.empty() ? "" : " " + session.DisplayName));
    _loadingTracker->TrackStartedDownloadingBundles();
    _assetBundlesLoadOperation = AssetBundleManager::LoadAllRequiredBundles(session.SceneBundle);
    // An avatar load that failed earlier gets another try here, since OnFrame gives up when the
    // bundles are done and the avatars still count as failed.
    if (auto avatars = AvatarAssetBundleLoader::Instance(); avatars->Failed) avatars->RetryLoad();
}

void GameLoader::OnFrame() {
    if (_isOver || !_sceneSession) return;
    if (_sceneLoad) {
        // Once the scene is loading only a failure matters here; success is handled by the
        // callback given in StartSceneLoad.
        if (_sceneLoad->HasFailed()) ShowError("_sceneLoad.Failed");
        return;
    }
    if (_sceneSession->Failed) return ShowError("_sceneSession.Failed");
    if (!_assetBundlesLoadOperation) return;
    if (_assetBundlesLoadOperation->Failed()) return ShowError("_assetBundlesLoadOperation.Failed");
    if (!_assetBundlesLoadOperation->IsDone()) return _loadingBar->SetProgress(_assetBundlesLoadOperation->Progress());
    // Every game may show the child's avatar.
    auto avatars = AvatarAssetBundleLoader::Instance();
    // Neither a collection nor a failure means that the avatars are still on their way, so the
    // next frame asks again.
    if (!avatars->Collection && !avatars->Failed) return;
    // Dropped before the next step, so that after an avatar failure Leave unloads the bundles
    // instead of cancelling a batch that is already done.
    _assetBundlesLoadOperation.reset();
    avatars->Collection ? StartSceneLoad() : ShowError("AvatarAssetBundleLoader failed to load");
}

void GameLoader::ShowError(const std::string& reason) {
    // Nothing else tells a developer that the metadata names a wrong one.
    Log::Fault("The scene " + _sceneSession->Scene + " can't be loaded from the folder " + _sceneSession->SceneBundle, Log::Level::Warning);
    _loadingBar->Object().SetActive(false);
    _loadingText->Object().SetActive(false);
    // StartSceneLoad hides the menu, so a scene that fails after that needs it shown again.
    _menuContainer->SetActive(true);
    _errorCanvas->SetActive(true);
    Leave(reason);
}

void GameLoader::Leave(const std::string& error) {
    // The first call wins: a cancel after an error, or the reverse, neither exits again nor
    // changes the reason.
    if (std::exchange(_isOver, true)) return;
    if (_assetBundlesLoadOperation) {
        AssetBundleManager::CancelBatch(*_assetBundlesLoadOperation);
    } else {
        // Without a batch the bundles are either complete or not yet asked for, so there is no
        // single operation to cancel.
        AssetBundleManager::UnloadAllBundles();
        AssetBundleManager::CancelAllActiveLoads();
    }
    if (!error.empty()) _loadingTracker->TrackDownloadingBundlesError();
    _gameExiter->ExitGame(error.empty() ? GameExitReason::LobbyCancelled : GameExitReason::ErrorQuit, error);
    if (_sceneSession) Destroy(_sceneSession->Object());
    // It would stay over whatever comes next.
    if (_sceneLoad) _persistentContentContainer->EndLoading();
}

void GameLoader::StartSceneLoad() {
    _loadingTracker->TrackFinishedDownloadingBundles();
    _menuContainer->SetActive(false);
    // Has to come before the scene load, or the launch content would go away together with the
    // loading scene.
    KeepAcrossScenes(_persistentContentContainer->Object());
    _lobby->Object().SetActive(true);
    _lobby->Initialise(_sceneSession->DisplayName);
    _loadingBar->SetProgress(1);
    _loadingText->SetTerm(_loadingBarInitialisingMessage.term);
    // The loader is gone by the time that the scene opens: session and launch screen then belong to the scene.
    _sceneLoad = Scenes::LoadInBackground(_sceneSession->Scene, {_sceneSession.Get(), [session = _sceneSession, content = _persistentContentContainer] {
                                                        auto& scene = World::Now().ActiveScene();
                                                        // The session changes scenes before it is told that
                                                        // it has entered the new one.
                                                        World::Now().MoveToScene(session->Object(), scene);
                                                        if (content) World::Now().MoveToScene(content->Object(), scene);
                                                        session->EnteredTargetScene();
                                                    }});
}

void CoinMultiplierDisplay::Initialise(const CoinBonuses::CoinBonusModel& model) {
    if (model.bonusGraphicTemplate) Copy(*model.bonusGraphicTemplate, parentObj.Get());
    parentObj->SetActive(true);
}

void CoinMultiplierDisplayManager::SetMultipliersElements() {
    auto& session = GamesFramework::LatestGameSession();
    // The session is tested first, so a call that comes too early leaves _initialised false and a
    // later one can still do the work.
    if (!session || std::exchange(_initialised, true)) return;
    for (auto [model, multiplier] : coinBonusModelContainer->ModelsFor(session->options.home_multiplier, session->options.contest_multiplier))
        Copy(coinMultiplierDisplayTemplate, parentTf.Get()).Initialise(*model);
}

REGISTER_TYPE(PersistentLoaderContentContainer)
REGISTER_TYPE(GameLoader)
REGISTER_TYPE(CoinMultiplierDisplay)
REGISTER_TYPE(CoinMultiplierDisplayManager)

}
