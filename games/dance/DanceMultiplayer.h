#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::Dance {
using namespace Engine;

class DanceGame;

/// Tells the game who dances.
class DanceMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void MultiplayerReady() override;
    void AddPlayer(int userId, const Player& player) override;
    void UpdatePlayer(int, const Player&) override {}
    void AddBot() override;
    void RemovePlayer(int userId, const Player& player) override;
    void StartMatch() override;
    void PropagateScore(int playerIndex, int score, bool isBot);

private:
    Ref<DanceGame> game;
    DESCRIBE(DanceMultiplayer, (MultiplayerGame), game)
};

}
