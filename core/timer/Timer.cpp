/*
 * Keeps pending events in the order they were added and counts them down in Tick, which walks a
 * copy from the back so that callbacks may change the list.
 */
#include "core/timer/Timer.h"

#include <algorithm>

namespace Kelvex::Games::Common {

void Timer::AddEvent(float waitTime, Callback<> callback) {
    _events.push_back(std::make_shared<TimerEvent>(waitTime, std::move(callback)));
}

float Timer::ClearEvent(const Callback<>& callback) {
    auto matches = [&](auto& event) { return event->Callback == callback; };
    auto earliest = std::find_if(_events.begin(), _events.end(), matches);
    float remaining = earliest == _events.end() ? 0 : (*earliest)->RemainingTime;
    std::erase_if(_events, matches);
    return remaining;
}

void Timer::Tick(float timeStep) {
    auto events = _events;
    for (auto event = events.rbegin(); event != events.rend(); ++event) {
        // An earlier callback of this tick may have cleared the event; the copy still holds it.
        if (std::find(_events.begin(), _events.end(), *event) == _events.end()) continue;
        (*event)->RemainingTime -= timeStep;
        if (!(*event)->Expired()) continue;
        (*event)->Callback();
        // Comes after the call, so an event whose callback throws stays in the list.
        std::erase(_events, *event);
    }
}

}
