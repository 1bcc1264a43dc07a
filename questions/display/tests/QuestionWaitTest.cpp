/*
 * Follows the waiting sign through three questions in two practice scenes. The first has a picture
 * that comes late, the second one that does not come, and the third has none, so it must appear
 * once the second is given up.
 */
#include <gtest/gtest.h>

#include "engine/log/Errors.h"
#include "engine/object/World.h"
#include "questions/display/ImageFragmentViewer.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

namespace {

using namespace Engine;

// Searches without Also::Inactive, unlike the tracker's search in QuestionDisplay, so a sign that
// is switched off is not meant to count.
bool SaysThatItWaits() { return bool(World::Now().Find<InterQuestionMessageAnimation>()); }

School::Json Ask(const std::string& words) {
    return {{"textNoAnswer", words}, {"answer", "1"}, {"answers", {{{"body", "1"}}, {{"body", "2"}}}}, {"presentationType", "multiple_choice"}};
}

TEST(QuestionWaitTest, ASignTellsOfSlowPicturesAndLostOnesAreNotWaitedFor) {
    for (auto* scene : {"showroom-practice", "showroom-practice-low"}) {
        Child child;
        child.Open();
        child.SignIn("sa12", "apple");
        auto& school = child.TheSchool();
        School::Json batch = {{"questions", {Ask("image(picture_questions/1f438-6.png) Late"), Ask("image(picture_questions/1f438-5.png) Never"), Ask("Third")}}};
        school.Obey({.which = "POST /game/questions", .body = R"({"questions": []})"});
        // Served once; later requests get the empty list, so no further questions mix with these
        // three.
        school.Obey({.which = "POST /game/questions", .times = 1, .body = batch.dump()});
        school.Obey({.which = "GET /images/picture_questions/1f438-6.png", .delay = 5});
        school.Obey({.which = "GET /images/picture_questions/1f438-5.png", .delay = -1});
        child.GoTo(scene);
        // Still within the picture's delay of 5 seconds, and well past the half second after which
        // the sign shows by default.
        child.Wait(4);
        EXPECT_TRUE(SaysThatItWaits()) << scene;
        child.WaitToSee("Late");
        EXPECT_FALSE(SaysThatItWaits()) << scene;
        Answering::Right(child);
        // Short of the 8 seconds that a preparation may take by default, so the second question is
        // still being waited for.
        child.Wait(4);
        EXPECT_TRUE(SaysThatItWaits()) << scene;
        // Announced beforehand, because giving up the second question logs this error during the
        // wait for the third.
        Log::ExpectError("Could not retrieve assets");
        child.WaitToSee("Third");
        EXPECT_FALSE(SaysThatItWaits()) << scene;
    }
}

}
