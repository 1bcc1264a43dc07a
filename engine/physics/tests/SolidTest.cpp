/*
 * Builds small physics scenes, lets them run and checks where things end up: a ball on triangle
 * meshes, shapes settling on a mesh and on a box, a stacked wall, and a walking figure among
 * obstacles. The fixture's helpers make the colliders and bodies; the tests place them, advance
 * time with Step and compare positions with values that follow from the sizes given. The walker is
 * the exception: it is moved by calling Walk directly, without any Step.
 */
#include "engine/drawing/Renderer.h"
#include "engine/physics/Walker.h"
#include "engine/physics/tests/PhysicsFixture.h"

using namespace Engine;

namespace {

struct SolidTest : PhysicsTest {
    static AssetRef<Surface> MakeSurface(float bounce, float friction) {
        auto surface = std::make_shared<Surface>();
        surface->bounce = bounce;
        surface->friction = friction;
        return surface;
    }

    /// Squares of two triangles each, with the edges of neighbours running crosswise.
    static void AddFloor(float from, float to) {
        // Squares don't share corners. The last row may reach past `to`: from -1 to 14 takes 41
        // squares and ends at 14.17.
        constexpr float cell = 0.37f;
        MeshData data;
        for (float x = from; x < to; x += cell)
            for (float z = from; z < to; z += cell) {
                auto first = std::uint32_t(data.vertices.size());
                for (Vec3 corner :
                     {Vec3(x, 0, z), {x, 0, z + cell}, {x + cell, 0, z + cell}, {x + cell, 0, z}})
                    data.vertices.push_back({.position = corner});
                // The square's number, first / 4, picks the diagonal: odd squares are cut from
                // corner 0 to 2, even ones from 1 to 3. Both orders wind the triangles so that
                // they face up.
                for (int corner : first / 4 % 2 ? std::array{0, 1, 2, 0, 2, 3} : std::array{0, 1, 3, 1, 2, 3})
                    data.triangles.push_back(first + std::uint32_t(corner));
            }
        AddMesh(std::move(data));
    }
    static void AddMesh(MeshData data) {
        auto& floor = SceneObject::Create("Mesh").Add<MeshCollider>();
        floor.material = MakeSurface(0.8f, 0.6f);
        floor.SetMesh(std::make_shared<Mesh>(std::move(data)));
        floor.SetExact(true);
    }
    static Body& AddGolfBall(Vec3 at) {
        auto& object = Create("Ball", at);
        auto& ball = object.Add<SphereCollider>();
        ball.SetRadius(0.034f);
        ball.material = MakeSurface(0.8f, 0.6f);
        auto& body = object.Add<RigidBody>();
        body.damping = body.spinDamping = 0.5f;
        return body;
    }
};

TEST_F(SolidTest, AGolfBallRollsStraightAndComesToRest) {
    AddFloor(-1, 14);
    auto& ball = AddGolfBall(Vec3(0));
    for (float speed : {1.0f, 3.0f, 9.0f})
        for (float angle : {0.05f, 0.45f, 0.8f, 1.3f}) {
            SCOPED_TRACE(testing::Message() << speed << " m/s towards " << angle);
            // The height equals the ball's radius, so it starts just touching the floor. The
            // angles lie between 0 and a quarter turn, towards the long side of the floor.
            Vec3 start(0.1f, 0.034f, 0.05f), along(std::cos(angle), 0, std::sin(angle));
            ball.Object().SetPosition(start);
            ball.SetVelocity(Vec3(0));
            // Nor does it mind a narrower gap.
            if (angle > 1) ball.Object().Find<SolidCollider>()->contactGap = 0.0012f;
            // Lets the ball settle before the push. One ball serves all twelve runs, so a contact
            // gap once set stays for those that follow.
            Step(20);
            ball.Push(along * speed);
            float hop = 0, stray = 0;
            int steps = 0;
            do {
                Step();
                Vec3 way = ball.Object().Position() - start;
                hop = std::max(hop, way.y);
                // `along` has length 1, so this is the distance from the ideal line: at angle 0, a
                // way of (3, 0, 0.01) strays by 0.01.
                stray = std::max(stray, std::abs(way.x * along.z - way.z * along.x));
            } while (!ball.IsAtRest() && ++steps < 1000);
            EXPECT_LT(hop, 0.001f);
            EXPECT_LT(stray, 0.01f);
            // Fewer than 400 steps. A ball that never rests leaves the loop with 1000, which makes
            // 20 seconds and fails here.
            EXPECT_LT(steps * 0.02f, 8);
            EXPECT_EQ(ball.Spin(), Vec3(0));
        }
}

TEST_F(SolidTest, NoShotLeavesItsPen) {
    MeshData pen;
    auto addWall = [&](Vec3 a, Vec3 b, Vec3 c, Vec3 d) {
        auto first = std::uint32_t(pen.vertices.size());
        for (Vec3 corner : {a, b, c, d}) pen.vertices.push_back({.position = corner});
        for (std::uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) pen.triangles.push_back(first + corner);
    };
    addWall({-3, 0, -2}, {-3, 0, 2}, {3, 0, 2}, {3, 0, -2});
    for (float side : {-1.0f, 1.0f}) {
        // Opposite walls are wound the same way, so the ball meets the front of one and the back
        // of the other.
        addWall({-2, 0, side}, {2, 0, side}, {2, 0.3f, side}, {-2, 0.3f, side});
        addWall({side * 2, 0, -1}, {side * 2, 0, 1}, {side * 2, 0.3f, 1}, {side * 2, 0.3f, -1});
    }
    AddMesh(std::move(pen));
    auto& ball = AddGolfBall(Vec3(0));
    int shots = 100, out = 0;
    for (int shot = 0; shot < shots; ++shot) {
        ball.Object().SetPosition({0.1f, 0.034f, 0.05f});
        float angle = float(shot) * 6.2832f / float(shots);
        // At this speed a step of 0.02 seconds covers 0.18, more than five times the ball's
        // radius, so looking at end positions alone could miss a wall.
        ball.SetVelocity(Vec3(std::cos(angle), 0, std::sin(angle)) * 9.0f);
        int steps = 0;
        do Step();
        while (!ball.IsAtRest() && ++steps < 1000);
        Vec3 at = ball.Object().Position();
        // Counts a shot once, whether the ball passed a wall, fell through the floor or was still
        // moving when the steps ran out.
        out += std::abs(at.x) > 2 || std::abs(at.z) > 1 || at.y < 0 || steps == 1000;
    }
    EXPECT_EQ(out, 0);
}

TEST_F(SolidTest, ThingsLieOnTheGroundNotAboveIt) {
    AddFloor(-1, 9);
    // Its top is at -0.5 + 0.5 = 0, level with the mesh, so the same limits fit both grounds.
    AddBox("Ground", {20, -0.5f, 0}, {10, 1, 10});
    for (float x : {0.0f, 20.0f}) {
        std::vector<Body*> things;
        things.push_back(&AddBox("Box", {x, 0.3f, 0}, {0.4f, 0.4f, 0.4f}).Object().Add<RigidBody>());
        auto addShape = [&](ShapePart part) {
            // The number of things so far, 1 and then 2, keeps the shapes apart.
            auto& object = Create("Shape", {x + float(things.size()), 0.1f, 1});
            object.Add<Shape>().parts = {part};
            object.Add<MeshCollider>();
            things.push_back(&object.Add<RigidBody>());
        };
        addShape({.kind = ShapeKind::Tube, .radius = 0.2f, .height = 0.5f});
        addShape({.kind = ShapeKind::Box, .size = {0.3f, 0.3f, 0.5f}});
        Step(150);
        EXPECT_NEAR(things[0]->Object().Position().y, 0.2f, 0.003f);
        for (auto* thing : things) EXPECT_TRUE(thing->IsAtRest());
        // The box is measured at its centre, half its height up; the shapes have their position at
        // the underside.
        for (std::size_t i = 1; i < 3; ++i) EXPECT_NEAR(things[i]->Object().Position().y, 0, 0.003f);
    }
}

TEST_F(SolidTest, AWallOfBlocksStands) {
    AddBox("Ground", {0, -1, 0}, {40, 2, 40});
    std::vector<std::pair<Body*, Vec3>> blocks;
    for (int row = 0; row < 10; ++row)
        for (int column = 0; column < 6 - row % 2; ++column) {
            // Odd rows have five blocks, shifted by half a block to cover the joints below. Five
            // rows of six and five of five make 55.
            Vec3 at(float(column) + 0.5f * float(row % 2), 0.25f + 0.5f * float(row), 0);
            blocks.emplace_back(&AddBox("Block", at, {1, 0.5f, 0.5f}).Object().Add<RigidBody>(), at);
        }
    ASSERT_EQ(blocks.size(), 55u);
    Step(3000);
    float moved = 0;
    for (auto& [block, at] : blocks) moved = std::max(moved, glm::distance(at, block->Object().Position()));
    EXPECT_LT(moved, 0.03f);
    EXPECT_TRUE(blocks.back().first->IsAtRest());

    // Until the ground is taken away below it.
    Destroy(*World::Now().Find("Ground"));
    // The top block is at rest and the blocks under it are still there, so the loss of the ground
    // has to wake the stack from below.
    Step(20);
    EXPECT_LT(blocks.back().first->Object().Position().y, blocks.back().second.y - 0.2f);
}

TEST_F(SolidTest, AWalkerSlidesAlongWallsAndClimbsStepsAndSlopes) {
    AddBox("Ground", {0, -0.5f, 0}, {40, 1, 40});
    AddBox("Wall", {0, 1, 3}, {10, 2, 0.2f});
    AddBox("Step", {3, 0.1f, 0}, {1, 0.2f, 4});
    AddBox("Chest", {-3, 0.5f, 0}, {1, 1, 4});
    auto& ramp = AddBox("Ramp", {8, 0, 0}, {4, 0.2f, 4}).Object();
    ramp.SetEuler({0, 0, 25});
    auto& steep = AddBox("Steep", {-8, 0, 0}, {4, 0.2f, 4}).Object();
    steep.SetEuler({0, 0, -60});

    auto& walker = Create("Walker", Vec3(0)).Add<Walker>();
    // Half the height, which puts the object's position at the walker's feet.
    walker.SetCentre({0, 0.6f, 0});
    walker.SetRadius(0.25f);
    walker.SetHeight(1.2f);
    auto walk = [&](Vec3 from, Vec3 way, int frames) {
        walker.Object().SetPosition(from);
        float highest = 0;
        for (int i = 0; i < frames; ++i) {
            // The downward part brings the walker back down behind a step and keeps it on the
            // ground, as checked after the loop.
            walker.Walk(way + Vec3(0, -0.1f, 0));
            highest = std::max(highest, walker.Object().Position().y);
        }
        EXPECT_TRUE(walker.IsOnGround());
        return std::pair(walker.Object().Position(), highest);
    };
    auto [along, _] = walk({-2, 0.02f, 1}, {0.05f, 0, 0.05f}, 80);
    // The wall's near face is at 3 - 0.1 = 2.9, less the radius of 0.25. Unhindered, z would reach
    // 1 + 80 * 0.05 = 5.
    EXPECT_NEAR(along.z, 2.65f, 0.02f) << "the wall holds it back";
    EXPECT_NEAR(along.x, 2, 0.05f) << "but not sideways";
    auto [beyond, onStep] = walk({1, 0.02f, 0}, {0.1f, 0, 0}, 40);
    EXPECT_NEAR(beyond.x, 5, 0.01f);
    EXPECT_NEAR(onStep, 0.2f, 0.02f);
    EXPECT_NEAR(beyond.y, 0, 0.02f) << "down again behind it";
    EXPECT_NEAR(walk({-1, 0.02f, 0}, {-0.1f, 0, 0}, 40).first.x, -2.25f, 0.02f) << "a chest is no step";
    // Forty frames lead to x = 9, where the ramp's upper face is about 0.58 high.
    EXPECT_GT(walk({5, 0.02f, 0}, {0.1f, 0, 0}, 40).second, 0.5f);
    auto [before, climbed] = walk({-5, 0.02f, 0}, {-0.1f, 0, 0}, 40);
    EXPECT_LT(climbed, 0.1f);
    // The steep board's face comes out of the ground near x = -7.88; an unhindered walk would end
    // at -9.
    EXPECT_GT(before.x, -7.8f);
}

}
