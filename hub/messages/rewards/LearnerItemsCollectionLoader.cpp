/*
 * Loads the collection of weekly items and keeps it for the whole process, along with the one
 * loader object that fetches it. The first `Load` creates that object; later calls reuse it, and
 * once the collection is there they are answered at once. Routines can wait for the collection
 * instead of passing callbacks, but must check it afterwards.
 */
#include "hub/messages/rewards/LearnerItemsCollectionLoader.h"

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "online/start/EngineStarter.h"

namespace Kelvex::Vovez::Messages {

namespace {
ProcessWide<Ref<LearnerItemsCollectionLoader>> instance;
ProcessWide<LearnerItemsCollectionLoader::Items> collection;
}

Ref<LearnerItemsCollectionLoader> LearnerItemsCollectionLoader::Instance() { return *instance; }
const LearnerItemsCollectionLoader::Items& LearnerItemsCollectionLoader::Collection() { return *collection; }

void LearnerItemsCollectionLoader::OnCreated() { *instance = this; }

void LearnerItemsCollectionLoader::Load(Callback<const Items&> onSuccess, Callback<> onFailure) {
    if (!*instance) {
        auto& object = SceneObject::Create("LearnerItemsCollectionLoader");
        KeepAcrossScenes(object);
        // Adding the component runs `OnCreated`, which fills in `instance`; the load below relies
        // on that.
        object.Add<LearnerItemsCollectionLoader>();
    }
    if (*collection) return onSuccess(*collection);
    // Takes the callbacks by value, as the answer may come after `Load` has returned.
    auto found = [onSuccess, onFailure](std::shared_ptr<const Asset> object) {
        auto items = std::dynamic_pointer_cast<const Games::Garden::ItemsCollection>(object);
        if (!items) {
            Log::Error("Was not able to convert obtained collection object to type ItemsCollection");
            return onFailure();
        }
        *collection = items;
        onSuccess(items);
    };
    (*instance)->LoadCollectionObject("world-weekly-items", CollectionAssetName, found, onFailure);
}

Routine LearnerItemsCollectionLoader::WaitForCollection() {
    if (*collection) co_return;
    Load();
    // Looks once a frame until the collection is in or 3 times 2, so 6 seconds, have passed. A
    // load that fails does not end the wait sooner.
    for (double end = Time::Seconds() + WaitInterval * MaxWaitAttempts; !*collection && Time::Seconds() < end;) co_await NextFrame();
}

// Only registers the preload; it runs when the app announces its start.
void LearnerItemsPreloader::OnCreated() { GamesFramework::App::OnAppStarting().Add(&LearnerItemsCollectionLoader::Preload); }

REGISTER_TYPE(LearnerItemsCollectionLoader)
REGISTER_TYPE(LearnerItemsPreloader)

}
