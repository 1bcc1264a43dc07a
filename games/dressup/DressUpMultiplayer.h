#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::DressUp {
using namespace Engine;

class DressUpGame;

/// Tells the game who dresses up with the child.
class DressUpMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void AddPlayer(const Participant& who) override;
    void UpdatePlayer(const Participant& who) override;
    void AddBot(int place) override;
    /// Who leaves during the match stays on the stage.
    void RemovePlayer(const Participant& who) override;
    void StartMatch() override;

private:
    Ref<DressUpGame> game;
    DESCRIBE(DressUpMultiplayer, (MultiplayerGame), game)
};

}
