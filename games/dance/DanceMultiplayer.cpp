/*
 * Passes lobby events on to the dance game, keeping the child's own dancer apart from those of
 * others, and sends scores to the player manager.
 */
#include "games/dance/DanceMultiplayer.h"

#include "framework/together/EndScoreboard.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/dance/DanceGame.h"
#include "games/dance/dancers/Dancer.h"

namespace Kelvex::Games::Dance {

REGISTER_TYPE(DanceMultiplayer)

void DanceMultiplayer::AddPlayer(const Participant& who) {
    if (who.IsMe()) game->AddLocalPlayer(who.userId, who.place);
    else game->AddRemotePlayer(who.userId, who.place);
}

void DanceMultiplayer::AddBot(int place) {
    // With bots off there is neither a dancer nor an entry on the end scoreboard.
    if (!game->BotsEnabled()) return;
    game->AddBot(place);
    Multiplayer::EndScoreboard::AddBot(place);
}

void DanceMultiplayer::RemovePlayer(const Participant& who) { game->RemovePlayer(who.place); }

Ref<SceneObject> DanceMultiplayer::ThingOf(int place) {
    auto* dancer = game->DancerAt(place);
    // A place without a dancer gives null.
    return dancer ? &dancer->Object() : nullptr;
}

void DanceMultiplayer::StartMatch() { game->StartMatch(); }

void DanceMultiplayer::PropagateScore(int playerIndex, int score, bool isBot) { _playerManager->SetPlayerScore(playerIndex, float(score), isBot); }

}
