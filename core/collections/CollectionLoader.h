#pragma once
#include <memory>
#include <string>
#include <vector>

#include "core/collections/SpriteCollection.h"
#include "engine/routines/Routine.h"

namespace Kelvex::CollectionLoaders {
using namespace Engine;

/// Fetches one data asset out of a content bundle. Derive from it for each kind of catalogue.
class CollectionLoader : public Component {
public:
    using Found = Callback<std::shared_ptr<const Asset>>;

    /// The bundle comes with those that the build record lists for it, or only with `dependencyBundleNames`.
    void LoadCollectionObject(const std::string& mainAssetBundleName, const std::string& collectionName, Found onSuccess,
                              Callback<> onFail = {}, bool manuallySpecifyDependencies = false,
                              const std::vector<std::string>& dependencyBundleNames = {});
    /// The same, for other routines to wait for. A failure is logged.
    static Routine LoadCollectionObjectRoutine(std::string mainAssetBundleName, std::string collectionName, Found onSuccess,
                                               Callback<> onFail, bool manuallySpecifyDependencies,
                                               std::vector<std::string> dependencyBundleNames);

private:
    DESCRIBE(CollectionLoader, (Component))
};

}

/// Has the sprites of one bundle ready for a screen:
///
///     icons->OnCollectionLoaded([this] { _icon->SetSprite(icons->Collection->GetSprite("badge")); });
class SpriteCollectionLoader : public Kelvex::CollectionLoaders::CollectionLoader {
public:
    Engine::AssetRef<Kelvex::SpriteCollection::SpriteCollection> Collection;

    const std::string& TextureBundleName() const { return textureBundleName; }
    /// Calls one of both: at once when the collection is there, else within 0.2 seconds of its arrival, or when it can't be
    /// had. Whoever asks after that has it fetched once more.
    void OnCollectionLoaded(Engine::Callback<> callback, Engine::Callback<> onFail = {});
    void OnStarted() override { Fetch(); }

private:
    void OnCollectionObjectLoaded(std::shared_ptr<const Engine::Asset> object);
    void Fetch();
    Engine::Routine WaitForCollection(Engine::Callback<> callback, Engine::Callback<> onFail);
    std::string textureBundleName, textureCollectionName;
    bool _hasFailed = false;
    DESCRIBE(SpriteCollectionLoader, (CollectionLoader), textureBundleName, textureCollectionName)
};

/// Shows one sprite of a bundle as a picture below `parent`.
class SpriteFromAssetBundleLoader : public Engine::Component {
public:
    void OnStarted() override;

private:
    Engine::Routine Load();
    Engine::Ref<Engine::SceneObject> parent;
    std::string bundleName, spriteName;
    DESCRIBE(SpriteFromAssetBundleLoader, (Component), parent, bundleName, spriteName)
};
