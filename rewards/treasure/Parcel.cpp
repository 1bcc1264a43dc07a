#include "rewards/treasure/Parcel.h"

#include "engine/time/Time.h"

namespace Kelvex::Core::Achievements {

Routine Parcel::Fetch() {
    if (IsThere()) co_return;
    _load = GamesFramework::Assets::AssetBundleManager::LoadSingleBundle(_name);
    for (double end = Time::RealSeconds() + TIMEOUT; !_load->IsDone() && Time::RealSeconds() <= end;) co_await NextFrame();
}

const SceneObject* Parcel::FindTemplate(const std::string& name) const {
    auto found = Find<Template>(name);
    if (!found) found = Find<Template>("default");
    return found ? &found->Object() : nullptr;
}

}
