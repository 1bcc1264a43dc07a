/*
 * Swings a garden gate by an angle that is animated through Angle and SetAngle. Trigger contacts
 * choose side and moment: player and monster both open it, but the player has precedence when it
 * comes to closing. The two flags for the player carry that from one contact to the next.
 */
#include "games/shadowmaze/labyrinth/LabyrinthDoorway.h"

#include "games/shadowmaze/ShadowMazeGame.h"

namespace Kelvex::Games::Labyrinth {

using ShadowMaze::ShadowMazeGame;

namespace {
bool CanOpenDoors(const Contact& contact) {
    if (!contact.other) return false;
    auto& tag = contact.other->Object().Tag();
    return tag == "Player" || tag == "Monster";
}
}

// Angles are added to this rotation, so it has to be read before the first swing.
void LabyrinthDoorway::OnStarted() { closedRotation = _doorMovementTf->LocalEuler(); }

void LabyrinthDoorway::OnTriggerBegin(Contact& contact) {
    if (!CanOpenDoors(contact)) return;
    if (IsPlayer(contact)) _isPlayerNear = true;
    Vec3 way = contact.other->Object().Position() - _doorCenterTf->Position();
    // Someone behind the centre, seen along its forward axis, gives a negative product and a
    // positive angle; someone in front gives a negative angle.
    Open(glm::dot(_doorCenterTf->Forward(), way) < 0, IsPlayer(contact));
}

void LabyrinthDoorway::OnTriggerEnd(Contact& contact) {
    if (!CanOpenDoors(contact)) return;
    if (IsPlayer(contact)) _isPlayerNear = false;
    Close(IsPlayer(contact));
}

void LabyrinthDoorway::Open(bool handleOnLeft, bool forPlayer) {
    if (_doorSound && !ShadowMazeGame::GameWon && ShadowMazeGame::FirstRoundOfQuestionsAnswered) _doorSound->Play();
    if (forPlayer) openingDoorForPlayer = true;
    Swing(handleOnLeft ? _doorRotationAmount : -_doorRotationAmount, {this, [this] { openingDoorForPlayer = false; }});
}

/// Never in the child's face.
void LabyrinthDoorway::Close(bool forPlayer) {
    // When the rabbit leaves, the gate stays as it is while the child is near or it is still
    // opening for the child.
    if (!forPlayer && (openingDoorForPlayer || _isPlayerNear)) return;
    if (_angle == 0) return;
    openingDoorForPlayer = false;
    Swing(0, {});
}

void LabyrinthDoorway::Swing(float angle, Callback<> then) {
    doorMovementTween.Stop();
    doorMovementTween = Animate::Value(*this, &LabyrinthDoorway::Angle, &LabyrinthDoorway::SetAngle, angle, _movementDuration,
                                       {.onComplete = std::move(then)});
}

void LabyrinthDoorway::SetAngle(float degrees) {
    _angle = degrees;
    _doorMovementTf->SetLocalEuler(closedRotation + Vec3(0, degrees, 0));
    // Set without a stored rotation, so the second wing must be closed at 0.
    if (_otherWing) _otherWing->SetLocalEuler({0, -degrees, 0});
}

REGISTER_TYPE(LabyrinthDoorway)

}
