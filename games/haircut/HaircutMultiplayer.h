#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::Haircut {
using namespace Engine;

class HaircutGame;

/// Tells the game who plays along.
class HaircutMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void AddPlayer(const Participant& who) override;
    void UpdatePlayer(const Participant& who) override;
    void AddBot(int place) override;
    /// Who leaves during the match keeps the mirror.
    void RemovePlayer(const Participant& who) override;
    void StartMatch() override;

private:
    Ref<HaircutGame> game;
    DESCRIBE(HaircutMultiplayer, (MultiplayerGame), game)
};

}
