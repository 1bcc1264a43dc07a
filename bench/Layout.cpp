/*
 * Times Ui::LayoutAll on a list that is new in every round. MakePanel builds it under a lasting
 * canvas while the clock is paused, the layout alone is timed, and the list is destroyed before
 * the next one is made.
 */
#include <benchmark/benchmark.h>

#include "engine/base/ProcessWide.h"
#include "engine/content/Assets.h"
#include "engine/object/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace {

using namespace Engine;

/// A list of 60 rows: each a plate with a picture, a name, a line to read and a number.
SceneObject& MakePanel(SceneObject& canvas, int edition) {
    auto element = [](const char* name, SceneObject& parent) -> SceneObject& {
        auto& object = SceneObject::Create(name, &parent);
        object.Add<Rectangle>();
        return object;
    };
    auto& panel = element("Panel", canvas);
    Rectangle::Of(panel)->SetSize({800, 600});
    panel.Add<VerticalGroup>().stretch = true;
    panel.Add<ContentFitter>().vertical = FitMode::Preferred;
    for (int i = 0; i < 60; ++i) {
        auto& row = element("Row", panel);
        row.Add<Plate>();
        row.Add<HorizontalGroup>().spacing = 12;
        element("Picture", row).Add<LayoutElement>().preferredWidth = 56;
        // Numbers run on from panel to panel: edition 0 ends at 59 and edition 1 begins at 60, so
        // no round can reuse the texts of an earlier one.
        auto number = std::to_string(edition * 60 + i);
        element("Name", row).Add<Text>().SetText("Pupil number " + number);
        element("Line", row).Add<Text>().SetText("Has answered " + number + " questions since the last holidays, and found a badge");
        element("Coins", row).Add<Text>().SetText(number);
    }
    return panel;
}

/// 300 elements with texts that were never set before; at most 5 ms.
void LayingOutAPanel(benchmark::State& state) {
    Assets::Open();
    World::Now().OpenEmpty("bench");
    auto& canvas = SceneObject::Create("Canvas");
    canvas.Add<Canvas>();
    // Lays out the bare canvas once, so that its own first layout stays out of the measured
    // rounds.
    Ui::LayoutAll();
    int edition = 0;
    for (auto _ : state) {
        state.PauseTiming();
        auto& panel = MakePanel(canvas, edition++);
        state.ResumeTiming();
        Ui::LayoutAll();
        state.PauseTiming();
        Destroy(panel);
        // Carries out the destruction now, so that the next layout doesn't meet the old rows.
        World::Now().RunDestruction();
        state.ResumeTiming();
    }
    World::Now().CloseAll();
    ProcessWideValues::EmptyAll();
}
BENCHMARK(LayingOutAPanel)->Unit(benchmark::kMillisecond);

}
