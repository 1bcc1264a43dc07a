#pragma once
#include "engine/describe/Type.h"
#include "engine/events/Callback.h"
#include "engine/routines/Routine.h"

namespace Kelvex::Core::Tasks {
using namespace Engine;

/// Runs routines and delayed calls on an object that outlives scenes: for waits that must not end with
/// whoever began them.
///
///     _timeOut = PersistentTaskRunner::WaitForSecondsRealtime(8, {this, &AgeCheck::GiveUp});
///     ...
///     PersistentTaskRunner::StopRunningTask(_timeOut);         // it never calls now
class PersistentTaskRunner : public Component {
public:
    /// The first in the loaded scenes, or a new one that is kept across scenes.
    static Ref<PersistentTaskRunner> GetRunner();
    static RunningRoutine RunTask(Routine routine);
    /// Does nothing for a task that has ended or never began.
    static void StopRunningTask(RunningRoutine& task) { task.Stop(); }

    /// Calls after this frame has been drawn.
    static void WaitForEndOfFrame(Callback<> onComplete);
    /// Game seconds, which stand still while the game is paused.
    static void WaitForSeconds(float seconds, Callback<> onComplete);
    static RunningRoutine WaitForSecondsRealtime(float seconds, Callback<> onComplete);

    DESCRIBE(PersistentTaskRunner, (Component))
};

}
