#include "games/dressup/DressUpMultiplayer.h"

#include "framework/together/MultiplayerPlayerManager.h"
#include "games/dressup/DressUpGame.h"

namespace Kelvex::Games::DressUp {

REGISTER_TYPE(DressUpMultiplayer)

void DressUpMultiplayer::StartMatch() { game->LobbyComplete(); }

void DressUpMultiplayer::AddPlayer(int userId, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) game->AddPlayer(userId, *index);
}

void DressUpMultiplayer::UpdatePlayer(int userId, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) game->UpdatePlayer(*index, _playerManager->GetNickname(userId));
}

void DressUpMultiplayer::RemovePlayer(int, const Player& player) {
    auto index = _playerManager->GetPlayerIndex(player);
    if (index && !game->MatchInProgress()) game->RemovePlayer(*index);
}

void DressUpMultiplayer::AddBot() {
    game->AddBot(PlaceForBot());
}

}
