#pragma once
#include <deque>
#include <vector>

#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::CannonBall {
using namespace Engine;

class ObjectPool;

/// An object that a pool lends out again and again. A class of its own puts itself right in `Instantiate`:
///
///     void Instantiate(Poolable& from, ObjectPool& pool) override { Poolable::Instantiate(from, pool); _health = 3; }
class Poolable : public Component {
public:
    /// Each time it is handed out, fresh or not.
    virtual void Instantiate(Poolable& from, ObjectPool& pool);
    /// Back to its pool, once.
    void Release();
    bool IsTaken() const { return _taken; }
    int NumberToPreload() const { return _numberToPreload; }

private:
    bool _taken = false;
    Ref<Poolable> _template;
    Ref<ObjectPool> _pool;
    /// How many a pool makes of it before play begins.
    int _numberToPreload = 1;
    DESCRIBE(Poolable, (Component), _numberToPreload, Release)
};

/// Keeps objects that come and go often, instead of making and destroying them:
///
///     auto& puff = _pool->InstantiateTemplate(_puff);
///     puff.Object().SetPosition(hit);
///     ...
///     puff.Release();
class ObjectPool : public Component {
public:
    /// The one that lay longest, as it was let go, or a new copy.
    template <class T>
    T& InstantiateTemplate(const Ref<T>& from) {
        return dynamic_cast<T&>(Take(*from));
    }
    /// For `Poolable::Release`.
    void Release(Poolable& from, Poolable& instance);

    void OnStarted() override;

private:
    struct Shelf {
        Ref<Poolable> from;
        std::deque<Ref<Poolable>> free;
    };
    Poolable& Take(Poolable& from);
    Shelf& ShelfOf(Poolable& from);

    std::vector<Ref<Poolable>> _objectsToPreload;
    std::vector<Shelf> _pool;
    DESCRIBE(ObjectPool, (Component), _objectsToPreload)
};

}
