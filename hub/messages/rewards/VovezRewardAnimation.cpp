/*
 * Plays the entrance of a reward in two stages. Play announces the reward, scales the object in
 * and starts the first particles; when the scaler reports that it has finished, Appeared fires the
 * animator and the second particles.
 */
#include "hub/messages/rewards/VovezRewardAnimation.h"

#include "core/messaging/MessageBroker.h"

namespace Kelvex::Vovez::Messages {

void VovezRewardAnimation::OnCreated() {
    _animatorTriggerHash = Animator::Id(_appearedAnimatorTrigger);
    // Hooked up once here, so playing again doesn't run the second stage twice.
    _scaler->FinishedAppearing.Add({this, &VovezRewardAnimation::Appeared});
}

void VovezRewardAnimation::Announce() {
    Core::Messaging::MessageBroker::Instance().PublishMessage(Core::Messaging::Message("Learner Reward"));
}

void VovezRewardAnimation::Play() {
    Announce();
    Object().SetActive(true);
    _scaler->Appear();
    for (auto& emitter : _immediateEmitters) emitter->Play();
}

void VovezRewardAnimation::Appeared() {
    if (_animator) _animator->SetTrigger(_animatorTriggerHash);
    for (auto& emitter : _appearedEmitters) emitter->Play();
}

void VovezRewardAnimation::Stop() {
    // Both groups are stopped, as Stop may come before or after the second stage.
    for (auto* emitters : {&_immediateEmitters, &_appearedEmitters})
        for (auto& emitter : *emitters) emitter->Stop();
    Object().SetActive(false);
}

REGISTER_TYPE(VovezRewardAnimation)

}
