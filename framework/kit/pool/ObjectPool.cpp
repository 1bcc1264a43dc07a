/*
 * Objects are lent from one shelf for each template and come back to it when released. Take looks
 * for the oldest free one, copies the template if there is none, and lets Instantiate mark and
 * wake it. Release on the object clears that mark and puts it at the back of its shelf.
 */
#include "framework/kit/pool/ObjectPool.h"

namespace Kelvex::Games::CannonBall {

REGISTER_TYPE(Poolable)
REGISTER_TYPE(ObjectPool)

void Poolable::Instantiate(Poolable& from, ObjectPool& pool) {
    _template = from, _pool = pool;
    _taken = true;
    Object().SetActive(true);
}

void Poolable::Release() {
    // A second release stops here, or the object would lie on the shelf twice and be lent to two
    // users.
    if (!std::exchange(_taken, false)) return;
    Object().SetActive(false);
    if (_pool && _template) _pool->Release(*_template, *this);
}

void ObjectPool::OnStarted() {
    for (auto& from : _objectsToPreload) {
        // All are held until the last is made. Released one by one, the first would simply be
        // taken again.
        std::vector<Ref<Poolable>> made;
        for (int i = 0; i < from->NumberToPreload(); ++i) made.push_back(Take(*from));
        for (auto& one : made) one->Release();
    }
}

void ObjectPool::Release(Poolable& from, Poolable& instance) { ShelfOf(from).free.push_back(instance); }

Poolable& ObjectPool::Take(Poolable& from) {
    Ref<Poolable> taken;
    // Some may have been destroyed while they lay here.
    for (auto& free = ShelfOf(from).free; !taken && !free.empty(); free.pop_front()) taken = free.front();
    if (!taken) taken = Copy(Ref<Poolable>(from));
    taken->Instantiate(from, *this);
    return *taken;
}

ObjectPool::Shelf& ObjectPool::ShelfOf(Poolable& from) {
    for (auto& shelf : _pool)
        if (shelf.from == &from) return shelf;
    // Adding a shelf may move the others, so a reference from here holds only until the next new
    // template.
    return _pool.emplace_back(Shelf{from, {}});
}

}
