/*
 * Runs routines on one component whose object is kept across scenes, so a wait can outlast the
 * scene it began in. Each Wait function wraps its callback in a small routine that waits and then
 * calls it. All go through RunTask, which finds the runner or makes it on first need.
 */
#include "core/tasks/PersistentTaskRunner.h"

#include "engine/base/ProcessWide.h"
#include "engine/object/World.h"

namespace Kelvex::Core::Tasks {

namespace {

ProcessWide<Ref<PersistentTaskRunner>> taskRunner;

// The callback is taken by value here and below, so the routine holds its own through the wait; a
// reference could outlive what it refers to.
Routine AfterFrame(Callback<> onComplete) {
    co_await EndOfFrame();
    onComplete();
}
Routine After(float seconds, Callback<> onComplete) {
    co_await Seconds(seconds);
    onComplete();
}
Routine AfterReal(float seconds, Callback<> onComplete) {
    co_await RealSeconds(seconds);
    onComplete();
}

}

Ref<PersistentTaskRunner> PersistentTaskRunner::GetRunner() {
    // A runner already in the scenes is taken before a new one is made, so that there are not two.
    if (!*taskRunner) *taskRunner = World::Now().Find<PersistentTaskRunner>();
    if (!*taskRunner) {
        auto& object = SceneObject::Create("Persistent Task Runner");
        *taskRunner = object.Add<PersistentTaskRunner>();
        KeepAcrossScenes(object);
    }
    return *taskRunner;
}

RunningRoutine PersistentTaskRunner::RunTask(Routine routine) { return StartRoutine(*GetRunner(), routine); }

void PersistentTaskRunner::WaitForEndOfFrame(Callback<> onComplete) { RunTask(AfterFrame(std::move(onComplete))); }
void PersistentTaskRunner::WaitForSeconds(float seconds, Callback<> onComplete) {
    RunTask(After(seconds, std::move(onComplete)));
}
RunningRoutine PersistentTaskRunner::WaitForSecondsRealtime(float seconds, Callback<> onComplete) {
    return RunTask(AfterReal(seconds, std::move(onComplete)));
}

REGISTER_TYPE(PersistentTaskRunner)

}
