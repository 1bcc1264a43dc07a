#pragma once
#include <memory>
#include <vector>

#include "engine/events/Callback.h"

namespace Kelvex::Games::Common {
using namespace Engine;

/// Where a callback can be left to be called later.
class ITimer {
public:
    virtual ~ITimer() = default;
    virtual void AddEvent(float seconds, Callback<> callback) = 0;
};

/// One-shot delayed callbacks without a clock of their own: the owner ticks them, so they stand still and
/// end with it.
///
///     Timer _timer;
///     void OnFrame() override { _timer.Tick(Time::Step()); }
///     ...
///     _timer.AddEvent(1.5f, {this, &MyGame::NextRound});
///
/// Callbacks may add and clear events. Those that run out in one tick fire latest added first; one that
/// fails stays pending and ends that tick.
class Timer : public ITimer {
public:
    int RemainingEventCount() const { return int(_events.size()); }
    void AddEvent(float waitTime, Callback<> callback) override;
    /// Drops every event with that callback. Gives the time that was left of the earliest added, else 0.
    float ClearEvent(const Callback<>& callback);
    void ClearAllEvents() { _events.clear(); }
    void Tick(float timeStep);

private:
    struct TimerEvent {
        float RemainingTime;
        Engine::Callback<> Callback;
        bool Expired() const { return RemainingTime <= 0; }
    };
    std::vector<std::shared_ptr<TimerEvent>> _events;
};

}
