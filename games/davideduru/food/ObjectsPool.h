#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::DavidEduru {
using namespace Engine;

/// A fixed number of copies that are lent out: those that are active.
class ObjectsPool : public Component {
public:
    void Initialize();
    /// None when all are in use.
    Ref<SceneObject> Extract();
    /// Takes one back; false for what is none of its own.
    bool Insert(SceneObject& object);
    void InsertAll();
    int GetActiveObjects() const { return activeObjects; }

private:
    int poolSize = 0;
    Ref<SceneObject> objectType;
    std::vector<Ref<SceneObject>> pool;
    int activeObjects = 0;
    DESCRIBE(ObjectsPool, (Component), poolSize, objectType)
};

}
