#include <benchmark/benchmark.h>

#include "engine/base/ProcessWide.h"
#include "engine/content/Library.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Text.h"

namespace {

using namespace Engine;

/// A scene of 1,000 objects, as a full screen of the interface has them: rows with a plate, a picture and a text.
std::string Thousand() {
    Json objects = Json::array();
    auto rectangle = Json::parse(
        R"([0, {"anchorMin": [0, 1], "anchorMax": [0, 1], "pivot": [0, 1], "anchoredPosition": [28, -28], "sizeDelta": [200, 88]}])");
    for (int i = 0; i < 250; ++i) {
        objects.push_back({"Row", 3, {rectangle, {1, {{"onClick", "Picture.SetActive(false)"}}, {{"Picture", i * 4 + 2}}}}});
        objects.push_back({"Plate", 0, {rectangle, {2, {{"look", "Blue"}, {"radius", 24}}}}});
        objects.push_back({"Picture", 0, {rectangle, {3, {{"keepAspect", true}, {"colour", "FF8800"}}}}});
        objects.push_back({"Label", 0, {rectangle, {4, {{"text", "Play"}, {"size", 28}, {"align", "Left"}}}}});
    }
    Json document = {{"types", {"Engine.Rectangle", "Engine.Button", "Engine.Plate", "Engine.Image", "Engine.Text"}},
                     {"objects", objects}};
    return BundleFile::Write({BundleFile::Thing::Of("thousand", "scene", document)});
}

/// From the bundle's bytes to created and enabled objects; at most 50 ms.
void LoadingAThousandObjects(benchmark::State& state) {
    auto bytes = Thousand();
    for (auto _ : state) {
        Library::Now().Open("thousand", BundleFile::Read(bytes));
        Scenes::OpenFirst("thousand");
        state.PauseTiming();
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
        state.ResumeTiming();
    }
}
BENCHMARK(LoadingAThousandObjects)->Unit(benchmark::kMillisecond);

}
