/*
 * Counts down by putting itself on the timer again.
 */
#include "games/streetracer3d/start/CountdownController.h"

namespace Kelvex::Games::StreetRacer3D {

void CountdownController::StartCountdown(Callback<> completion) {
    _finalStepCallback = std::move(completion);
    _currentStep = _stepCount;
    Decrement();
}

void CountdownController::Decrement() {
    // Three steps report 2, 1, 0 and -1; the call after that ends here.
    if (_currentStep < 0) return;
    _stepCallback(--_currentStep);
    if (_currentStep == 0) _finalStepCallback();
    _timer.AddEvent(_stepDuration, {this, &CountdownController::Decrement});
}

}
