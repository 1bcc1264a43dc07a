/*
 * Measures what objects and components cost without any drawing: first the world's frame hooks
 * against plain virtual calls, then the copying of a template. Both end by closing the scenes
 * before emptying the process-wide values.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "engine/base/ProcessWide.h"
#include "engine/object/World.h"
#include "engine/ui/Image.h"

namespace {

using namespace Engine;

class Counter : public Component {
public:
    int frames = 0;
    void OnFrame() override { ++frames; }
    DESCRIBE(Counter, (Component), frames)
};
REGISTER_TYPE(Counter)

double Seconds(const auto& action) {
    auto start = std::chrono::steady_clock::now();
    action();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

/// The frame hooks of 10,000 components, as a multiple of a bare loop of the same calls; at most 2.
void FrameHooks(benchmark::State& state) {
    auto& world = World::Now();
    world.OpenEmpty("bench");
    std::vector<Component*> bare;
    for (int i = 0; i < 10000; ++i) bare.push_back(&SceneObject::Create().Add<Counter>());
    world.RunStarts();
    // Starts and a first frame run untimed, so that only the steady state is compared.
    world.RunFrames();
    double hooks = 0, calls = 0;
    for (auto _ : state) {
        hooks += Seconds([&] { world.RunFrames(); });
        // The same 10,000 counters through the same virtual call, so the ratio shows only what the
        // world adds.
        calls += Seconds([&] {
            for (auto* component : bare) component->OnFrame();
        });
    }
    state.counters["times_a_bare_loop"] = hooks / calls;
    world.CloseAll();
    ProcessWideValues::EmptyAll();
}
BENCHMARK(FrameHooks)->Unit(benchmark::kMicrosecond);

/// Copying a template of 50 objects 1,000 times into the open scene; at most 200 ms.
void CopyingTemplates(benchmark::State& state) {
    auto made = SceneObject::Make("Row");
    made->Add<Rectangle>();
    for (int i = 1; i < 50; ++i) {
        // With the root that makes 50 objects: 16 plates, 17 images and 16 counters.
        auto& part = made->Adopt(SceneObject::Make("Part"));
        if (i % 3 == 0) part.Add<Plate>();
        else if (i % 3 == 1) part.Add<Image>();
        else part.Add<Counter>();
    }
    for (auto _ : state) {
        World::Now().OpenEmpty("bench");
        for (int i = 0; i < 1000; ++i) Copy(*made);
        state.PauseTiming();
        World::Now().CloseAll();
        state.ResumeTiming();
    }
    // The template lives outside the scene, so CloseAll doesn't release it.
    made.reset();
    ProcessWideValues::EmptyAll();
}
BENCHMARK(CopyingTemplates)->Unit(benchmark::kMillisecond);

}
