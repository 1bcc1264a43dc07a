/*
 * Times physics steps, and one ray query, in small scenes built for the purpose. Each benchmark
 * opens an empty scene, fills it through Add and leaves it through End, so nothing carries over to
 * the next. Where the steady state matters, untimed steps come first. Some also report a counter
 * that shows whether the scene behaved as the benchmark assumes.
 */
#include <benchmark/benchmark.h>

#include "engine/base/ProcessWide.h"
#include "engine/drawing/Renderer.h"
#include "engine/object/World.h"
#include "engine/physics/Body.h"
#include "engine/physics/FlatColliders.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsHooks.h"
#include "engine/physics/SolidColliders.h"

namespace {

using namespace Engine;

// Places the object before the component is added, so a collider starts out where it belongs and
// not at the origin. The object itself is reached through the component's Object().
template <class C>
C& Add(Vec3 at) {
    auto& object = SceneObject::Create();
    object.SetPosition(at);
    return object.Add<C>();
}

struct Counter : Component, ITriggerStay {
    int stays = 0;
    void OnTriggerStay(Contact&) override { ++stays; }
};

// The scene closes first, while the process-wide values its objects may use are still there.
// Benchmarks that rebuild their scene call this in each round.
void End() {
    World::Now().CloseAll();
    ProcessWideValues::EmptyAll();
}

void BuildWall() {
    World::Now().OpenEmpty("bench");
    // The ground is 2 high around y = -1, so its top lies at 0, where the lowest blocks begin.
    Add<BoxCollider>({0, -1, 0}).SetSize({40, 2, 40});
    // Rows of 6 and 5 blocks take turns, the odd ones shifted by half a block: 5 x 6 + 5 x 5 = 55.
    // Row 1 starts at x = 0.5 and y = 0.75, touching the row below.
    for (int row = 0; row < 10; ++row)
        for (int column = 0; column < 6 - row % 2; ++column) {
            auto& box =
                Add<BoxCollider>({float(column) + 0.5f * float(row % 2), 0.25f + 0.5f * float(row), 0});
            box.SetSize({1, 0.5f, 0.5f});
            box.Object().Add<RigidBody>();
        }
}

/// A wall of 55 blocks that has come to rest.
void WallAtRest(benchmark::State& state) {
    BuildWall();
    for (int i = 0; i < 200; ++i) Physics::Step();
    for (auto _ : state) Physics::Step();
    End();
}
BENCHMARK(WallAtRest)->Unit(benchmark::kMicrosecond);

/// The same in the steps before it rests.
void WallSettles(benchmark::State& state) {
    constexpr int steps = 12;
    for (auto _ : state) {
        state.PauseTiming();
        BuildWall();
        Physics::Step();
        state.ResumeTiming();
        for (int i = 0; i < steps; ++i) Physics::Step();
        state.PauseTiming();
        // Adds 1 when a block still moves after the timed steps. Averaged over the rounds, 1 means
        // every round ended before the wall rested; a lower value means that steps is too large
        // for this benchmark.
        state.counters["awake"] += double(!World::Now().FindAll<RigidBody>().back()->IsAtRest());
        End();
        state.ResumeTiming();
    }
    state.counters["awake"].flags = benchmark::Counter::kAvgIterations;
    // Inverting the rate gives the time of a single step: a round of 1.2 ms shows as 0.1 ms.
    state.counters["step"] = benchmark::Counter(steps, benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}
BENCHMARK(WallSettles)->Unit(benchmark::kMicrosecond);

/// 200 triggers among 400 crowded things, which hear of them.
template <class Ball, class Box>
void Triggers(benchmark::State& state) {
    World::Now().OpenEmpty("bench");
    for (int i = 0; i < 200; ++i) {
        auto& trigger = Add<Box>({float(i % 20) * 0.9f, float(i / 20) * 0.9f, 0});
        trigger.SetTrigger(true);
        // The type of trigger depends on Box, so the compiler needs the word template to read
        // Add<Counter> as a call.
        trigger.Object().template Add<Counter>();
    }
    for (int i = 0; i < 400; ++i)
        Add<Ball>({float(i % 20) * 0.9f, float(i / 20) * 0.45f, 0.2f}).SetRadius(0.3f);
    for (int i = 0; i < 5; ++i) Physics::Step();
    for (auto _ : state) Physics::Step();
    int stays = 0;
    for (auto& counter : World::Now().FindAll<Counter>()) stays += counter->stays;
    // Shows how often triggers were told per round; 0 would mean that the benchmark timed no
    // contacts.
    state.counters["told"] = benchmark::Counter(double(stays), benchmark::Counter::kAvgIterations);
    End();
}
BENCHMARK(Triggers<SphereCollider, BoxCollider>)->Unit(benchmark::kMicrosecond);
BENCHMARK(Triggers<FlatCircle, FlatBox>)->Unit(benchmark::kMicrosecond);

/// A heap of 30 flat things that lies still.
void Heap(benchmark::State& state) {
    World::Now().OpenEmpty("bench");
    // An open trough, 3.4 wide with walls 9 high, that keeps the heap together.
    Add<FlatEdge>(Vec3(0)).SetPoints({{-1.7f, 9}, {-1.7f, 0}, {1.7f, 0}, {1.7f, 9}});
    for (int i = 0; i < 30; ++i) {
        auto& thing = Add<FlatOutline>({float(i % 4) * 0.8f - 1.2f, 0.8f + float(i / 4) * 0.9f, 0});
        // The corner at (0.1, 0.1) lies inside the line between its neighbours, so the outline is
        // not convex.
        thing.SetPoints({{-0.4f, -0.4f}, {0.4f, -0.4f}, {0.4f, 0}, {0.1f, 0.1f}, {0, 0.4f}, {-0.4f, 0.3f}});
        thing.Object().Add<FlatBody>();
    }
    for (int i = 0; i < 600; ++i) Physics::Step();
    float moved = 0;
    std::vector<std::pair<SceneObject*, Vec3>> places;
    for (auto& body : World::Now().FindAll<Body>())
        places.emplace_back(&body->Object(), body->Object().Position());
    for (int i = 0; i < 3000; ++i) Physics::Step();
    // Compares places before and after 3,000 more steps and keeps the largest distance, so one
    // creeping thing is enough to show in the counter.
    for (auto& [object, place] : places) moved = std::max(moved, glm::distance(place, object->Position()));
    for (auto _ : state) Physics::Step();
    state.counters["moved"] = double(moved);
    End();
}
BENCHMARK(Heap)->Unit(benchmark::kMicrosecond);

/// 150 different things of ten parts each, put into the scene at once.
void Furniture(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        World::Now().OpenEmpty("bench");
        std::vector<Shape*> shapes;
        for (int i = 0; i < 150; ++i) {
            auto& shape = Add<Shape>({float(i % 15), 0, float(i / 15)});
            // The height differs for each thing, from 0.4 to 0.549, so no two can share a mesh.
            // One top, four legs, four knobs and one back make the ten parts.
            ShapePart leg{.kind = ShapeKind::Tube,
                          .radius = 0.04f,
                          .height = 0.4f + float(i) * 0.001f,
                          .copies = 4,
                          .copyAt = {0.2f, 0, 0}};
            ShapePart knob{.kind = ShapeKind::Ball,
                           .radius = 0.1f,
                           .at = {0, 1, 0},
                           .copies = 4,
                           .copyAt = {0.25f, 0, 0}};
            shape.parts = {{.size = {0.8f, 0.1f, 0.5f}, .at = {0, 0.4f, 0}},
                           leg,
                           knob,
                           {.size = {0.8f, 0.5f, 0.1f}, .at = {0, 0.5f, 0.2f}}};
            // Asks for the mesh and its box while the clock is paused, so that making them isn't
            // charged to the colliders.
            shape.DrawnMesh()->Box();
            shapes.push_back(&shape);
        }
        state.ResumeTiming();
        for (auto* shape : shapes) shape->Object().Add<MeshCollider>();
        Physics::Step();
        state.PauseTiming();
        End();
        state.ResumeTiming();
    }
}
BENCHMARK(Furniture)->Unit(benchmark::kMillisecond);

/// A ray through the same crowd.
void Ray(benchmark::State& state) {
    World::Now().OpenEmpty("bench");
    for (int i = 0; i < 400; ++i) Add<SphereCollider>({float(i % 20), float(i / 20), 0}).SetRadius(0.3f);
    // The ray runs along the row at y = 5 and crosses its 20 balls, the first after 4.7.
    // DoNotOptimize keeps the compiler from dropping the unused answer.
    for (auto _ : state) benchmark::DoNotOptimize(Solid::Ray({-5, 5, 0}, {1, 0, 0}, 50));
    End();
}
BENCHMARK(Ray)->Unit(benchmark::kMicrosecond);

}
