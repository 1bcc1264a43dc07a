/*
 * Passes events from the lobby on to the game, taking from each participant just the values it
 * needs. It keeps no players itself.
 */
#include "games/towerdefense/TowerDefenseMultiplayerGame.h"

#include "core/language/ScriptLocalization.h"
#include "framework/together/EndScoreboard.h"
#include "games/towerdefense/TowerDefenseGame.h"

namespace Kelvex::Games::TowerDefense {

REGISTER_TYPE(TowerDefenseMultiplayerGame)

void TowerDefenseMultiplayerGame::AddPlayer(const Participant& who) { _game->AddPlayer(who.userId, who.name, who.place, who.player); }
void TowerDefenseMultiplayerGame::UpdatePlayer(const Participant& who) { _game->UpdatePlayer(who.userId, who.name, who.place); }
void TowerDefenseMultiplayerGame::RemovePlayer(const Participant& who) { _game->RemovePlayer(who.place); }
void TowerDefenseMultiplayerGame::StartMatch() { _game->StartMatch(); }

void TowerDefenseMultiplayerGame::AddBot(int place) {
    // The scoreboard has to know the bot's place too, because the game reports a score for it at
    // the end.
    Multiplayer::EndScoreboard::AddBot(place);
    _game->AddBot(ScriptLocalization::Common::Challenger(), place);
}

}
