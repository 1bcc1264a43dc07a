#pragma once
#include "core/collections/CollectionLoader.h"
#include "world/items/ItemsCollection.h"

namespace Kelvex::Vovez::Messages {
using namespace Engine;

/// Has the things for house and garden ready that can be earned in a week. There is one of it, which outlives scenes.
///
///     if (auto things = LearnerItemsCollectionLoader::Collection()) Show(things->GetItem(reward.item_code));
class LearnerItemsCollectionLoader : public CollectionLoaders::CollectionLoader {
public:
    using Items = AssetRef<Games::Garden::ItemsCollection>;
    static constexpr const char* CollectionAssetName = "WorldLearnerItemsCollection";
    /// Whoever needs the things waits for them at most so many times so many seconds.
    static constexpr float WaitInterval = 3;
    static constexpr int MaxWaitAttempts = 2;

    /// None until somebody has wanted them.
    static Ref<LearnerItemsCollectionLoader> Instance();
    static const Items& Collection();
    static void Preload() { Load(); }
    static void Load(Callback<const Items&> onSuccess = {}, Callback<> onFailure = {});
    /// Also ends when they don't come in time.
    static Routine WaitForCollection();

    void OnCreated() override;

private:
    DESCRIBE(LearnerItemsCollectionLoader, (CollectionLoader))
};

/// In the app's first scene: the things are on their way before anybody comes home.
class LearnerItemsPreloader : public Component {
public:
    void OnCreated() override;
    DESCRIBE(LearnerItemsPreloader, (Component))
};

}
