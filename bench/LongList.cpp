#include <benchmark/benchmark.h>

#include "core/ui/lists/LongList.h"
#include "engine/frame/Machine.h"
#include "engine/object/World.h"

namespace {

using namespace Engine;

/// A frame of the showroom's lists while one of them scrolls: no longer with thousands of rows than with fifty.
void ScrollingAList(benchmark::State& state) {
    Machine machine({.firstScene = "showroom-lists", .driven = true});
    machine.Frame(1.0 / 30);
    auto list = World::Now().Find("List")->Find<Kelvex::ListViews::LongList>();
    list->SetCount(int(state.range()));
    float step = 40;
    for (auto _ : state) {
        list->ScrollByAbstractDelta(step);
        machine.Frame(1.0 / 30);
        if (list->ItemAt(1) == list->Count() - 1 || list->ItemAt(0) == 0) step = -step;
    }
}
BENCHMARK(ScrollingAList)->Arg(50)->Arg(5000)->Arg(200000)->Unit(benchmark::kMicrosecond);

}
