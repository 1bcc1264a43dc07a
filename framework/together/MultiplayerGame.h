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
///         void AddPlayer(const Participant& who) override { _gardens->Open(who.place, who.name); }
///         void RemovePlayer(const Participant& who) override { _gardens->Close(who.place); }
///         void AddBot(int place) override { _gardens->OpenForComputer(place); }
///         void StartMatch() override { _game->Begin(RoomId()); }
///
/// The main class calls `JoinGame` in its `StartGame`; lobby and `StartMatch` follow.
class MultiplayerGame : public Component {
public:
    /// Somebody who plays along, or the child itself.
    struct Participant {
        /// Of the learning server.
        int userId;
        /// 0 to 3, the same on all devices.
        int place;
        /// "Player" until it is known.
        std::string name;
        Network::PlayerRef player;
        bool IsMe() const { return player == Network::Client::Now().Me(); }
    };

    /// Finds the framework around it: one that has its own calls this first.
    void OnCreated() override;

    /// The line stands, or the child plays alone: the game may say that it is ready.
    virtual void MultiplayerReady() { _gameLifecycle->GameInitialisationComplete(); }
    virtual void AddPlayer(const Participant& who) = 0;
    /// What is known of another player has arrived.
    virtual void UpdatePlayer(const Participant&) {}
    virtual void RemovePlayer(const Participant& who) = 0;
    /// Nobody else came: the computer may play in that place. Comes once.
    virtual void AddBot(int) {}
    /// What only who has that place moves, such as its car. For things of the scene with a NetworkView.
    virtual Ref<SceneObject> ThingOf(int) { return nullptr; }
    virtual void StartMatch() = 0;
    virtual void OnDisconnected(const std::string&) {}

    void JoinGame();
    void GameCrashed(const std::string& message) { _gameLifecycle->GameCrashed(message); }
    const Kelvex::GamesFramework::Common::GameMetadata* Metadata() const { return _gameLifecycle->Metadata(); }
    /// The same number for all in the room, to draw the same chances from; -1 outside.
    int RoomId() const;
    /// Where a computer plays: the place after the child's own.
    int PlaceForBot() const;

protected:
    Ref<Kelvex::Games::Common::IGameLifecycle> _gameLifecycle;
    Ref<MultiplayerLifecycle> _multiplayerLifecycle;
    Ref<MultiplayerPlayerManager> _playerManager;
    DESCRIBE(MultiplayerGame, (Component))
};

}
