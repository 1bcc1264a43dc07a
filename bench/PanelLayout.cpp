/*
 * Times the layout of a grid of labels, with rows in a vertical group and labels in horizontal
 * ones. Each round builds a new panel and destroys it with the clock paused, so only Ui::LayoutAll
 * counts.
 */
#include <benchmark/benchmark.h>

#include "engine/base/ProcessWide.h"
#include "engine/content/Assets.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"

namespace {

using namespace Engine;

/// A column of 50 rows with 5 texts each: 300 elements.
SceneObject& MakePanel(SceneObject& canvas, int number) {
    static const char* words[] = {"apple", "Play", "Which", "fraction", "of", "the", "bar", "is", "filled?", "Mini Golf",
                                  "Bowling", "Reef", "Rescue", "Castle", "first"};
    auto& panel = SceneObject::Create("Panel", &canvas);
    panel.Add<VerticalGroup>();
    for (int row = 0; row < 50; ++row) {
        auto& line = SceneObject::Create("Row", &panel);
        line.Add<HorizontalGroup>();
        for (int column = 0; column < 5; ++column) {
            std::string text;
            // Three neighbouring words, wrapping round after the 15th. Row 1, column 2 starts at
            // 15 % 15 = 0 and reads "apple Play Which".
            for (int i = 0; i < 3; ++i) text += std::string(words[(row * 7 + column * 4 + i) % 15]) + " ";
            // A panel has 250 labels, so panel 0 uses the numbers 0 to 249 and panel 1 goes on
            // from 250. No text comes twice.
            SceneObject::Create("Label", &line).Add<Text>().SetText(text + std::to_string(number * 250 + row * 5 + column));
        }
    }
    return panel;
}

/// Laying out a panel of 300 elements with texts from scratch; at most 5 ms.
void LayingOutAPanel(benchmark::State& state) {
    Assets::Open();
    World::Now().OpenEmpty("bench");
    auto& canvas = SceneObject::Create("Canvas");
    canvas.Add<Canvas>();
    int number = 0;
    for (auto _ : state) {
        state.PauseTiming();
        auto& panel = MakePanel(canvas, number++);
        state.ResumeTiming();
        Ui::LayoutAll();
        state.PauseTiming();
        Destroy(panel);
        World::Now().RunDestruction();
        state.ResumeTiming();
    }
    World::Now().CloseAll();
    ProcessWideValues::EmptyAll();
}
BENCHMARK(LayingOutAPanel)->Unit(benchmark::kMillisecond);

}
