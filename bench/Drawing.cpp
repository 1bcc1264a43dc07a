/*
 * Times whole frames drawn by the engine: a furnished scene at three qualities, a scene with
 * children who are absent, stiff or walking, and a flat scene full of sprites. Each benchmark
 * starts a driven Machine, whose frames advance only when the code calls Frame, and then calls
 * RenderFrame itself. Something moves in every round, so no picture can simply be kept from the
 * round before.
 */
#include <benchmark/benchmark.h>

#include <fstream>

#include "engine/animation/Animator.h"
#include "engine/camera/Camera.h"
#include "engine/content/Assets.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/Figure.h"
#include "engine/drawing/Sheets.h"
#include "engine/frame/Machine.h"
#include "engine/maths/Rotation.h"
#include "engine/object/Search.h"
#include "engine/object/World.h"

namespace {

using namespace Engine;

/// What the process keeps in memory. It counts only when one benchmark runs alone.
double Megabytes() {
    std::ifstream status("/proc/self/status");
    // The line reads like "VmRSS:   204800 kB". Cutting six characters drops the label, stod skips
    // the spaces and stops at the unit, and dividing by 1024 gives 200. Where the file can't be
    // opened, the loop doesn't run and the result is 0.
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
    // The sign flips each round, so the camera swings between two directions and keeps nearly the
    // same view however many rounds run.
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

/// Golf with eight dressed children while the camera moves: 0 none, 1 as stiff shapes, 2 walking. Walking may take 1.5
/// times as long as stiff.
void DrawingFigures(benchmark::State& state) {
    Machine machine({.firstScene = "showroom-golf", .contentFolder = Assets::BesideProgram(), .driven = true});
    machine.Frame(0);
    for (int i = 0; i < 8 && state.range(0) > 0; ++i) {
        // Two rows of four. The division i / 4 is a whole-number one: child 5 stands at x = -0.5
        // and z = -0.5.
        auto& child = Copy(*Assets::FindTemplate("avatar-3d/Child"), {i % 4 - 1.5f, 0, i / 4 * 1.5f - 2}, FromEuler({0, 180, 0}));
        if (state.range(0) == 2) child.Add<Animator>().machine = Assets::Find<StateMachine>("showroom/Walk");
        else
            for (auto& figure : child.FindAllBelow<Figure>()) {
                // The stiff shape takes over the figure's parts, all in slot 0, and must copy them
                // before the figure is destroyed.
                auto& stiff = figure->Object().Add<Shape>();
                stiff.parts = figure->parts;
                for (auto& part : stiff.parts) part.slot = 0;
                Destroy(figure);
            }
    }
    auto camera = Camera::Main();
    float turn = 0.01f;
    for (auto _ : state) {
        machine.Frame(1.0 / 30);
        camera->Object().Turn({0, turn, 0});
        turn = -turn;
        Drawing::RenderFrame();
    }
}
// Processor time is summed over all threads of the process, so work handed to other threads is
// counted too.
BENCHMARK(DrawingFigures)->DenseRange(0, 2)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

/// A flat game with 2,000 pictures that all move, of 20 kinds.
void DrawingSprites(benchmark::State& state) {
    Machine machine({.firstScene = "showroom", .contentFolder = Assets::BesideProgram(), .driven = true});
    machine.Frame(0);
    World::Now().OpenEmpty("sprites");
    auto& camera = SceneObject::Create("Camera").Add<Camera>();
    camera.orthographic = true;
    camera.ground = CameraGround::Colour;
    std::vector<AssetRef<Sprite>> sprites;
    for (int i = 0; i < 20; ++i) {
        Picture disc({256, 256});
        // Alpha is 1 up to 119 pixels from the middle and 0 from 120 on, so the edge fades over
        // one pixel. Red grows with i, which makes each of the 20 pictures different.
        for (int y = 0; y < 256; ++y)
            for (int x = 0; x < 256; ++x)
                disc.Set(x, y, {i / 20.0f, y / 256.0f, 1, glm::clamp(120 - glm::length(Vec2(x, y) - 128.0f), 0.0f, 1.0f)});
        sprites.push_back(std::make_shared<Sprite>(Sheets::Place(disc.EncodePng())));
    }
    std::vector<SceneObject*> things;
    for (int i = 0; i < 2000; ++i) {
        auto& sprite = SceneObject::Create("Thing").Add<SpriteRenderer>();
        sprite.sprite = sprites[std::size_t(i) % sprites.size()];
        sprite.height = 0.5f;
        // Fifty to a row and forty rows, each thing a little deeper than the last. Thing 51 lies
        // at x = -8.25, y = -4.56 and depth 5.051.
        sprite.Object().SetPosition({i % 50 * 0.35f - 8.6f, i / 50 * 0.24f - 4.8f, 5 + i * 0.001f});
        things.push_back(&sprite.Object());
    }
    for (auto _ : state) {
        for (auto* thing : things) thing->Turn({0, 0, 3});
        Drawing::RenderFrame();
    }
}
BENCHMARK(DrawingSprites)->Unit(benchmark::kMillisecond)->UseRealTime();

}
