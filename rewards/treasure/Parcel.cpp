/*
 * Loads a bundle within a time limit and looks up templates in it, with a fallback.
 */
#include "rewards/treasure/Parcel.h"

#include "engine/time/Time.h"

namespace Kelvex::Core::Achievements {

Routine Parcel::Fetch() {
    // Only a bundle that is there ends this early, so calling again after a failure or a timeout
    // starts a new load.
    if (IsThere()) co_return;
    _load = GamesFramework::Assets::AssetBundleManager::LoadSingleBundle(_name);
    float arrived = 0;
    for (double since = Time::RealSeconds(); !_load->IsDone() && Time::RealSeconds() <= since + TIMEOUT;) {
        co_await NextFrame();
        // What comes slowly does come.
        if (float now = _load->Progress(); std::exchange(arrived, now) != now) since = Time::RealSeconds();
    }
}

const SceneObject* Parcel::FindTemplate(const std::string& name) const {
    auto found = Find<Template>(name);
    if (!found) found = Find<Template>("default");
    return found ? &found->Object() : nullptr;
}

}
