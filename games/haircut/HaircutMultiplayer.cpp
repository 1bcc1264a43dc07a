/*
 * Passes what the lobby reports on to the game, which owns the panels, and holds back departures
 * once a match runs.
 */
#include "games/haircut/HaircutMultiplayer.h"

#include "games/haircut/HaircutGame.h"

namespace Kelvex::Games::Haircut {

REGISTER_TYPE(HaircutMultiplayer)

void HaircutMultiplayer::AddPlayer(const Participant& who) { game->AddPlayer(who.userId, who.place, who.name); }
void HaircutMultiplayer::UpdatePlayer(const Participant& who) { game->UpdatePlayer(who.userId, who.place, who.name); }
void HaircutMultiplayer::AddBot(int place) { game->AddBot(place); }
void HaircutMultiplayer::StartMatch() { game->StartMultiplayerMatch(); }

void HaircutMultiplayer::RemovePlayer(const Participant& who) {
    // During a match the panel must stay, since scores are looked up by place.
    if (!game->MatchInProgress()) game->RemovePlayer(who.place);
}

}
