#include "games/chef/ChefMultiplayer.h"

#include "framework/together/MultiplayerPlayerManager.h"
#include "games/chef/ChefGame.h"

namespace Kelvex::Games::Chef {

REGISTER_TYPE(ChefMultiplayer)

void ChefMultiplayer::MultiplayerReady() { _game->MultiplayerReady(); }
void ChefMultiplayer::StartMatch() { _game->StartMultiplayerMatch(); }

void ChefMultiplayer::AddPlayer(int userId, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) _game->AddPlayer(userId, *index);
}

void ChefMultiplayer::UpdatePlayer(int userId, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) _game->UpdatePlayer(*index, _playerManager->GetNickname(userId));
}

void ChefMultiplayer::RemovePlayer(int, const Player& player) {
    auto index = _playerManager->GetPlayerIndex(player);
    if (index && !_game->MatchInProgress()) _game->RemovePlayer(*index);
}

void ChefMultiplayer::AddBot() {
    _game->AddBot(PlaceForBot());
}

}
