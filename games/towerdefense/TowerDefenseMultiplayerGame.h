#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::TowerDefense {
using namespace Engine;

class TowerDefenseGame;

/// Tells the game who plays along.
class TowerDefenseMultiplayerGame : public Multiplayer::MultiplayerGame {
public:
    void MultiplayerReady() override;
    void AddPlayer(int userId, const Player& player) override;
    void UpdatePlayer(int userId, const Player& player) override;
    void AddBot() override;
    void RemovePlayer(int userId, const Player& player) override;
    void StartMatch() override;

private:
    Ref<TowerDefenseGame> _game;
    DESCRIBE(TowerDefenseMultiplayerGame, (MultiplayerGame), _game)
};

}
