/*
 * Makes all copies at the start, so that a throw only has to switch one on. Being active is the
 * only mark of being in use: whoever takes an object must activate it, and deactivating it gives
 * it back.
 */
#include "games/basketball/shooting/ObjectPoolBasketball.h"

#include "engine/object/World.h"
#include "games/basketball/court/BlobShadow.h"

namespace Kelvex::Games::Basketball {

Ref<SceneObject> ObjectPoolBasketball::GetPooledObject(Kind kind) const {
    // Nothing is reserved here, so asking twice without activating the first returns the same
    // object.
    for (auto& object : All(kind))
        if (!object->IsActiveInScene()) return object;
    return {};
}

Ref<BlobShadow> ObjectPoolBasketball::SettingsSource() const {
    if (blobShadowSettingsSource) return blobShadowSettingsSource;
    for (auto& shadow : World::Now().FindAll<BlobShadow>(Also::Inactive))
        if (!shadow->Object().Name().starts_with("blob")) return shadow;
    return {};
}

void ObjectPoolBasketball::OnCreated() {
    auto source = SettingsSource();
    // The order must match both Kind and objectsToPool, since one index serves all three.
    const std::array<std::pair<const char*, int>, 5> kinds{
        {{"ball", amountToPool}, {"blob", amountToPool}, {"Dust", dustToPool}, {"Poof", amountToPool}, {"Toaster", TOASTERS}}};
    for (std::size_t kind = 0; kind < kinds.size(); ++kind)
        for (int i = 0; i < kinds[kind].second; ++i) {
            auto& made = Copy(*objectsToPool.at(kind), &Object());
            made.SetActive(false);
            made.SetName(kinds[kind].first + std::to_string(i));
            if (auto shadow = made.Find<BlobShadow>(); shadow && source) shadow->CopySettingsFrom(*source);
            pooledObjects[kind].push_back(&made);
        }
    // Until this is set, BallRemove::OnEnabled returns early, so balls don't ask a half-filled
    // pool for shadows.
    hasPooled = true;
}

REGISTER_TYPE(ObjectPoolBasketball)

}
