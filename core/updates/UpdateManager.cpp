#include "core/updates/UpdateManager.h"

#include "engine/base/ProcessWide.h"
#include "engine/object/World.h"

namespace Kelvex::Core {

namespace {
ProcessWide<Ref<UpdateManager>> instance;

bool Contains(const std::vector<Callback<>>& callbacks, const Callback<>& callback) {
    return std::find(callbacks.begin(), callbacks.end(), callback) != callbacks.end();
}
}

UpdateManager& UpdateManager::Instance() {
    if (!*instance) {
        auto found = World::Now().Find<UpdateManager>();
        *instance = found ? found : Ref<UpdateManager>(SceneObject::Create().Add<UpdateManager>());
        KeepAcrossScenes((*instance)->Object());
    }
    return **instance;
}

void UpdateManager::RegisterForUpdate(Callback<> callback) {
    if (callback && !Contains(_events, callback)) _addedEvents.push_back(std::move(callback));
}

void UpdateManager::UnregisterForUpdate(Callback<> callback) {
    if (callback && Contains(_events, callback)) _deletedEvents.push_back(std::move(callback));
}

void UpdateManager::OnFrame() {
    std::erase_if(_events, [&](auto& callback) { return Contains(_deletedEvents, callback); });
    _deletedEvents.clear();
    for (auto& callback : _addedEvents) _events.push_back(std::move(callback));
    _addedEvents.clear();
    for (auto& callback : _events) callback();
}

REGISTER_TYPE(UpdateManager)

}
