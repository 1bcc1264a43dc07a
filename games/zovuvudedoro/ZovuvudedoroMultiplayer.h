#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::ZovuvUdedoro {
using namespace Engine;

class ZovuvUdedoroGame;

/// Tells the game who plants along.
class ZovuvudedoroMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void AddPlayer(const Participant& who) override;
    void AddBot(int place) override;
    /// Who leaves during the match stays behind the bed, as do the plants.
    void RemovePlayer(const Participant& who) override;
    void StartMatch() override;

private:
    Ref<ZovuvUdedoroGame> _game;
    DESCRIBE(ZovuvudedoroMultiplayer, (MultiplayerGame), _game)
};

}
