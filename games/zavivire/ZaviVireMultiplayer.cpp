#include "games/zavivire/ZaviVireMultiplayer.h"

#include "framework/together/MultiplayerPlayerManager.h"
#include "games/zavivire/ZaviVireGame.h"

namespace Kelvex::Games::ZaviVire {

void ZaviVireMultiplayer::AddPlayer(int userId, const Player& player) {
    auto slot = _playerManager->GetPlayerIndex(player);
    if (!slot) return;
    if (player == Network::Client::Now().Me()) _game->AddLocalPlayer(userId, *slot);
    else _game->AddRemotePlayer(userId, *slot);
}

void ZaviVireMultiplayer::RemovePlayer(int, const Player& player) {
    if (auto slot = _playerManager->GetPlayerIndex(player)) _game->RemovePlayer(*slot);
}

void ZaviVireMultiplayer::StartMatch() { _game->StartMatch(); }

bool ZaviVireMultiplayer::PlayingAlone() const { return _playerManager->PlayerCount() == 1; }

void ZaviVireMultiplayer::PropagateScore(int playerIndex, float score, bool isBot) {
    _playerManager->SetPlayerScore(playerIndex, score, isBot);
}

ZaviVireMultiplayer::Player ZaviVireMultiplayer::PlayerAt(int playerIndex) const { return _playerManager->PlayerAt(playerIndex); }

REGISTER_TYPE(ZaviVireMultiplayer)

}
