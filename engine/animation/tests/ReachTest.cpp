/*
 * Checks that a limb reaches for a target, and that limb and body return to their own pose once it
 * is gone. Bones are hung under one body, frames are run, and the resulting positions are
 * compared. Nothing else poses the bones, so a turn left over from an earlier frame would show.
 */
#include "engine/animation/Reach.h"

#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/object/World.h"

using namespace Engine;

namespace {

class ReachTest : public testing::Test {
protected:
    ReachTest() {
        ProcessWideValues::EmptyAll();
        World::Now().OpenEmpty("test");
        body = &SceneObject::Create("Body");
    }
    ~ReachTest() override {
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
    /// Two metres long, and hanging down from there.
    std::array<SceneObject*, 3> Limb(Vec3 from) {
        std::array<SceneObject*, 3> limb;
        SceneObject* above = body;
        for (auto*& bone : limb) {
            bone = &SceneObject::Create("Bone", above);
            bone->SetLocalPosition(above == body ? from : Vec3(0, -1, 0));
            above = bone;
        }
        return limb;
    }
    static void Frame() {
        World::Now().RunStarts();
        World::Now().RunFrames();
        World::Now().RunLateFrames();
    }
    SceneObject* body;
};

TEST_F(ReachTest, AHandGoesToItsTargetWithTheElbowWhereItShallPointAndComesBack) {
    auto limb = Limb({0, 0, 0});
    auto& target = SceneObject::Create("Target");
    auto& reach = limb[2]->Add<Reach>();
    reach.target = target;
    reach.towards = {0, 0, -1};
    // About 1.22 m from the shoulder and so within reach. The elbow has to bend, and `towards`
    // decides to which side.
    target.SetPosition({1, -0.5f, 0.5f});
    for (int i = 0; i < 3; ++i) Frame();
    EXPECT_LT(glm::distance(limb[2]->Position(), target.Position()), 1e-3f);
    EXPECT_LT(limb[1]->Position().z, -0.3f);
    reach.weight = 0;
    Frame();
    EXPECT_LT(glm::distance(limb[2]->Position(), Vec3(0, -2, 0)), 1e-4f);
    reach.weight = 1;
    // Too far away: it stretches.
    target.SetPosition({5, 0, 0});
    Frame();
    EXPECT_LT(glm::distance(limb[2]->Position(), Vec3(2, 0, 0)), 0.05f);
    reach.target = {};
    Frame();
    EXPECT_LT(glm::distance(limb[2]->Position(), Vec3(0, -2, 0)), 1e-4f);
}

TEST_F(ReachTest, ABodyLeansAfterBothHandsAndStandsUpAgain) {
    auto& target = SceneObject::Create("Target");
    // About 3.3 m from each shoulder, more than the 2 m of an arm, so that the body has to lean.
    target.SetPosition({0, 1, 3});
    std::vector<Reach*> hands;
    for (float side : {-1.0f, 1.0f}) {
        auto& reach = Limb({side, 2, 0})[2]->Add<Reach>();
        reach.target = target;
        reach.lean = 10;
        hands.push_back(&reach);
    }
    Frame();
    auto leaning = body->Up();
    EXPECT_GT(leaning.z, 0.1f);
    // A lean that was added to the last frame's instead of to the upright pose would grow here.
    for (int i = 0; i < 30; ++i) Frame();
    EXPECT_LT(glm::distance(body->Up(), leaning), 1e-4f) << "no further than at first";
    for (auto* hand : hands) hand->target = {};
    Frame();
    EXPECT_LT(glm::distance(body->Up(), Vec3(0, 1, 0)), 1e-4f);
}

}
