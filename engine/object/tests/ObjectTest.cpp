/*
 * Puts objects through their life in a real World and compares the hooks that ran with the
 * expected order; searches, copies, poses and callbacks are tested as well. Recorder writes each
 * hook with its object's name to the shared `calls`. The fixture opens a scene before each test
 * and closes everything after it. Frame stands for one turn of the game, without fixed steps and
 * late frames.
 */
#include <gtest/gtest.h>

#include "engine/describe/Type.h"
#include "engine/log/Errors.h"
#include "engine/object/SceneEnd.h"

using namespace Engine;

namespace {

// Closing the world in TearDown still adds to this, so SetUp has to clear it for each test.
std::vector<std::string> calls;

struct Recorder : Component {
    std::string label;
    Ref<SceneObject> friendly;
    Ref<Recorder> twin;
    Event<int> onNumber;
    int number = 0;
    void SetNumber(int n) { number = n; }
    void SetLabel(std::string text) { label = text; }
    void Fail() { throw std::runtime_error("no"); }
    void OnCreated() override { calls.push_back("created " + Object().Name()); }
    void OnEnabled() override { calls.push_back("enabled " + Object().Name()); }
    void OnStarted() override { calls.push_back("started " + Object().Name()); }
    void OnFrame() override { calls.push_back("frame " + Object().Name()); }
    void OnDisabled() override { calls.push_back("disabled " + Object().Name()); }
    void OnDestroyed() override { calls.push_back("destroyed " + Object().Name()); }
    DESCRIBE(Recorder, (Component), label, friendly, twin, onNumber, number, SetNumber, SetLabel, Fail)
};
REGISTER_TYPE(Recorder)

struct Early : Recorder {
    // Lower than a plain Recorder's, so created, enabled, started and frame hooks come first even
    // if the object is deeper in the tree or made later.
    static constexpr int order = -1;
};

struct ObjectTest : testing::Test {
    void SetUp() override {
        ProcessWideValues::EmptyAll();
        calls.clear();
        World::Now().OpenEmpty("test");
    }
    void TearDown() override {
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
    void Frame() {
        // Starts come first, so a new component gets its started hook and its first frame hook in
        // the same frame.
        World::Now().RunStarts();
        World::Now().RunFrames();
        World::Now().RunDestruction();
    }
};
using Calls = std::vector<std::string>;

TEST_F(ObjectTest, HooksComeInOrderAndDestructionAtTheEndOfTheFrame) {
    auto parent = SceneObject::Make("parent");
    auto child = SceneObject::Make("child");
    parent->Add<Recorder>();
    child->Add<Early>();
    parent->Adopt(std::move(child));
    // Neither object belongs to a scene yet, so nothing comes to life.
    EXPECT_TRUE(calls.empty());
    Ref<SceneObject> top = parent.get();
    std::vector<std::unique_ptr<SceneObject>> roots;
    roots.push_back(std::move(parent));
    World::Now().Open("scene", std::move(roots));
    // Both are created before either is enabled, and the child goes first by its order of -1.
    EXPECT_EQ(calls, (Calls{"created child", "created parent", "enabled child", "enabled parent"}));
    calls.clear();
    Frame();
    EXPECT_EQ(calls, (Calls{"started child", "started parent", "frame child", "frame parent"}));
    calls.clear();
    Destroy(*top);
    EXPECT_TRUE(top);
    EXPECT_FALSE(World::Now().Find<Recorder>());
    World::Now().RunDestruction();
    // The end goes by the tree, parent first; order numbers don't count here.
    EXPECT_EQ(calls, (Calls{"disabled parent", "disabled child", "destroyed parent", "destroyed child"}));
    EXPECT_FALSE(top);
    EXPECT_THROW(top->Name(), NoneError);
}

TEST_F(ObjectTest, SwitchingOffSkipsAtOnceAndStartsOnlyOnce) {
    auto& object = SceneObject::Create("a");
    auto& recorder = object.Add<Recorder>();
    Frame();
    object.SetActive(false);
    // Drops the `disabled a` that switching off has just recorded.
    calls.clear();
    Frame();
    EXPECT_TRUE(calls.empty());
    object.SetActive(true);
    Frame();
    // There is no second `started a`: a component that has started joins the frame hooks as soon
    // as it is enabled.
    EXPECT_EQ(calls, (Calls{"enabled a", "frame a"}));
    recorder.SetOn(false);
    EXPECT_FALSE(recorder.IsLive());
}

TEST_F(ObjectTest, HooksGoByOrderNumberThenByWhoCameToLifeFirst) {
    for (auto* name : {"a", "b"}) SceneObject::Create(name).Add<Recorder>();
    Frame();
    SceneObject::Create("early").Add<Early>();
    auto& a = *World::Now().Find("a");
    // Off and on again gives the recorder a new stamp, so its old entry is dead and it queues up
    // behind b.
    a.SetActive(false);
    a.SetActive(true);
    SceneObject::Create("c").Add<Recorder>();
    World::Now().RunStarts();
    calls.clear();
    World::Now().RunFrames();
    // Early leads by its order. Among equals b has kept its entry, a joined again when switched
    // on, and c joined only in RunStarts.
    EXPECT_EQ(calls, (Calls{"frame early", "frame b", "frame a", "frame c"}));
}

struct Faulty : Recorder {
    void OnCreated() override { throw std::runtime_error("no plan"); }
    // Must not run, since the failed created hook has switched the component off.
    void OnEnabled() override { ADD_FAILURE(); }
};

TEST_F(ObjectTest, AnErrorStaysInItsHook) {
    Log::ExpectError("no plan");
    Log::ExpectError("Recorder here");
    auto& faulty = SceneObject::Create("faulty").Add<Faulty>();
    EXPECT_FALSE(faulty.IsOn());
    auto& blind = SceneObject::Create("blind").Add<Recorder>();
    struct Looker : Component {
        // Left empty, so that using it in OnFrame throws.
        Ref<Recorder> gone;
        void OnFrame() override { gone->SetNumber(1); }
    };
    blind.Object().Add<Looker>();
    SceneObject::Create("last").Add<Recorder>();
    Frame();
    Frame();
    // This object joined after the Looker, so its hook shows that the walk went on past the error;
    // otherwise `frame blind` would be the last call.
    EXPECT_EQ(calls.back(), "frame last");
}

TEST_F(ObjectTest, ADoomedObjectIsWholeButNotFoundUntilTheEnd) {
    auto& room = SceneObject::Create("room");
    auto& chest = SceneObject::Create("chest", &room);
    SceneObject::Create("coin", &chest).Add<Recorder>();
    auto& saved = SceneObject::Create("ring", &chest).Add<Recorder>();
    Destroy(chest);
    EXPECT_FALSE(room.FindBelow<Recorder>());
    EXPECT_FALSE(room.Child("chest"));
    // Only the chest itself carries the mark, not the coin or the ring, so a search that starts at
    // the chest finds both.
    EXPECT_EQ(chest.FindAllBelow<Recorder>().size(), 2u);
    // Moved out in time, the ring survives: RunDestruction ends what is below the chest by then,
    // which is only the coin.
    saved.Object().SetParent(&room);
    Ref<Recorder> ring = saved;
    Frame();
    EXPECT_TRUE(ring);
    EXPECT_EQ(World::Now().FindAll<Recorder>().size(), 1u);

    Destroy(*ring);
    EXPECT_FALSE(room.FindBelow<Recorder>());
    Frame();
    // Destroying a component leaves its object, here the ring, in the room without it.
    EXPECT_EQ(room.Child(0).ComponentCount(), 0);
    EXPECT_EQ(calls.back(), "destroyed ring");
}

TEST_F(ObjectTest, KeptObjectsOutliveTheirScene) {
    auto& music = SceneObject::Create("music");
    auto& speaker = SceneObject::Create("speaker", &music).Add<Recorder>();
    KeepAcrossScenes(speaker.Object());
    EXPECT_EQ(speaker.Object().Parent(), &music) << "only warned about";
    KeepAcrossScenes(music);
    Ref<Recorder> kept = speaker;
    SceneObject::Create("other").Add<Recorder>();
    calls.clear();
    SceneEnd::Now(World::Now().ActiveScene());
    EXPECT_EQ(calls, (Calls{"disabled other", "destroyed other"}));
    World::Now().OpenEmpty("next");
    SceneObject::Create("new").Add<Recorder>();
    EXPECT_TRUE(kept->IsLive());
    // With the scenes Kept and next, the search goes through index 1 and then 0, so the newer
    // object is found before the older speaker.
    EXPECT_EQ(World::Now().Find<Recorder>()->Object().Name(), "new") << "kept ones come last";
}

struct Stubborn : Recorder {
    void OnDisabled() override {
        Recorder::OnDisabled();
        // Tries both ways back to life from within the last hook, through the object and through
        // the component itself. Neither may lead to another enabled hook.
        Object().SetActive(false);
        Object().SetActive(true);
        SetOn(false);
        SetOn(true);
    }
    void OnDestroyed() override {
        Recorder::OnDestroyed();
        // Makes a ghost only if none is found: the end of a makes one, and b then finds it.
        if (!World::Now().Find("ghost")) SceneObject::Create("ghost").Add<Recorder>();
    }
};

TEST_F(ObjectTest, NothingComesBackFromItsLastHooks) {
    auto& first = SceneObject::Create("a").Add<Stubborn>();
    SceneObject::Create("b").Add<Stubborn>();
    SceneObject::Create("c").Add<Stubborn>();
    Frame();
    calls.clear();
    Destroy(first);
    Destroy(*World::Now().Find("b"));
    World::Now().RunDestruction();
    // Each object is ended completely before the next, so the ghost appears before b is disabled.
    // It isn't queued for destruction itself and lives on.
    EXPECT_EQ(calls, (Calls{"disabled a", "destroyed a", "created ghost", "enabled ghost", "disabled b", "destroyed b"}));
    // Removed so that closing the scene starts with c alone and has to make a ghost of its own.
    Destroy(*World::Now().Find("ghost"));
    World::Now().RunDestruction();
    calls.clear();
    SceneEnd::Now(World::Now().ActiveScene());
    // The ghost is made while the first round ends c, and the second round of closing ends it.
    EXPECT_EQ(calls, (Calls{"disabled c", "destroyed c", "created ghost", "enabled ghost", "disabled ghost", "destroyed ghost"}));
    // The ghosts were enabled but never started, so empty Refs to them still wait in _starting.
    // Running the stages shows that these are dropped.
    World::Now().RunStarts();
    World::Now().RunFrames();
}

TEST_F(ObjectTest, OperationsAreCalledByNameWithOrWithoutAText) {
    auto& object = SceneObject::Create("AgeVerification");
    auto& recorder = object.Add<Recorder>();
    object.SendText("SetLabel", "{}");
    object.SendText("SetNumber", "7");
    object.Send("SetLabel");
    object.Send("Nothing");
    // Still the text of the first call: sending SetLabel without one has not changed it.
    EXPECT_EQ(recorder.label, "{}");
    // A text isn't turned into a number, or this would be 7.
    EXPECT_EQ(recorder.number, 0);
    // Unlike an error in a hook, this one reaches the caller.
    EXPECT_THROW(object.Send("Fail"), std::runtime_error);
}

TEST_F(ObjectTest, ACopyPointsIntoItselfAndKeepsItsWires) {
    auto original = SceneObject::Make("top");
    auto& inner = original->Adopt(SceneObject::Make("inner"));
    auto& recorder = original->Add<Recorder>();
    auto& twin = inner.Add<Recorder>();
    auto& outside = SceneObject::Create("outside");
    recorder.label = "hello";
    // This and the twin point into the copied tree, while the twin's own `friendly` points out of
    // it. The copy has to turn the first two to its own parts and leave the third alone.
    recorder.friendly = inner;
    recorder.twin = twin;
    twin.friendly = outside;

    struct ToInner : Reader {
        SceneObject* target;
        // Gives the inner object for whatever name is asked, as the original is in no scene.
        SceneObject* FindObject(const std::string&) const override { return target; }
    } reader;
    reader.target = &inner;
    KindOf<Event<int>>().Read("inner.SetNumber", &recorder.onNumber, reader);

    original->SetActive(false);
    EXPECT_FALSE(Copy(*original).IsActive());
    original->SetActive(true);
    auto& copy = Copy(*original);
    EXPECT_EQ(copy.Name(), "top");
    auto copied = copy.Find<Recorder>();
    EXPECT_EQ(copied->label, "hello");
    EXPECT_EQ(copied->friendly, &copy.Child(0));
    EXPECT_EQ(copied->twin->friendly, &outside);
    copied->onNumber(7);
    EXPECT_EQ(copied->twin->number, 7);
    // The 7 went to the copy's twin alone, so the wire was turned to the copy along with the
    // references.
    EXPECT_EQ(twin.number, 0);
}

TEST_F(ObjectTest, ReparentingKeepsTheWorldPoseAndTurnsRight) {
    auto& parent = SceneObject::Create("parent");
    parent.SetPosition({1, 2, 3});
    parent.SetEuler({0, 90, 0});
    // A turn of 90 degrees about y takes forward from z to x.
    EXPECT_NEAR(parent.Forward().x, 1, 1e-6);
    auto& child = SceneObject::Create("child");
    child.SetPosition({5, 0, 0});
    child.SetParent(&parent);
    EXPECT_NEAR(glm::length(child.Position() - Vec3(5, 0, 0)), 0, 1e-5);
    // The child has no turn in the world, so under a parent turned by 90 it needs -90, which reads
    // as 270.
    EXPECT_NEAR(child.LocalEuler().y, 270, 1e-3);
}

TEST(Callback, IsEqualForTheSameMethodAndSilentWhenItsObjectIsGone) {
    struct Plain {
        int calls = 0;
        void Hit() { ++calls; }
    } plain;
    Event<> event;
    event.Add({&plain, &Plain::Hit});
    event.Add({&plain, &Plain::Hit});
    event.Remove({&plain, &Plain::Hit});
    event();
    // Two equal callbacks were added and one Remove took away just one, which leaves a single
    // call.
    EXPECT_EQ(plain.calls, 1);

    Callback<> later;
    {
        auto object = SceneObject::Make("gone");
        // Tied to the object, which dies with this block, so the later call must not reach the
        // function.
        later = Callback<>(object.get(), [] { ADD_FAILURE(); });
    }
    later();
}

}
