#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/maths/Curve.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsHooks.h"
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::ShadowMaze {
using namespace Engine;

/// A door between two cells. It stands in the middle of one of them and closes its north side, turned as needed.
class Doorway : public Component {
public:
    bool IsEndDoor() const { return _isEndDoor; }
    /// The one that leads out has a pace and a sound of its own.
    void SetIsEndDoor(bool value);
    /// Puts a material on all that takes the colour of the walls.
    void Decorate(const AssetRef<Material>& material);

protected:
    static bool IsPlayer(const Contact& contact) { return contact.other && contact.other->Object().Tag() == "Player"; }

    Ref<SceneObject> _doorMovementTf;
    float _movementDuration = 1;
    Ref<AudioSource> _doorSound;

private:
    float _standardDoorDuration = 1, _endDoorDuration = .6f;
    AssetRef<AudioClip> _standardDoorClip, _endDoorClip;
    std::vector<Ref<Renderer>> meshRenderers;
    bool _isEndDoor = false;
    DESCRIBE(Doorway, (Component), _doorMovementTf, _movementDuration, _standardDoorDuration, _endDoorDuration, _doorSound,
             _standardDoorClip, _endDoorClip, meshRenderers)
};

/// The castle's: it slides up while the child or the shadow is near.
class ShadowMazeDoorway : public Doorway, public ITriggerBegin, public ITriggerEnd {
public:
    enum class State { Closed, Opening, Open, Closing };

    void EnterProximity() { ++_actorsNearby; }
    void LeaveProximity() { --_actorsNearby; }
    State CurrentState() const { return _state; }

    void OnTriggerBegin(Contact& contact) override;
    void OnTriggerEnd(Contact& contact) override;
    void OnFrame() override;

private:
    void Start(State state);
    /// Towards the height that belongs to the end; then it is in that state.
    void Move(bool opens, State then);

    float _doorClosedHeight = 0, _doorOpenHeight = 2.3f;
    Curve _movementCurve = Curve::Linear();
    State _state = State::Closed;
    int _actorsNearby = 0;
    float _progress = 0;
    DESCRIBE(ShadowMazeDoorway, (Doorway), _doorClosedHeight, _doorOpenHeight, _movementCurve)
};

}
