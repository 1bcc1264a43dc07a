#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/time/DateTime.h"
#include "engine/ui/Text.h"
#include "framework/tracking/Trackers.h"

namespace Kelvex::GamesFramework::Manager {
using namespace Engine;

/// Holds a game back until the child says that it is ready. It comes along from the loading scene.
class LobbyObject : public KelvexGameObject {
public:
    void Initialise(const std::string& gameName) { _gameName = gameName; }
    void HideLobbyHeader() { _lobbyHeader->Object().SetActive(false); }
    /// All is there: the ready button shows, for a while.
    void ReadyToStartLobby(Callback<> callback);
    /// The ready button.
    void StartLobby();
    /// The child no longer wants to. While the game's scene is still opening, it leaves as soon as that is there.
    void LeaveLobby() { _isLeaving = true; }
    /// The game begins: whatever came along from the loading scene goes.
    void EndLobby();
    void OnFrame() override;

private:
    enum class LobbyState { Initialising, Ready, InLobby, Completed };
    Ref<Text> _lobbyHeader;
    Ref<Component> _parentContainer;
    /// Any of these may be missing.
    Ref<SceneObject> _leaderboard, _loadingBar, _readyButton;
    float _timeoutSeconds = 300;
    LocalisedText _waitingForPlayersHeader;
    Ref<Tracking::LobbyTracker> _lobbyTracker;

    LobbyState _state = LobbyState::Initialising;
    bool _isLeaving = false;
    Callback<> _startLobbyCallback;
    std::string _gameName;
    DateTime _timeoutTime;
    DESCRIBE(LobbyObject, (KelvexGameObject), _lobbyHeader, _parentContainer, _leaderboard, _loadingBar, _readyButton, _timeoutSeconds,
             _waitingForPlayersHeader, _lobbyTracker, StartLobby, LeaveLobby, HideLobbyHeader)
};

}
