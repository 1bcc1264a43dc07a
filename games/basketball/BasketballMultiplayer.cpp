#include "games/basketball/BasketballMultiplayer.h"

#include "framework/together/MultiplayerPlayerManager.h"
#include "games/basketball/BasketballGame.h"

namespace Kelvex::Games::Basketball {

void BasketballMultiplayer::AddPlayer(int userId, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) game->AddPlayer(userId, *index, _playerManager->GetNickname(userId));
}

void BasketballMultiplayer::UpdatePlayer(int userId, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) game->UpdatePlayer(userId, *index, _playerManager->GetNickname(userId));
}

void BasketballMultiplayer::AddBot() {
    game->AddBot(PlaceForBot());
}

void BasketballMultiplayer::RemovePlayer(int, const Player& player) {
    if (game->MatchInProgress()) return;
    if (auto index = _playerManager->GetPlayerIndex(player)) game->RemovePlayer(*index);
}

void BasketballMultiplayer::StartMatch() { game->StartMultiplayerMatch(); }

REGISTER_TYPE(BasketballMultiplayer)

}
