#include "engine/animation/Animator.h"

#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

using namespace Engine;

namespace {

struct Listener : Component, IAnimatorStates {
    std::string story;
    void OnStateEnter(Animator&, int, int state, int fullPath) override {
        if (fullPath == Animator::Id("Base.Open")) story += "open ";
        else if (state == Animator::Id("Closed")) story += "closed ";
    }
    void OnStateExit(Animator&, int, int state, int) override { story += state == Animator::Id("Open") ? "/open " : "/ "; }
};

struct AnimatorTest : testing::Test {
    void SetUp() override {
        ProcessWideValues::EmptyAll();
        Time::Drive(true);
        World::Now().OpenEmpty("test");
        auto& door = SceneObject::Create("Door");
        door.SetLocalPosition({10, 0, 0});
        SceneObject::Create("Handle", &door);
        listener = &door.Add<Listener>();
        animator = &door.Add<Animator>();
        animator->SetOn(false);
        auto clip = std::make_shared<AnimationClip>();
        KindOf<std::vector<ClipTrack>>().Read(Json::parse(R"([
            {"property": "x", "curve": ["linear", [0, 0], [1, 2]]},
            {"object": "Handle", "property": "turnZ", "curve": ["linear", [0, 0], [1, 90]]},
            {"object": "Bell", "property": "scale", "curve": "linear"}])"), &clip->tracks, Reader());
        auto machine = std::make_shared<StateMachine>();
        machine->layers.resize(1);
        machine->layers[0].states = {{"Closed", nullptr, 1, {{"Open", {"Knock", "!Locked", "Strength > 2"}}}},
                                     {"Open", clip, 1, {{"Closed", {}, 1, 0.2f}}}};
        animator->machine = machine;
        animator->SetOn(true);
    }
    void TearDown() override {
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
    void Pass(int frames) {
        while (frames-- > 0) {
            Time::BeginFrame(0.1);
            World::Now().RunStarts();
            World::Now().RunLateFrames();
        }
    }
    float X() { return animator->Object().LocalPosition().x; }
    Animator* animator;
    Listener* listener;
};

TEST_F(AnimatorTest, ChangesStatesByItsConditionsAndBlendsBack) {
    animator->SetTrigger("Knock");
    animator->SetBool("Locked", true);
    animator->SetNumber("Strength", 3);
    Pass(2);
    EXPECT_TRUE(animator->IsIn("Closed"));
    animator->SetBool("Locked", false);
    Pass(1);
    EXPECT_TRUE(animator->IsIn("Open"));
    EXPECT_FALSE(animator->GetBool("Knock")) << "used up";
    Pass(5);
    EXPECT_NEAR(X(), 11, 1e-4);
    EXPECT_NEAR(animator->Object().Child(0).LocalEuler().z, 45, 1e-2);
    Pass(6);
    EXPECT_TRUE(animator->IsIn("Closed"));
    EXPECT_NEAR(X(), 11, 0.2f);
    Pass(2);
    EXPECT_EQ(X(), 10);
    EXPECT_EQ(listener->story, "closed / open closed /open ");
}

TEST_F(AnimatorTest, PlaysAtOnceAndBeginsAnewWhenItComesBack) {
    animator->Play("Open");
    animator->Play("Nowhere");
    Pass(5);
    EXPECT_NEAR(X(), 11, 1e-4);
    animator->Object().SetActive(false);
    animator->SetTrigger("Knock");
    animator->Play("Open");
    animator->Object().SetActive(true);
    EXPECT_EQ(X(), 10);
    EXPECT_TRUE(animator->IsIn("Closed"));
    EXPECT_FALSE(animator->GetBool("Knock"));
}

}
