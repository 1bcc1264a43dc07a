/*
 * Switches scene objects on and off and raises scene events, at once or after a delay. Unset
 * object references are passed over, so a list in a scene may have gaps.
 */
#include "core/ui/ActiveStates.h"

#include "engine/animation/Animate.h"
#include "engine/device/Device.h"

namespace Common::Components {

void SetActiveController::SetAll(bool active) {
    for (auto& info : gameObjects)
        if (info.obj) info.obj->SetActive(active);
}

void SetActiveController::SetGameObjectActive(const std::string& name, bool active, float delay) {
    auto info = std::find_if(gameObjects.begin(), gameObjects.end(), [&](auto& i) { return i.objName == name; });
    // An unknown name or an unset object is quietly ignored.
    if (info == gameObjects.end() || !info->obj) return;
    auto object = info->obj;
    if (delay == 0) return object->SetActive(active);
    // The lambda holds its own reference to the object, not the list entry, which need not outlive
    // the wait.
    Animate::Call(delay, {object.Get(), [object, active] { object->SetActive(active); }});
}

void InvokeForPlatform::Invoke() {
    // Exactly one event is raised; a platform that is neither of the two named gets the last.
    auto platform = Device::Now().PlatformName();
    (platform == "Android" ? invokeFor_Android : platform == "iOS" ? invokeFor_iOS : invokeFor_Other)();
}

void Invoker::InvokeOnFinish(float delay) { Animate::Call(*this, delay, {this, &Invoker::Raise}); }

REGISTER_TYPE(SetActiveController::GameObjectInfo)
REGISTER_TYPE(SetActiveController)
REGISTER_TYPE(InvokeOnEnable)
REGISTER_TYPE(InvokeOnDisable)
REGISTER_TYPE(InvokeForPlatform)
REGISTER_TYPE(Invoker)

}

namespace Kelvex::Common::Utilities {

// Runs with true when this component is enabled and with false when it is disabled.
void SyncSceneActiveStateToOtherObjects::SetAll(bool active) {
    for (auto& object : objects)
        if (object) object->SetActive(active);
}

REGISTER_TYPE(SyncSceneActiveStateToOtherObjects)

}
