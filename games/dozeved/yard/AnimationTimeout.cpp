/*
 * Waits in a routine, then sets "State" to 0, 1 or 2 once; another change needs another SetTimer.
 */
#include "games/dozeved/yard/AnimationTimeout.h"

namespace Kelvex::Games::Dozeved {

void AnimationTimeout::SetTimer(float seconds) { StartRoutine(*this, ChangeAfter(seconds)); }

Routine AnimationTimeout::ChangeAfter(float seconds) {
    co_await Seconds(seconds);
    _animator->SetNumber("State", float(Random::Int(0, 3)));
}

REGISTER_TYPE(AnimationTimeout)

}
