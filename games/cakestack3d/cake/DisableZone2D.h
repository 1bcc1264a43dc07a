/*
 * Switches off whatever enters its trigger and then tells its listeners which object it was.
 */
#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/events/Event.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsHooks.h"

namespace Kelvex::Games::CakeStack3D {
using namespace Engine;

/// Takes whatever comes into it out of the game.
class DisableZone2D : public KelvexGameObject, public ITriggerBegin {
public:
    Event<SceneObject&> OnDisableObject;

    void OnTriggerBegin(Contact& contact) override {
        auto& object = contact.other->Object();
        // Goes first, so listeners get an object that is already inactive.
        object.SetActive(false);
        OnDisableObject(object);
    }
    DESCRIBE(DisableZone2D, (KelvexGameObject))
};

}
