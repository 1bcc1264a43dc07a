#pragma once
#include <map>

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

    /// Whether it is this player who got that place.
    bool IsIn(int playerIndex, const Player& player) const;

private:
    Ref<HaircutGame> game;
    std::map<int, Player> _places;
    DESCRIBE(HaircutMultiplayer, (MultiplayerGame), game)
};

}
