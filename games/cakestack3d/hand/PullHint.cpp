/*
 * Moves a hand along the pulling way again and again while nobody holds a slice, and removes
 * itself for good once a slice is out of the cake.
 */
#include "games/cakestack3d/hand/PullHint.h"

#include "engine/maths/Easing.h"
#include "engine/time/Time.h"
#include "games/cakestack3d/cake/CakeStack.h"

namespace Kelvex::Games::CakeStack3D {

void PullHint::OnCreated() {
    _hand = Object().Find<SpriteRenderer>();
    _hand->SetOn(false);
    _start = Object().Position();
}

void PullHint::OnFrame() {
    auto& slices = _cakeStack->GetExistingSlices();
    if (std::any_of(slices.begin(), slices.end(), [](auto& slice) { return !slice->IsInStack(); })) return Destroy(Object());
    _waited = _cakeStack->IsInGrabMode() && !_cakeStack->IsSliceHeld() ? _waited + Time::Step() : 0;
    // With the defaults, 5.6 seconds of waiting give 2.6 after the delay, 0.6 into the second
    // round, and so 0.5 of the way. From 1.2 to 2 seconds the part is over 1 and the hand is
    // hidden.
    float part = std::fmod(std::max(_waited - _delay, 0.0f), _round) / _duration;
    _hand->SetOn(_waited > _delay && part < 1);
    Object().SetPosition(_start + _way * Ease(Easing::InOutQuad, std::min(part, 1.0f)));
}

REGISTER_TYPE(PullHint)

}
