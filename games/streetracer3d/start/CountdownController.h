#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::StreetRacer3D {
using namespace Engine;

/// Counts steps down to 0, the first one at once, and one further to take the last one away.
class CountdownController {
public:
    CountdownController(int stepCount, float stepDuration, ITimer& timer, Callback<int> stepCallback)
        : _stepCount(stepCount), _stepDuration(stepDuration), _timer(timer), _stepCallback(std::move(stepCallback)) {}
    /// The completion is called at step 0.
    void StartCountdown(Callback<> completion);

private:
    void Decrement();

    int _stepCount;
    float _stepDuration;
    ITimer& _timer;
    Callback<int> _stepCallback;
    Callback<> _finalStepCallback;
    int _currentStep = 0;
};

}
