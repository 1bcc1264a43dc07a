/*
 * Drives routines by hand, one Frame at a time, and reads their progress from the marks they add
 * to the walker's `steps`. Frame advances the time, then runs due routines, destruction and
 * end-of-frame routines in that order, so a wait for the end of the frame that begins in the first
 * pass is over within the same call. Process-wide values, the scheduler among them, are emptied
 * around each test so that no routine carries over.
 */
#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/log/Errors.h"
#include "engine/object/World.h"
#include "engine/routines/Routine.h"
#include "engine/time/Time.h"

using namespace Engine;

namespace {

struct Walker : Component {
    std::string steps;
    bool open = false;

    Routine Inner() {
        steps += "i";
        co_await NextFrame();
        steps += "I";
    }
    Routine Walk() {
        steps += "a";
        co_await NextFrame();
        steps += "b";
        co_await Seconds(0.2f);
        steps += "c";
        co_await Inner();
        co_await Until([this] { return open; });
        steps += "d";
        co_await EndOfFrame();
        steps += "e";
    }
    Routine Tick(char mark, float seconds) {
        for (int i = 0; i < 3; ++i) {
            co_await Seconds(seconds);
            steps += mark;
        }
    }
    Routine StopsAll() {
        co_await NextFrame();
        StopRoutines(*this);
        // Still added: a stopped routine runs on to its next wait and is not resumed after that.
        steps += "!";
        co_await NextFrame();
        steps += "never";
    }
    Routine AsksTheGone() {
        co_await Until([this] { return gone->IsLive(); });
        steps += "never";
    }
    // Null until a test sets it, which makes the condition above fail rather than be false.
    Ref<Walker> gone;
    Routine Fails() {
        co_await FailsInside();
        steps += "never";
    }
    Routine FailsInside() {
        co_await NextFrame();
        throw std::runtime_error("no");
    }
};

struct RoutineTest : testing::Test {
    Walker* walker;
    void SetUp() override {
        ProcessWideValues::EmptyAll();
        Time::Drive(true);
        World::Now().OpenEmpty("test");
        walker = &SceneObject::Create("walker").Add<Walker>();
    }
    void TearDown() override {
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
    void Frame(float seconds = 0.1f) {
        Time::BeginFrame(seconds);
        Routines::RunDue();
        World::Now().RunDestruction();
        Routines::RunEndOfFrame();
    }
};

TEST_F(RoutineTest, WaitsAsTold) {
    auto running = StartRoutine(*walker, walker->Walk());
    EXPECT_EQ(walker->steps, "a");
    Frame();
    EXPECT_EQ(walker->steps, "ab");
    Time::SetScale(0);
    // Ten real seconds with the scale at 0 add no game time, so the wait of 0.2 seconds still
    // needs two more frames.
    Frame(10);
    Time::SetScale(1);
    Frame();
    EXPECT_EQ(walker->steps, "ab");
    Frame();
    // The inner routine runs to its own first wait in the same frame, hence both letters.
    EXPECT_EQ(walker->steps, "abci");
    Frame();
    EXPECT_EQ(walker->steps, "abciI");
    walker->open = true;
    Frame();
    // The condition is met in the first pass and the end of the frame follows in the same call.
    EXPECT_EQ(walker->steps, "abciIde");
    EXPECT_FALSE(running.IsRunning());
}

TEST_F(RoutineTest, GoesOnInTheOrderOfWaitingAndIsOnTime) {
    StartRoutine(*walker, walker->Tick('s', 0.2f));
    StartRoutine(*walker, walker->Tick('q', 0.1f));
    StartRoutine(*walker, walker->Tick('0', 0));
    for (int i = 0; i < 6; ++i) {
        Frame();
        walker->steps += ' ';
    }
    // In the second frame 's' comes first: it has waited since the start, while the other two
    // began new waits in the first frame.
    EXPECT_EQ(walker->steps, "q0 sq0 q0 s  s ");

    walker->steps.clear();
    StartRoutine(*walker, walker->StopsAll());
    auto other = StartRoutine(*walker, walker->Tick('x', 0));
    Frame();
    Frame();
    // The stopping routine began to wait first, so 'x' is stopped before its turn comes.
    EXPECT_EQ(walker->steps, "!");
    EXPECT_FALSE(other.IsRunning());
}

TEST_F(RoutineTest, EndsWithItsObjectAndByErrors) {
    Log::ExpectError("exception: no ");
    Log::ExpectError("Walker here");
    auto running = StartRoutine(*walker, walker->Walk());
    walker->SetOn(false);
    EXPECT_TRUE(running.IsRunning());
    walker->Object().SetActive(false);
    // Active again before the next frame, yet the routine stays ended, as the activation is a new
    // one.
    walker->Object().SetActive(true);
    EXPECT_FALSE(running.IsRunning());
    Frame();
    EXPECT_EQ(walker->steps, "a");

    auto failing = StartRoutine(*walker, walker->Fails());
    // The inner routine throws after its wait, and the outer one ends with it without adding its
    // mark.
    Frame();
    EXPECT_FALSE(failing.IsRunning());
    EXPECT_EQ(walker->steps, "a");

    auto asking = StartRoutine(*walker, walker->AsksTheGone());
    EXPECT_FALSE(asking.IsRunning()) << "its condition fails at once";
    walker->gone = walker;
    // Switched off, the walker is not live: the condition is false without failing, so the routine
    // waits.
    walker->SetOn(false);
    asking = StartRoutine(*walker, walker->AsksTheGone());
    Frame();
    EXPECT_TRUE(asking.IsRunning());
    // Now the condition fails while the scheduler tests it, not at the start as above.
    walker->gone = nullptr;
    Frame();
    EXPECT_FALSE(asking.IsRunning());
    EXPECT_EQ(walker->steps, "a");

    running = StartRoutine(*walker, walker->Walk());
    Destroy(walker->Object());
    // The destruction takes place inside this frame, after the due routines have run.
    Frame();
    EXPECT_FALSE(running.IsRunning());
}

}
