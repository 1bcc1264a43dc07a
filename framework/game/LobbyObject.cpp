/*
 * Takes the lobby from loading to the start of the game or to leaving it. ReadyToStartLobby stores
 * a callback and a deadline; StartLobby runs that callback, and EndLobby then removes the lobby.
 * Leaving only sets a flag, which OnFrame acts on once it finds an exit button.
 */
#include "framework/game/LobbyObject.h"

#include "engine/object/World.h"
#include "framework/exit/ExitGameButton.h"

namespace Kelvex::GamesFramework::Manager {

namespace {
void Show(const Ref<SceneObject>& object, bool shown) {
    if (object) object->SetActive(shown);
}
}

void LobbyObject::ReadyToStartLobby(Callback<> callback) {
    _state = LobbyState::Ready;
    HideLobbyHeader();
    Show(_loadingBar, false);
    Show(_readyButton, true);
    _timeoutTime = DateTime::UniversalNow() + TimeSpan::FromSeconds(_timeoutSeconds);
    _startLobbyCallback = std::move(callback);
    _lobbyTracker->LobbyReady();
}

void LobbyObject::StartLobby() {
    // A second tap finds InLobby and stops here, so the callback runs only once.
    if (_state != LobbyState::Ready) return;
    _state = LobbyState::InLobby;
    _lobbyHeader->SetTerm(_waitingForPlayersHeader.term);
    Show(_readyButton, false);
    Show(_leaderboard, false);
    _lobbyTracker->LobbyStarted();
    if (auto time = World::Now().Find<Tracking::GameTimeTracker>()) time->LobbyStarted();
    // Stays last: GameManager's callback calls EndLobby, which destroys this object.
    _startLobbyCallback();
}

void LobbyObject::EndLobby() {
    _state = LobbyState::Completed;
    _lobbyTracker->LobbyCompleted();
    Engine::Destroy(_parentContainer ? _parentContainer->Object() : Object());
}

void LobbyObject::OnFrame() {
    // Past the deadline the lobby leaves just as if the child had asked to, in this same frame if
    // the exit button is there.
    if (_state == LobbyState::Ready && DateTime::UniversalNow() >= _timeoutTime) LeaveLobby();
    if (!_isLeaving) return;
    auto exit = World::Now().Find<ExitGameButton>(Also::Inactive);
    // The flag stays set, so the next frame tries again.
    if (!exit) return;
    _isLeaving = false;
    _state = LobbyState::Completed;
    exit->Click();
}

REGISTER_TYPE(LobbyObject)

}
