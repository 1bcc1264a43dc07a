#include "games/zovuvudedoro/ZovuvudedoroMultiplayer.h"

#include "games/zovuvudedoro/ZovuvUdedoroGame.h"

namespace Kelvex::Games::ZovuvUdedoro {

void ZovuvudedoroMultiplayer::MultiplayerReady() { _game->MultiplayerReady(); }
void ZovuvudedoroMultiplayer::AddBot() { _game->AddBot(PlaceForBot()); }
void ZovuvudedoroMultiplayer::StartMatch() { _game->StartMultiplayerMatch(); }

void ZovuvudedoroMultiplayer::AddPlayer(int userId, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) _game->AddPlayer(userId, *index);
}

void ZovuvudedoroMultiplayer::RemovePlayer(int, const Player& player) {
    auto index = _playerManager->GetPlayerIndex(player);
    if (index && !_game->MatchInProgress) _game->RemovePlayer(*index);
}

REGISTER_TYPE(ZovuvudedoroMultiplayer)

}
