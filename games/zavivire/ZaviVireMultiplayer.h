#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::ZaviVire {
using namespace Engine;

class ZaviVireGame;

/// Tells the game who flies along, and all others how long the child took.
class ZaviVireMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void MultiplayerReady() override { _gameLifecycle->GameInitialisationComplete(); }
    void AddPlayer(int userId, const Player& player) override;
    void UpdatePlayer(int, const Player&) override {}
    /// The game brings the computers in when the match starts.
    void AddBot() override {}
    void RemovePlayer(int userId, const Player& player) override;
    void StartMatch() override;

    bool PlayingAlone() const;
    void PropagateScore(int playerIndex, float score, bool isBot);
    /// None where a computer flies.
    Player PlayerAt(int playerIndex) const;

private:
    Ref<ZaviVireGame> _game;
    DESCRIBE(ZaviVireMultiplayer, (MultiplayerGame), _game)
};

}
