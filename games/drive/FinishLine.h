/*
 * Reacts when the player's car reaches the end of the track: it celebrates, then tells the game.
 */
#pragma once
#include "engine/drawing/ParticleSystem.h"
#include "engine/physics/PhysicsHooks.h"
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::Drive {
using namespace Engine;

class DriveGame;
class DriveVehicle;

/// Where the race ends for the player.
class FinishLine : public Component, public ITriggerBegin {
public:
    void OnTriggerBegin(Contact& contact) override;

private:
    // Compared with the car that touched the line; others set nothing off.
    Ref<DriveVehicle> _playerCar;
    Ref<DriveGame> _game;
    std::vector<Ref<ParticleSystem>> _confetti;
    // May be left empty.
    Ref<AudioSource> _cheers;
    DESCRIBE(FinishLine, (Component), _playerCar, _game, _confetti, _cheers)
};

}
