#pragma once
#include "core/collections/CollectionLoader.h"
#include "world/items/ItemsCollection.h"

namespace Kelvex::Vovez::LearningSummary {
using namespace Engine;

/// Fetches the prizes of contests, once for as long as the app runs.
class ContestItemsCollectionLoader : public CollectionLoaders::CollectionLoader {
public:
    static constexpr const char* ContestItemsCollectionName = "WorldContestItemsCollection";
    using Prizes = AssetRef<Games::Garden::ItemsCollection>;

    /// It takes at least so many seconds, so that whatever shows meanwhile does not flash; but not once they are there.
    static void Load(Callback<Prizes> onSuccess, Callback<> onFailure, float leastSeconds);

private:
    Prizes Collection;
    DESCRIBE(ContestItemsCollectionLoader, (CollectionLoader))
};

}
