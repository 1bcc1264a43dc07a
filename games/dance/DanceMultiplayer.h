/*
 * Links the shared multiplayer framework to the dance: its calls go to the game, and the game's
 * scores come back through PropagateScore.
 */
#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::Dance {
using namespace Engine;

class DanceGame;

/// Tells the game who dances.
class DanceMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void AddPlayer(const Participant& who) override;
    void AddBot(int place) override;
    void RemovePlayer(const Participant& who) override;
    Ref<SceneObject> ThingOf(int place) override;
    void StartMatch() override;
    // Called by the game when playing is finished.
    void PropagateScore(int playerIndex, int score, bool isBot);

private:
    Ref<DanceGame> game;
    DESCRIBE(DanceMultiplayer, (MultiplayerGame), game)
};

}
