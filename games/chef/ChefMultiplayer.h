#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::Chef {
using namespace Engine;

class ChefGame;

/// Tells the game who cooks along.
class ChefMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void AddPlayer(const Participant& who) override;
    void UpdatePlayer(const Participant& who) override;
    void AddBot(int place) override;
    /// Who leaves during the match stays at the counter.
    void RemovePlayer(const Participant& who) override;
    void StartMatch() override;

private:
    Ref<ChefGame> _game;
    DESCRIBE(ChefMultiplayer, (MultiplayerGame), _game)
};

}
