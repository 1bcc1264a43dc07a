#include "games/zezovadavevoza/ZezovadaVevozaMultiplayer.h"

#include "framework/together/MultiplayerPlayerManager.h"
#include "games/zezovadavevoza/ZezovadaVevozaGame.h"
#include "games/zezovadavevoza/stoners/StonersController.h"

namespace Kelvex::Games::ZezovadaVevoza {

void ZezovadaVevozaMultiplayer::MultiplayerReady() { _game->MultiplayerReady(); }
void ZezovadaVevozaMultiplayer::StartMatch() { _game->StartMatch(); }

void ZezovadaVevozaMultiplayer::AddPlayer(int userId, const Player& player) {
    auto index = _playerManager->GetPlayerIndex(player);
    if (!index) return;
    if (player == Network::Client::Now().Me()) _stoners->AddLocalPlayer(userId, *index);
    else _stoners->AddRemotePlayer(userId, *index);
}

void ZezovadaVevozaMultiplayer::UpdatePlayer(int userId, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) _stoners->UpdateNickname(*index, _playerManager->GetNickname(userId));
}

void ZezovadaVevozaMultiplayer::RemovePlayer(int, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) _stoners->RemovePlayer(*index);
}

bool ZezovadaVevozaMultiplayer::PlayingAlone() const { return _playerManager->PlayerCount() == 1; }
int ZezovadaVevozaMultiplayer::LocalPlayerIndex() const { return _playerManager->LocalPlayerIndex(); }

void ZezovadaVevozaMultiplayer::PropagateLocalScore(int score) { _playerManager->SetPlayerScore(LocalPlayerIndex(), float(score), false); }
void ZezovadaVevozaMultiplayer::PropagateBotScore(int playerIndex, int score) { _playerManager->SetPlayerScore(playerIndex, float(score), true); }

REGISTER_TYPE(ZezovadaVevozaMultiplayer)

}
