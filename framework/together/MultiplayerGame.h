#pragma once
#include "engine/network/Client.h"
#include "framework/game/IGameLifecycle.h"

namespace Multiplayer {
using namespace Engine;

class MultiplayerLifecycle;
class MultiplayerPlayerManager;

/// The side of a game that plays with others. Each game derives one and puts it beside its main class:
///
///     class MowersMultiplayer : public Multiplayer::MultiplayerGame {
///         void MultiplayerReady() override { _gameLifecycle->GameInitialisationComplete(); }
///         void AddPlayer(int userId, const Player& player) override { _gardens->Open(userId); }
///         void AddBot() override { _gardens->OpenForComputer(); }
///         void StartMatch() override { _game->Begin(RoomId()); }
///
/// The main class calls `JoinGame` in its `StartGame`; lobby and `StartMatch` follow.
class MultiplayerGame : public Component {
public:
    using Player = Network::PlayerRef;

    /// Finds the framework around it: one that has its own calls this first.
    void OnCreated() override;

    /// The line stands, or the child plays alone: the game may say that it is ready.
    virtual void MultiplayerReady() = 0;
    virtual void AddPlayer(int userId, const Player& player) = 0;
    /// What is known of another player has arrived.
    virtual void UpdatePlayer(int userId, const Player& player) = 0;
    /// Nobody else came.
    virtual void AddBot() = 0;
    virtual void RemovePlayer(int userId, const Player& player) = 0;
    virtual void StartMatch() = 0;
    virtual void OnDisconnected(const std::string&) {}

    void JoinGame();
    void GameCrashed(const std::string& message) { _gameLifecycle->GameCrashed(message); }
    const Kelvex::GamesFramework::Common::GameMetadata* Metadata() const { return _gameLifecycle->Metadata(); }
    /// The same number for all in the room, to draw the same chances from; -1 outside.
    int RoomId() const;

protected:
    /// Where a computer plays: the place after the child's own.
    int PlaceForBot() const;

    Ref<Kelvex::Games::Common::IGameLifecycle> _gameLifecycle;
    Ref<MultiplayerLifecycle> _multiplayerLifecycle;
    Ref<MultiplayerPlayerManager> _playerManager;
    DESCRIBE(MultiplayerGame, (Component))
};

}
