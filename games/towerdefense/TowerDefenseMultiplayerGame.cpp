#include "games/towerdefense/TowerDefenseMultiplayerGame.h"

#include "core/language/ScriptLocalization.h"
#include "framework/together/EndScoreboard.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/towerdefense/TowerDefenseGame.h"

namespace Kelvex::Games::TowerDefense {

void TowerDefenseMultiplayerGame::MultiplayerReady() { _game->MultiplayerReady(); }
void TowerDefenseMultiplayerGame::StartMatch() { _game->StartMatch(); }

void TowerDefenseMultiplayerGame::AddPlayer(int userId, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) _game->AddPlayer(userId, _playerManager->GetNickname(userId), *index, player);
}

void TowerDefenseMultiplayerGame::UpdatePlayer(int userId, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) _game->UpdatePlayer(userId, _playerManager->GetNickname(userId), *index);
}

void TowerDefenseMultiplayerGame::AddBot() {
    int index = (_playerManager->LocalPlayerIndex() + 1) % Multiplayer::EndScoreboard::MAX_NUMBER_OF_PLAYERS;
    auto name = ScriptLocalization::Common::Challenger();
    if (auto board = Multiplayer::EndScoreboard::Instance()) board->AddPlayer(name, index, -1);
    _game->AddBot(name, index);
}

void TowerDefenseMultiplayerGame::RemovePlayer(int, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) _game->RemovePlayer(*index);
}

REGISTER_TYPE(TowerDefenseMultiplayerGame)

}
