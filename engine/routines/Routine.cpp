/*
 * Carries coroutines on over many frames. Starting one wraps it in a task, which runs at once and
 * then rests until a pass of the scheduler finds its wait over; one pass serves the frame, another
 * its end. A co_await in the running coroutine reaches its task through the static `running` and
 * leaves there either a wait or an inner routine to enter. Stopping merely marks a task: its
 * frames are destroyed once the scheduler has dropped it.
 */
#include "engine/routines/Routine.h"

#include <vector>

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/object/Guard.h"
#include "engine/object/Path.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Time.h"

namespace Engine {

using Waits::Wait;

/// A started routine and those that it waits for, innermost last.
class Task {
public:
    Task(Component& owner, Routine::Handle first)
        : _owner(owner), _activation(owner.Object().ActivationStamp()), _frames{first} {}
    ~Task() {
        // Innermost first, since an inner routine may use what the outer ones hold.
        while (!_frames.empty()) {
            _frames.back().destroy();
            _frames.pop_back();
        }
    }

    // The stamp catches an object that was deactivated and activated again between two looks.
    bool Over() const {
        return _stopped || !_owner || !_owner->Object().IsActiveInScene() ||
               _owner->Object().ActivationStamp() != _activation;
    }
    void Stop() { _stopped = true; }
    bool BelongsTo(const Component& owner) const { return _owner == &owner; }

    /// Runs on to the next wait or to the end.
    void Resume() {
        // Put back afterwards, because a routine may start another one, which resumes inside this
        // call.
        auto* outer = std::exchange(running, this);
        bool good = Guard("routine", _owner.Get(), [&] {
            while (!_frames.empty() && !Over()) {
                _waits = false;
                _frames.back().resume();
                if (_waits) break;
                // Without a wait, the routine has either ended, and the one below goes on, or
                // entered an inner one, which the loop resumes next.
                if (_frames.back().done()) {
                    _frames.back().destroy();
                    _frames.pop_back();
                }
            }
        });
        running = outer;
        // After an error the outer routines are not resumed either.
        if (!good || _frames.empty()) _stopped = true;
    }

    void WaitFor(const Wait& wait) {
        _wait = wait;
        _since = Time::FrameNumber();
        _turn = ++lastTurn;
        _waits = true;
    }
    void Enter(Routine::Handle inner) { _frames.push_back(inner); }

    /// Later ones began to wait later.
    unsigned long Turn() const { return _turn; }
    bool IsDue(bool endOfFrame) {
        if ((_wait.kind == Wait::EndOfFrame) != endOfFrame) return false;
        if (endOfFrame) return true;
        // A wait never ends in the frame it began in, so even zero seconds last until the next
        // one.
        if (Time::FrameNumber() <= _since) return false;
        switch (_wait.kind) {
            case Wait::GameSeconds: return Time::Seconds() >= _wait.until;
            case Wait::RealSeconds: return Time::RealSeconds() >= _wait.until;
            case Wait::Condition: {
                bool holds = false;
                // The condition is the caller's code and may throw; that ends the routine.
                if (!Guard("condition of a routine", _owner.Get(), [&] { holds = _wait.holds(_wait.condition); })) Stop();
                return holds;
            }
            default: return true;
        }
    }

    static Task* running;

private:
    Ref<Component> _owner;
    unsigned _activation;
    std::vector<Routine::Handle> _frames;
    Wait _wait;
    int _since = 0;
    unsigned long _turn = 0;
    static inline unsigned long lastTurn = 0;
    bool _waits = false, _stopped = false;
};
Task* Task::running = nullptr;

/// All routines that are not over, in the order in which they began to wait.
class RoutineScheduler {
public:
    RunningRoutine Start(Component& owner, Routine routine) {
        RunningRoutine handle;
        // Made before the check, so that a refused routine's frame is destroyed with the task.
        auto task = std::make_shared<Task>(owner, routine.handle);
        if (!owner.Object().IsActiveInScene()) {
            Log::Warning("A routine can't start on '" + PathOf(owner.Object()) + "', which is not active");
            return handle;
        }
        handle._task = task;
        // Listed before it runs, so that StopRoutines called from inside finds it too.
        _tasks.push_back(task);
        task->Resume();
        return handle;
    }

    void Run(bool endOfFrame) {
        // Goes through a copy, as routines may start others and so change the list. Those wait for
        // a later pass.
        for (auto& task : std::vector(_tasks))
            if (!task->Over() && task->IsDue(endOfFrame)) task->Resume();
        EndOrphans();
        // A routine that has just begun a new wait moves behind those still in an older one.
        std::stable_sort(_tasks.begin(), _tasks.end(), [](auto& a, auto& b) { return a->Turn() < b->Turn(); });
    }

    void Stop(const Component& owner) {
        for (auto& task : _tasks)
            if (task->BelongsTo(owner)) task->Stop();
    }
    void EndOrphans() {
        // What a routine holds may do things as it goes.
        std::vector<std::shared_ptr<Task>> over;
        // The copies in `over` put off the destruction until the list is whole again.
        std::erase_if(_tasks, [&](auto& task) { return task->Over() && (over.push_back(task), true); });
    }

private:
    std::vector<std::shared_ptr<Task>> _tasks;
};

namespace {
ProcessWide<RoutineScheduler> scheduler;
}

void Waits::Begin(const Wait& wait) { Task::running->WaitFor(wait); }
void Waits::BeginNested(Routine::Handle inner) { Task::running->Enter(inner); }

namespace {
/// A hair less, so that ten frames of a tenth are a second however their sum is rounded.
double After(double now, float seconds) { return now + seconds * (1 - 1e-7) - 1e-9; }
}
Waits::Awaiter Seconds(float seconds) { return {{Wait::GameSeconds, After(Time::Seconds(), seconds)}}; }
Waits::Awaiter RealSeconds(float seconds) { return {{Wait::RealSeconds, After(Time::RealSeconds(), seconds)}}; }

void RunningRoutine::Stop() {
    // The scheduler owns the task, so for one already dropped this does nothing.
    if (auto task = _task.lock()) task->Stop();
}
bool RunningRoutine::IsRunning() const {
    auto task = _task.lock();
    return task && !task->Over();
}

RunningRoutine StartRoutine(Component& owner, Routine routine) { return scheduler->Start(owner, routine); }
void StopRoutines(Component& owner) { scheduler->Stop(owner); }
void Routines::RunDue() { scheduler->Run(false); }
void Routines::RunEndOfFrame() { scheduler->Run(true); }
void Routines::EndOrphans() {
    if (scheduler.InUse()) scheduler->EndOrphans();
}

}
