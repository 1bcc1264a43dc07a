/*
 * Runs a practice game for each case with a single multiple choice question, types the keys as a
 * child would, and compares the answer then selected with the expected one.
 */
#include <gtest/gtest.h>

#include "engine/object/World.h"
#include "questions/display/AnswerButton.h"
#include "questions/display/IQuestionTypeDisplay.h"
#include "tools/look/Child.h"

namespace {

using namespace Engine;
using namespace Kelvex::Questions;

TEST(NumberKeysTest, WhoTypesANumberToChooseMeansTheNumberAndNotItsPlace) {
    struct Case {
        std::vector<std::string> answers;
        /// With a pause for each space.
        const char *typed, *chosen;
    };
    // In the first case "4" must choose the answer 4 and not the fourth, 13. "1.25" finds its
    // price without the pound sign. For "92" no answer is a number and there is no ninth, so the 2
    // takes the second, dog. In "12 14" the pause separates a number that is no answer from one
    // that is.
    for (auto& [answers, typed, chosen] : {Case{{"14", "16", "4", "13"}, "4", "4"}, Case{{"14", "16", "4", "13"}, "13", "13"},
                                           Case{{"30", "3"}, "3\r", "3"}, Case{{"£1.50", "£1.25", "£2.50"}, "1.25", "£1.25"},
                                           Case{{"cat", "dog"}, "92", "dog"}, Case{{"14", "16"}, "12 14", "14"}}) {
        Child child;
        child.Open();
        child.SignIn("sa12", "apple");
        School::Json question = {{"textNoAnswer", "?"}, {"answer", chosen}, {"presentationType", "multiple_choice"}};
        for (auto& answer : answers) question["answers"].push_back({{"body", answer}});
        child.TheSchool().Obey({.which = "POST /game/questions", .body = School::Json{{"questions", {question}}}.dump()});
        child.GoTo("showroom-practice");
        for (int frame = 0; frame < 600 && !World::Now().Find<AnswerButton>(); ++frame) child.Wait(1.0 / Machine::framesPerSecond);
        // Longer than the 0.4 seconds in which QuestionDisplay still ignores input.
        child.Wait(1);
        for (char key : std::string_view(typed)) {
            if (key != ' ') Input::FeedText({key});
            child.Wait(key == ' ' ? 1.5 : 0.1);
        }
        EXPECT_EQ(World::Now().Find<IQuestionTypeDisplay>()->CurrentAnswer(), chosen) << typed;
    }
}

}
