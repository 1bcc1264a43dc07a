#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::ZovuvUdedoro {
using namespace Engine;

class ZovuvUdedoroGame;

/// Tells the game who plants along.
class ZovuvudedoroMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void MultiplayerReady() override;
    void AddPlayer(int userId, const Player& player) override;
    void UpdatePlayer(int, const Player&) override {}
    void AddBot() override;
    /// Who leaves during the match stays behind the bed, as do the plants.
    void RemovePlayer(int userId, const Player& player) override;
    void StartMatch() override;

private:
    Ref<ZovuvUdedoroGame> _game;
    DESCRIBE(ZovuvudedoroMultiplayer, (MultiplayerGame), _game)
};

}
