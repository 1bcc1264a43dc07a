#include "games/snowtreasure/SnowTreasureMultiplayer.h"

#include "core/language/ScriptLocalization.h"
#include "framework/together/EndScoreboard.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/snowtreasure/SnowTreasureManager.h"
#include "games/snowtreasure/SnowTreasureSingleton.h"
#include "games/snowtreasure/players/Player.h"
#include "games/snowtreasure/watcher/WatcherController.h"

namespace Kelvex::Games::SnowTreasure {

void SnowTreasureMultiplayer::MultiplayerReady() { _game->MultiplayerReady(); }
void SnowTreasureMultiplayer::StartMatch() { _game->StartMatch(); }

void SnowTreasureMultiplayer::AddPlayer(int userId, const Player& player) {
    auto slot = _playerManager->GetPlayerIndex(player);
    if (!slot) return;
    auto name = _playerManager->GetNickname(userId);
    if (player == Network::Client::Now().Me()) _game->AddLocalPlayer(userId, *slot, name);
    else _game->AddRemotePlayer(userId, *slot, name, player);
}

void SnowTreasureMultiplayer::UpdatePlayer(int userId, const Player& player) {
    if (auto slot = _playerManager->GetPlayerIndex(player)) _game->UpdatePlayer(*slot, _playerManager->GetNickname(userId));
}

void SnowTreasureMultiplayer::AddBot() {
    if (!_game) return;
    int slot = PlaceForBot();
    auto name = ScriptLocalization::Common::Challenger();
    if (auto board = Multiplayer::EndScoreboard::Instance()) {
        // Others may have waited in the lobby when the line was lost.
        for (int other = 0; other < board->MAX_NUMBER_OF_PLAYERS; ++other)
            if (other != _playerManager->LocalPlayerIndex()) board->RemovePlayer(other);
        board->AddPlayer(name, slot, -1);
    }
    _game->AddBot(slot, name);
}

void SnowTreasureMultiplayer::RemovePlayer(int, const Player& player) {
    if (auto slot = _playerManager->GetPlayerIndex(player)) _game->RemovePlayer(*slot);
    if (auto game = SnowTreasureSingleton::Instance()) game->Watcher()->GoOnWithout();
}

void SnowTreasureMultiplayer::OnDisconnected(const std::string&) {
    auto game = SnowTreasureSingleton::Instance();
    if (!game || !game->GameStarted()) return;
    auto& client = Network::Client::Now();
    auto* room = client.CurrentRoom();
    if (!client.IsOffline() && room && room->players.size() > 1) return;
    game->Watcher()->GoOnWithout();
    auto board = Multiplayer::EndScoreboard::Instance();
    auto& players = game->Players();
    for (int slot = 0; slot < int(players.size()); ++slot) {
        auto& player = *players[std::size_t(slot)];
        if (player.IsLocal()) continue;
        player.VulnerabilityController()->Forsake();
        if (board) board->DnfPlayer(slot);
    }
}

void SnowTreasureMultiplayer::PropagateLocalScore(int playerIndex, float score) { _playerManager->SetPlayerScore(playerIndex, score, false); }
void SnowTreasureMultiplayer::PropagateBotScore(int playerIndex, float score) { _playerManager->SetPlayerScore(playerIndex, score, true); }

REGISTER_TYPE(SnowTreasureMultiplayer)

}
