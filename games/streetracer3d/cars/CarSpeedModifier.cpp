/*
 * Works through queued modifiers one by one, telling listeners when a state is left or entered.
 * Normal comes back only when the queue is empty.
 */
#include "games/streetracer3d/cars/CarSpeedModifier.h"

namespace Kelvex::Games::StreetRacer3D {

void CarSpeedModifier::Tick(float step) {
    if (_remainingModifierTime > 0) _remainingModifierTime -= step;
    if (_remainingModifierTime > 0) return;
    if (!_queuedModifiers.empty()) {
        auto next = _queuedModifiers.front();
        _queuedModifiers.pop();
        ChangeTo(next.Type);
        _remainingModifierTime = next.Duration;
    } else if (CurrentState != ModifierState::Normal) {
        ChangeTo(ModifierState::Normal);
    }
}

void CarSpeedModifier::ChangeTo(ModifierState state) {
    // A boost right after a boost is entered again without an exit, so listeners don't reset
    // anything in between.
    if (state != CurrentState) {
        OnExitState(CurrentState);
        CurrentState = state;
    }
    OnEnterState(state);
}

}
