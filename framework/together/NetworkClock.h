#pragma once
#include "engine/describe/Type.h"
#include "engine/events/Callback.h"
#include "engine/routines/Routine.h"

/// Waits by the time that all players of a room share.
///
///     NetworkClock::Instance()->WaitUntilTimestamp(begin, {this, &Race::Go}, true);
class NetworkClock : public Engine::Component {
public:
    static Engine::Ref<NetworkClock> Instance();
    /// So many seconds from now.
    static double GetTimestamp(float seconds);
    void WaitUntilTimestamp(double timestamp, Engine::Callback<> callback, bool stopLastRoutine);
    void StopLastRoutine();
    void StopAllRoutines();
    void OnFrame() override;

private:
    struct Wait {
        int number;
        double until;
        Engine::Callback<> callback;
    };
    std::vector<Wait> _waits;
    int _last = 0;
    DESCRIBE(NetworkClock, (Engine::Component), StopLastRoutine, StopAllRoutines)
};

/// Writes the names of all remote calls into the log, so that two builds can be compared.
class RpcListReportLogger : public Engine::Component {
public:
    void OnStarted() override;
    DESCRIBE(RpcListReportLogger, (Engine::Component))
};
