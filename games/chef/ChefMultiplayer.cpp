/*
 * Passes the lobby's events on to the game, which knows players by their place. Removal is ignored
 * once the match has begun, so a cook who leaves then keeps place and score.
 */
#include "games/chef/ChefMultiplayer.h"

#include "games/chef/ChefGame.h"

namespace Kelvex::Games::Chef {

REGISTER_TYPE(ChefMultiplayer)

void ChefMultiplayer::AddPlayer(const Participant& who) { _game->AddPlayer(who.userId, who.place); }
void ChefMultiplayer::UpdatePlayer(const Participant& who) { _game->UpdatePlayer(who.place, who.name); }
void ChefMultiplayer::AddBot(int place) { _game->AddBot(place); }
void ChefMultiplayer::StartMatch() { _game->StartMultiplayerMatch(); }

void ChefMultiplayer::RemovePlayer(const Participant& who) {
    if (!_game->MatchInProgress()) _game->RemovePlayer(who.place);
}

}
