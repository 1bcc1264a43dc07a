#pragma once
#include <coroutine>
#include <memory>
#include <type_traits>

#include "engine/object/Component.h"

/// Things that take several frames, written as one function:
///
///     Routine Lamp::Blink(int times) {
///         for (int i = 0; i < times; ++i) {
///             Toggle();
///             co_await Seconds(0.5f);
///         }
///         co_await Until([this] { return _ready; });
///         co_await FadeOut();                       // another routine
///     }
///     ...
///     _blinking = StartRoutine(*this, Blink(3));    // runs at once, up to its first wait
///     _blinking.Stop();
///
/// A routine belongs to a component. It ends when the component's object is deactivated or destroyed or the
/// component removed; switching the component off leaves it running. An error ends it, and the one that waits for it.
///
/// What stands in a `co_await` may hold only plain values: `Until` refuses conditions that capture more than pointers
/// and numbers. Parameters of a routine are copied into it: never take references to short-lived things.
namespace Engine {

/// What a routine's function returns: it must be started or awaited, once.
class Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;
    Handle handle;
};

namespace Waits {

/// Why a routine stands still.
struct Wait {
    enum Kind { Frame, GameSeconds, RealSeconds, EndOfFrame, Condition } kind = Frame;
    double until = 0;
    bool (*holds)(void* condition) = nullptr;
    void* condition = nullptr;
};
/// Hands the running routine's wait to the scheduler.
void Begin(const Wait& wait);
void BeginNested(Routine::Handle inner);

struct Awaiter {
    Wait wait;
    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<>) const { Begin(wait); }
    void await_resume() const noexcept {}
};

template <class Condition>
struct ConditionAwaiter {
    static_assert(std::is_trivially_copyable_v<Condition>, "capture only pointers and plain values");
    Condition condition;
    bool await_ready() { return condition(); }
    void await_suspend(std::coroutine_handle<>) {
        Begin({Wait::Condition, 0, [](void* c) -> bool { return (*static_cast<Condition*>(c))(); }, &condition});
    }
    void await_resume() const noexcept {}
};

struct NestedAwaiter {
    Routine::Handle inner;
    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<>) const { BeginNested(inner); }
    void await_resume() const noexcept {}
};

}

struct Routine::promise_type {
    Routine get_return_object() { return {Handle::from_promise(*this)}; }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { throw; }
    template <class Awaitable>
    Awaitable await_transform(Awaitable awaitable) {
        return awaitable;
    }
    Waits::NestedAwaiter await_transform(Routine inner) { return {inner.handle}; }
};

/// Until the next frame.
inline Waits::Awaiter NextFrame() { return {}; }
/// Game seconds, which stand still while the game is paused; 0 is the next frame.
Waits::Awaiter Seconds(float seconds);
Waits::Awaiter RealSeconds(float seconds);
/// After this frame has been drawn.
inline Waits::Awaiter EndOfFrame() { return {{Waits::Wait::EndOfFrame}}; }
/// Until the condition holds: tested at once, then every frame.
template <class Condition>
Waits::ConditionAwaiter<Condition> Until(Condition condition) {
    return {condition};
}

/// A started routine. It may outlive it.
class RunningRoutine {
public:
    RunningRoutine() = default;
    /// For good, also from inside.
    void Stop();
    bool IsRunning() const;

private:
    friend class RoutineScheduler;
    std::weak_ptr<class Task> _task;
};

/// Runs the routine up to its first wait. Refused, with a log line, when the component's object is not active.
RunningRoutine StartRoutine(Component& owner, Routine routine);
void StopRoutines(Component& owner);

// For the frame loop
namespace Routines {
/// Goes on with those that are due, in the order in which they began to wait.
void RunDue();
void RunEndOfFrame();
/// Ends those whose owner is gone or was deactivated.
void EndOrphans();
}

}
