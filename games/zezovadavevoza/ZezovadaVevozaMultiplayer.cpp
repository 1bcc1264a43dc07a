/*
 * Carries news both ways between the shared multiplayer layer and this race. Joining, renaming and
 * leaving go to StonersController by the participant's place, which is also the racer's index,
 * while scores go back to the player manager.
 */
#include "games/zezovadavevoza/ZezovadaVevozaMultiplayer.h"

#include "framework/together/MultiplayerPlayerManager.h"
#include "games/zezovadavevoza/ZezovadaVevozaGame.h"
#include "games/zezovadavevoza/stoners/StonersController.h"

namespace Kelvex::Games::ZezovadaVevoza {

void ZezovadaVevozaMultiplayer::StartMatch() { _game->StartMatch(); }

void ZezovadaVevozaMultiplayer::AddPlayer(const Participant& who) {
    // The child's own entry also makes that racer the local one and sets the camera to follow it;
    // a friend's does neither.
    if (who.IsMe()) _stoners->AddLocalPlayer(who.userId, who.place);
    else _stoners->AddRemotePlayer(who.userId, who.place);
}

void ZezovadaVevozaMultiplayer::UpdatePlayer(const Participant& who) { _stoners->UpdateNickname(who.place, who.name); }
void ZezovadaVevozaMultiplayer::RemovePlayer(const Participant& who) { _stoners->RemovePlayer(who.place); }
Ref<SceneObject> ZezovadaVevozaMultiplayer::ThingOf(int place) { return &(*_stoners)[place].Object(); }

bool ZezovadaVevozaMultiplayer::PlayingAlone() const { return _playerManager->PlayerCount() == 1; }
int ZezovadaVevozaMultiplayer::LocalPlayerIndex() const { return _playerManager->LocalPlayerIndex(); }

// The count is whole here and is handed over as a float; the last argument is false for the child
// and true for the computer.
void ZezovadaVevozaMultiplayer::PropagateLocalScore(int score) { _playerManager->SetPlayerScore(LocalPlayerIndex(), float(score), false); }
void ZezovadaVevozaMultiplayer::PropagateBotScore(int playerIndex, int score) { _playerManager->SetPlayerScore(playerIndex, float(score), true); }

REGISTER_TYPE(ZezovadaVevozaMultiplayer)

}
