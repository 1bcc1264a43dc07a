/*
 * Presses a key and an answer button just after a question appears and holds both. Neither may
 * answer, even when they are let go later, while a fresh tap must.
 */
#include <gtest/gtest.h>

#include "engine/object/World.h"
#include "questions/display/AnswerButton.h"
#include "questions/display/IQuestionTypeDisplay.h"
#include "tools/look/Child.h"

namespace {

using namespace Engine;
using namespace Kelvex::Questions;

TEST(StillPlayingTest, HandsThatStillPlayWhenTheQuestionComesAnswerNothing) {
    // One type for each of the three displays: "free_text" goes to the maths one and "cover" to
    // the text input.
    for (auto* type : {"multiple_choice", "free_text", "cover"}) {
        Child child;
        child.Open();
        child.SignIn("sa12", "apple");
        School::Json question = {{"textNoAnswer", "1 + 1"}, {"answer", "2"}, {"answers", {{{"body", "2"}}, {{"body", "3"}}}}, {"presentationType", type}};
        child.TheSchool().Obey({.which = "POST /game/questions", .body = School::Json{{"questions", {question}}}.dump()});
        child.GoTo("showroom-practice");
        auto button = [] { return World::Now().Find<AnswerButton>(); };
        auto answer = [] { return World::Now().Find<IQuestionTypeDisplay>()->CurrentAnswer(); };
        for (int frame = 0; frame < 600 && !button(); ++frame) child.Wait(1.0 / Machine::framesPerSecond);
        ASSERT_TRUE(button()) << type;
        // Less than the 0.4 seconds a question must be seen, so both presses begin too early.
        child.Wait(0.2);
        auto& hands = child.TheHands();
        hands.HoldKey("1");
        hands.Hold(1, MiddleOf(button()->Object()));
        // By now answers count, so the "1" fed next can be refused only because its key has been
        // held since before.
        child.Wait(1);
        // A key that is held goes on typing.
        Input::FeedText("1");
        // The finger lifts late enough, but its press began too early to be a choice.
        hands.LetGo(1);
        EXPECT_EQ(answer(), "") << type;
        hands.LetKeyGo("1");
        child.Tap(MiddleOf(button()->Object()));
        EXPECT_NE(answer(), "") << type;
    }
}

}
