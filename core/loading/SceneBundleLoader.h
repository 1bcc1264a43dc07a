#pragma once
#include "core/content/AssetBundleManager.h"

namespace Kelvex::Loading {
using namespace Engine;

/// Hears how the load of a scene's bundles goes.
class ISceneBundleLoadCallbacks {
public:
    virtual ~ISceneBundleLoadCallbacks() = default;
    virtual void SceneBundleLoadFailed() = 0;
    /// From 0 to 1.
    virtual void SceneBundleLoadProgress(float progress) = 0;
    virtual void SceneBundleLoadComplete() = 0;
};

/// Loads the bundle of a scene, with those that it needs, and tells a listener once a frame how it goes.
class SceneBundleLoader : public Component {
public:
    void LoadBundle(const std::string& sceneBundleName, ISceneBundleLoadCallbacks& listener);
    /// Gives up the load; without one, all bundles.
    void CancelLoadBundle();
    void OnFrame() override;

private:
    std::optional<GamesFramework::Assets::AssetBundleBatch> _assetBundlesLoadOperation;
    Ref<ISceneBundleLoadCallbacks> _listener;
    DESCRIBE(SceneBundleLoader, (Component), CancelLoadBundle)
};

}
