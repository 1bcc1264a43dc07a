#include "engine/animation/Reach.h"

#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/object/World.h"

using namespace Engine;

namespace {

TEST(ReachTest, AHandGoesToItsTargetWithTheElbowWhereItShallPointAndComesBack) {
    ProcessWideValues::EmptyAll();
    World::Now().OpenEmpty("test");
    auto& body = SceneObject::Create("Body");
    SceneObject* limb[3];
    SceneObject* above = &body;
    for (auto*& bone : limb) {
        bone = &SceneObject::Create("Bone", above);
        if (above != &body) bone->SetLocalPosition({0, -1, 0});
        above = bone;
    }
    auto& target = SceneObject::Create("Target");
    auto& reach = limb[2]->Add<Reach>();
    reach.target = target;
    reach.towards = {0, 0, -1};
    auto frame = [] {
        World::Now().RunStarts();
        World::Now().RunFrames();
        World::Now().RunLateFrames();
    };
    target.SetPosition({1, -0.5f, 0.5f});
    for (int i = 0; i < 3; ++i) frame();
    EXPECT_LT(glm::distance(limb[2]->Position(), target.Position()), 1e-3f);
    EXPECT_LT(limb[1]->Position().z, -0.3f);
    reach.weight = 0;
    frame();
    EXPECT_LT(glm::distance(limb[2]->Position(), Vec3(0, -2, 0)), 1e-4f);
    reach.weight = 1;
    // Too far away: it stretches.
    target.SetPosition({5, 0, 0});
    frame();
    EXPECT_LT(glm::distance(limb[2]->Position(), Vec3(2, 0, 0)), 0.05f);
    reach.target = {};
    frame();
    EXPECT_LT(glm::distance(limb[2]->Position(), Vec3(0, -2, 0)), 1e-4f);
    World::Now().CloseAll();
    ProcessWideValues::EmptyAll();
}

}
