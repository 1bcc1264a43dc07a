#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::Basketball {
using namespace Engine;

class BasketballGame;

/// Tells the game who plays along.
class BasketballMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void MultiplayerReady() override { _gameLifecycle->GameInitialisationComplete(); }
    void AddPlayer(int userId, const Player& player) override;
    void UpdatePlayer(int userId, const Player& player) override;
    void AddBot() override;
    /// Who leaves during the match keeps label and score.
    void RemovePlayer(int userId, const Player& player) override;
    void StartMatch() override;

private:
    Ref<BasketballGame> game;
    DESCRIBE(BasketballMultiplayer, (MultiplayerGame), game)
};

}
