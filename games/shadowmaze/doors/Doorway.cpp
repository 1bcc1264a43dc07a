/*
 * Gives doors their sound, pace and colour, and moves the castle's sliding door. That one counts
 * who is near and goes through its four states frame by frame; a movement once begun runs to its
 * end, even if the count changes meanwhile.
 */
#include "games/shadowmaze/doors/Doorway.h"

#include "engine/time/Time.h"
#include "games/shadowmaze/ShadowMazeGame.h"

namespace Kelvex::Games::ShadowMaze {

void Doorway::SetIsEndDoor(bool value) {
    _isEndDoor = value;
    if (_doorSound) _doorSound->clip = value ? _endDoorClip : _standardDoorClip;
    _movementDuration = value ? _endDoorDuration : _standardDoorDuration;
}

void Doorway::Decorate(const AssetRef<Material>& material) {
    for (auto& renderer : meshRenderers) renderer->materials = {material};
}

REGISTER_TYPE(Doorway)

using enum ShadowMazeDoorway::State;

// Only the player is counted here. Each EnterProximity needs its LeaveProximity, or the count
// never returns to 0 and the door stays open.
void ShadowMazeDoorway::OnTriggerBegin(Contact& contact) {
    if (IsPlayer(contact)) EnterProximity();
}
void ShadowMazeDoorway::OnTriggerEnd(Contact& contact) {
    if (IsPlayer(contact)) LeaveProximity();
}

void ShadowMazeDoorway::OnFrame() {
    switch (_state) {
        case Closed:
            if (_actorsNearby >= 1) Start(Opening);
            break;
        case Opening: return Move(true, Open);
        case Open:
            if (_actorsNearby == 0) Start(Closing);
            break;
        case Closing: return Move(false, Closed);
    }
}

void ShadowMazeDoorway::Start(State state) {
    _state = state;
    _progress = 0;
    if (_doorSound && !ShadowMazeGame::GameWon) _doorSound->Play();
}

void ShadowMazeDoorway::Move(bool opens, State then) {
    // _movementDuration works as a speed: at 0.6 the way takes about 1.7 seconds, at 1 one second.
    _progress += Time::Step() * _movementDuration;
    float open = _movementCurve.At(opens ? _progress : 1 - _progress);
    _doorMovementTf->SetLocalPosition({0, glm::mix(_doorClosedHeight, _doorOpenHeight, open), 0});
    if (_progress > 1) _state = then;
}

REGISTER_TYPE(ShadowMazeDoorway)

}
