/*
 * Takes one device from connecting to a running match, driven by the events of the network client.
 * Once connected, the game is told that it may be ready; its JoinGame looks for a room or makes
 * one, and the lobby lasts until it is full, its time is up or the master ends it. LobbyFinished
 * closes the room and begins the match once places are given, or after a limited wait. A line lost
 * before the match, or a lobby where nobody else came, ends in offline play against the computer.
 * _state decides which events still count.
 */
#include "framework/together/MultiplayerLifecycle.h"

#include "core/messaging/MessageBroker.h"
#include "engine/log/Log.h"
#include "engine/network/Rates.h"
#include "engine/network/Things.h"
#include "engine/object/World.h"
#include "engine/random/Random.h"
#include "framework/together/MultiplayerLobby.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "online/config/Deployment.h"
#include "online/config/GlobalConfiguration.h"
#include "online/metrics/Metrics.h"
#include "online/records/GameMetadata.h"
#include "online/records/IGameSession.h"
#include "online/user/User.h"
#include "online/user/UserManagement.h"

namespace Multiplayer {

REGISTER_TYPE(MultiplayerWarningScreen)
REGISTER_TYPE(MultiplayerLifecycle)
REGISTER_TYPE(AttemptToConnectPayload)
REGISTER_TYPE(LobbyCompleteDiagnosticPayload)
REGISTER_TYPE(LobbyCompleteMetricPayload)
REGISTER_TYPE(NetworkDisconnectPayload)

using Common::User;
using Kelvex::Core::Messaging::Message;
using Kelvex::Core::Messaging::MessageBroker;
using Kelvex::GamesFramework::App::GlobalConfiguration;

namespace {

Network::Client& Client() { return Network::Client::Now(); }
void Note(const std::string& text) { Log::Info("[Multiplayer] " + text); }

// Read by int(_state) when a disconnection is reported, so the order must stay that of
// MultiplayerState.
constexpr const char* stateNames[] = {"Uninitialized", "WaitingToStart", "Lobbying", "WaitingForLobbyToFinish", "Playing"};

/// Whether matches are carried by the other service, where all games are one application.
bool UsesOtherRooms() { return Kelvex::Core::UserManagement::GetFlag(Kelvex::Core::FeatureFlags::ALTERNATIVE_NETWORK_HOST); }

/// Troubles of the line, which end no game.
bool IsNetworkProblem(const std::string& cause) {
    // Only an exact match counts. A full service, MaxCcuReached, is among them too: the child then
    // plays offline instead of seeing the game crash.
    for (auto* known : {"ExceptionOnConnect", "Exception", "ServerTimeout", "ClientTimeout", "DisconnectByServerReasonUnknown",
                        "SecurityExceptionOnConnect", "EncryptionFailedToEstablish", "MaxCcuReached"})
        if (cause == known) return true;
    return false;
}

}

void MultiplayerWarningScreen::ShowMaximumCCUWarning() {
    Object().SetActive(true);
    _text->SetText(_maximumCCUWarning.Text());
}

std::string MultiplayerLifecycle::GameDisplayName() const {
    auto lifecycle = World::Now().Find<Kelvex::Games::Common::IGameLifecycle>();
    return lifecycle && lifecycle->Metadata() ? lifecycle->Metadata()->DisplayName() : "";
}

std::string MultiplayerLifecycle::FixedRegion() {
    auto user = User::Current();
    return user ? user->MultiplayerRegionCode : "";
}

void MultiplayerLifecycle::OnCreated() {
    auto& client = Client();
    client.onConnected.Add({this, &MultiplayerLifecycle::OnConnected});
    client.onNoRoom.Add({this, &MultiplayerLifecycle::OnNoRoom});
    client.onRefused.Add({this, &MultiplayerLifecycle::OnRefused});
    client.onJoined.Add({this, &MultiplayerLifecycle::OnJoined});
    client.onCame.Add({this, &MultiplayerLifecycle::OnPlayerCame});
    client.onLeft.Add({this, &MultiplayerLifecycle::OnPlayerLeft});
    client.onMasterSwitched.Add({this, &MultiplayerLifecycle::OnMasterSwitched});
    client.onDisconnected.Add({this, &MultiplayerLifecycle::OnDisconnected});
}

void MultiplayerLifecycle::OnStarted() {
    auto session = World::Now().Find<Kelvex::GamesFramework::IGameSession>();
    _scope = session ? session->GameScope() : "world";
    if (_warningScreen) _warningScreen->Hide();
    _playerManager->Initialise(_maximumPlayers);
    SetUpPlayer();
    if (Client().IsConnected() && !Client().IsOffline()) {
        Log::Error("[Multiplayer] There is still a connection from before");
        Client().Disconnect();
    }
    // OnConnected makes the game ready only from this state, and offline play passes through there
    // too, so it is set before either way is taken.
    _state = MultiplayerState::Uninitialized;
    // After a match alone it is offline still, and would not tell so again.
    Client().SetOffline(false);
    if (_scope == "single" || _scope == "computer") {
        Note("Playing offline: " + _scope);
        return GoOffline();
    }
    Connect();
}

void MultiplayerLifecycle::SetUpPlayer() {
    auto user = User::Current();
    auto me = Client().Me();
    Client().Set(me, "", std::string(UNNAMED_PLAYER));
    Client().Set(me, PLAYER_PROPERTY_RANK, user ? user->RankDisplayName() : "");
    Client().Set(me, MultiplayerPlayerManager::PLAYER_SLOT_KEY, {});
    // Classes stay among themselves.
    if (_scope == "class" && user) _roomProperties[ORG_ID] = user->OrganisationId;
    else _roomProperties[ORG_ID] = std::string();
    // A new room can be searched by these keys only, so a property that is to keep groups apart
    // must stand here as well as in _roomProperties.
    _filterableRoomProperties = {ORG_ID};
    // Where all games share one application, a child could land in a room of another game without
    // the game's id.
    if (!UsesOtherRooms()) return;
    auto session = World::Now().Find<Kelvex::GamesFramework::IGameSession>();
    _roomProperties[GAME_ID] = session ? session->GameId() : std::string();
    _filterableRoomProperties.push_back(GAME_ID);
}

void MultiplayerLifecycle::Connect() {
    Network::SetSendRate(2);
    Network::SetStreamRate(1);
    auto& site = GlobalConfiguration::Now();
    auto version = (site.IsProdUrl() ? site.BaseUrl : site.BaseDomain) + ":" + _multiplayerVersion;
    Note("Version: " + version);
    auto& deployment = Kelvex::Deployment::Current();
    bool other = UsesOtherRooms();
    Client().Connect({.application = other ? deployment.otherRoomsApplication : _appId, .region = FixedRegion(), .version = version,
                      .address = other ? deployment.otherRoomsAddress : ""});
}

void MultiplayerLifecycle::OnConnected() {
    // The first connection, real or offline, makes the game ready; a line that fails before this
    // point gets here by GoOffline.
    if (_state == MultiplayerState::Uninitialized) {
        Note("Connected to master server.");
        _state = MultiplayerState::WaitingToStart;
        if (!std::exchange(_gameAlreadyStarted, true)) _game->MultiplayerReady();
    } else if (_isJoining && Client().IsOffline()) {
        // The line was lost on the way into a room: the child plays in one of its own.
        _connectionDelayTimer.Stop();
        // The timer, had it not been stopped, would ask for a second room later.
        JoinRandomRoom();
    }
}

void MultiplayerLifecycle::JoinGame() {
    if (_state != MultiplayerState::WaitingToStart || _isJoining) return;
    _isJoining = true;
    if (Client().IsOffline()) return JoinRandomRoom();
    // About one in three looks for a room at once and makes one if none is found. The rest wait 5
    // to 7 seconds, so that they can find such a room instead of each opening their own.
    if (Random::Float() < HostCandidateRatio) JoinRandomRoom();
    else
        _connectionDelayTimer = Animate::Call(*this, ConnectToHostDelay + Random::Float(-1, 1),
                                              {this, &MultiplayerLifecycle::JoinRandomRoom});
    if (_state == MultiplayerState::WaitingToStart) _lobby->SetLoadingSpinnerActive(true);
}

// The outcome comes back as an event: OnJoined, OnNoRoom, which makes a room, or OnRefused, which
// turns to offline play.
void MultiplayerLifecycle::JoinRandomRoom() {
    Report("AttemptToPlayMultiplayer");
    Client().FindRoom(_maximumPlayers, _roomProperties);
}

void MultiplayerLifecycle::OnNoRoom() {
    Report("CreatingMyOwnRoom");
    Client().MakeRoom({.maximum = _maximumPlayers, .properties = _roomProperties, .searchable = _filterableRoomProperties,
                       .cleansUp = _autoRoomCleanup});
}

void MultiplayerLifecycle::OnRefused(std::string reason) {
    Note("No room: " + reason);
    if (_isJoining) ExperiencedNetworkProblem(reason);
}

void MultiplayerLifecycle::OnJoined() {
    if (_state != MultiplayerState::WaitingToStart) return;
    _isJoining = false;
    auto& client = Client();
    if (!client.IsOffline()) {
        auto payload = std::make_shared<AttemptToConnectPayload>();
        payload->stage = "JoinedMultiplayerRoom", payload->scope = _scope;
        Common::Metrics::RecordEventNR(MULTIPLAYER_FUNNEL_EVENT, payload);
    }
    // Must come before LobbyFinished below, which moves the state on to waiting or playing; set
    // later, it would undo that.
    _state = MultiplayerState::Lobbying;
    _lobby->StartLobby();
    if (client.IsMaster()) {
        Note("I have joined a room as the master client, taking ownership of lobby and player management...");
        TakeViews();
        _playerManager->PlayerJoinedGame(client.Me());
        for (auto& [key, value] : _roomProperties) client.SetRoom(key, value);
    } else {
        Note("I have joined a room as a servant, waiting for instructions...");
    }
    // Offline nobody else can come. In a room for 4, the fourth to enter ends its own lobby here,
    // while the other three do so in OnPlayerCame.
    if (client.IsOffline() || int(client.CurrentRoom()->players.size()) >= client.CurrentRoom()->maximum) {
        Note("I am offline OR I have filled the lobby!");
        LobbyFinished();
    }
}

void MultiplayerLifecycle::OnPlayerCame(Network::PlayerRef player) {
    if (_state != MultiplayerState::Lobbying) return;
    _playerManager->PlayerJoinedGame(player);
    auto* room = Client().CurrentRoom();
    if (!room || int(room->players.size()) < room->maximum) return;
    Note("Other player entered room and the lobby is now full!");
    LobbyFinished();
}

void MultiplayerLifecycle::OnPlayerLeft(Network::PlayerRef player) { _playerManager->PlayerLeftGame(player); }

void MultiplayerLifecycle::OnMasterSwitched(Network::PlayerRef player) {
    if (player != Client().Me()) return;
    Note("Master client has changed, taking ownership of lobby and player management...");
    TakeViews();
}

void MultiplayerLifecycle::TakeViews() {
    _lobby->View().Take();
    _playerManager->View().Take();
}

void MultiplayerLifecycle::LobbyFinished() {
    // The countdown, a full room and the master's button can all lead here; only the first gets
    // through.
    if (std::exchange(_lobbyIsOver, true)) return;
    auto& client = Client();
    auto* room = client.CurrentRoom();
    if (room) client.SetOpen(false);
    _lobby->Hide();
    // A line lost in the lobby leaves no room, yet the countdown still ends here: the child then
    // counts as 1 player and gets the computer.
    int players = room ? int(room->players.size()) : 1;
    bool together = players > 1;
    if (together) {
        ReportLobby("ConnectedToMultiplayerMatch", players);
        MessageBroker::Instance().PublishMessage(Message("Multiplayer Game Started"));
    } else {
        PlayWithBot();
        // Set before Disconnect, because OnDisconnected reads it to tell this wanted end from
        // others and then goes offline.
        _fallingBackToSinglePlayer = true;
        if (!client.IsOffline()) client.Disconnect();
        if (IsShared()) ReportLobby(room ? "FallingBackToSinglePlayerAloneInRoom" : "FallingBackToSinglePlayerNullRoom", players);
    }
    // In a shared match the master alone records this, so that it is not counted once by each
    // device.
    if (client.IsMaster()) Common::Metrics::RecordEventNR("LobbyComplete", FiguresOfLobby<LobbyCompleteMetricPayload>(players));
    if (_playerManager->HasUnassignedPlayers()) {
        Note("There are unassigned players, delaying game start...");
        // OnFrame begins the match once all have places; the timer below steps in after 6 seconds.
        // A child with a place then begins anyway. One without leaves the room, and OnDisconnected
        // goes on to GoOffline, where PlayWithBot assigns places so that OnFrame can begin.
        _state = MultiplayerState::WaitingForLobbyToFinish;
        // A device that never agrees on the places keeps nobody from playing.
        constexpr float patience = 6;
        Animate::Call(*this, patience, {this, [this] {
            if (_state != MultiplayerState::WaitingForLobbyToFinish) return;
            if (_playerManager->LocalPlayerIndex() >= 0) return Begin();
            _fallingBackToSinglePlayer = true;
            Client().Disconnect();
        }});
    } else {
        Note("All players ready, starting the match immediately.");
        Begin();
    }
}

void MultiplayerLifecycle::Begin() {
    // Set first: OnFrame and the waiting timer begin the match only in the waiting state, so
    // neither can do it a second time.
    _state = MultiplayerState::Playing;
    _game->StartMatch();
    Client().Shared().StartMatch();
}

void MultiplayerLifecycle::OnFrame() {
    if (_state == MultiplayerState::WaitingForLobbyToFinish && !_playerManager->HasUnassignedPlayers()) Begin();
}

void MultiplayerLifecycle::OnDisconnected(std::string cause) {
    // This cause means that the device itself hung up. The flags say why, and are cleared as they
    // are read; with neither set, as when OnStarted closes an old connection, no change to offline
    // follows.
    if (cause == "DisconnectByClientLogic") {
        bool problem = std::exchange(_experiencedNetworkProblem, false);
        bool alone = std::exchange(_fallingBackToSinglePlayer, false);
        if (problem || alone) {
            Note(problem ? "Disconnection complete, degrading to single player"
                         : "Disconnection complete, no other players so playing in single player");
            GoOffline();
        }
    } else if (IsNetworkProblem(cause)) {
        ExperiencedNetworkProblem(cause);
        if (cause == "MaxCcuReached" && _warningScreen) _warningScreen->ShowMaximumCCUWarning();
    } else if (cause == "None") {
        Log::Error("[Multiplayer] A disconnection was reported without a connection");
    } else {
        Log::Error("[Multiplayer] Crashing due to disconnection: " + cause);
        _game->GameCrashed("PUN_DISCONNECT:" + cause);
    }
    _game->OnDisconnected(cause);
}

void MultiplayerLifecycle::ExperiencedNetworkProblem(const std::string& cause) {
    _experiencedNetworkProblem = true;
    Note("There is a problem with the network; play continues offline");
    if (std::exchange(_shouldReportDisconnection, false)) {
        auto payload = std::make_shared<NetworkDisconnectPayload>();
        payload->cause = cause, payload->state = stateNames[int(_state)];
        Common::Metrics::RecordEventNR("PunDisconnection", payload);
    }
    // While the line still stands, offline play has to wait: the disconnection comes back through
    // OnDisconnected, which finds the flag set and calls GoOffline. With no line left there is no
    // such event to wait for, so the flag is cleared and GoOffline called at once.
    if (Client().IsConnected() && !Client().IsOffline()) return Client().Disconnect();
    _experiencedNetworkProblem = false;
    GoOffline();
}

void MultiplayerLifecycle::GoOffline() {
    _playerManager->LoseTouch();
    // OnConnected answers this switch: it makes the game ready, goes on with a join under way, or
    // leaves a running match alone.
    Client().SetOffline(true);
    // The match is about to begin.
    if (_state == MultiplayerState::WaitingForLobbyToFinish) PlayWithBot();
}

void MultiplayerLifecycle::PlayWithBot() {
    // Who lost the line on the way into a room has no place yet.
    _playerManager->AssignPlaces();
    // Places come first because PlaceForBot counts on from the child's own. The flag keeps a
    // second call, from LobbyFinished and then GoOffline, from adding another computer.
    if (!std::exchange(_hasBot, true)) _game->AddBot(_game->PlaceForBot());
}

void MultiplayerLifecycle::OnDestroyed() { Client().Disconnect(); }

void MultiplayerLifecycle::Report(const char* stage) const {
    if (!IsShared()) return;
    auto payload = std::make_shared<AttemptToConnectPayload>();
    payload->stage = stage, payload->scope = _scope;
    Common::Metrics::RecordEventNR(MULTIPLAYER_FUNNEL_EVENT, payload);
}

// Fills the three figures that both payload types carry under the same names. A lobby of 1 player
// counts as one with a computer, 2 or more as one without.
template <class Payload>
std::shared_ptr<Payload> MultiplayerLifecycle::FiguresOfLobby(int players) const {
    auto payload = std::make_shared<Payload>();
    payload->player_count = players, payload->includes_ai = players == 1, payload->lobby_length = _lobby->TimeElapsed();
    return payload;
}

void MultiplayerLifecycle::ReportLobby(const char* stage, int players) const {
    auto payload = FiguresOfLobby<LobbyCompleteDiagnosticPayload>(players);
    payload->stage = stage, payload->scope = _scope;
    Common::Metrics::RecordEventNR(MULTIPLAYER_FUNNEL_EVENT, payload);
}

}
