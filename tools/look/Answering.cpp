/*
 * Answers the question on the screen for a played child, by a tap on a button or by typing. A
 * question is found first, then its right answer is looked up, and Give enters that answer or
 * another one. What cannot be done ends in a PlayError.
 */
#include "tools/look/Answering.h"

#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "questions/display/MultipleChoice.h"
#include "questions/display/QuestionDisplay.h"
#include "questions/keys/KeyboardInputHandler.h"
#include "school/Questions.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Questions;

namespace {

/// A question that waits for its answer.
struct Asked {
    Ref<IQuestionTypeDisplay> display;
    std::vector<Ref<MultipleChoiceAnswerButton>> buttons;
    bool IsThere() const { return bool(display); }
    /// A game's question takes a moment until answers count.
    bool TakesAnswers() const {
        // Needs a display, so ask IsThere first. A question outside a QuestionDisplay takes
        // answers at once.
        auto game = dynamic_cast<Component&>(*display).Object().FindInParents<QuestionDisplay>();
        return !game || game->TakesAnswers();
    }
};

// Returns the first display with an open button or a listening keyboard. No buttons means that the
// answer is typed; no display means that nothing is asked.
Asked FindAsked() {
    for (auto& display : World::Now().FindAll<IQuestionTypeDisplay>()) {
        auto& object = dynamic_cast<Component&>(*display).Object();
        std::vector<Ref<MultipleChoiceAnswerButton>> open;
        for (auto& button : object.FindAllBelow<MultipleChoiceAnswerButton>())
            if (button->IsValidAnswer() && !button->IsLocked()) open.push_back(button);
        if (!open.empty()) return {display, open};
        auto keys = object.FindBelow<KeyboardInputHandler>();
        if (keys && keys->IsListening()) return {display, {}};
    }
    return {};
}

Asked WaitForQuestion(Child& child) {
    constexpr double step = 0.1, atMost = 20;
    for (double waited = 0; waited < atMost; waited += step) {
        if (auto asked = FindAsked(); asked.IsThere()) {
            // It pops up: a finger needs a moment.
            child.Wait(0.4);
            // Looked up again, because the question may have changed or gone during the wait.
            if ((asked = FindAsked()).IsThere() && asked.TakesAnswers()) return asked;
        }
        child.Wait(step);
    }
    throw PlayError("there is no question to answer");
}

void Give(Child& child, const Asked& asked, const std::string& answer) {
    if (asked.buttons.empty()) {
        Input::FeedText(answer);
        child.Wait(0.1);
        // The carriage return hands in what was typed.
        Input::FeedText("\r");
        child.Wait(0.1);
        return;
    }
    for (auto& button : asked.buttons)
        if (button->AnswerBody() == answer) return child.Tap(MiddleOf(button->Object()));
    throw PlayError("there is no such answer: " + answer);
}

/// In an assessment only the school knows.
std::string RightAnswer(Child& child, const Asked& asked) {
    auto& question = asked.display->CurrentQuestion();
    if (!question.answer.empty()) return question.answer;
    return child.TheSchool().Look<School::Questions>([&](School::Questions& questions) {
        auto& known = questions.Get(question.id);
        if (!known.contains("answer")) throw PlayError("the school has not asked this");
        return known["answer"].get<std::string>();
    });
}

}

void Answering::Right(Child& child) {
    auto asked = WaitForQuestion(child);
    Give(child, asked, RightAnswer(child, asked));
}

void Answering::RightIfAsked(Child& child) {
    auto asked = FindAsked();
    // Does not wait for a question to appear, just for one that is there to take answers. If it
    // goes away meanwhile, nothing is given.
    for (; asked.IsThere() && !asked.TakesAnswers(); asked = FindAsked()) child.Wait(0.1);
    if (asked.IsThere()) Give(child, asked, RightAnswer(child, asked));
}

void Answering::Wrong(Child& child) {
    auto asked = WaitForQuestion(child);
    auto right = RightAnswer(child, asked);
    for (auto& button : asked.buttons)
        if (button->AnswerBody() != right) return child.Tap(MiddleOf(button->Object()));
    // For typed answers: 7 is wrong for 12, say, but where 7 is right, 8 is given.
    Give(child, asked, right == "7" ? "8" : "7");
}

void Answering::With(Child& child, const std::string& answer) { Give(child, WaitForQuestion(child), answer); }
