/*
 * Turns touches of the marble into messages to the manager: a bucket, a gem and a peg send their
 * score message, and the first two may add a sound. OnStarted looks up what the scene left unset,
 * and the contact hooks go through IsDisk, so that other bodies set nothing off. The hooks use the
 * manager and the score message without a check, so both must be there before the first contact.
 */
#include "games/pegboard/score/PegboardTriggers.h"

#include "engine/physics/Collider.h"
#include "games/pegboard/disk/PegboardDisk.h"

namespace Kelvex::Games::Pegboard {

void PegboardPointsBase::OnStarted() {
    if (!scoreStateMessage) scoreStateMessage = Object().Find<PegboardScoreStateMessage>();
    if (!audioStateMessage) audioStateMessage = Object().Find<PegboardAudioStateMessage>();
    FindUnlessSet(pegboardManager);
    if (!pegboardDisk)
        if (auto disk = World::Now().Find<PegboardDiskTrigger>()) pegboardDisk = disk->Object().Find<FlatBody>();
    if (!pointText) return;
    // Written even when it is then hidden, so that the text is right if something shows it later.
    ShowPoints();
    pointText->Object().SetActive(showPointsDuringGameplay);
}

// Compares bodies and not colliders, so it does not matter which collider of the marble touched.
// While no marble is known, nothing counts.
bool PegboardPointsBase::IsDisk(const Contact& contact) const { return contact.other && pegboardDisk && contact.other->FindBody() == pegboardDisk; }

void PegboardPointsBase::ShowPoints() {
    if (pointText) pointText->SetText(std::to_string(scoreStateMessage->PointAmount()));
}

void PegboardPointsBase::SendAudio() {
    if (audioStateMessage) pegboardManager->ProcessJob(*audioStateMessage);
}

void PegboardPointTrigger::OnContactBegin(Contact& contact) {
    // Once it has landed, the marble stands: a second bucket that it touches does not count.
    if (!IsDisk(contact) || pegboardDisk->kind != BodyKind::Free) return;
    pegboardManager->ProcessJob(*scoreStateMessage);
    // A bucket's rank picks the variant of its sound, so it must be set before SendAudio passes
    // the message on.
    if (audioStateMessage && scoreStateMessage->ScoreType() == PegboardScoreTypeEnum::Slot)
        audioStateMessage->SetSpecificAudio(int(scoreStateMessage->PegboardPointRank()));
    SendAudio();
    pegboardManager->ProcessJob(PegboardPlayerStateMessage(PegboardPlayerStateEnum::HitGoal));
}

void PegboardGemTrigger::OnTriggerBegin(Contact& contact) {
    // The order matters: the flag is set only once the marble is recognised, so another body
    // cannot use up the gem.
    if (!IsDisk(contact) || std::exchange(triggered, true)) return;
    pegboardManager->ProcessJob(*scoreStateMessage);
    SendAudio();
}

void PegboardPegsTrigger::OnContactBegin(Contact& contact) {
    if (IsDisk(contact)) pegboardManager->ProcessJob(*scoreStateMessage);
}

REGISTER_TYPE(PegboardPointsBase)
REGISTER_TYPE(PegboardPointTrigger)
REGISTER_TYPE(PegboardGemTrigger)
REGISTER_TYPE(PegboardPegsTrigger)

}
