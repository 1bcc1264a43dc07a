/*
 * Passes what is reported about players, the bot and the start on to the game, as long as a
 * departure does not fall into a match.
 */
#include "games/basketball/BasketballMultiplayer.h"

#include "games/basketball/BasketballGame.h"

namespace Kelvex::Games::Basketball {

REGISTER_TYPE(BasketballMultiplayer)

void BasketballMultiplayer::AddPlayer(const Participant& who) { game->AddPlayer(who.userId, who.place, who.name); }
void BasketballMultiplayer::UpdatePlayer(const Participant& who) { game->UpdatePlayer(who.userId, who.place, who.name); }
void BasketballMultiplayer::AddBot(int place) { game->AddBot(place); }
void BasketballMultiplayer::StartMatch() { game->StartMultiplayerMatch(); }

// Before the match, the place is cleared for whoever comes next.
void BasketballMultiplayer::RemovePlayer(const Participant& who) {
    if (!game->MatchInProgress()) game->RemovePlayer(who.place);
}

}
