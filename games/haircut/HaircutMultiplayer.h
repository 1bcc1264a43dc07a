#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::Haircut {
using namespace Engine;

class HaircutGame;

/// Tells the game who plays along.
class HaircutMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void MultiplayerReady() override { _gameLifecycle->GameInitialisationComplete(); }
    void AddPlayer(int userId, const Player& player) override;
    void UpdatePlayer(int userId, const Player& player) override;
    void AddBot() override;
    /// Who leaves during the match keeps the mirror.
    void RemovePlayer(int userId, const Player& player) override;
    void StartMatch() override;

private:
    Ref<HaircutGame> game;
    DESCRIBE(HaircutMultiplayer, (MultiplayerGame), game)
};

}
