#include <benchmark/benchmark.h>

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "avatars/look/AvatarVisualiser.h"
#include "engine/content/Assets.h"
#include "engine/drawing/Figure.h"
#include "engine/frame/Machine.h"
#include "online/records/AvatarDefaultModels.h"

namespace {

using namespace Engine;
using namespace Kelvex::Avatar3D;

/// Puts clothes on a child, with their shapes: 0 from nothing, at most 60 ms; 1 another hat, at most 10 ms. Also tells how
/// many triangles a dressed child has in a game: at most 5,000.
void Dressing(benchmark::State& state) {
    Machine machine({.firstScene = "showroom-studio", .contentFolder = Assets::BesideProgram(), .driven = true});
    machine.Frame(0);
    auto catalogue = AvatarAssetBundleLoader::Instance()->Collection;
    auto model = *AvatarDefaultModels::ReturnRandomAvatarModelPreset(3);
    auto build = [](AvatarVisualiser& child) {
        std::size_t triangles = 0;
        for (auto& mesh : child.Object().FindAllBelow<MeshRenderer>())
            if (auto* drawn = mesh->DrawnMesh()) triangles += drawn->Data().triangles.size() / 3;
        return triangles;
    };
    auto* child = Copy(*catalogue->body).Find<AvatarVisualiser>().Get();
    int round = 0;
    for (auto _ : state) {
        if (state.range(0) == 0) {
            Destroy(child->Object());
            child = Copy(*catalogue->body).Find<AvatarVisualiser>().Get();
        } else {
            (*model.features)["Headwear"] = {round++ % 2 ? "Cap" : "Crown", {"FFC93C", "FFFFFF"}};
        }
        child->UpdateAvatarVisuals(model);
        state.counters["triangles"] = double(build(*child));
        state.PauseTiming();
        machine.Frame(1.0 / 30);
        state.ResumeTiming();
    }
}
BENCHMARK(Dressing)->DenseRange(0, 1)->Unit(benchmark::kMillisecond);

}
