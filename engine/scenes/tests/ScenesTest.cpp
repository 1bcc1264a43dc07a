#include "engine/scenes/Scenes.h"

#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/object/World.h"

namespace Engine {
namespace {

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

void Before() { Note("before-" + Scenes::ActiveName()); }
void After() { Note("after"); }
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
                return roots;
            });
    }
    ~ScenesTest() override {
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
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
    Scenes::Load("third");
    EXPECT_EQ(Scenes::ActiveName(), "first");
    EXPECT_EQ(NextFrame(), "disabled destroyed created enabled loaded-third started ");
    EXPECT_FALSE(World::Now().Find("first's teller"));

    Scenes::LoadBeside("second");
    EXPECT_EQ(NextFrame(), "created enabled loaded-second started ");
    EXPECT_TRUE(World::Now().Find("third's teller"));
}

TEST_F(ScenesTest, AMissingSceneLeavesTheOpenOne) {
    Scenes::OpenFirst("first");
    Scenes::Load("nowhere");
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
    NextFrame();
    EXPECT_FLOAT_EQ(load->Progress(), 0.9f);
    EXPECT_EQ(Scenes::ActiveName(), "first");
    load->HoldBack(false);
    EXPECT_EQ(NextFrame(), "disabled destroyed created enabled done started ");
    EXPECT_TRUE(load->IsDone());
}

}
}
