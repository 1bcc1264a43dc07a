/*
 * Watches one batch of bundles, a frame at a time, and passes its state to the listener: progress
 * while it runs, then either failure or completion. OnFrame forgets the batch when it has ended or
 * when the listener is gone, and does nothing until LoadBundle sets another.
 */
#include "core/loading/SceneBundleLoader.h"

namespace Kelvex::Loading {

using GamesFramework::Assets::AssetBundleManager;

void SceneBundleLoader::LoadBundle(const std::string& sceneBundleName, ISceneBundleLoadCallbacks& listener) {
    _assetBundlesLoadOperation = AssetBundleManager::LoadBundle(sceneBundleName, true);
    _listener = listener;
}

void SceneBundleLoader::CancelLoadBundle() {
    if (_assetBundlesLoadOperation) {
        AssetBundleManager::CancelBatch(*_assetBundlesLoadOperation);
        _assetBundlesLoadOperation.reset();
        return;
    }
    AssetBundleManager::UnloadAllBundles();
    AssetBundleManager::CancelAllActiveLoads();
}

void SceneBundleLoader::OnFrame() {
    if (!_assetBundlesLoadOperation) return;
    if (!_listener) return _assetBundlesLoadOperation.reset();
    // A copy, because the batch is still asked for its outcome after the member has been reset.
    auto batch = *_assetBundlesLoadOperation;
    if (!batch.Failed() && !batch.IsDone()) return _listener->SceneBundleLoadProgress(batch.Progress());
    // Forgotten first: the listener may begin another load.
    _assetBundlesLoadOperation.reset();
    batch.Failed() ? _listener->SceneBundleLoadFailed() : _listener->SceneBundleLoadComplete();
}

REGISTER_TYPE(SceneBundleLoader)

}
