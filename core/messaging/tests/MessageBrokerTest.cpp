/*
 * Drives the update manager and the message broker frame by frame and counts or records what
 * reaches the callbacks. The fixture empties the process-wide values around each test, so that no
 * registration or queued message passes from one to the next. Frame runs the starts and then the
 * frames, and within these the registered updates are called and the broker delivers.
 */
#include "core/messaging/MessageBroker.h"

#include <gtest/gtest.h>

#include "engine/log/Errors.h"
#include "engine/object/SceneEnd.h"

using namespace Kelvex::Core;
using namespace Kelvex::Core::Messaging;
using Engine::World;

namespace {

struct MessagingTest : testing::Test {
    void SetUp() override {
        Engine::ProcessWideValues::EmptyAll();
        World::Now().OpenEmpty("test");
    }
    void TearDown() override {
        Engine::ProcessWideValues::EmptyAll();
    }
    void Frame() {
        World::Now().RunStarts();
        World::Now().RunFrames();
    }
};

// Callback makes a new value at each call, and the tests unregister with such a fresh one: it is
// matched by object and method.
struct Counter {
    int calls = 0;
    void Hit() { ++calls; }
    Engine::Callback<> Callback() { return {this, &Counter::Hit}; }
};

using UpdateManagerTest = MessagingTest;

TEST_F(UpdateManagerTest, ChangesCountFromTheNextFrameOnAndPendingOnesAreNotSearched) {
    auto& updates = UpdateManager::Instance();
    Counter twice, kept, left;
    updates.RegisterForUpdate(twice.Callback());
    // The first registration is still pending and is not searched for, so both count and the frame
    // makes two calls.
    updates.RegisterForUpdate(twice.Callback());
    updates.RegisterForUpdate(kept.Callback());
    // Finds nothing to remove, as the registration is still pending; the callback is called all
    // the same.
    updates.UnregisterForUpdate(kept.Callback());
    updates.RegisterForUpdate(left.Callback());
    Frame();
    EXPECT_EQ(std::tuple(twice.calls, kept.calls, left.calls), std::tuple(2, 1, 1));

    // By now it is among the running ones, so this adds nothing: 2 + 2 = 4 calls, not 5.
    updates.RegisterForUpdate(twice.Callback());
    updates.UnregisterForUpdate(left.Callback());
    // The removal is pending and the callback still listed, so this registration is passed over;
    // then the removal takes effect and the count stays 1.
    updates.RegisterForUpdate(left.Callback());
    Frame();
    EXPECT_EQ(std::tuple(twice.calls, kept.calls, left.calls), std::tuple(4, 2, 1));
    // One removal takes off both entries.
    updates.UnregisterForUpdate(twice.Callback());
    Frame();
    EXPECT_EQ(twice.calls, 4);
}

TEST_F(UpdateManagerTest, ChangesFromInsideLeaveTheWalkAloneAndAnErrorEndsIt) {
    Engine::Log::ExpectError("exception: no ");
    auto& updates = UpdateManager::Instance();
    Counter later, added;
    bool fail = false;
    updates.RegisterForUpdate([&] {
        if (fail) throw std::runtime_error("no");
        updates.UnregisterForUpdate(later.Callback());
        updates.RegisterForUpdate(added.Callback());
    });
    updates.RegisterForUpdate(later.Callback());
    Frame();
    // The walk goes on over the list as it was: the one removed is still called, the one added not
    // yet.
    EXPECT_EQ(std::pair(later.calls, added.calls), std::pair(1, 0));
    Frame();
    EXPECT_EQ(std::pair(later.calls, added.calls), std::pair(1, 1));
    fail = true;
    Frame();
    // The error comes first in the order, so the walk ends before it reaches this callback; the
    // next frame calls it again.
    EXPECT_EQ(added.calls, 1);
    fail = false;
    Frame();
    EXPECT_EQ(added.calls, 2);
}

TEST_F(UpdateManagerTest, TakesOneThatStandsInTheSceneAndKeepsItAcrossScenes) {
    auto& standing = Engine::SceneObject::Create("Host").Add<UpdateManager>();
    EXPECT_EQ(&UpdateManager::Instance(), &standing);
    Engine::SceneEnd::Now(World::Now().ActiveScene());
    EXPECT_EQ(&UpdateManager::Instance(), &standing);
}

// Records the type before it calls the hook, so a message whose hook throws is still on the list.
struct Listener : ISubscriber {
    std::vector<std::string> heard;
    std::function<void(const Message&)> then;
    void Receive(const Message& message) override {
        heard.push_back(message.MessageType);
        if (then) then(message);
    }
};
using Heard = std::vector<std::string>;

TEST_F(MessagingTest, DeliversOnceAFrameInOrderWithWhatIsPublishedMeanwhile) {
    auto& broker = MessageBroker::Instance();
    Listener listener, once;
    // "a" is subscribed to twice, yet each "a" is heard once.
    for (auto type : {"a", "a", "b"}) broker.SubscribeForMessage(type, listener);
    broker.SubscribeForMessage("a", once);
    // Leaves while it receives, so the second "a" no longer reaches it.
    once.then = [&](auto&) { broker.UnsubscribeForMessage("a", once); };
    listener.then = [&](auto& message) {
        // Both answers queue up behind the second "a", which gives a, a, b, b in a single frame.
        if (message.MessageType == "a") broker.PublishMessage(IntegerMessage("b", 7));
        auto* number = dynamic_cast<const IntegerMessage*>(&message);
        // Shows that the payload survives the queue; a message without one passes by the fallback
        // of 7.
        EXPECT_EQ(number ? number->Payload : 7, 7);
    };
    broker.PublishMessage(Message("a"));
    broker.PublishMessage(Message("A"));
    broker.PublishMessage(Message("a"));
    EXPECT_TRUE(listener.heard.empty());
    Frame();
    EXPECT_EQ(listener.heard, (Heard{"a", "a", "b", "b"}));
    EXPECT_EQ(once.heard, (Heard{"a"}));
    // Leaving a type that no one has subscribed to does nothing.
    broker.UnsubscribeForMessage("never", listener);
}

TEST_F(MessagingTest, AnErrorKeepsTheRestForTheNextFrameAndEndedSubscribersAreForgotten) {
    Engine::Log::ExpectError("exception: no ");
    auto& broker = MessageBroker::Instance();
    Listener listener;
    broker.SubscribeForMessage("bad", listener);
    broker.SubscribeForMessage("good", listener);
    {
        // Ends at the closing brace, and its destructor has to unsubscribe it, or "good" would be
        // delivered to an object that is gone.
        Listener ended;
        broker.SubscribeForMessage("good", ended);
    }
    listener.then = [](auto& message) {
        if (message.MessageType == "bad") throw std::runtime_error("no");
    };
    broker.PublishMessage(Message("bad"));
    broker.PublishMessage(Message("good"));
    Frame();
    EXPECT_EQ(listener.heard, (Heard{"bad"}));
    // "bad" left the queue before it was delivered, so only "good" is still to come.
    Frame();
    EXPECT_EQ(listener.heard, (Heard{"bad", "good"}));
}

}
