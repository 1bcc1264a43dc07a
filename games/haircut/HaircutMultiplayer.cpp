#include "games/haircut/HaircutMultiplayer.h"

#include "framework/together/MultiplayerPlayerManager.h"
#include "games/haircut/HaircutGame.h"

namespace Kelvex::Games::Haircut {

void HaircutMultiplayer::AddPlayer(int userId, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) game->AddPlayer(userId, *index, _playerManager->GetNickname(userId));
}

void HaircutMultiplayer::UpdatePlayer(int userId, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) game->UpdatePlayer(userId, *index, _playerManager->GetNickname(userId));
}

void HaircutMultiplayer::AddBot() {
    game->AddBot(PlaceForBot());
}

void HaircutMultiplayer::RemovePlayer(int, const Player& player) {
    if (game->MatchInProgress()) return;
    if (auto index = _playerManager->GetPlayerIndex(player)) game->RemovePlayer(*index);
}

void HaircutMultiplayer::StartMatch() { game->StartMultiplayerMatch(); }

REGISTER_TYPE(HaircutMultiplayer)

}
