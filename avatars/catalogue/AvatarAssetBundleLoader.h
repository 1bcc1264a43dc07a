#pragma once
#include "avatars/catalogue/AvatarItemsCollection.h"
#include "core/collections/CollectionLoader.h"

namespace Kelvex::Avatar3D {

/// Has the catalogue ready for all who show avatars; there is one of it, which outlives scenes.
///
///     if (auto catalogue = AvatarAssetBundleLoader::Instance()->Collection) Dress(*catalogue);
class AvatarAssetBundleLoader : public CollectionLoaders::CollectionLoader {
public:
    static constexpr const char* AVATAR_ITEMS_COLLECTION_NAME = "Avatar Items Collection";
    static constexpr int MaxLoadAttempts = 3;
    static constexpr float RetryDelaySeconds = 3;

    /// Made, and begun, when somebody first asks for it.
    static Engine::Ref<AvatarAssetBundleLoader> Instance();

    Engine::AssetRef<AvatarItemsCollection> Collection;
    bool Failed = false, IsLoading = false;

    void BeginLoad();
    void RetryLoad() { BeginLoad(); }
    /// Calls once, as soon as the catalogue is there, or the other one when it won't come.
    void OnCollectionLoaded(Engine::Callback<const AvatarItemsCollection&> callback, Engine::Callback<> onFailed = {});

    void OnCreated() override;

private:
    void Take(Engine::AssetRef<AvatarItemsCollection> catalogue);
    Engine::Routine LoadWithRetries();
    Engine::Routine WaitForCollection(Engine::Callback<const AvatarItemsCollection&> callback, Engine::Callback<> onFailed);
    Engine::RunningRoutine _load;
    DESCRIBE(AvatarAssetBundleLoader, (CollectionLoader), RetryLoad)
};

}
