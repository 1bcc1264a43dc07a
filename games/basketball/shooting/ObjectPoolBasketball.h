#pragma once
#include <array>

#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::Basketball {
using namespace Engine;

class BlobShadow;

/// Balls and all that belongs to them, made once and used again and again. What is not active is free.
class ObjectPoolBasketball : public Component {
public:
    /// Before those who throw.
    static constexpr int order = -10;
    enum Kind { Balls, Shadows, Dust, Pops, Toasters };
    static constexpr int TOASTERS = 3;

    /// None when all are in use.
    Ref<SceneObject> GetPooledObject(Kind kind) const;
    const std::vector<Ref<SceneObject>>& All(Kind kind) const { return pooledObjects[kind]; }
    bool HasPooled() const { return hasPooled; }

    void OnCreated() override;

private:
    /// Whose settings all shadows take; without one, the first of the scene that is not pooled.
    Ref<BlobShadow> SettingsSource() const;

    /// A template for each kind, in their order.
    std::vector<Ref<SceneObject>> objectsToPool;
    int amountToPool = 0, dustToPool = 0;
    Ref<BlobShadow> blobShadowSettingsSource;

    std::array<std::vector<Ref<SceneObject>>, 5> pooledObjects;
    bool hasPooled = false;
    DESCRIBE(ObjectPoolBasketball, (Component), objectsToPool, amountToPool, dustToPool, blobShadowSettingsSource)
};

}
