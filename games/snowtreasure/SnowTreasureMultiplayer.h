/*
 * Declares the link between the shared multiplayer framework, whose calls arrive in the overrides,
 * and the game's manager, which does the work.
 */
#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

class SnowTreasureManager;

/// Tells the game who plays along, and the others how it ended.
class SnowTreasureMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void AddPlayer(const Participant& who) override;
    void UpdatePlayer(const Participant& who) override;
    void AddBot(int place) override;
    void RemovePlayer(const Participant& who) override;
    Ref<SceneObject> ThingOf(int place) override;
    void StartMatch() override;
    void OnDisconnected(const std::string& cause) override;

    // The manager calls these when the match is over, with the index of the place whose score it
    // is.
    void PropagateLocalScore(int playerIndex, float score);
    void PropagateBotScore(int playerIndex, float score);

private:
    Ref<SnowTreasureManager> _game;
    DESCRIBE(SnowTreasureMultiplayer, (MultiplayerGame), _game)
};

}
