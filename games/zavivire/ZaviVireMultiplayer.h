#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::ZaviVire {
using namespace Engine;

class ZaviVireGame;

/// Tells the game who flies along, and all others how long the child took.
class ZaviVireMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void AddPlayer(const Participant& who) override;
    void RemovePlayer(const Participant& who) override;
    Ref<SceneObject> ThingOf(int place) override;
    void StartMatch() override;

    bool PlayingAlone() const;
    void PropagateScore(int playerIndex, float score, bool isBot);
    /// None where a computer flies.
    Network::PlayerRef PlayerAt(int playerIndex) const;

private:
    Ref<ZaviVireGame> _game;
    DESCRIBE(ZaviVireMultiplayer, (MultiplayerGame), _game)
};

}
