/*
 * Declares the link between the shared multiplayer code, which calls the overrides, and the
 * objects of this game, which hand their scores back through the two setters.
 */
#pragma once
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::Animals {
using namespace Engine;

class AnimalsAIController;
class AnimalsGame;
class AnimalsPlayerPanelController;

/// Gives everybody a place in the ring, the computer too where a child is alone.
class AnimalsMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void AddPlayer(const Participant& who) override;
    void AddBot(int place) override;
    void RemovePlayer(const Participant& who) override;
    void StartMatch() override;

    void SetLocalPlayerScore(int score);
    void SetAiScore(int score);

private:
    Ref<AnimalsGame> _game;
    Ref<AnimalsPlayerPanelController> _playerPanelController;
    Ref<AnimalsAIController> _aiController;

    // Empty until AddBot() has run; a further bot would replace the one before.
    std::optional<int> _aiPlayerIndex;
    DESCRIBE(AnimalsMultiplayer, (MultiplayerGame), _game, _playerPanelController, _aiController)
};

}
