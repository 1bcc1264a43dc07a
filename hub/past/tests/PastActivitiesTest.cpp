/*
 * Drives the page of past activities as a child would, by signing in, pressing and reading the
 * screen, against a school whose requests are logged and can be made to fail. Open brings the page
 * tests to the same place and finds the list they look into. One plain test checks the rounding of
 * percentages.
 */
#include <gtest/gtest.h>

#include "engine/object/World.h"
#include "hub/past/PastActivitiesManager.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Core::Achievements::Progress;

namespace {

class PastActivitiesTest : public testing::Test {
protected:
    void Open(const char* name, const char* password, bool isKnown) {
        child.Open();
        child.SignIn(name, password);
        if (!isKnown) {
            child.WaitToSee("School code");
            child.Press("Try again");
            child.Type("willow", "School code");
            child.Press("Let's go!");
        }
        child.WaitToSee("Yes please!");
        child.Press("No thanks");
        child.Wait(1);
        child.GoTo("past-activities");
        child.Wait(1);
        list = World::Now().Find<PastActivitiesListAdapter>();
    }
    int PagesAskedFor() {
        int pages = 0;
        for (auto& request : child.TheSchool().Log()) pages += request.path == "/api/past_activities";
        return pages;
    }
    Child child;
    Ref<PastActivitiesListAdapter> list;
};

TEST_F(PastActivitiesTest, WhoHasDoneNothingIsTold) {
    Open("sa12", "apple", true);
    child.ExpectToSee("Nothing here yet");
    EXPECT_EQ(list->Count(), 0);
}

TEST_F(PastActivitiesTest, AFullPageMayBeTheLastOne) {
    Open("mia", "moon", false);
    EXPECT_EQ(list->Items().size(), 10u);
    // Two taps ask for one page; one that fails can be asked for again.
    auto* page = World::Now().Find<PastActivitiesManager>().Get();
    child.TheSchool().Obey({.which = "GET /api/past_activities", .times = 1, .status = 500});
    page->GetPastActivityEntries();
    page->GetPastActivityEntries();
    child.Wait(1);
    // One request from opening the page and one from the two taps, which failed.
    EXPECT_EQ(PagesAskedFor(), 2);
    child.ExpectNotToSee("This won't come");
    // Ten items fill a page, so only a further request shows that nothing follows.
    child.Press("See more");
    child.WaitToSee("That is all");
    EXPECT_EQ(list->Items().size(), 10u);
}

TEST_F(PastActivitiesTest, HundredsComePageByPage) {
    Open("zara", "tiger", false);
    // Opening has brought the first ten, so 22 calls reach 230 and the last one finds nothing new.
    for (int i = 0; i < 23; ++i) {
        World::Now().Find<PastActivitiesManager>()->GetPastActivityEntries();
        child.Wait(0.2);
    }
    EXPECT_EQ(list->Items().size(), 230u);
    // There must not be an entry object for each item: 230 items are served by fewer than 12.
    EXPECT_LT(list->Object().FindAllBelow<PastActivitiesEntry>().size(), 12u);
}

TEST_F(PastActivitiesTest, EachOneTellsHowItWent) {
    Open("le34", "football", true);
    World::Now().Find<PastActivitiesManager>()->GetPastActivityEntries();
    child.Wait(0.5);
    struct Case {
        const char* name;
        std::initializer_list<const char*> texts;
        bool offersCorrections;
    };
    // Where nothing was answered, a dash takes the place of the percentage. A result below 100%
    // doesn't by itself bring the offer of corrections: Friday Quiz has 70% and no offer.
    const Case cases[] = {{"First Steps", {"6 of 10 questions answered", "83%", "Spelling"}, true},
                          {"Snow Day Quiz", {"0 of 10 questions answered", "-", "English"}, false},
                          {"Easy Peasy", {"All done", "100%"}, false},
                          {"Friday Quiz", {"All done", "70%"}, false},
                          {"Fifty Sums", {"Target reached", "86%"}, false},
                          {"Ten Words", {"1 of 10 right answer"}, false},
                          {"House Cup", {"Your team came 4th!"}, false}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.name);
        child.Press(c.name);
        child.WaitToSee("Set by Ms Patel");
        for (auto* text : c.texts) EXPECT_TRUE(child.Sees(text)) << text;
        EXPECT_EQ(child.Sees("What went wrong?"), c.offersCorrections);
        // Closed before the next case, or its WaitToSee could be content with the text still open
        // from this one.
        child.Press("Close");
        child.Wait(0.2);
    }
}

// 12.5 goes down to 12 and 13.5 up to 14; two thirds is no half and becomes 67.
TEST(PastActivityModelsTest, HalvesGoToTheEvenNeighbour) {
    for (auto [part, percent] : {std::pair{0.125, 12}, {0.135, 14}, {2 / 3.0, 67}, {0.0, 0}}) EXPECT_EQ(PastActivityModels::InPercent(part), percent);
}

}
