#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

/// Components that switch objects and raise scene events at set moments.
namespace Common::Components {
using namespace Engine;

/// Objects to switch on and off by name.
class SetActiveController : public Component {
public:
    struct GameObjectInfo {
        std::string objName;
        Ref<SceneObject> obj;
        const std::string& ObjName() const { return objName; }
        const Ref<SceneObject>& Obj() const { return obj; }
        DESCRIBE(GameObjectInfo, (), objName, obj)
    };

    void SetAllActive() { SetAll(true); }
    void SetAllInactive() { SetAll(false); }
    /// The first of that name, after so many game seconds; nothing can call that off.
    void SetGameObjectActive(const std::string& name, bool active, float delay);

private:
    void SetAll(bool active);
    std::vector<GameObjectInfo> gameObjects;
    DESCRIBE(SetActiveController, (Component), gameObjects, SetAllActive, SetAllInactive, SetGameObjectActive)
};

class InvokeOnEnable : public Component {
public:
    void OnEnabled() override { onEnable(); }

private:
    Event<> onEnable;
    DESCRIBE(InvokeOnEnable, (Component), onEnable)
};

class InvokeOnDisable : public Component {
public:
    void OnDisabled() override { onDisable(); }

private:
    Event<> onDisable;
    DESCRIBE(InvokeOnDisable, (Component), onDisable)
};

/// Raises the event of the platform that the app runs on.
class InvokeForPlatform : public Component {
public:
    void Invoke();

private:
    Event<> invokeFor_Android, invokeFor_iOS, invokeFor_Other;
    DESCRIBE(InvokeForPlatform, (Component), invokeFor_Android, invokeFor_iOS, invokeFor_Other, Invoke)
};

/// Raises its event some game seconds after each call.
class Invoker : public Component {
public:
    void InvokeOnFinish(float delay);

private:
    void Raise() { onInvoke(); }
    Event<> onInvoke;
    DESCRIBE(Invoker, (Component), onInvoke, InvokeOnFinish)
};

}

namespace Kelvex::Common::Utilities {
using namespace Engine;

/// Other objects are active exactly while this one is.
class SyncSceneActiveStateToOtherObjects : public Component {
public:
    void OnEnabled() override { SetAll(true); }
    void OnDisabled() override { SetAll(false); }

private:
    void SetAll(bool active);
    std::vector<Ref<SceneObject>> objects;
    DESCRIBE(SyncSceneActiveStateToOtherObjects, (Component), objects)
};

}
