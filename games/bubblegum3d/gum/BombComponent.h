#pragma once
#include "core/effects/ObjectShaker.h"
#include "engine/events/Event.h"
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsHooks.h"
#include "games/bubblegum3d/sweets/CandyGameObject.h"

namespace Kelvex::Games::Bubblegum3D {

class CandyObjectCreator;

/// A bomb in a tower: it goes off when it is hit hard enough, pushes what is near, and takes other bombs along.
class BombComponent : public Component, public IContactBegin {
public:
    Event<> Explode;
    void BlowUp();
    void OnContactBegin(Contact& contact) override;

private:
    void Push(FlatBody& body, Vec3 from) const;

    /// How hard a knock it bears; how fast what is as far away as its radius flies.
    float MaxImpulse = 0.1f, ExplosionStrength = 4, ExplosionRadius = 1.6f;
    bool _hasBlownUp = false;
    DESCRIBE(BombComponent, (Component), MaxImpulse, ExplosionStrength, ExplosionRadius)
};

/// Bombs shake the picture.
class BombController : public Component {
public:
    void OnCreated() override;

private:
    static constexpr float SHAKE_DURATION = 1, SHAKE_AMPLITUDE = 0.15f;
    Ref<Kelvex::Common::Utilities::ObjectShaker> _shaker;
    Ref<CandyObjectCreator> _creationEvents;
    DESCRIBE(BombController, (Component), _shaker, _creationEvents)
};

}
