/*
 * Drives a timer by hand with chosen steps. The callbacks append a letter to one string, which
 * thus shows both what fired and in which order.
 */
#include "core/timer/Timer.h"

#include <gtest/gtest.h>

using Kelvex::Games::Common::Timer;

namespace {

struct TimerTest : testing::Test {
    Timer timer;
    std::string fired;
    void A() { fired += 'a'; }
    void B() { fired += 'b'; }
    Engine::Callback<> a{this, &TimerTest::A}, b{this, &TimerTest::B};
};

TEST_F(TimerTest, FiresOnceWhenTheWaitHasRunOutLatestAddedFirst) {
    timer.AddEvent(1, a);
    timer.AddEvent(1, b);
    timer.Tick(0.4f);
    timer.Tick(0.4f);
    EXPECT_EQ(fired, "");
    // The three steps make 1.2, past the wait of 1; after two of them 0.2 was left.
    timer.Tick(0.4f);
    timer.AddEvent(0, a);
    timer.Tick(0);
    EXPECT_EQ(fired, "baa");
    EXPECT_EQ(timer.RemainingEventCount(), 0);
}

TEST_F(TimerTest, ClearingGivesTheTimeLeftOfTheEarliestAdded) {
    timer.AddEvent(0.7f, a);
    timer.AddEvent(0.3f, a);
    timer.AddEvent(0.1f, b);
    // The first added counts, not the 0.3 that would run out sooner. Both events go, so the next
    // call finds nothing.
    EXPECT_EQ(timer.ClearEvent({this, &TimerTest::A}), 0.7f);
    EXPECT_EQ(timer.ClearEvent(a), 0);
    EXPECT_EQ(timer.RemainingEventCount(), 1);
}

TEST_F(TimerTest, CallbacksMayEditTheListWhileItIsWalked) {
    timer.AddEvent(0, a);
    timer.AddEvent(0, b);
    timer.AddEvent(0, [&] {
        timer.ClearEvent(a);
        timer.AddEvent(0, a);
    });
    // The lambda runs first and swaps the old a for a new one. The old is skipped, b fires, and
    // the new one waits for the next tick.
    timer.Tick(1);
    EXPECT_EQ(fired, "b");
    timer.Tick(0);
    EXPECT_EQ(fired, "ba");
    timer.AddEvent(0, a);
    timer.AddEvent(0, [&] { timer.ClearAllEvents(); });
    timer.Tick(1);
    EXPECT_EQ(fired, "ba");
    EXPECT_EQ(timer.RemainingEventCount(), 0);
}

TEST_F(TimerTest, AFailedCallbackStaysPendingAndEndsTheTick) {
    bool fail = true;
    timer.AddEvent(0.5f, a);
    timer.AddEvent(0, [&] {
        if (fail) throw std::runtime_error("no");
        fired += '!';
    });
    // The lambda throws before a is reached, so a keeps its full 0.5 and needs the second tick to
    // run out.
    EXPECT_THROW(timer.Tick(0.5f), std::runtime_error);
    EXPECT_EQ(timer.RemainingEventCount(), 2);
    fail = false;
    timer.Tick(0.5f);
    EXPECT_EQ(fired, "!a");
}

}
