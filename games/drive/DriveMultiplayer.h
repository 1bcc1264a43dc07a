/*
 * Declares the link between the shared multiplayer framework and the race: the framework calls the
 * overrides, and those about participants and the match's start are carried out by the game.
 */
#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::Drive {
using namespace Engine;

class DriveGame;

/// Tells the game who races along.
class DriveMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void OnCreated() override;
    void AddPlayer(const Participant& who) override;
    void UpdatePlayer(const Participant& who) override;
    void AddBot(int place) override;
    void RemovePlayer(const Participant& who) override;
    void StartMatch() override;

private:
    Ref<DriveGame> Game;
    DESCRIBE(DriveMultiplayer, (MultiplayerGame), Game)
};

}
