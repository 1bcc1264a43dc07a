/*
 * Keeps one catalogue loader alive across scenes and fills its Collection, from the app's own
 * assets if they have it and otherwise from a bundle. Both ways end in Take, which prepares the
 * items before Collection is set. Collection and Failed are the state that the loading routine
 * leaves behind and that OnCollectionLoaded and WaitForCollection read to choose a callback.
 */
#include "avatars/catalogue/AvatarAssetBundleLoader.h"

#include "engine/base/ProcessWide.h"
#include "engine/content/Assets.h"
#include "engine/log/Log.h"
#include "engine/object/Guard.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

namespace {
ProcessWide<Ref<AvatarAssetBundleLoader>> instance;
}

Ref<AvatarAssetBundleLoader> AvatarAssetBundleLoader::Instance() {
    if (!*instance) {
        auto& object = SceneObject::Create("Avatar Catalogue");
        KeepAcrossScenes(object);
        // OnCreated fills instance, not this method, so the return below relies on it having run
        // by then.
        object.Add<AvatarAssetBundleLoader>();
    }
    return *instance;
}

void AvatarAssetBundleLoader::OnCreated() {
    // A second loader removes itself before it starts loading, so the first keeps its place.
    if (*instance) return Destroy(Object());
    *instance = this;
    BeginLoad();
}

void AvatarAssetBundleLoader::BeginLoad() {
    // A retry must not leave two routines writing the same fields.
    _load.Stop();
    Failed = false;
    // What ships with the app needs no fetching.
    Take(Assets::Find<AvatarItemsCollection>(AVATAR_ITEMS_COLLECTION_NAME));
    // Take has just overwritten Collection, with nothing if the assets lack it, so a retry fetches
    // again.
    IsLoading = !Collection;
    if (IsLoading) _load = StartRoutine(*this, LoadWithRetries());
}

void AvatarAssetBundleLoader::Take(AssetRef<AvatarItemsCollection> catalogue) {
    if (catalogue)
        for (auto& item : catalogue->items) {
            if (!item) continue;
            item->ConvertStringBlockToColourPalette();
            Guard("scores for dressing up", this, [&] { item->DressUpClothingItemScoresToDicitonary(); });
        }
    Collection = std::move(catalogue);
}

Routine AvatarAssetBundleLoader::LoadWithRetries() {
    for (int attempt = 1; attempt <= MaxLoadAttempts; ++attempt) {
        CollectionLoader::Found found{this, [this](std::shared_ptr<const Asset> object) {
            // An object of another type casts to null, which leaves Collection empty and makes the
            // attempt count as failed.
            Take(std::dynamic_pointer_cast<const AvatarItemsCollection>(object));
            if (!Collection)
                Log::Error("AvatarAssetBundleLoader: was not able to convert obtained collection object to type "
                           "AvatarItemsCollection");
        }};
        auto loading = LoadCollectionObjectRoutine("avatar-3d", AVATAR_ITEMS_COLLECTION_NAME, found, {}, true, {"common-shaders"});
        co_await loading;
        if (Collection) break;
        std::string which = std::to_string(attempt) + " of " + std::to_string(MaxLoadAttempts);
        if (attempt < MaxLoadAttempts) {
            Log::Error("AvatarAssetBundleLoader: load attempt " + which + " failed. Retrying in 3 seconds.");
            // With three attempts there are two pauses, after the first and the second.
            co_await Seconds(RetryDelaySeconds);
        } else {
            Log::Error("AvatarAssetBundleLoader: final load attempt (" + which +
                       ") failed. Avatar collection will not be available.");
            Failed = true;
        }
    }
    IsLoading = false;
}

void AvatarAssetBundleLoader::OnCollectionLoaded(Callback<const AvatarItemsCollection&> callback, Callback<> onFailed) {
    if (Failed) return onFailed();
    if (Collection) callback(*Collection);
    else StartRoutine(*this, WaitForCollection(callback, onFailed));
}

Routine AvatarAssetBundleLoader::WaitForCollection(Callback<const AvatarItemsCollection&> callback, Callback<> onFailed) {
    while (!Collection && !Failed) co_await Seconds(0.2f);
    // The loop looks every 0.2 seconds. If a retry clears Failed between two looks, the wait
    // simply goes on.
    if (Collection) callback(*Collection);
    else onFailed();
}

REGISTER_TYPE(AvatarAssetBundleLoader)

}
