/*
 * Works out how far a car is turned while it wobbles. It swings between two limits that close in
 * as the time runs out; once stopped, it turns steadily back to 0.
 */
#include "games/streetracer3d/cars/CarWobbler.h"

#include "engine/maths/Numbers.h"
#include "engine/maths/Rotation.h"

namespace Kelvex::Games::StreetRacer3D {

// Tick divides by the seconds, so they must not be 0.
void CarWobbler::StartWobbling(float magnitude, float rate, float seconds) {
    _wobbleMagnitude = magnitude;
    _wobbleRate = rate;
    _wobbleDuration = _remainingWobbleTime = seconds;
    _wobbling = true;
}

Quat CarWobbler::Tick(float step) {
    _remainingWobbleTime -= step;
    if (_wobbling) {
        // With 1 of 2 seconds left, a magnitude of 10 allows 5 degrees. Only the sign of the
        // target counts here.
        float swing = (_wobbleTarget >= 0 ? _wobbleMagnitude : -_wobbleMagnitude) * _remainingWobbleTime / _wobbleDuration;
        _wobbleCurrent += swing * step * _wobbleRate;
        bool isThere = swing > 0 ? _wobbleCurrent >= swing : swing < 0 && _wobbleCurrent <= swing;
        _wobbleTarget = isThere ? -swing : swing;
    } else {
        _wobbleCurrent = MoveTowards(_wobbleCurrent, 0, _wobbleRate * step);
    }
    return FromEuler({0, _wobbleCurrent, 0});
}

}
