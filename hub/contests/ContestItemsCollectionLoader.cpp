/*
 * Loads the contest prizes through a single loader object that lives across scenes, and hands the
 * kept collection to later callers.
 */
#include "hub/contests/ContestItemsCollectionLoader.h"

#include "engine/animation/Animate.h"
#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"

namespace Kelvex::Vovez::LearningSummary {

namespace {
ProcessWide<Ref<ContestItemsCollectionLoader>> instance;
}

void ContestItemsCollectionLoader::Load(Callback<Prizes> onSuccess, Callback<> onFailure, float leastSeconds) {
    if (!*instance) {
        auto& object = SceneObject::Create("ContestItemsCollectionLoader");
        KeepAcrossScenes(object);
        *instance = object.Add<ContestItemsCollectionLoader>();
    }
    auto* loader = instance->Get();
    // Once the collection is there, the callback runs before Load returns.
    if (loader->Collection) return onSuccess(loader->Collection);
    // The end time is fixed before the fetch begins. With leastSeconds 2, a fetch of 0.5 s is
    // followed by a wait of 1.5 s, and one of 3 s by none.
    auto take = [=, until = Time::RealSeconds() + leastSeconds](const std::shared_ptr<const Asset>& asset) {
        loader->Collection = std::dynamic_pointer_cast<const Games::Garden::ItemsCollection>(asset);
        // A failed cast leaves Collection null, so the next call fetches again.
        if (!loader->Collection) {
            Log::Error("Was not able to convert obtained collection object to type ItemsCollection");
            return onFailure();
        }
        Animate::Call(*loader, float(std::max(0.0, until - Time::RealSeconds())),
                      {loader, [=] { onSuccess(loader->Collection); }}, true);
    };
    loader->LoadCollectionObject("world-contest-items", ContestItemsCollectionName, {loader, take}, onFailure);
}

REGISTER_TYPE(ContestItemsCollectionLoader)

}
