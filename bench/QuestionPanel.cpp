#include <benchmark/benchmark.h>

#include "engine/base/ProcessWide.h"
#include "engine/content/Assets.h"
#include "engine/object/World.h"
#include "engine/ui/Canvas.h"
#include "questions/display/MultipleChoice.h"
#include "questions/media/QuestionMediaCache.h"

namespace {

using namespace Engine;
using namespace Kelvex::Questions;

/// 60 words, a fraction, a picture and four answers.
Question LongQuestion(int number) {
    Question question;
    question.id = number;
    question.textNoAnswer = "image(bench.png) ";
    for (int i = 0; i < 60; ++i) question.textNoAnswer += "word" + std::to_string((number * 31 + i * 7) % 97) + " ";
    question.textNoAnswer += "[3/4] = ?";
    question.answer = "4";
    for (int i = 1; i <= 4; ++i) question.answers.push_back({std::to_string(i), i == 4});
    return question;
}

/// Preparing a long question for the panel; at most 8 ms.
void PreparingALongQuestion(benchmark::State& state) {
    Assets::Open();
    World::Now().OpenEmpty("bench");
    auto& canvas = SceneObject::Create("Canvas");
    canvas.Add<Canvas>();
    QuestionImageCache::Instance().CacheMedia("bench.png", Assets::Find<Sprite>("ui/coin")->texture);
    auto& object = Copy(*Assets::FindTemplate("questions/Choice"), &canvas);
    auto display = object.Find<MultipleChoiceQuestionDisplay>();
    display->Initialise({});
    int number = 0;
    for (auto _ : state) {
        display->PrepareQuestionForDisplay(LongQuestion(number++));
        display->Show();
        Ui::LayoutAll();
        state.PauseTiming();
        World::Now().RunDestruction();
        state.ResumeTiming();
    }
    World::Now().CloseAll();
    ProcessWideValues::EmptyAll();
}
BENCHMARK(PreparingALongQuestion)->Unit(benchmark::kMillisecond);

}
