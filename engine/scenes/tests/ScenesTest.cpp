/*
 * Tests when scenes change and in which order their hooks run, by letting the hooks write words
 * into one shared string. Each test starts with three small scenes and an empty story, calls
 * NextFrame in place of a frame loop and compares what was written.
 */
#include "engine/scenes/Scenes.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/base/ProcessWide.h"
#include "engine/log/Errors.h"
#include "engine/object/World.h"

namespace Engine {
namespace {

// Each word is followed by a space, so the expected texts end with one.
std::string story;
void Note(const std::string& what) { story += what + " "; }

class Teller : public Component {
public:
    void OnCreated() override { Note("created"); }
    void OnEnabled() override { Note("enabled"); }
    void OnStarted() override { Note("started"); }
    void OnDisabled() override { Note("disabled"); }
    void OnDestroyed() override { Note("destroyed"); }
};

// The name shows that the first scene is already active when this hook runs.
void Before() { Note("before-" + Scenes::ActiveName()); }
void After() { Note("after"); }
// Registered for the whole program, so both hooks run at each OpenFirst, in every test here.
BEFORE_FIRST_SCENE(Before)
AFTER_FIRST_SCENE(After)

struct ScenesTest : testing::Test {
    ScenesTest() {
        story.clear();
        for (std::string name : {"first", "second", "third"})
            Scenes::Provide(name, [name] {
                std::vector<std::unique_ptr<SceneObject>> roots;
                roots.push_back(SceneObject::Make(name + "'s teller"));
                roots.back()->Add<Teller>();
                // Becomes a MadeScene with nothing left to do, which is whole in its first frame
                // even in the background.
                return roots;
            });
    }
    ~ScenesTest() override {
        // The objects end first, while the process-wide values are still there for their hooks.
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
    // Gives only what this frame wrote. Starts run after the switch, so "started" comes last.
    static std::string NextFrame() {
        story.clear();
        Scenes::SwitchIfDue();
        World::Now().RunStarts();
        return story;
    }
};

TEST_F(ScenesTest, OpensTheFirstSceneBetweenTheStartHooks) {
    Scenes::OnLoaded().Add([](const std::string& name) { Note("loaded-" + name); });
    Scenes::OpenFirst("first");
    EXPECT_EQ(story, "before-first created enabled after loaded-first ");
}

TEST_F(ScenesTest, SwitchesAtTheBeginningOfTheNextFrame) {
    Scenes::OpenFirst("first");
    World::Now().RunStarts();
    Scenes::OnLoaded().Add([](const std::string& name) { Note("loaded-" + name); });
    Scenes::Load("second");
    // Takes the place of the order before it, so "second" is never made and the story tells of one
    // new scene.
    Scenes::Load("third");
    EXPECT_EQ(Scenes::ActiveName(), "first");
    EXPECT_EQ(NextFrame(), "disabled destroyed created enabled loaded-third started ");
    EXPECT_FALSE(World::Now().Find("first's teller"));

    Scenes::LoadBeside("second");
    EXPECT_EQ(NextFrame(), "created enabled loaded-second started ");
    EXPECT_TRUE(World::Now().Find("third's teller"));
}

TEST_F(ScenesTest, UnloadsASceneBesideOthersBetweenFrames) {
    Scenes::OpenFirst("first");
    Scenes::LoadBeside("second");
    NextFrame();
    Scenes::Unload("second");
    EXPECT_TRUE(World::Now().Find("second's teller"));
    EXPECT_EQ(NextFrame(), "disabled destroyed ");
    EXPECT_EQ(Scenes::ActiveName(), "first");
    // Neither the last one nor one that is not there.
    Scenes::Unload("first");
    // Both orders end in a warning: "first" is the only scene left, and "second" is already gone.
    // No hook runs.
    Scenes::Unload("second");
    EXPECT_EQ(NextFrame(), "");
    EXPECT_TRUE(World::Now().Find("first's teller"));
}

TEST_F(ScenesTest, MakesASceneInTheBackgroundOverSeveralFrames) {
    Scenes::OpenFirst("first");
    // Counts the steps of 2 ms or more; the scene is whole at the 20th. With 5 ms for each frame
    // the third step is the last, and the limit of 4 leaves some room. At 4 a frame, 20 steps take
    // at least 5 frames.
    int pieces = 0;
    Scenes::Provide("large", [&] {
        std::vector<std::unique_ptr<SceneObject>> roots;
        roots.push_back(SceneObject::Make("large"));
        return Scenes::MadeScene(std::move(roots), [&] {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            return float(++pieces) / 20;
        });
    });
    auto load = Scenes::LoadInBackground("large");
    int frames = 0;
    float last = 0;
    for (; !load->IsDone() && frames < 100; ++frames) {
        int before = pieces;
        NextFrame();
        EXPECT_LE(pieces - before, 4);
        // Compares with the frame before and keeps the new value for the next one.
        EXPECT_GT(load->Progress(), std::exchange(last, load->Progress()));
    }
    EXPECT_GE(frames, 5);
    EXPECT_EQ(Scenes::ActiveName(), "large");
    // Who can't wait has it at once.
    pieces = 0;
    // An ordinary load has no time limit, so all 20 steps fall into one frame.
    Scenes::Load("large");
    NextFrame();
    EXPECT_EQ(pieces, 20);
}

TEST_F(ScenesTest, AMissingSceneLeavesTheOpenOne) {
    Log::ExpectError("There is no scene called 'nowhere'; the open one stays");
    Log::ExpectError("There is no scene called 'nowhere either'; the open one stays");
    Scenes::OpenFirst("first");
    Scenes::Load("nowhere");
    // A background load that fails is done at once, so nobody waits for it forever.
    auto load = Scenes::LoadInBackground("nowhere either");
    NextFrame();
    EXPECT_EQ(Scenes::ActiveName(), "first");
    EXPECT_TRUE(load->IsDone() && load->HasFailed());
}

TEST_F(ScenesTest, ABackgroundLoadCanBeHeldBack) {
    Scenes::OpenFirst("first");
    auto load = Scenes::LoadInBackground("second", [] { Note("done"); });
    load->HoldBack(true);
    NextFrame();
    // The second frame shows that a held load stays where it is.
    NextFrame();
    EXPECT_FLOAT_EQ(load->Progress(), 0.9f);
    EXPECT_EQ(Scenes::ActiveName(), "first");
    load->HoldBack(false);
    // The callback comes after the new objects are enabled and before they start.
    EXPECT_EQ(NextFrame(), "disabled destroyed created enabled done started ");
    EXPECT_TRUE(load->IsDone());
}

}
}
