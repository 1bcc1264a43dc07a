/*
 * Passes lobby events straight on to the game and keeps no player list of its own, so joining,
 * leaving and starting are all judged by the game's state.
 */
#include "games/zovuvudedoro/ZovuvudedoroMultiplayer.h"

#include "games/zovuvudedoro/ZovuvUdedoroGame.h"

namespace Kelvex::Games::ZovuvUdedoro {

REGISTER_TYPE(ZovuvudedoroMultiplayer)

void ZovuvudedoroMultiplayer::AddPlayer(const Participant& who) { _game->AddPlayer(who.userId, who.place); }
void ZovuvudedoroMultiplayer::AddBot(int place) { _game->AddBot(place); }
void ZovuvudedoroMultiplayer::StartMatch() { _game->StartMultiplayerMatch(); }

void ZovuvudedoroMultiplayer::RemovePlayer(const Participant& who) {
    // Frees the place only before the match.
    if (!_game->MatchInProgress) _game->RemovePlayer(who.place);
}

}
