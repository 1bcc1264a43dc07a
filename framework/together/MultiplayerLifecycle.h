#pragma once
#include "engine/animation/Animate.h"
#include "engine/ui/Text.h"
#include "framework/together/MultiplayerGame.h"
#include "framework/tracking/Trackers.h"

namespace Multiplayer {

class MultiplayerLobby;

enum class MultiplayerState { Uninitialized, WaitingToStart, Lobbying, WaitingForLobbyToFinish, Playing };

/// Tells the child why it plays alone.
class MultiplayerWarningScreen : public Component {
public:
    void Hide() { Object().SetActive(false); }
    void ShowMaximumCCUWarning();

private:
    Ref<Text> _text;
    LocalisedText _maximumCCUWarning{"Miscellaneous/MultiplayerLifecycle_MaximumCCUWarning"};
    DESCRIBE(MultiplayerWarningScreen, (Component), _text, _maximumCCUWarning)
};

/// Brings players together for one match: connection, room, lobby, start. Whatever goes wrong with the line, the game
/// goes on, against the computer if need be.
class MultiplayerLifecycle : public Component {
public:
    static constexpr const char *PLAYER_PROPERTY_RANK = "user_rank", *UNNAMED_PLAYER = "Player",
                                *ORG_ID = "organisation_id", *GAME_ID = "game_id",
                                *MULTIPLAYER_FUNNEL_EVENT = "MultiplayerFunnel";
    /// Most wait this long before they look for a room; the others make one meanwhile.
    static constexpr float ConnectToHostDelay = 6, HostCandidateRatio = 0.33f;

    /// When the own match should begin.
    void JoinGame();
    /// Enough players, or time is up. Acts once.
    void LobbyFinished();
    /// The child leaves before it has joined.
    void StopConnectionTimer() { _connectionDelayTimer.Stop(); }

    int MaximumPlayers() const { return _maximumPlayers; }
    std::string GameDisplayName() const;
    MultiplayerState State() const { return _state; }
    /// The region of the signed-in user; empty for any.
    static std::string FixedRegion();

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void SetUpPlayer();
    void Connect();
    void OnConnected();
    void JoinRandomRoom();
    void OnNoRoom();
    void OnJoined();
    void OnPlayerCame(Network::PlayerRef player);
    void OnPlayerLeft(Network::PlayerRef player);
    void OnMasterSwitched(Network::PlayerRef player);
    void OnDisconnected(std::string cause);
    void OnRefused(std::string reason);

    void ExperiencedNetworkProblem(const std::string& cause);
    void GoOffline();
    /// Gives the child a place, and somebody to play with.
    void PlayWithBot();
    void TakeViews();
    void Begin();
    /// For those who could have met others.
    void Report(const char* stage) const;
    /// How the lobby went; alone means with a computer.
    template <class Payload>
    std::shared_ptr<Payload> FiguresOfLobby(int players) const;
    void ReportLobby(const char* stage, int players) const;
    bool IsShared() const { return _scope == "world" || _scope == "class"; }

    /// Only players whose apps have the same of both meet.
    std::string _appId, _multiplayerVersion = "1";
    bool _autoRoomCleanup = true;
    int _maximumPlayers = 4;
    Ref<MultiplayerLobby> _lobby;
    Ref<MultiplayerPlayerManager> _playerManager;
    Ref<MultiplayerGame> _game;
    Ref<MultiplayerWarningScreen> _warningScreen;

    MultiplayerState _state = MultiplayerState::Uninitialized;
    bool _experiencedNetworkProblem = false, _fallingBackToSinglePlayer = false, _gameAlreadyStarted = false;
    bool _shouldReportDisconnection = true;
    /// The game has asked to join and is not in a room yet.
    bool _isJoining = false;
    bool _lobbyIsOver = false;
    std::string _scope;
    Animation _connectionDelayTimer;
    Network::Properties _roomProperties;
    std::vector<std::string> _filterableRoomProperties;
    bool _hasBot = false;
    DESCRIBE(MultiplayerLifecycle, (Component), _appId, _multiplayerVersion, _autoRoomCleanup, _maximumPlayers, _lobby,
             _playerManager, _game, _warningScreen, JoinGame)
};

struct AttemptToConnectPayload : Common::MetricsPayload {
    std::string stage, scope;
    DESCRIBE(AttemptToConnectPayload, (MetricsPayload), stage, scope)
};
struct LobbyCompleteDiagnosticPayload : AttemptToConnectPayload {
    int player_count = 0;
    bool includes_ai = false;
    /// In seconds.
    float lobby_length = 0;
    DESCRIBE(LobbyCompleteDiagnosticPayload, (AttemptToConnectPayload), player_count, includes_ai, lobby_length)
};
/// A stage of the game's loading; which one is left open.
struct LobbyCompleteMetricPayload : Kelvex::GamesFramework::Tracking::GameLoadingStageMetricPayload {
    int player_count = 0;
    bool includes_ai = false;
    float lobby_length = 0;
    DESCRIBE(LobbyCompleteMetricPayload, (GameLoadingStageMetricPayload), player_count, includes_ai, lobby_length)
};
struct NetworkDisconnectPayload : Common::MetricsPayload {
    std::string cause, state;
    DESCRIBE(NetworkDisconnectPayload, (MetricsPayload), cause, state)
};

}
