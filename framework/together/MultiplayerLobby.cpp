/*
 * Shows the players of a room while it fills and counts down to the match. The lifecycle starts
 * and hides it; in between, OnFrame lowers the time left and ends the lobby at zero, unless the
 * master's button ends it on all devices first. A smaller time from the stream replaces the own
 * one, so the clock only moves towards the start. The panels are kept by the player's index, which
 * adding, updating and removing share.
 */
#include "framework/together/MultiplayerLobby.h"

#include "core/text/SafeString.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "framework/together/PlayerPortrait.h"

namespace Kelvex::GamesFramework::Manager {

REGISTER_TYPE(PlayerPanelObject)

void PlayerPanelObject::SetDetails(const std::string& rank) {
    _rank->SetText(rank);
    _rank->Object().SetActive(!rank.empty());
}
void PlayerPanelObject::SetColour(Engine::Colour colour) {
    for (auto& section : _colourableSections) section->SetColour(colour);
}
void PlayerPanelObject::SetAvatar(int userId) { ShowPlayerPortrait(_avatarIcon, userId); }

}

namespace Multiplayer {

REGISTER_TYPE(MultiplayerLobby)

void MultiplayerLobby::OnCreated() {
    _timeoutProgress = _timeoutDuration;
    if (_content) _content->SetActive(false);
    _lobbyHeader->Object().SetActive(false);
    // There is nothing to count or to start before the room is found.
    _progressBar->Object().SetActive(false);
    _startNowButton->Object().SetActive(false);
    // One entry per colour, so the number of colours limits the index that AddPlayer accepts.
    _panels.resize(_playerColours.size());
}

void MultiplayerLobby::StartLobby() {
    _inProgress = true;
    if (_content) _content->SetActive(true);
    _lobbyHeader->SetText(Utils::SafeString::Format(_lobbyHeaderJoiningPattern, _lifecycle->GameDisplayName()));
    _lobbyHeader->Object().SetActive(true);
    if (_warningScreen) _warningScreen->Hide();
    _progressBar->Object().SetActive(true);
    _startNowButton->Object().SetActive(Network::Client::Now().IsMaster());
    if (_loadingSpinner) _loadingSpinner->SetActive(false);
}

void MultiplayerLobby::OnFrame() {
    if (!_inProgress) return;
    // Whoever becomes the master can begin too.
    _startNowButton->Object().SetActive(Network::Client::Now().IsMaster());
    _timeoutProgress -= Time::Step();
    _progressBar->SetProgress(std::clamp(_timeoutProgress / _timeoutDuration, 0.0f, 1.0f));
    CountDown();
    if (_timeoutProgress <= 0) _lifecycle->LobbyFinished();
}

void MultiplayerLobby::CountDown() {
    // Sounds once as each whole second is reached: from a count of 3 that is at 3, 2 and 1 seconds
    // left, and at 0 nothing.
    if (_timeoutProgress <= 0 || _timeoutProgress > float(_secondsToCount)) return;
    --_secondsToCount;
    if (_countSound) Object().Find<AudioSource>()->PlayOneShot(_countSound);
}

void MultiplayerLobby::ReadStream(const Network::Values& values, double) {
    // An empty message or one without a number leaves the time as it is. With 12 seconds left
    // here, a received 9 is taken, a 15 ignored, and a negative value becomes 0.
    auto left = values.empty() ? std::nullopt : values[0].As<float>();
    // Nobody keeps the others waiting.
    if (left && *left < _timeoutProgress) _timeoutProgress = std::max(*left, 0.0f);
}

void MultiplayerLobby::StartNowButtonHandler() { View().Call(Network::To::All, "LobbyFinishedRpc"); }

void MultiplayerLobby::LobbyFinishedRpc() {
    if (View().Sender() == Network::Client::Now().Master()) _lifecycle->LobbyFinished();
}

void MultiplayerLobby::AddPlayer(int index, const std::string& name, const std::string& rank, const std::string& userId) {
    auto& panel = Copy(_playerPanelTemplate, _playersContainer.Get());
    _panels.at(std::size_t(index)) = panel;
    panel.SetColour(_playerColours[std::size_t(index)]);
    panel.SetPlayerName(name);
    panel.SetDetails(rank);
    if (!userId.empty() && userId.find_first_not_of("-0123456789") == userId.npos) panel.SetAvatar(std::atoi(userId.c_str()));
}

void MultiplayerLobby::UpdatePlayerDetails(int index, const std::string& name, const std::string& rank) {
    // A negative index becomes a huge unsigned number and so fails the same bounds check.
    auto panel = std::size_t(index) < _panels.size() ? _panels[std::size_t(index)] : nullptr;
    if (!panel)
        return Log::Warning("Tried to set player details for a panel with index " + std::to_string(index) + " but it was null");
    panel->SetPlayerName(name);
    panel->SetDetails(rank);
}

void MultiplayerLobby::RemovePlayer(int index) {
    // The entry is emptied too, so a second removal does nothing and the index can be filled
    // again.
    if (std::size_t(index) < _panels.size() && _panels[std::size_t(index)])
        Destroy(std::exchange(_panels[std::size_t(index)], nullptr)->Object());
}

void MultiplayerLobby::SetLoadingSpinnerActive(bool active) {
    // The content appears before a room is found; header, bar and button stay off until
    // StartLobby.
    if (_content) _content->SetActive(true);
    if (_loadingSpinner) _loadingSpinner->SetActive(active);
}

void MultiplayerLobby::Hide() {
    // Only a lobby that was running gives the start sound, and clearing the flag stops the
    // countdown in OnFrame.
    if (std::exchange(_inProgress, false) && _startSound) Object().Find<AudioSource>()->PlayOneShot(_startSound);
    if (_content) _content->SetActive(false);
}

}
