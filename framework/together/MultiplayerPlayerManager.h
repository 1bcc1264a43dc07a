#pragma once
#include <map>
#include <set>

#include "engine/network/NetworkView.h"
#include "engine/object/SceneObject.h"
#include "framework/together/MultiplayerGame.h"
#include "online/records/AccountRecords.h"

namespace Multiplayer {

class MultiplayerLobby;

/// Gives each player of a room one of the places 0 to 3, which all devices then agree on, and passes scores on. The master
/// gives the places out.
///
///     _playerManager->SetPlayerScore(_playerManager->LocalPlayerIndex(), points, false);
class MultiplayerPlayerManager : public Component {
public:
    using Needs = Companions<Network::NetworkView>;
    using Player = Network::PlayerRef;
    static constexpr const char* PLAYER_SLOT_KEY = "slot";
    static constexpr int DID_NOT_FINISH = -1;

    void Initialise(int playerCount);
    bool HasUnassignedPlayers() const;
    void PlayerJoinedGame(const Player& player);
    void PlayerLeftGame(const Player& player);
    /// The own line is lost: nothing more will be heard of the others.
    void LoseTouch();

    /// -1 before there is one.
    int LocalPlayerIndex() const { return _localPlayerIndex; }
    /// How many have a place.
    int PlayerCount() const { return int(_assignedPlayers.size()); }
    const ::Synchronisation::PlayerDetails* GetPlayerDetails(const std::string& userId) const;
    std::string GetNickname(const std::string& userId) const;
    std::string GetNickname(int userId) const { return GetNickname(std::to_string(userId)); }
    /// Who sits there; none for a computer's place.
    Player PlayerAt(int index) const;
    /// Of who has been given a place. What a device claims later changes nothing.
    std::optional<int> GetPlayerIndex(const Player& player) const;

    /// For the own place, and for a computer's on the master's device.
    void SetPlayerScore(int playerIndex, float score, bool isBot);
    void SetPlayerDidNotFinish(int playerIndex, bool isBot);
    /// From the one whose score it is.
    void PropagateScore(int playerIndex, int score);

    static std::string DefaultScreenName();
    static std::string DefaultRankName();
    static constexpr const char* DefaultRankCode = "brown_rat";

    Network::NetworkView& View() { return *Object().Find<Network::NetworkView>(); }
    /// Gives places to those who have none yet, as far as this device may.
    void AssignPlaces();
    void OnFrame() override { AssignPlaces(); }

private:
    void AssignNewPlayers(const std::vector<Player>& players);
    void PlaceAssignedPlayers(const std::vector<Player>& players);
    void SlotAssigned(const Player& player, int index);
    void AddLocal(const Player& player, int index);
    void AddRemote(const Player& player, int index);
    bool IsPlaying() const;
    void Announce(const Player& player, int index, const std::string& name, const std::string& rank);
    MultiplayerGame::Participant ParticipantAt(int index, const Player& player) const;
    bool MaySetScore(int playerIndex, bool isBot) const;
    void Send(int playerIndex, int score);
    void ShowScore(int playerIndex, int score);
    /// Of the learning server; the signed-in user's own when playing alone.
    static int UserIdOf(const Player& player);

    Ref<MultiplayerGame> _game;
    Ref<MultiplayerLobby> _lobby;
    int _localPlayerIndex = -1, _playerCount = 4;
    std::map<Player, int> _assignedPlayers;
    std::map<std::string, ::Synchronisation::PlayerDetails> _playerDetailsMap;
    DESCRIBE(MultiplayerPlayerManager, (Component), _game, _lobby)
    REMOTE_CALLS(MultiplayerPlayerManager, PropagateScore)
};

}
