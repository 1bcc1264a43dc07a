#pragma once
#include "engine/routines/Routine.h"
#include "engine/sound/AudioSource.h"
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::StreetRacer3D {
using namespace Engine;

class Countdown;
class PlayerController;
class StreetRacer3DGame;

/// Gives each player a car, and each car that is left over to the computer when the match starts.
class StreetRacer3DMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void AddPlayer(const Participant& who) override;
    void RemovePlayer(const Participant& who) override;
    void StartMatch() override;

private:
    Routine AddComputerDrivers();

    Ref<PlayerController> _playerController;
    Ref<StreetRacer3DGame> _game;
    Ref<Countdown> _countdown;
    std::vector<Ref<AudioSource>> _startingLineSounds;

    bool _started = false;
    DESCRIBE(StreetRacer3DMultiplayer, (MultiplayerGame), _playerController, _game, _countdown, _startingLineSounds)
};

}
