/*
 * Passes on to the manager what the shared framework reports about who joins, changes or leaves,
 * and sends the final scores the other way. The place of a participant is also the index of its
 * player, its setup and its slot on the scoreboard. When others go, the watcher is told to go on
 * without them.
 */
#include "games/snowtreasure/SnowTreasureMultiplayer.h"

#include "core/language/ScriptLocalization.h"
#include "framework/together/EndScoreboard.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/snowtreasure/SnowTreasureManager.h"
#include "games/snowtreasure/SnowTreasureSingleton.h"
#include "games/snowtreasure/players/Player.h"
#include "games/snowtreasure/watcher/WatcherController.h"

namespace Kelvex::Games::SnowTreasure {

Ref<SceneObject> SnowTreasureMultiplayer::ThingOf(int place) { return &_game->Players().at(std::size_t(place))->Object(); }
void SnowTreasureMultiplayer::StartMatch() { _game->StartMatch(); }

void SnowTreasureMultiplayer::AddPlayer(const Participant& who) {
    if (who.IsMe()) _game->AddLocalPlayer(who.userId, who.place, who.name);
    else _game->AddRemotePlayer(who.userId, who.place, who.name, who.player);
}

void SnowTreasureMultiplayer::UpdatePlayer(const Participant& who) { _game->UpdatePlayer(who.place, who.name); }

void SnowTreasureMultiplayer::AddBot(int place) {
    // Others may have waited in the lobby when the line was lost.
    if (auto board = Multiplayer::EndScoreboard::Instance())
        for (int other = 0; other < board->MAX_NUMBER_OF_PLAYERS; ++other)
            if (other != _playerManager->LocalPlayerIndex()) board->RemovePlayer(other);
    // Added after the loop, which clears every slot but the child's own, this one included.
    Multiplayer::EndScoreboard::AddBot(place);
    _game->AddBot(place, ScriptLocalization::Common::Challenger());
}

void SnowTreasureMultiplayer::RemovePlayer(const Participant& who) {
    _game->RemovePlayer(who.place);
    if (auto game = SnowTreasureSingleton::Instance()) game->Watcher()->GoOnWithout();
}

void SnowTreasureMultiplayer::OnDisconnected(const std::string&) {
    auto game = SnowTreasureSingleton::Instance();
    if (!game || !game->GameStarted()) return;
    auto& client = Network::Client::Now();
    auto* room = client.CurrentRoom();
    // With two or more still in the room nothing changes here. Offline, without a room or with one
    // player left in it, each player who is not local is forsaken, and its slot on the scoreboard
    // is told as well.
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

// The last argument tells a bot's score from the child's.
void SnowTreasureMultiplayer::PropagateLocalScore(int playerIndex, float score) { _playerManager->SetPlayerScore(playerIndex, score, false); }
void SnowTreasureMultiplayer::PropagateBotScore(int playerIndex, float score) { _playerManager->SetPlayerScore(playerIndex, score, true); }

REGISTER_TYPE(SnowTreasureMultiplayer)

}
