/*
 * Passes what happens in the multiplayer room on to the panels and the game, and scores back to
 * the player manager. A place in the room serves as the player index throughout.
 */
#include "games/animals/AnimalsMultiplayer.h"

#include "framework/together/EndScoreboard.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/animals/AnimalsGame.h"
#include "games/animals/panels/AnimalsPlayerPanelController.h"
#include "games/animals/players/AnimalsAIController.h"

namespace Kelvex::Games::Animals {

void AnimalsMultiplayer::AddPlayer(const Participant& who) { _playerPanelController->AddPlayer(who.place, who.userId, who.IsMe(), false); }
void AnimalsMultiplayer::RemovePlayer(const Participant& who) { _playerPanelController->RemovePlayer(who.place); }

void AnimalsMultiplayer::AddBot(int place) {
    _aiController->SetOn(true);
    _aiPlayerIndex = place;
    // The negated place becomes the user id, so the bot at place 3 is -3. The panel takes ids of 0
    // or below for computers and fetches no avatar for them.
    _playerPanelController->AddPlayer(place, -place, false, true);
    Multiplayer::EndScoreboard::AddBot(place);
}

void AnimalsMultiplayer::StartMatch() { _game->LobbyComplete(); }

void AnimalsMultiplayer::SetLocalPlayerScore(int score) { _playerManager->SetPlayerScore(_playerManager->LocalPlayerIndex(), float(score), false); }
void AnimalsMultiplayer::SetAiScore(int score) {
    // Tests whether there is a place, not its value, so place 0 counts too. Without a bot the
    // score is dropped.
    if (_aiPlayerIndex) _playerManager->SetPlayerScore(*_aiPlayerIndex, float(score), true);
}

REGISTER_TYPE(AnimalsMultiplayer)

}
