/*
 * Plays whole games between several clients in one process, over simulated lines and a driven
 * clock. Each Child owns a client and a car in the one shared World; the fixture's Pass moves
 * lines, time, clients and scenes on together, frame by frame. The tests act on one child and look
 * at what the others' cars have heard and which events their clients raised. What is sent arrives
 * during a later Pass, so an expectation without a Pass before it is about effects within the call
 * itself.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/log/Errors.h"
#include "engine/network/GameRecords.h"
#include "engine/network/NetworkView.h"
#include "engine/network/Rates.h"
#include "engine/network/SharedMotion.h"
#include "engine/network/Things.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "rooms/Lines.h"

using namespace Engine;
using namespace Engine::Network;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Writes down what reaches it, so that tests can compare both content and order. Explode is
// described but missing from REMOTE_CALLS, which makes it the example of a method that may not be
// called from afar.
struct Car : Component, IMade {
    std::vector<std::string> heard;
    void Boost(int steps, std::string why) {
        auto sender = Object().Find<NetworkView>()->Sender();
        heard.push_back(why + " " + std::to_string(steps) + " from " + (sender ? sender->user : "nobody"));
    }
    void Steer(float by, Vec3 to) {
        // Compares floats exactly on purpose: the numbers have to come through bytes and Json
        // unchanged.
        if (by == 0.1f && to == Vec3(0.1f, 0.2f, 0.3f)) heard.push_back("steered");
    }
    void Explode() { heard.push_back("exploded"); }
    void OnMade(const Values& values) override { heard.push_back("made " + std::get<std::string>(values.at(0))); }
    DESCRIBE(Car, (Component), Explode)
    REMOTE_CALLS(Car, Boost, Steer)
};
REGISTER_TYPE(Car)

/// A child with a device of its own, where the scene has a car.
struct Child {
    Child(Rooms::Lines& lines, const std::string& user, const Rooms::Lines::Troubles& troubles)
        : client([user](auto&, auto then) { then({.ticket = user + "@17"}); },
                 [=, this, &lines](auto&) {
                     auto opened = lines.Open();
                     // The client owns the line; this pointer lets a test cut it, silence it or
                     // send raw records. A new connection opens another line and replaces it, with
                     // the same troubles.
                     line = opened.get();
                     lines.Of(*line) = troubles;
                     return opened;
                 }) {
        // Makes this client the current one while the view is added, so that the view belongs to
        // this child and not to another one in the same World.
        Client::Turn turn(client);
        auto& object = SceneObject::Create("Car");
        view = &object.Add<NetworkView>();
        // The same number in each child makes their views one shared object, and calls on one
        // arrive at the others.
        view->number = 1;
        car = &object.Add<Car>();
        // The first child finds no room and makes one through onNoRoom; those who follow find it.
        client.onConnected.Add([this] { client.FindRoom(4, {}); });
        client.onNoRoom.Add([this] { client.MakeRoom({}); });
        client.onJoined.Add([this] { events.push_back("joined"); });
        client.onCame.Add([this](PlayerRef player) { events.push_back(player->user + " came"); });
        client.onLeft.Add([this](PlayerRef player) { events.push_back(player->user + " left"); });
        client.onMasterSwitched.Add([this](PlayerRef player) { events.push_back(player->user + " is master"); });
        client.onDisconnected.Add([this](std::string cause) { events.push_back(cause); });
    }

    Client client;
    Rooms::Line* line = nullptr;
    Ref<NetworkView> view;
    Ref<Car> car;
    std::vector<std::string> events;
};

struct NetworkTest : testing::Test {
    void SetUp() override {
        // Emptied before and after, so that a test starts without process-wide values from an
        // earlier one.
        ProcessWideValues::EmptyAll();
        Time::Drive(true);
        World::Now().OpenEmpty("test");
        lines = std::make_unique<Rooms::Lines>();
    }
    void TearDown() override {
        // Scenes go first, while the clients that their views refer to still exist; then the
        // clients, and last the lines they were opened from.
        World::Now().CloseAll();
        children.clear();
        lines.reset();
        ProcessWideValues::EmptyAll();
    }
    Child& Add(const std::string& user, const Rooms::Lines::Troubles& troubles = {}) {
        return *children.emplace_back(std::make_unique<Child>(*lines, user, troubles));
    }
    /// A child who is in the room, with the match begun.
    Child& AddPlaying(const std::string& user, const Rooms::Lines::Troubles& troubles = {}) {
        auto& child = Add(user, troubles);
        child.client.Connect({.application = "cars"});
        // Gives up after ten rounds, 3 seconds in all; it stops as soon as there is a room.
        for (int i = 0; i < 10 && !child.client.CurrentRoom(); ++i) Pass(0.3);
        child.client.Shared().StartMatch();
        return child;
    }
    void Pass(double seconds, const std::function<void()>& each = [] {}) {
        constexpr double frame = 0.03;
        // Stopping at half a frame rounds to whole frames and keeps a rounding rest from adding
        // one: 0.3 gives 10 frames, 0.1 gives 3, which is 0.09 seconds.
        for (; seconds > frame / 2; seconds -= frame) {
            // The order matters: lines deliver, clients take in what came, then scenes run, and
            // EndFrame closes the frame after them. `each` sees what has just arrived but runs
            // before the frame hooks.
            lines->Pass(frame);
            Time::BeginFrame(frame);
            for (auto& child : children) child->client.BeginFrame();
            World::Now().RunStarts();
            each();
            World::Now().RunFrames();
            World::Now().RunDestruction();
            for (auto& child : children) child->client.EndFrame();
        }
    }

    std::unique_ptr<Rooms::Lines> lines;
    std::vector<std::unique_ptr<Child>> children;
};

TEST_F(NetworkTest, ChildrenMeetAndHearWhoComesAndGoes) {
    auto &ann = AddPlaying("1"), &ben = AddPlaying("2"), &cat = AddPlaying("3");
    EXPECT_TRUE(ann.client.IsMaster());
    EXPECT_EQ(ben.client.CurrentRoom()->name, ann.client.CurrentRoom()->name);
    ann.client.Disconnect();
    // Leaving counts at once, yet the room with its three players stays readable until the next
    // frames have run.
    EXPECT_FALSE(ann.client.IsInSharedRoom());
    EXPECT_EQ(ann.client.CurrentRoom()->players.size(), 3u);
    Pass(0.1);
    EXPECT_EQ(ann.client.CurrentRoom(), nullptr);
    EXPECT_THAT(ann.events, ElementsAre("joined", "2 came", "3 came", "DisconnectByClientLogic"));
    EXPECT_THAT(ben.events, ElementsAre("joined", "3 came", "2 is master", "1 left"));
    EXPECT_THAT(cat.events, ElementsAre("joined", "2 is master", "1 left"));
    EXPECT_TRUE(ben.client.IsMaster());
    EXPECT_FALSE(cat.client.IsMaster());

    // A new connection waits for the end of the last one.
    ben.client.Disconnect();
    ben.client.Connect({.application = "cars"});
    EXPECT_TRUE(ben.client.CurrentRoom());
    Pass(0.3);
    EXPECT_THAT(ben.events,
                ElementsAre("joined", "3 came", "2 is master", "1 left", "DisconnectByClientLogic", "joined"));
    // Numbers are not given out again: 1 to 3 were used, so the returning player is 4, though cat
    // has kept the room open.
    EXPECT_EQ(ben.client.Me()->number, 4u);
}

TEST_F(NetworkTest, AllDevicesEndWithTheSameValues) {
    for (auto* user : {"1", "2", "3", "4"}) AddPlaying(user, {.up = 0.1, .down = 0.05, .jitter = 0.3});
    // Made by the second
    for (auto& child : children) child->view->number = 2 << 16 | 1;
    Pass(1);
    // A fixed seed repeats the same actions in each run.
    std::mt19937 random(3);
    // 2000 frames with at most one action each; draws from 5 to 11 do nothing, which leaves gaps
    // between the changes.
    Pass(60, [&] {
        auto& client = children[random() % 4]->client;
        int value = int(random() % 1000);
        auto& master = *children[0];
        switch (random() % 12) {
            case 0: master.client.SetRoom("theme", value); break;
            // Competes with the master's change of the same slot in the next case. Values
            // divisible by 5 send None instead, so that absence has to agree between devices too.
            case 1: client.Set(client.Me(), "slot", value % 5 ? Value(value) : Value()); break;
            case 2: master.client.Set(master.client.CurrentRoom()->players[random() % 4], "slot", value); break;
            case 3: client.SetOpen(value % 2); break;
            // The first two children contend for the view, which starts out as the second's.
            case 4: children[random() % 2]->view->Take(); break;
        }
    });
    // No more changes now, and 2 seconds are long against the delays above, so what is under way
    // can arrive before the comparison.
    Pass(2);
    auto& first = *children[0];
    for (auto& child : children) {
        auto &room = *child->client.CurrentRoom(), &same = *first.client.CurrentRoom();
        EXPECT_EQ(room.properties, same.properties);
        EXPECT_EQ(room.open, same.open);
        for (int i = 0; i < 4; ++i) EXPECT_EQ(room.players[i]->properties, same.players[i]->properties);
        EXPECT_EQ(child->view->Owner()->number, first.view->Owner()->number);
    }
}

TEST_F(NetworkTest, CallsReachWhatAClassMarksForThem) {
    // The forged calls further down are logged under these words, which must not fail the test.
    Log::ExpectError("malformed record");
    EXPECT_THAT(RemoteCallNames(), testing::Contains("Boost"));
    auto &ann = AddPlaying("1"), &ben = AddPlaying("2");
    ann.view->Call(To::Others, "Boost", {2, "go"});
    ann.view->Call(To::All, "Boost", {3, "all"});
    // To::All runs on the caller's own device within the call; To::Others leaves the caller out,
    // so "go" is missing here.
    EXPECT_THAT(ann.car->heard, ElementsAre("all 3 from 1"));
    Pass(0.1);
    EXPECT_THAT(ben.car->heard, ElementsAre("go 2 from 1", "all 3 from 1"));
    EXPECT_THROW(ann.view->Call(To::All, "Explode"), std::invalid_argument);
    EXPECT_THROW(ann.view->Call(To::All, "Boost", {"go", 2}), std::invalid_argument);
    // What no honest device sends is dropped.
    auto forge = [&](const std::string& operation, const Values& values) {
        // Goes straight to the line, past the checks that make Call throw, so that the receiving
        // side has to refuse by itself.
        auto call = Rooms::Body().Rest(CallRecord(1, operation, values));
        ann.line->Send(Record(Rooms::ToService::Say, call));
    };
    // In turn: a method not marked for calls, an argument too few, a float where an int belongs,
    // and a NaN, which is refused while its bytes are read.
    forge("Explode", {});
    forge("Boost", {2});
    forge("Boost", {1.5f, "go"});
    forge("Boost", {1, std::nan("")});
    ann.view->CallAndKeep(To::Others, "Boost", {4, "kept"});
    Pass(0.1);
    EXPECT_THAT(ben.car->heard, ElementsAre("go 2 from 1", "all 3 from 1", "kept 4 from 1"));
    // Somebody who comes later hears the kept call but none of the ordinary ones sent before.
    EXPECT_THAT(AddPlaying("3").car->heard, ElementsAre("kept 4 from 1"));
    ben.car->heard.clear();
    ann.view->Call(To::All, "Steer", {0.1f, Vec3(0.1f, 0.2f, 0.3f)});
    Pass(0.1);
    EXPECT_THAT(ben.car->heard, ElementsAre("steered"));
}

TEST_F(NetworkTest, WhatOthersSendWaitsForTheOwnMatch) {
    auto& ann = AddPlaying("1");
    // Add instead of AddPlaying: ben gets into the room, but his match has not begun.
    auto& ben = Add("2");
    ben.client.Connect({.application = "cars"});
    Pass(0.3);
    ann.view->Call(To::Others, "Boost", {1, "first"});
    ann.view->Call(To::Others, "Boost", {2, "second"});
    Pass(0.1);
    EXPECT_THAT(ben.car->heard, IsEmpty());
    // Affects what arrives from now on. The two calls that already wait stay where they are, so
    // "lobby" overtakes them.
    ben.view->early = true;
    ann.view->Call(To::Others, "Boost", {3, "lobby"});
    Pass(0.1);
    EXPECT_THAT(ben.car->heard, ElementsAre("lobby 3 from 1"));
    ben.client.Shared().StartMatch();
    // No Pass in between: StartMatch itself runs what was waiting, in the order it was sent.
    EXPECT_THAT(ben.car->heard, ElementsAre("lobby 3 from 1", "first 1 from 1", "second 2 from 1"));
}

TEST_F(NetworkTest, ThingsAreMadeInEverybodysScene) {
    Log::ExpectError("[Network] Mower is not ours to destroy");
    auto original = SceneObject::Make("Mower");
    original->Add<NetworkView>();
    original->Add<Car>();
    // All children's objects lie in one World, so a copy is told apart by the client its view is
    // connected to.
    auto count = [](const Child& child) {
        int found = 0;
        for (auto& view : World::Now().FindAll<NetworkView>())
            found += &view->Connection() == &child.client && view->Object().Name().starts_with("Mower");
        return found;
    };
    auto offer = [&](Child& child) -> Child& { return child.client.Shared().Offer("Mower", original.get()), child; };
    auto &ann = offer(AddPlaying("1")), &ben = offer(AddPlaying("2"));
    auto& mower = ann.client.Shared().Make("Mower", {1, 2, 3}, {"red"});
    EXPECT_THAT(mower.Find<Car>()->heard, ElementsAre("made red"));
    ann.client.Shared().Make("Mower", {}, {"stays"}, {1, 0, 0, 0}, true);
    auto& third = ann.client.Shared().Make("Mower", {}, {"short-lived"});
    mower.Find<NetworkView>()->Call(To::Others, "Boost", {1, "go"});
    Pass(0.1);
    EXPECT_EQ(count(ben), 3);
    ann.client.Shared().Destroy(third);
    Pass(0.1);
    EXPECT_EQ(count(ben), 2);
    // One number is one thing, however often it is made.
    for (int i = 0; i < 3; ++i)
        ann.line->Send(Record(Rooms::ToService::Keep, Rooms::Body().Number(1 << 16 | 9).Byte(0).Byte(0).Rest(MadeRecord("Mower", {}, {1, 0, 0, 0}, {"again"}))));
    Pass(0.1);
    // Three records with the number 1 << 16 | 9 = 65545 add one thing to the two that were there.
    EXPECT_EQ(count(ben), 3);

    Ref<NetworkView> twin;
    for (auto& view : World::Now().FindAll<NetworkView>())
        if (&view->Connection() == &ben.client && view->number == mower.Find<NetworkView>()->number) twin = view;
    ASSERT_TRUE(twin);
    EXPECT_EQ(twin->Object().Position(), Vec3(1, 2, 3));
    EXPECT_THAT(twin->Object().Find<Car>()->heard, ElementsAre("made red", "go 1 from 1"));
    EXPECT_EQ(twin->Owner()->user, "1");
    // Ben is neither owner nor master, so this is refused with the log line expected above. Ann
    // still has two: the thing announced by hand went out on her line without a copy in her own
    // scene.
    ben.client.Shared().Destroy(twin->Object());
    Pass(0.1);
    EXPECT_EQ(count(ann), 2);

    lines->Cut(*ann.line);
    Pass(0.1);
    // Of ben's three, the one made to stay outlives ann's time in the room; the mower and the
    // hand-made one go.
    EXPECT_EQ(count(ben), 1);
    // Offline nothing is lost, and all goes on.
    EXPECT_EQ(count(ann), 2);
    EXPECT_TRUE(mower.Find<NetworkView>()->IsMine());
    ann.client.SetOffline(true);
    ann.client.Shared().Make("Mower", {}, {"alone"});
    EXPECT_EQ(count(ann), 3);
    ann.client.Shared().Destroy(mower);
    Pass(0.1);
    EXPECT_EQ(count(ann), 2);
}

TEST_F(NetworkTest, AThingThatMovesIsShownWhereItWas) {
    SetStreamRate(1);
    auto &ann = AddPlaying("1", {.jitter = 0.1}), &ben = AddPlaying("2", {.jitter = 0.1});
    for (auto* child : {&ann, &ben}) child->car->Object().Add<SharedMotion>();
    // A trolley that takes a corner every other second.
    double start = ann.client.SharedTime();
    auto place = [&](double at) { return Vec3(3 * std::sin(at * 1.3), 0, 5 * std::sin(at * 0.9)); };
    // 40 degrees a second, starting again from 0 after 9 seconds.
    auto turn = [&](double at) { return float(std::fmod(at * 40, 360)); };
    float worst = 0, worstTurn = 0;
    Pass(30, [&] {
        // The copy is expected to show where the original was 1.2 seconds earlier, so it is
        // compared with that place and not with the present one.
        double now = ann.client.SharedTime() - start, shown = ben.client.SharedTime() - start - 1.2;
        auto &own = ann.car->Object(), &copy = ben.car->Object();
        own.SetPosition(place(now));
        own.SetEuler({0, turn(now), 0});
        // Leaves out the beginning, when the copy has too little of the past to show.
        if (now < 3) return;
        worst = std::max(worst, glm::distance(copy.Position(), place(shown)));
        // The remainder takes the short way round: 359 against 1 differs by 358, which becomes -2,
        // so 2 degrees.
        worstTurn = std::max(worstTurn, std::abs(std::remainder(copy.Euler().y - turn(shown), 360.f)));
    });
    EXPECT_LT(worstTurn, 5);
    EXPECT_LT(worst, 0.2);
}

TEST_F(NetworkTest, PhysicsMovesAThingOnItsOwnersDeviceOnly) {
    auto &ann = AddPlaying("1"), &ben = AddPlaying("2");
    for (auto* child : {&ann, &ben}) {
        child->car->Object().Add<RigidBody>();
        child->car->Object().Add<SharedMotion>();
    }
    auto kinds = [&] { return std::pair(ann.car->Object().Find<Body>()->kind, ben.car->Object().Find<Body>()->kind); };
    Pass(0.2);
    EXPECT_EQ(kinds(), std::pair(BodyKind::Free, BodyKind::Moved));
    // Called on both devices, each with its own client's reference to player 2, who is ben.
    for (auto* child : {&ann, &ben}) child->view->GiveTo(child->client.Find(2));
    Pass(0.2);
    EXPECT_EQ(kinds(), std::pair(BodyKind::Moved, BodyKind::Free));
    ann.view->Take();
    Pass(0.2);
    EXPECT_EQ(kinds(), std::pair(BodyKind::Moved, BodyKind::Free)) << "what is given stays his";
    ben.client.Disconnect();
    Pass(0.2);
    // A gift ends with its receiver's time in the room, and the thing falls to the one who is
    // left.
    EXPECT_TRUE(ann.view->IsMine());
}

TEST_F(NetworkTest, TheTimeIsSharedWhateverTheClocksAndLinesDo) {
    std::mt19937 random(5);
    auto some = [&](double from, double to) { return std::uniform_real_distribution<>(from, to)(random); };
    for (auto* user : {"1", "2", "3", "4"}) {
        // The ways up and down differ by up to 0.04 seconds, so half of a round trip is not
        // exactly the way of one message.
        double up = some(0.01, 0.05);
        AddPlaying(user, {.up = up, .down = up + some(-0.01, 0.04), .jitter = 0.15,
                          .ahead = some(-1e6, 1e6), .drift = some(-1e-4, 1e-4)});
    }
    double worst = 0;
    std::array<double, 4> last{};
    Pass(600, [&] {
        for (int i = 0; i < 4; ++i) {
            double now = children[i]->client.SharedTime();
            // Corrections may not turn the time back, not even in the first seconds, when its
            // accuracy is not yet measured.
            EXPECT_GE(now, last[i]);
            last[i] = now;
            if (Time::Seconds() > 10) worst = std::max(worst, std::abs(now - lines->Now()));
        }
    });
    EXPECT_LT(worst, 0.043);
}

TEST_F(NetworkTest, ALostLineLeavesAGameThatGoesOn) {
    auto &ann = AddPlaying("1"), &ben = AddPlaying("2");
    double shared = ben.client.SharedTime();
    EXPECT_FALSE(ben.view->IsMine());
    std::size_t readable = 0;
    // Runs after the handler that Child added, so "ClientTimeout" is noted before the "joined" of
    // the offline room. The players are counted first because SetOffline enters a new room within
    // the call.
    ben.client.onDisconnected.Add([&](std::string) {
        readable = ben.client.CurrentRoom()->players.size();
        ben.client.SetOffline(true);
    });
    // Nothing announces this end; the client has to notice the silence itself.
    lines->Of(*ben.line).silent = true;
    Pass(5.3);
    EXPECT_THAT(ben.events, ElementsAre("joined", "ClientTimeout", "joined"));
    EXPECT_EQ(readable, 2u);
    EXPECT_TRUE(ben.client.IsMaster());
    EXPECT_TRUE(ben.view->IsMine());
    // The shared time carries on from where it was instead of starting anew offline.
    EXPECT_NEAR(ben.client.SharedTime(), shared + 5.3, 0.2);
    ben.view->Call(To::All, "Boost", {1, "alone"});
    EXPECT_THAT(ben.car->heard, ElementsAre("alone 1 from 2"));
    EXPECT_EQ(ann.events.back(), "2 left");
}

TEST_F(NetworkTest, OfflineARoomIsEnteredWithinTheCall) {
    auto& ann = Add("1");
    // Set before there is any room; the value has to be there once one is entered.
    ann.client.Set(ann.client.Me(), "slot", 0);
    ann.client.SetOffline(true);
    EXPECT_THAT(ann.events, ElementsAre("joined"));
    EXPECT_EQ(ann.client.CurrentRoom()->players.size(), 1u);
    EXPECT_EQ((*ann.client.Me())["slot"], Value(0));
    lines->refuse = true;
    // Connecting from offline play leaves the offline room; as the line is refused, an error
    // follows and no second "joined".
    ann.client.Connect({.application = "cars"});
    Pass(0.1);
    EXPECT_THAT(ann.events, ElementsAre("joined", "ExceptionOnConnect"));
}

}
