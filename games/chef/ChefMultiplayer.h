#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::Chef {
using namespace Engine;

class ChefGame;

/// Tells the game who cooks along.
class ChefMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void MultiplayerReady() override;
    void AddPlayer(int userId, const Player& player) override;
    void UpdatePlayer(int userId, const Player& player) override;
    void AddBot() override;
    /// Who leaves during the match stays at the counter.
    void RemovePlayer(int userId, const Player& player) override;
    void StartMatch() override;

private:
    Ref<ChefGame> _game;
    DESCRIBE(ChefMultiplayer, (MultiplayerGame), _game)
};

}
