#include "games/animals/AnimalsMultiplayer.h"

#include "core/language/ScriptLocalization.h"
#include "framework/together/EndScoreboard.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/animals/AnimalsGame.h"
#include "games/animals/panels/AnimalsPlayerPanelController.h"
#include "games/animals/players/AnimalsAIController.h"

namespace Kelvex::Games::Animals {

void AnimalsMultiplayer::AddPlayer(int userId, const Player& player) {
    auto index = _playerManager->GetPlayerIndex(player);
    if (index) _playerPanelController->AddPlayer(*index, userId, *index == _playerManager->LocalPlayerIndex(), false);
}

void AnimalsMultiplayer::RemovePlayer(int, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) _playerPanelController->RemovePlayer(*index);
}

void AnimalsMultiplayer::AddBot() {
    // Who loses the line as the lobby ends is told twice.
    if (_aiPlayerIndex) return;
    _aiController->SetOn(true);
    _aiPlayerIndex = PlaceForBot();
    _playerPanelController->AddPlayer(*_aiPlayerIndex, -*_aiPlayerIndex, false, true);
    if (auto board = Multiplayer::EndScoreboard::Instance()) board->AddPlayer(ScriptLocalization::Common::Challenger(), *_aiPlayerIndex, -1);
}

void AnimalsMultiplayer::StartMatch() { _game->LobbyComplete(); }

void AnimalsMultiplayer::SetLocalPlayerScore(int score) { _playerManager->SetPlayerScore(_playerManager->LocalPlayerIndex(), float(score), false); }
void AnimalsMultiplayer::SetAiScore(int score) {
    if (_aiPlayerIndex) _playerManager->SetPlayerScore(*_aiPlayerIndex, float(score), true);
}

REGISTER_TYPE(AnimalsMultiplayer)

}
