/*
 * Links the shared session to the race: who joins, leaves or starts is passed to the game, with
 * the participant's place as the drone's slot, and the game's scores and questions about players
 * go on to the player manager.
 */
#include "games/zavivire/ZaviVireMultiplayer.h"

#include "framework/together/MultiplayerPlayerManager.h"
#include "games/zavivire/ZaviVireGame.h"

namespace Kelvex::Games::ZaviVire {

void ZaviVireMultiplayer::AddPlayer(const Participant& who) {
    if (who.IsMe()) _game->AddLocalPlayer(who.userId, who.place);
    else _game->AddRemotePlayer(who.userId, who.place);
}

void ZaviVireMultiplayer::RemovePlayer(const Participant& who) { _game->RemovePlayer(who.place); }
Ref<SceneObject> ZaviVireMultiplayer::ThingOf(int place) { return &_game->DroneOf(place).Object(); }
void ZaviVireMultiplayer::StartMatch() { _game->StartMatch(); }

// The child counts too, so 1 means that nobody else has joined.
bool ZaviVireMultiplayer::PlayingAlone() const { return _playerManager->PlayerCount() == 1; }

void ZaviVireMultiplayer::PropagateScore(int playerIndex, float score, bool isBot) {
    _playerManager->SetPlayerScore(playerIndex, score, isBot);
}

Network::PlayerRef ZaviVireMultiplayer::PlayerAt(int playerIndex) const { return _playerManager->PlayerAt(playerIndex); }

REGISTER_TYPE(ZaviVireMultiplayer)

}
