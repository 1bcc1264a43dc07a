/*
 * Declares the trigger of the last room, which holds what a win sets in motion. It stays without
 * effect until Activate is called, and again after Deactivate, so whoever runs the game decides
 * when entering counts.
 */
#pragma once
#include "core/effects/ObjectMover.h"
#include "engine/describe/Type.h"
#include "engine/physics/PhysicsHooks.h"
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::ShadowMaze {
using namespace Engine;

// Names are enough here, as the class only holds references to these; the source file includes
// their headers.
class CameraTeleportEffect;
class Minimap;
class ShadowMazeGame;
class ShadowMazeGenerator;

/// Fills the last room. Whoever enters is out of the maze, and is carried away.
class ShadowMazeExit : public Component, public ITriggerBegin {
public:
    void Activate() { _activated = true; }
    /// The game is over.
    void Deactivate() { _activated = false; }
    void OnTriggerBegin(Contact& contact) override;

private:
    Ref<ShadowMazeGame> _game;
    Ref<CameraTeleportEffect> _endEffect;
    Ref<ShadowMazeGenerator> _maze;
    Ref<Minimap> _minimap;
    Ref<Kelvex::Common::Effects::ObjectMover> _playerMover;
    float _moveDuration = 2;
    Ref<SceneObject> _moveTarget;
    Ref<AudioSource> _winAudioSource;

    // Not among the described fields, so it starts as false here.
    bool _activated = false;
    DESCRIBE(ShadowMazeExit, (Component), _game, _endEffect, _maze, _minimap, _playerMover, _moveDuration, _moveTarget, _winAudioSource)
};

}
