/*
 * Passes what happens in the lobby on to DressUpGame, where a participant's place serves as the
 * player index. StartMatch leads to LobbyComplete, which begins the tutorial and then the rounds.
 */
#include "games/dressup/DressUpMultiplayer.h"

#include "games/dressup/DressUpGame.h"

namespace Kelvex::Games::DressUp {

REGISTER_TYPE(DressUpMultiplayer)

void DressUpMultiplayer::AddPlayer(const Participant& who) { game->AddPlayer(who.userId, who.place); }
void DressUpMultiplayer::UpdatePlayer(const Participant& who) { game->UpdatePlayer(who.place, who.name); }
void DressUpMultiplayer::AddBot(int place) { game->AddBot(place); }
void DressUpMultiplayer::StartMatch() { game->LobbyComplete(); }

void DressUpMultiplayer::RemovePlayer(const Participant& who) {
    if (!game->MatchInProgress()) game->RemovePlayer(who.place);
}

}
