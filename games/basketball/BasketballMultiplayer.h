#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::Basketball {
using namespace Engine;

class BasketballGame;

/// Tells the game who plays along.
class BasketballMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void AddPlayer(const Participant& who) override;
    void UpdatePlayer(const Participant& who) override;
    void AddBot(int place) override;
    /// Who leaves during the match keeps label and score.
    void RemovePlayer(const Participant& who) override;
    void StartMatch() override;

private:
    Ref<BasketballGame> game;
    DESCRIBE(BasketballMultiplayer, (MultiplayerGame), game)
};

}
