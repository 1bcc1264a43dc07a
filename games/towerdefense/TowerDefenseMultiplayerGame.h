/*
 * Links the shared lobby code to the tower defense game by overriding its events.
 */
#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::TowerDefense {
using namespace Engine;

class TowerDefenseGame;

/// Tells the game who plays along.
class TowerDefenseMultiplayerGame : public Multiplayer::MultiplayerGame {
public:
    void AddPlayer(const Participant& who) override;
    void UpdatePlayer(const Participant& who) override;
    void AddBot(int place) override;
    void RemovePlayer(const Participant& who) override;
    void StartMatch() override;

private:
    // Has to be set before the first event, since none of the overrides checks it.
    Ref<TowerDefenseGame> _game;
    DESCRIBE(TowerDefenseMultiplayerGame, (MultiplayerGame), _game)
};

}
