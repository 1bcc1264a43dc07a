/*
 * Sends sound messages on three occasions: the marble comes into range or leaves it, it hits the
 * object, or the component is enabled. The first two share FindDisk and FlatDistance, and keep a
 * flag between frames so that a lasting state does not send its message over and over.
 */
#include "games/pegboard/sound/PegboardAudioTriggers.h"

#include "engine/physics/Collider.h"
#include "games/pegboard/disk/PegboardDisk.h"

namespace Kelvex::Games::Pegboard {

namespace {
void FindDisk(Ref<SceneObject>& disk) {
    if (disk) return;
    if (auto marked = World::Now().Find<PegboardDiskTrigger>()) disk = marked->Object();
}
// Leaves out z, so that things at different depths are compared by their place on the board.
float FlatDistance(const SceneObject& a, const SceneObject& b) { return glm::distance(Vec2(a.Position()), Vec2(b.Position())); }
}

void PegboardAudioInRange::OnStarted() {
    FindUnlessSet(pegboardManager);
    FindDisk(player);
    if (!soundObject) soundObject = Object();
}

void PegboardAudioInRange::OnFrame() {
    if (!pegboardManager || !player) return;
    bool isNear = FlatDistance(*player, *soundObject) <= hearDistance;
    // Stores the new state and compares it with the old, so a message goes out only on a crossing.
    // A marble that is near from the first frame starts the sound; one that begins far away sends
    // no stop.
    if (std::exchange(isHeard, isNear) == isNear) return;
    if (isNear) pegboardManager->ProcessJob(*audioStateMessage);
    else pegboardManager->ProcessJob(*stopStateMessage);
}

void PegboardAudioPlayOnCollision::OnEnabled() {
    FindUnlessSet(pegboardManager);
    FindDisk(pegboardDisk);
    if (!audioStateMessage) audioStateMessage = Object().Find<PegboardAudioStateMessage>();
}

void PegboardAudioPlayOnCollision::OnFrame() {
    // Once true it stays so until a hit uses it up. With 0.25 and a marble of scale 0.5, the
    // centres must have been more than 0.75 apart.
    if (!hasExited && pegboardDisk) hasExited = FlatDistance(*pegboardDisk, Object()) > exitDistance + pegboardDisk->LocalScale().x;
}

void PegboardAudioPlayOnCollision::OnContactBegin(Contact& contact) {
    bool isDisk = contact.other && pegboardDisk == &contact.other->Object();
    // The marble is checked first, so that another body does not use up the flag.
    if (isDisk && std::exchange(hasExited, false)) pegboardManager->ProcessJob(*audioStateMessage);
}

void PegboardAudioPlayOnStart::OnEnabled() {
    FindUnlessSet(pegboardManager);
    if (!pegboardManager) return;
    for (auto& message : audioStateMessages) pegboardManager->ProcessJob(*message);
}

REGISTER_TYPE(PegboardAudioInRange)
REGISTER_TYPE(PegboardAudioPlayOnCollision)
REGISTER_TYPE(PegboardAudioPlayOnStart)

}
