/*
 * Shows the waiting players as panels and counts down to the start of the match. The player
 * manager calls AddPlayer, UpdatePlayerDetails and RemovePlayer with a slot index, while the
 * countdown's progress travels between devices through WriteStream and ReadStream.
 * StartNowButtonHandler answers the local button, and LobbyFinishedRpc is the remote call that
 * ends the wait.
 */
#pragma once
#include <array>

#include "core/progress/ProgressBar.h"
#include "engine/network/NetworkView.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "framework/together/MultiplayerLifecycle.h"
#include "framework/together/PlayerColours.h"

namespace Kelvex::GamesFramework::Manager {

/// A player who waits in the lobby.
class PlayerPanelObject : public Engine::Component {
public:
    void SetPlayerName(const std::string& name) { _name->SetText(name); }
    /// The rank; hidden when there is none.
    void SetDetails(const std::string& rank);
    void SetColour(Engine::Colour colour);
    void SetAvatar(int userId);

private:
    Engine::Ref<Engine::Text> _name, _rank;
    std::vector<Engine::Ref<Engine::Graphic>> _colourableSections;
    Engine::Ref<Engine::Image> _avatarIcon;
    DESCRIBE(PlayerPanelObject, (Engine::Component), _name, _rank, _colourableSections, _avatarIcon)
};

}

namespace Multiplayer {

using Kelvex::GamesFramework::Manager::PlayerPanelObject;

/// Where players gather for a few seconds before a match.
class MultiplayerLobby : public Component, public Network::IStreamed {
public:
    using Needs = Companions<Network::NetworkView, AudioSource>;

    void StartLobby();
    // The index is the slot, counted from 0, and the userId is a decimal number as text. The rank
    // may be empty, as for the own player when nobody is signed in.
    void AddPlayer(int index, const std::string& name, const std::string& rank, const std::string& userId);
    // Comes after AddPlayer for the same index, once a remote player's real name and rank have
    // been fetched.
    void UpdatePlayerDetails(int index, const std::string& name, const std::string& rank);
    void RemovePlayer(int index);
    void SetLoadingSpinnerActive(bool active);
    void Hide();
    void StartNowButtonHandler();
    /// From the master.
    void LobbyFinishedRpc();
    // Runs downwards from the full duration: with the default 10 seconds and a progress of 4 it
    // gives 6.
    float TimeElapsed() const { return _timeoutDuration - _timeoutProgress; }
    // The result is dereferenced at once, so the object must carry the NetworkView that Needs
    // lists.
    Network::NetworkView& View() { return *Object().Find<Network::NetworkView>(); }

    void OnCreated() override;
    void OnFrame() override;
    // Sends the progress and not the time left, so TimeElapsed on the receiving side subtracts it
    // from that side's own _timeoutDuration.
    Network::Values WriteStream() override { return {_timeoutProgress}; }
    void ReadStream(const Network::Values& values, double sent) override;

private:
    void CountDown();

    Ref<Text> _lobbyHeader;
    LocalisedText _lobbyHeaderJoiningPattern{"Miscellaneous/MultiplayerLifecycle_LobbyHeaderJoining_Format"};
    Ref<MultiplayerLifecycle> _lifecycle;
    float _timeoutDuration = 10;
    Ref<PlayerPanelObject> _playerPanelTemplate;
    /// One for each slot.
    std::vector<Colour> _playerColours = Kelvex::Games::PlayerColours();
    Ref<SceneObject> _playersContainer;
    Ref<MultiplayerWarningScreen> _warningScreen;
    Ref<Kelvex::Games::Loading::ProgressBar> _progressBar;
    Ref<Button> _startNowButton;
    Ref<SceneObject> _loadingSpinner;
    /// What is seen of the lobby.
    Ref<SceneObject> _content;
    /// Heard in each of the last seconds, and when the match begins.
    AssetRef<AudioClip> _countSound, _startSound;

    float _timeoutProgress = 0;
    /// The last seconds that are still to be heard.
    int _secondsToCount = 3;
    bool _inProgress = false;
    std::vector<Ref<PlayerPanelObject>> _panels;
    DESCRIBE(MultiplayerLobby, (Component), _lobbyHeader, _lobbyHeaderJoiningPattern, _lifecycle, _timeoutDuration,
             _playerPanelTemplate, _playerColours, _playersContainer, _warningScreen, _progressBar, _startNowButton,
             _loadingSpinner, _content, _countSound, _startSound, StartNowButtonHandler)
    REMOTE_CALLS(MultiplayerLobby, LobbyFinishedRpc)
};

}
