#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Dozeved {
using namespace Engine;

/// Now this, now that: after a while its animator gets one of three values of "State" by chance.
class AnimationTimeout : public Component {
public:
    void OnStarted() override { _animator = Object().Find<Animator>(); }
    void SetTimer(float seconds);

private:
    Routine ChangeAfter(float seconds);

    Ref<Animator> _animator;
    DESCRIBE(AnimationTimeout, (Component), SetTimer)
};

}
