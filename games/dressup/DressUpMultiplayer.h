#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::DressUp {
using namespace Engine;

class DressUpGame;

/// Tells the game who dresses up with the child.
class DressUpMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void MultiplayerReady() override { _gameLifecycle->GameInitialisationComplete(); }
    void AddPlayer(int userId, const Player& player) override;
    void UpdatePlayer(int userId, const Player& player) override;
    void AddBot() override;
    /// Who leaves during the match stays on the stage.
    void RemovePlayer(int userId, const Player& player) override;
    void StartMatch() override;

private:
    Ref<DressUpGame> game;
    DESCRIBE(DressUpMultiplayer, (MultiplayerGame), game)
};

}
