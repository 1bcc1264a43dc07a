#include <benchmark/benchmark.h>

#include <fstream>

#include "engine/camera/Camera.h"
#include "engine/content/Assets.h"
#include "engine/drawing/Drawing.h"
#include "engine/frame/Machine.h"

namespace {

using namespace Engine;

/// What the process keeps in memory. It counts only when one benchmark runs alone.
double Megabytes() {
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmRSS:")) return std::stod(line.substr(6)) / 1024;
    return 0;
}

/// The showroom at 1280 x 720 while the camera moves, so that all of it is drawn anew each time; at most 66 ms. The
/// numbers are those of Drawing::Quality.
void DrawingTheShowroom(benchmark::State& state) {
    Machine machine({.firstScene = "showroom", .contentFolder = Assets::BesideProgram(), .driven = true});
    Drawing::SetQuality(Drawing::Quality(state.range(0)));
    auto camera = Camera::Main();
    float turn = 0.01f;
    for (auto _ : state) {
        machine.Frame(1.0 / 30);
        camera->Object().Turn({0, turn, 0});
        turn = -turn;
        Drawing::RenderFrame();
    }
    state.counters["megabytes"] = Megabytes();
}
BENCHMARK(DrawingTheShowroom)->DenseRange(0, 2)->Unit(benchmark::kMillisecond)->UseRealTime();

}
