#pragma once
#include "engine/camera/Camera.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/physics/FlatColliders.h"
#include "engine/physics/PhysicsHooks.h"
#include "games/bubblegum3d/sweets/CandyGameObject.h"

namespace Kelvex::Games::Bubblegum3D {

class Bubblegum3DGame;
class BubblegumAudioManager;
class CandyObjectDestroyer;
class CandyObjectSplitter;
class DetonatorController;

/// The edge of the picture, however much the camera shows: sweets that leave through it count as knocked off.
class DestroyerBounds : public Component, public ITriggerEnd {
public:
    /// While a level is being replaced nothing counts.
    void EndLevel() { _collider->SetOn(false); }
    void StartNewLevel();

    void OnCreated() override;
    void OnFrame() override;
    void OnTriggerEnd(Contact& contact) override;

private:
    /// Half of what the camera shows.
    Vec2 View() const { return Vec2(_camera->Aspect(), 1) * _camera->HalfHeight(); }
    void FollowView();
    /// Its middle is out of sight.
    bool IsBeyond(const CandyGameObject& candy) const;
    void Leave(CandyGameObject& candy);

    Ref<ParticleSystem> _starFirework;
    Ref<Camera> _camera;
    Ref<FlatEdge> _collider;
    Ref<CandyObjectDestroyer> _destroyer;
    Ref<CandyObjectSplitter> _splitter;
    Ref<BubblegumAudioManager> _audioManager;
    Ref<Bubblegum3DGame> _game;
    Ref<DetonatorController> _detonator;
    Vec2 _view{0};
    DESCRIBE(DestroyerBounds, (Component), _starFirework, _camera, _collider, _destroyer, _splitter, _audioManager, _game, _detonator)
};

}
