/*
 * Makes its copies up front and lends them out by switching them on and off. Being active is
 * itself the mark of being lent, so there is no separate list of free ones.
 */
#include "games/davideduru/food/ObjectsPool.h"

#include <algorithm>

namespace Kelvex::Games::DavidEduru {

void ObjectsPool::Initialize() {
    if (poolSize == 0) return Destroy(*this);
    for (int i = 0; i < poolSize; ++i) {
        pool.push_back(&Copy(*objectType, &Object()));
        pool.back()->SetActive(false);
    }
    activeObjects = 0;
}

Ref<SceneObject> ObjectsPool::Extract() {
    auto free = std::find_if(pool.begin(), pool.end(), [](auto& object) { return !object->IsActive(); });
    if (free == pool.end()) return nullptr;
    (*free)->SetActive(true);
    ++activeObjects;
    return *free;
}

bool ObjectsPool::Insert(SceneObject& object) {
    // What is already inactive counts as returned, so giving a copy back twice does not lower the
    // count twice.
    if (!object.IsActive()) return true;
    // The false tells the caller that it must get rid of the object itself.
    if (std::find(pool.begin(), pool.end(), Ref(&object)) == pool.end()) return false;
    object.SetActive(false);
    --activeObjects;
    return true;
}

void ObjectsPool::InsertAll() {
    for (auto& object : pool) Insert(*object);
}

REGISTER_TYPE(ObjectsPool)

}
