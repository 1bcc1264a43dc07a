/*
 * Begins several waits in one scene, loads another and checks which callbacks come and in what
 * order, stepping frames of 0.1 seconds by hand.
 */
#include "core/tasks/PersistentTaskRunner.h"

#include <gtest/gtest.h>

#include "engine/frame/Machine.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Time.h"

using Kelvex::Core::Tasks::PersistentTaskRunner;
using namespace Engine;

namespace {

TEST(PersistentTaskRunner, WaitsOutliveScenesAndCanBeStopped) {
    for (auto name : {"first", "second"}) Scenes::Provide(name, [] { return std::vector<std::unique_ptr<SceneObject>>(); });
    Engine::Machine machine({.firstScene = "first", .driven = true});
    auto pass = [&](int frames) {
        while (frames-- > 0) machine.Frame(0.1);
    };
    RunningRoutine none;
    PersistentTaskRunner::StopRunningTask(none);
    // Stopping a task that never began must not bring a runner into being.
    EXPECT_FALSE(World::Now().Find<PersistentTaskRunner>());

    std::string done;
    PersistentTaskRunner::WaitForSecondsRealtime(2, [&] { done += "real "; });
    PersistentTaskRunner::WaitForSeconds(1, [&] { done += "game "; });
    PersistentTaskRunner::WaitForEndOfFrame([&] { done += "frame "; });
    // An empty callback must get through the call at the end of its wait without harm.
    PersistentTaskRunner::WaitForEndOfFrame({});
    auto stopped = PersistentTaskRunner::WaitForSecondsRealtime(1, [&] { done += "never "; });
    Scenes::Load("second");
    // At scale 0 only real time runs: 21 frames bring the 2-second real wait to its end, while the
    // 1-second game wait needs the 11 frames after the scale is back at 1.
    Time::SetScale(0);
    pass(1);
    EXPECT_EQ(done, "frame ");
    PersistentTaskRunner::StopRunningTask(stopped);
    pass(20);
    EXPECT_EQ(done, "frame real ");
    Time::SetScale(1);
    pass(11);
    EXPECT_EQ(done, "frame real game ");
    EXPECT_EQ(World::Now().FindAll<PersistentTaskRunner>().size(), 1u);
}

}
