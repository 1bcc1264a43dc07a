#include <benchmark/benchmark.h>

#include "engine/base/ProcessWide.h"
#include "engine/content/Assets.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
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

/// A panel on a canvas, and nothing else.
class Panel {
public:
    Panel() {
        Assets::Open();
        World::Now().OpenEmpty("bench");
        auto& canvas = SceneObject::Create("Canvas");
        canvas.Add<Canvas>();
        QuestionImageCache::Instance().CacheMedia("bench.png", Assets::Find<Sprite>("ui/coin")->texture);
        display = Copy(*Assets::FindTemplate("questions/Choice"), &canvas).Find<MultipleChoiceQuestionDisplay>();
        display->Initialise({});
    }
    ~Panel() {
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
    Ref<MultipleChoiceQuestionDisplay> display;
};

/// Preparing a long question for the panel; at most 8 ms.
void PreparingALongQuestion(benchmark::State& state) {
    Panel panel;
    int number = 0;
    for (auto _ : state) {
        panel.display->PrepareQuestionForDisplay(LongQuestion(number++));
        panel.display->Show();
        Ui::LayoutAll();
        state.PauseTiming();
        World::Now().RunDestruction();
        state.ResumeTiming();
    }
}
BENCHMARK(PreparingALongQuestion)->Unit(benchmark::kMillisecond);

/// What a frame costs while a question waits for its answer, drawing apart; at most 1 ms.
void AQuestionThatWaits(benchmark::State& state) {
    Panel panel;
    panel.display->PrepareQuestionForDisplay(LongQuestion(1));
    panel.display->Show();
    auto frame = [] {
        Time::BeginFrame(1 / 30.0f);
        auto& world = World::Now();
        world.RunStarts(), world.RunFrames(), world.RunLateFrames(), world.RunDestruction();
        Ui::LayoutAll();
    };
    // The answers pop up first.
    for (int i = 0; i < 60; ++i) frame();
    for (auto _ : state) frame();
}
BENCHMARK(AQuestionThatWaits)->Unit(benchmark::kMillisecond);

}
