/*
 * Declares the link between the race and the shared multiplayer layer, which calls the overrides
 * with a Participant. The same place must be used from joining to leaving, because it picks the
 * racer.
 */
#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::ZezovadaVevoza {
using namespace Engine;

class StonersController;
class ZezovadaVevozaGame;

/// Tells the game who races along, and all others the points.
class ZezovadaVevozaMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void AddPlayer(const Participant& who) override;
    void UpdatePlayer(const Participant& who) override;
    void RemovePlayer(const Participant& who) override;
    Ref<SceneObject> ThingOf(int place) override;
    void StartMatch() override;

    bool PlayingAlone() const;
    // Asked afresh from the player manager each time, as no copy of the index is kept here.
    int LocalPlayerIndex() const;
    const Ref<Multiplayer::MultiplayerPlayerManager>& MultiplayerPlayerManager() const { return _playerManager; }

    void PropagateLocalScore(int score);
    void PropagateBotScore(int playerIndex, int score);

private:
    Ref<ZezovadaVevozaGame> _game;
    Ref<StonersController> _stoners;
    DESCRIBE(ZezovadaVevozaMultiplayer, (MultiplayerGame), _game, _stoners)
};

}
