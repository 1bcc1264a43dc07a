/*
 * Watches memory over a long run: it compares the bytes in use after 200 questions with those
 * after 800 more.
 */
#include <gtest/gtest.h>

#include "engine/object/World.h"
#include "questions/harness/QuestionHarnesses.h"
#include "tools/look/Child.h"
#include "tools/look/Cost.h"

namespace {

TEST(QuestionMemoryTest, AThousandQuestionsLeaveNothingBehind) {
    Child child;
    child.Open("QuestionDisplayTestScene");
    auto harness = Engine::World::Now().Find<Kelvex::Questions::Testing::QuestionDisplayTestHarness>();
    auto ask = [&](int count) {
        for (int i = 0; i < count; ++i) {
            harness->ChooseExample(i % 3);
            harness->GenerateQuestion();
            child.Wait(0.1);
        }
        return double(BytesInUse());
    };
    // Early is measured first, as declarators are evaluated in order. The first 200 questions give
    // memory that is filled once time to settle; after that, growth must stay under 2 percent.
    double early = ask(200), late = ask(800);
    EXPECT_LT(late, early * 1.02);
}

}
