#pragma once
#include "engine/animation/Animator.h"
#include "engine/drawing/ParticleSystem.h"
#include "framework/kit/objects/Objects.h"

namespace Kelvex::Vovez::Messages {
using namespace Engine;

/// How a reward makes its entrance: it pops in, then its animator goes on and more particles fly.
class VovezRewardAnimation : public Component {
public:
    /// Tells everybody that the learner has a reward: there is a badge for that.
    static void Announce();
    void Play();
    void Stop();
    void OnCreated() override;

private:
    void Appeared();

    Ref<Games::Common::ObjectScaler> _scaler;
    Ref<Animator> _animator;
    std::string _appearedAnimatorTrigger;
    std::vector<Ref<ParticleSystem>> _immediateEmitters, _appearedEmitters;
    int _animatorTriggerHash = 0;
    DESCRIBE(VovezRewardAnimation, (Component), _scaler, _animator, _appearedAnimatorTrigger, _immediateEmitters,
             _appearedEmitters, Play, Stop)
};

}
