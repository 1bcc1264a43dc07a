/*
 * Runs bodies and joints through the same scenes with the flat and the solid library and expects
 * like results from both. AddBall builds a ball for either, Step moves time on, and Clear empties
 * the scene after a round, because the rounds of one test share a World. Joints are added to an
 * object that is switched off and take effect when it is switched on, once their fields are filled
 * in. Only the test of things hanging from a moved pivot is flat alone.
 */
#include "engine/physics/Joints.h"
#include "engine/physics/tests/PhysicsFixture.h"

using namespace Engine;

namespace {

struct BodyTest : PhysicsTest {
    static Body& AddBall(bool flat, Vec3 at, BodyKind kind = BodyKind::Free) {
        auto& object = Create("Ball", at);
        if (flat)
            object.Add<FlatCircle>().SetRadius(0.25f);
        else
            object.Add<SphereCollider>().SetRadius(0.25f);
        // The cast gives both branches the common type Body&. The collider is already there when
        // the body is added.
        auto& body = flat ? static_cast<Body&>(object.Add<FlatBody>()) : object.Add<RigidBody>();
        body.kind = kind;
        return body;
    }
    /// What is there from the last round.
    static void Clear() {
        // Finds objects by their body, so one without a body would stay for the next round.
        for (auto& body : World::Now().FindAll<Body>()) Destroy(body->Object());
        World::Now().RunDestruction();
    }
};

TEST_F(BodyTest, BothLibrariesFallTurnAndSlowDownAlike) {
    for (bool flat : {false, true}) {
        auto& falling = AddBall(flat, {0, 100, 0});
        // Fifty steps make one second: the ball falls about 4.9 to 95.1 and reaches a speed of
        // 9.81. The tolerance of 0.15 allows for the error of moving in whole steps.
        Step(50);
        EXPECT_NEAR(falling.Object().Position().y, 100 - 9.81f / 2, 0.15f);
        EXPECT_NEAR(falling.Velocity().y, -9.81f, 0.01f);
        falling.kind = BodyKind::Standing;
        // One step lets the new kind take hold before the place is noted, as the comparison below
        // is exact.
        Step();
        Vec3 stays = falling.Object().Position();
        Step(5);
        EXPECT_EQ(falling.Object().Position(), stays);

        auto& floating = AddBall(flat, {9, 0, 0});
        floating.gravity = 0;
        floating.damping = floating.spinDamping = 0.5f;
        floating.mass = 2;
        // A push is an impulse: 4 on a mass of 2 gives a speed of 2, readable before any step.
        floating.Push({4, 0, 0});
        floating.SetSpin({0, 0, 90});
        EXPECT_EQ(floating.Velocity(), Vec3(2, 0, 0));
        Step(50);
        EXPECT_NEAR(floating.Velocity().x, 1, 0.01f) << "half is lost in a second";
        EXPECT_NEAR(floating.Spin().z, 45, 0.5f);
        // The spin sinks from 90 to 45 within the second, so the angle is the sum under that
        // curve: 45 / ln 2, about 65 degrees.
        EXPECT_NEAR(floating.Object().Euler().z, 65, 2);
        floating.highestSpin = 10;
        floating.moves = {0, 1, 1};
        // Without damping, only highestSpin can bring the spin from 45 down to 10, and only moves
        // can hold x against the force.
        floating.damping = floating.spinDamping = 0;
        floating.force = {3, 0, 0};
        Step(50);
        EXPECT_NEAR(floating.Spin().z, 10, 0.2f);
        EXPECT_EQ(floating.Velocity().x, 0) << "held fast along x";
        float held = floating.Object().Position().x;
        // Comes from the left and 0.1 lower, so the blow points right and up; x is locked, and
        // only the upward part may show.
        auto& ram = AddBall(flat, floating.Object().Position() - Vec3(0.6f, 0.1f, 0));
        ram.mass = 20;
        ram.SetVelocity({5, 0, 0});
        Step(50);
        EXPECT_NEAR(floating.Object().Position().x, held, 0.001f);
        EXPECT_GT(floating.Object().Position().y, 0.2f) << "but pushed up";
        Clear();
    }
}

TEST_F(BodyTest, GoingSomewherePushesOthersAndKeepsItsOwnSpeed) {
    for (bool flat : {false, true})
        for (auto kind : {BodyKind::Free, BodyKind::Moved}) {
            Physics::Now().gravity = Vec3(0);
            auto& hand = AddBall(flat, Vec3(0), kind);
            auto& pushed = AddBall(flat, {0.6f, 0, 0});
            // Heavy enough that the ball in its way hardly slows a free hand.
            hand.mass = 50;
            for (int i = 1; i <= 20; ++i) {
                // 0.05 a step is 2.5 a second, hence a pushed ball faster than 2. The hand ends at
                // 1, and two radii of 0.25 keep the ball at 1.5 or beyond, less a little slack.
                hand.GoTo({0.05f * float(i), 0, 0});
                Step();
                EXPECT_NEAR(hand.Object().Position().x, 0.05f * float(i), 0.01f);
                // The way covered by GoTo does not count as the body's own speed, so nothing is
                // left over to carry it on.
                EXPECT_EQ(hand.Velocity(), Vec3(0));
            }
            EXPECT_GT(pushed.Object().Position().x, 1.45f);
            EXPECT_GT(pushed.Velocity().x, 2);
            Clear();
        }
}

TEST_F(BodyTest, WhatMovesAwayBelowLetsThingsFall) {
    for (bool flat : {false, true}) {
        auto& shelf = AddBall(flat, Vec3(0), BodyKind::Standing);
        auto& cup = AddBall(flat, {0, 0.5f, 0});
        Step(100);
        EXPECT_TRUE(cup.IsAtRest());
        EXPECT_EQ(cup.Velocity(), Vec3(0));
        // The cup is asleep by now and must be woken by its support leaving. In 20 steps, 0.4
        // seconds, it would fall about 0.78, well below the limit.
        shelf.Object().SetPosition({3, 0, 0});
        Step(20);
        EXPECT_LT(cup.Object().Position().y, 0.1f);
        Clear();
    }
}

TEST_F(BodyTest, FramesShowABodyBetweenTwoSteps) {
    for (bool flat : {false, true}) {
        auto& ball = AddBall(flat, Vec3(0));
        ball.gravity = 0;
        ball.SetVelocity({1, 0, 0});
        float last = 0;
        for (int frame = 0; frame < 9; ++frame) {
            Time::BeginFrame(1.0 / 30);
            Physics::BeginSteps();
            // A frame of 1/30 second holds one or two steps of 0.02, so raw step positions would
            // jerk by 0.02 or 0.04.
            for (; Time::BeginFixedStep(); Time::EndFixedStep()) Physics::Step();
            Physics::EndSteps();
            float now = ball.Object().Position().x;
            // The first two frames are let off, as there are not yet two steps to show a place
            // between.
            EXPECT_TRUE(frame < 2 || std::abs(now - last - 1.0f / 30) < 0.0005f) << now - last;
            last = now;
        }
        // Moved by code meanwhile, it stays there.
        ball.Object().SetPosition({5, 0, 0});
        // Must not put the pose of the last step over the place just set; the next step then adds
        // 0.02 to it.
        Physics::BeginSteps();
        EXPECT_EQ(ball.Object().Position().x, 5);
        Step();
        EXPECT_NEAR(ball.Object().Position().x, 5.02f, 0.001f);
        Clear();
    }
}

TEST_F(BodyTest, WhatHangsFromAMovedThingComesToRestBelowIt) {
    // Bit 0 sends the pivot to its own place at every step, bit 1 makes the hook heavy, so the
    // four modes try both in all pairings.
    for (int mode = 0; mode < 4; ++mode) {
        auto& pivot = AddBall(true, {0, 3, 0}, BodyKind::Moved);
        auto& hook = AddBall(true, {0.3f, 2, 0});
        hook.Object().SetActive(false);
        auto& hinge = hook.Object().Add<Hinge>();
        hinge.to = Ref<Body>(&pivot);
        // In the hook's own space; from (0.3, 2) it lands on the pivot at (0, 3). The arm is about
        // 1.04 long, so the hook should rest near 1.96.
        hinge.point = {-0.3f, 1, 0};
        if (mode & 2) hook.mass = 6;
        hook.damping = 0.8f;
        hook.Object().SetActive(true);
        for (int i = 0; i < 600; ++i) {
            if (mode & 1) pivot.GoTo({0, 3, 0});
            Step();
        }
        EXPECT_LT(hook.Object().Position().y, 2.1f) << mode;
        Clear();
    }
}

TEST_F(BodyTest, WhatHangsOnALongArmStaysOnIt) {
    for (bool flat : {false, true}) {
        auto& bell = AddBall(flat, {2, 0, 0});
        bell.Object().SetActive(false);
        bell.Object().SetLocalScale(0.2f);
        // The point is given in the scaled space of the bell, hence the division: it lands at (0,
        // 12, 0) in the world. With no other body named, the bell hangs from the world itself.
        bell.Object().Add<Hinge>().point = Vec3(-2, 12, 0) / 0.2f;
        bell.Object().SetActive(true);
        float highest = -100, longest = 0;
        for (int i = 0; i < 600; ++i) {
            Step();
            highest = std::max(highest, bell.Object().Position().y);
            longest = std::max(longest, glm::distance(bell.Object().Position(), Vec3(0, 12, 0)));
        }
        // The bell starts at rest, so its swing may not rise above the start at 0, and the arm
        // must keep its length of about 12.17.
        EXPECT_LT(highest, 0.01f) << flat;
        EXPECT_NEAR(longest, glm::length(Vec2(2, 12)), 0.05f) << flat;
        Clear();
    }
}

TEST_F(BodyTest, JointsHoldBodiesAsTheyStand) {
    for (bool flat : {false, true}) {
        // A chain from a hook, with a ball on a rope at its end.
        auto& hook = AddBall(flat, Vec3(0), BodyKind::Moved);
        Body* last = &hook;
        for (int i = 1; i <= 4; ++i) {
            // Links stand 0.4 apart but are 0.5 wide, so neighbours overlap, and the hinge sits
            // halfway between them.
            auto& link = AddBall(flat, {0.4f * float(i), 0, 0});
            link.Object().SetActive(false);
            auto& hinge = link.Object().Add<Hinge>();
            hinge.to = last;
            hinge.point = {-0.2f, 0, 0};
            link.Object().SetActive(true);
            last = &link;
        }
        auto& ball = AddBall(flat, {2.6f, 0, 0});
        ball.Object().SetActive(false);
        // No length is set: the rope takes the distance at which the two stand, 2.6 - 1.6 = 1.
        // Chain and rope together reach 2.6, and the limit of 2.75 leaves some stretch.
        auto& rope = ball.Object().Add<Rod>();
        rope.to = last;
        rope.slack = true;
        ball.Object().SetActive(true);
        float furthest = 0, widest = 0;
        for (int i = 0; i < 400; ++i) {
            Step();
            furthest = std::max(furthest, glm::distance(ball.Object().Position(), hook.Object().Position()));
            widest = std::max(widest, glm::distance(ball.Object().Position(), last->Object().Position()));
            // Halfway through the fall the ball turns into a trigger, and the rope must hold it
            // all the same.
            if (i == 100) ball.Object().Find<Collider>()->SetTrigger(true);
        }
        EXPECT_LT(furthest, 2.75f);
        EXPECT_NEAR(widest, 1, 0.05f);
        EXPECT_LT(ball.Object().Position().y, -1);
        hook.GoTo({0, 3, 0});
        Step(100);
        EXPECT_LT(glm::distance(ball.Object().Position(), hook.Object().Position()), 2.75f);
        // The rope is cut; then the hook goes, and with it all that hung there.
        Destroy(rope);
        World::Now().RunDestruction();
        Step(100);
        EXPECT_LT(ball.Object().Position().y, -9);
        // The hook is at 3 and the last link hangs 1.6 below it, at about 1.4, so the cut freed
        // only the ball.
        EXPECT_GT(last->Object().Position().y, 1);
        Destroy(hook.Object());
        World::Now().RunDestruction();
        Step(100);
        // A hinge whose other body is gone must let go, and not pin its link to the world.
        EXPECT_LT(last->Object().Position().y, -9);
        Clear();
    }
}

}
