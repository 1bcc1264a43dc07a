/*
 * Turns the child's entry into the last room into a win: the map, the game, the effects and the
 * child's own movement are all set going in the same call, and none is waited for.
 */
#include "games/shadowmaze/rooms/ShadowMazeExit.h"

#include "core/messaging/MessageBroker.h"
#include "engine/scenes/Scenes.h"
#include "games/shadowmaze/ShadowMazeGame.h"
#include "games/shadowmaze/maze/ShadowMazeGenerator.h"
#include "games/shadowmaze/screen/CameraTeleportEffect.h"
#include "games/shadowmaze/screen/Minimap.h"

namespace Kelvex::Games::ShadowMaze {

void ShadowMazeExit::OnTriggerBegin(Contact& contact) {
    if (!_activated || !contact.other || contact.other->Object().Tag() != "Player") return;
    // Draws the whole room at once; walking would add only the cells that the child steps on.
    _minimap->VisitRoom(_maze->EndRoom, _maze->RoomSize());
    _game->WinGame();
    _endEffect->ActivateTeleportation();
    _winAudioSource->Play();
    _playerMover->MoveTo(_moveTarget->Position(), _moveDuration);
    auto publish = [](const char* feat) { MessageBroker::Instance().PublishMessage(Message(feat)); };
    if (Scenes::ActiveName() == "shadowmaze") publish("Shadowmaze Exit");
    if (Scenes::ActiveName() == "labyrinth") publish("Found the rabbit in Labyrinth");
}

REGISTER_TYPE(ShadowMazeExit)

}
