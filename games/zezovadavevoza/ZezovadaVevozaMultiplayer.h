#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::ZezovadaVevoza {
using namespace Engine;

class StonersController;
class ZezovadaVevozaGame;

/// Tells the game who races along, and all others the points.
class ZezovadaVevozaMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void MultiplayerReady() override;
    void AddPlayer(int userId, const Player& player) override;
    void UpdatePlayer(int userId, const Player& player) override;
    /// The game brings the computer in when the match starts.
    void AddBot() override {}
    void RemovePlayer(int userId, const Player& player) override;
    void StartMatch() override;

    bool PlayingAlone() const;
    int LocalPlayerIndex() const;
    /// The lane next to the child's.
    int BotIndex() const { return PlaceForBot(); }
    const Ref<Multiplayer::MultiplayerPlayerManager>& MultiplayerPlayerManager() const { return _playerManager; }

    void PropagateLocalScore(int score);
    void PropagateBotScore(int playerIndex, int score);

private:
    Ref<ZezovadaVevozaGame> _game;
    Ref<StonersController> _stoners;
    DESCRIBE(ZezovadaVevozaMultiplayer, (MultiplayerGame), _game, _stoners)
};

}
