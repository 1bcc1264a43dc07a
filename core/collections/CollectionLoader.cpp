/*
 * Gets assets out of content bundles in routines and hands them on through callbacks. The general
 * loader loads a batch of bundles and takes one object from it. The sprite collection loader
 * builds on that: it fetches when it starts, keeps the result or a failure flag, and lets waiters
 * poll both. The last loader goes its own way, with a single bundle and a picture made from its
 * sprite.
 */
#include "core/collections/CollectionLoader.h"

#include "core/content/AssetBundleManager.h"
#include "engine/log/Log.h"
#include "engine/ui/Image.h"

using namespace Engine;
using Kelvex::GamesFramework::Assets::AssetBundleManager;

namespace Kelvex::CollectionLoaders {

void CollectionLoader::LoadCollectionObject(const std::string& mainAssetBundleName, const std::string& collectionName,
                                            Found onSuccess, Callback<> onFail, bool manuallySpecifyDependencies,
                                            const std::vector<std::string>& dependencyBundleNames) {
    StartRoutine(*this, LoadCollectionObjectRoutine(mainAssetBundleName, collectionName, onSuccess, onFail,
                                                    manuallySpecifyDependencies, dependencyBundleNames));
}

// The texts and the list are taken by value, since the routine can still run after the caller's
// own are gone.
Routine CollectionLoader::LoadCollectionObjectRoutine(std::string mainAssetBundleName, std::string collectionName,
                                                      Found onSuccess, Callback<> onFail, bool manuallySpecifyDependencies,
                                                      std::vector<std::string> dependencyBundleNames) {
    std::vector<std::string> names{mainAssetBundleName};
    names.insert(names.end(), dependencyBundleNames.begin(), dependencyBundleNames.end());
    // Without `manuallySpecifyDependencies` the given dependency names have no effect.
    auto batch = manuallySpecifyDependencies ? AssetBundleManager::LoadSpecifiedBundles(names)
                                             : AssetBundleManager::LoadBundle(mainAssetBundleName, true);
    auto taking = AssetBundleManager::TakeObject(batch, mainAssetBundleName, collectionName, onSuccess, onFail);
    co_await taking;
}

}

void SpriteCollectionLoader::Fetch() {
    _hasFailed = false;
    // The closing true with no names given means that this bundle is loaded alone.
    LoadCollectionObject(textureBundleName, textureCollectionName, {this, &SpriteCollectionLoader::OnCollectionObjectLoaded},
                         {this, [this] { _hasFailed = true; }}, true);
}

void SpriteCollectionLoader::OnCollectionObjectLoaded(std::shared_ptr<const Asset> object) {
    // The cast gives null for an asset of another type, which then counts as a failure just as a
    // missing one does.
    Collection = std::dynamic_pointer_cast<const Kelvex::SpriteCollection::SpriteCollection>(object);
    _hasFailed = !Collection;
    if (_hasFailed) Log::Error("Was not able to convert obtained collection object to type SpriteCollection");
}

void SpriteCollectionLoader::OnCollectionLoaded(Callback<> callback, Callback<> onFail) {
    if (Collection) return callback();
    // Fetching clears the flag before the wait begins; otherwise the routine below would see the
    // old failure and call `onFail` at once. Those who ask while the new fetch runs only wait for
    // it.
    if (_hasFailed) Fetch();
    StartRoutine(*this, WaitForCollection(callback, onFail));
}

// With neither a collection nor a failure it goes on waiting, so one may ask before the loader has
// started.
Routine SpriteCollectionLoader::WaitForCollection(Callback<> callback, Callback<> onFail) {
    while (!Collection && !_hasFailed) co_await Seconds(0.2f);
    Collection ? callback() : onFail();
}

void SpriteFromAssetBundleLoader::OnStarted() { StartRoutine(*this, Load()); }

Routine SpriteFromAssetBundleLoader::Load() {
    auto load = AssetBundleManager::LoadSingleBundle(bundleName);
    while (!load->IsDone()) co_await NextFrame();
    auto object = load->GetTemplate(spriteName);
    auto sprite = std::dynamic_pointer_cast<const Sprite>(object);
    // A missing object also leaves `sprite` null, so this case is tested first to log the right
    // message.
    if (!object) {
        Log::Error("Was not able to load object with name: " + spriteName + " from bundle: " + bundleName);
    } else if (!sprite) {
        Log::Error("Loaded object was not a sprite");
    } else {
        auto& picture = SceneObject::Create("Asset bundle image", parent.Get());
        picture.Add<Rectangle>().SetSize({400, 400});
        picture.Add<Image>().SetSprite(sprite);
    }
}

REGISTER_TYPE(SpriteCollectionLoader)
REGISTER_TYPE(SpriteFromAssetBundleLoader)
