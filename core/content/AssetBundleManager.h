#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/content/ContentLoad.h"
#include "core/content/Manifest.h"
#include "engine/describe/Type.h"
#include "engine/routines/Routine.h"

namespace Kelvex::GamesFramework::Assets {

/// Loads that belong together, with a common progress.
class AssetBundleBatch {
public:
    explicit AssetBundleBatch(const std::vector<std::shared_ptr<ITemplatesLoad>>& loads = {});

    /// The bundles' names, joined with "-".
    std::string Name() const;
    /// Whether any load failed.
    bool Failed() const;
    /// Whether every load ended, failed ones too.
    bool IsDone() const;
    /// The mean of the loads' progress, from 0 to 1.
    float Progress() const;
    const std::map<std::string, std::shared_ptr<ITemplatesLoad>>& GetAssetBundles() const { return _loadOperations; }

private:
    std::map<std::string, std::shared_ptr<ITemplatesLoad>> _loadOperations;
};

/// Turns the names of content bundles into downloads. There is at most one load per name; it is looked at
/// once a frame and nothing else moves it on. Retries, time limits and screens are the callers' business:
///
///     _batch = AssetBundleManager::LoadAllRequiredBundles("minigolf");
///     ...                                                      // each frame:
///     if (_batch.Failed()) ...
///     else if (_batch.IsDone()) Scenes::Load("minigolf");
///     else _bar->SetProgress(_batch.Progress());
class AssetBundleManager : public Component {
public:
    static std::string GetBundleUrl(const std::string& bundleName);
    static AssetBundleBatch LoadBundle(const std::string& bundleName, bool withDependencies);
    /// The bundle with those that the build record lists for it.
    static AssetBundleBatch LoadAllRequiredBundles(const std::string& sceneBundleName);
    static std::vector<std::string> GetAllRequiredBundles(const std::string& sceneBundleName);
    static AssetBundleBatch LoadSpecifiedBundles(const std::vector<std::string>& bundleNames);
    static std::shared_ptr<ITemplatesLoad> LoadSingleBundle(const std::string& bundleName);
    /// Loads a bundle with its dependencies and hands on one object of it; a failure is logged first.
    ///
    ///     StartRoutine(*this, AssetBundleManager::LoadObjectFromBundle("badges", "Gold", {this, &Shelf::Show}));
    static Routine LoadObjectFromBundle(std::string assetBundle, std::string assetName,
                                        Callback<std::shared_ptr<const Asset>> onSuccess, Callback<> onFail = {});
    /// Waits for the batch and hands on one object out of one of its bundles; a failure is logged first.
    static Routine TakeObject(AssetBundleBatch batch, std::string assetBundle, std::string assetName,
                              Callback<std::shared_ptr<const Asset>> onSuccess, Callback<> onFail);
    static bool IsBundleLoaded(const std::string& bundleName);

    /// Unloading leaves what was taken from a bundle usable.
    static void UnloadBundle(const std::string& bundleName);
    static void UnloadAllBundles();
    /// Unloads the batch's bundles, even those that another batch uses too.
    static void CancelBatch(const AssetBundleBatch& batch);
    /// Ends the downloads that still run.
    static void CancelAllActiveLoads();

    void OnCreated() override;
    void OnFrame() override;

    DESCRIBE(AssetBundleManager, (Component))
};

}
