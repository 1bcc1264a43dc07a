#include "games/dance/DanceMultiplayer.h"

#include "core/language/ScriptLocalization.h"
#include "framework/together/EndScoreboard.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/dance/DanceGame.h"

namespace Kelvex::Games::Dance {

void DanceMultiplayer::MultiplayerReady() { game->MultiplayerReady(); }
void DanceMultiplayer::StartMatch() { game->StartMatch(); }

void DanceMultiplayer::AddPlayer(int userId, const Player& player) {
    auto index = _playerManager->GetPlayerIndex(player);
    if (!index) return;
    if (player == Network::Client::Now().Me()) game->AddLocalPlayer(userId, *index);
    else game->AddRemotePlayer(userId, *index);
}

void DanceMultiplayer::AddBot() {
    if (!game || !game->BotsEnabled()) return;
    int index = PlaceForBot();
    game->AddBot(index);
    if (auto board = Multiplayer::EndScoreboard::Instance()) board->AddPlayer(ScriptLocalization::Common::Challenger(), index, -1);
}

void DanceMultiplayer::RemovePlayer(int, const Player& player) {
    if (auto index = _playerManager->GetPlayerIndex(player)) game->RemovePlayer(*index);
}

void DanceMultiplayer::PropagateScore(int playerIndex, int score, bool isBot) { _playerManager->SetPlayerScore(playerIndex, float(score), isBot); }

REGISTER_TYPE(DanceMultiplayer)

}
