#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::Drive {
using namespace Engine;

class DriveGame;

/// Tells the game who races along.
class DriveMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void OnCreated() override;
    void MultiplayerReady() override;
    void AddPlayer(int userId, const Player& player) override;
    void UpdatePlayer(int userId, const Player& player) override;
    void AddBot() override;
    void RemovePlayer(int userId, const Player& player) override;
    void StartMatch() override;

private:
    Ref<DriveGame> Game;
    DESCRIBE(DriveMultiplayer, (MultiplayerGame), Game)
};

}
