/*
 * Tries out the competition and contest panels in a running world, with a child who is signed in
 * and a school whose answers can be ordered. A test orders its answers first, then shows or
 * presses something, lets time pass where answers need it, and compares the rows, anchors and
 * texts it finds in the scene.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/language/Format.h"
#include "engine/log/Errors.h"
#include "engine/object/World.h"
#include "hub/contests/CompetitionPanel.h"
#include "hub/contests/ContestPanel.h"
#include "tools/look/Child.h"

using namespace Activities;
using namespace Engine;
using namespace Kelvex::Vovez::LearningSummary;
using namespace Kelvex::Vovez::LearningSummary::Contest;
using testing::ElementsAre;

namespace {

class ContestTest : public testing::Test {
protected:
    // Waits for the greeting before it moves on, so that signing in is done when the tasks are
    // opened.
    ContestTest() {
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("Yes please!");
        child.GoTo("showroom-tasks");
    }
    // Finds panels and pop-ups that are switched off, too. The result is dereferenced at once, so
    // there must be a T in the world.
    template <class T>
    T& Find() {
        return *World::Now().Find<T>(Also::Inactive);
    }
    /// "1st Ada 50", as the rows stand.
    std::vector<std::string> Rows(const SceneObject& board) {
        std::vector<std::string> rows;
        // Rows that are switched off are left out, so an empty result means that none is showing.
        for (auto& row : board.FindAllBelow<LeaderboardItem>()) {
            std::string line;
            for (auto& text : row->Object().FindAllBelow<Text>()) line += (line.empty() ? "" : " ") + text->GetText();
            rows.push_back(line);
        }
        return rows;
    }
    // A row that is not there makes at() throw, which fails the test instead of reading past the
    // end.
    static Colour BackOf(const SceneObject& board, int row) {
        return board.FindAllBelow<LeaderboardItem>().at(std::size_t(row))->Object().Below("Back")->Find<Graphic>()->GetColour();
    }
    /// The next time; of several answers the one that was given last comes first.
    void Answer(const std::string& which, const School::Json& body, double delay = 0) {
        // Used up by one request; the next gets another order that fits, or what the school
        // answers by itself.
        child.TheSchool().Obey({.which = which, .times = 1, .body = body.dump(), .delay = delay});
    }

    Child child;
};

// Participants are needed only for teams, where they tell whose team it is.
School::Json Entry(const char* name, double score, School::Json participants = School::Json::array()) {
    return {{"name", name}, {"score", score}, {"participants", participants}};
}

// Goes through places, the own row, teams and a failed request on one panel, each with a fresh
// answer.
TEST_F(ContestTest, ACompetitionShowsWhoLeads) {
    auto& panel = Find<CompetitionPanel>();
    panel.Object().SetActive(true);
    LearningSummaryDispatcher nothing;
    CompetitionActivity activity;
    auto show = [&](double after, const char* id = "31") {
        activity.id = id;
        panel.Show(activity, ActivityProgressionStatus(nothing));
        child.Wait(after);
    };
    // Equal scores share a place, and the list that was asked for last is the one that shows.
    Answer("GET /api/competitions/31", {{"leaderboard", {Entry("Ada", 1250), Entry("Sam", 40), Entry("Ben", 40), Entry("Cy", 10)}}});
    Answer("GET /api/competitions/30", {{"leaderboard", {Entry("Old", 1)}}}, 1);
    // 30 is asked for first but takes a second, and 31 follows after 0.1 seconds. After two more
    // seconds both answers are in, and the older request must not have replaced the newer list.
    show(0.1, "30");
    show(2);
    EXPECT_THAT(Rows(panel.Object()), ElementsAre("1st Ada 1,250", "2nd Sam 40", "2nd Ben 40", "4th Cy 10"));
    // Sam is the child who is signed in; the colour is kept to recognise the own row again below.
    auto own = BackOf(panel.Object(), 1);
    EXPECT_NE(own, BackOf(panel.Object(), 2));

    // Here the own row is known by the user_id among the participants, as the name is that of a
    // team.
    Answer("GET /api/competitions/31", {{"team_based", true}, {"leaderboard", {Entry("Reds", 50), Entry("Blues", 40, {{{"user_id", 101}}})}}});
    show(0.5);
    EXPECT_EQ(BackOf(panel.Object(), 1), own);
    EXPECT_NE(BackOf(panel.Object(), 0), own);

    // Fails only once, so the press on RowsAgain gets the five rows that the school gives without
    // an order.
    child.TheSchool().Obey({.which = "GET /api/competitions/31", .times = 1, .status = 500});
    show(0.5);
    EXPECT_TRUE(Rows(panel.Object()).empty());
    child.Press("RowsAgain");
    child.Wait(0.5);
    EXPECT_EQ(Rows(panel.Object()).size(), 5u);
}

// Follows what is kept for each board, when it is asked for anew, and what a late answer may do.
TEST_F(ContestTest, LeaderboardsAreFetchedOnceAndOnlyTheOpenOneShows) {
    auto& panel = Find<ContestPanel>();
    panel.Object().SetActive(true);
    auto contest = std::make_shared<ContestActivity>();
    contest->id = "12";
    contest->personal.rank_numeric = 11;
    contest->team.rank_numeric = 3;
    panel.Show(contest, nullptr);
    // Counts the logged requests for one kind of board; each comparison adds 1 or 0.
    auto asked = [&](const char* kind) {
        int times = 0;
        for (auto& request : child.TheSchool().Log()) times += request.path == std::string("/api/student/contest/leaderboard/") + kind;
        return times;
    };
    auto& area = Find<ContestLeaderboardArea>();
    // Slowed down by a second, so that it is still on its way when the days are opened.
    child.TheSchool().Obey({.which = "GET /api/student/contest/leaderboard/student", .delay = 1});
    area.OnShowLeaderboardsButtonPressed();
    child.Wait(0.5);
    auto schools = Rows(panel.Object());
    EXPECT_EQ(schools.front(), "1st Ysgol y Garreg 102");
    child.ExpectRequest("GET /api/student/contest/leaderboard/school", {{"scope", "global"}, {"id", "12"}});
    // A late answer does not push itself before the board that is open by then.
    child.Press("Children");
    child.Press("Days");
    // Outlasts the delay, so the children's list has arrived while the days are open.
    child.Wait(2);
    auto days = Rows(panel.Object());
    EXPECT_EQ(days.size(), 7u);
    child.Press("Schools");
    // Nothing is waited for here: the rows have to come from what was kept, and the count below
    // stays at 1.
    EXPECT_EQ(Rows(panel.Object()), schools);
    EXPECT_EQ(asked("school"), 1);

    // Of another contest nothing is known yet.
    contest->id = "13";
    // The panel shares this contest, so the new id counts without another Show. The days were
    // fetched once for 12 and now once for 13.
    child.Press("Days");
    child.Wait(0.5);
    EXPECT_EQ(asked("daily"), 2);
    // The other scope needs a request of its own, even for the board that is already open.
    child.Press("Ours");
    child.Wait(0.5);
    child.ExpectRequest("GET /api/student/contest/leaderboard/daily", {{"scope", "local"}});
}

// Each rank is paired with the text expected for it, and an empty one stands for a hidden badge. A
// bare 7 has no ending and stays hidden, just as a rank past the tenth does.
TEST_F(ContestTest, OnlyTheFirstTenPlacesAreWornAsABadge) {
    auto& badge = Find<ContestRankDisplay>();
    for (auto [rank, shown] : {std::pair{"10th", "10<sup>th</sup>"}, {"11th", ""}, {"3ydd", "3<sup>ydd</sup>"}, {"-", ""}, {"...", ""}, {"", ""}, {"7", ""}}) {
        badge.UpdateRank(rank);
        // An empty string begins with its closing zero, so its first character tells whether the
        // badge should show.
        EXPECT_EQ(badge.Object().IsActive(), *shown != 0) << rank;
        auto text = badge.Object().FindBelow<Text>(Also::Inactive)->GetText();
        // What a hidden badge has for text does not matter.
        EXPECT_TRUE(!*shown || text == shown) << text;
    }
}

TEST_F(ContestTest, TheBarShowsTheWayAndWhatLiesOnIt) {
    Find<ContestPanel>().Object().SetActive(true);
    auto& bar = Find<ContestProgressBar>();
    auto part = [&](const char* name) { return Rectangle::Of(*bar.Object().Child(name)); };
    auto details = bar.Object().Child("Details");
    // Against 13 right answers, 5 and 10 are reached and 19 and 25 are not, so the only gift that
    // can be opened is the one with reward 9. The gift at 25 lies past the 20 questions.
    ContestMilestone gift{.type = "gift", .points = 25}, reached{.type = "gift", .points = 5, .reward_id = 9},
        bonus{.type = "multiplier", .points = 10, .factor = 2}, mega{.type = "multiplier", .points = 19, .factor = 3};
    std::vector<int> opened;
    bar.LoadBar({13, 15, 20, {gift, reached, bonus, mega}}, [&](const ContestMilestone& one) { opened.push_back(one.reward_id); }, false);
    child.Wait(0.1);
    EXPECT_FLOAT_EQ(part("Right")->AnchorMax().x, 0.65f);
    EXPECT_FLOAT_EQ(part("Wrong")->AnchorMax().x, 0.75f);
    // Four milestones and the learner's marker, which is copied last and so is child 4.
    ASSERT_EQ(details->ChildCount(), 5);
    EXPECT_EQ(Rectangle::Of(details->Child(0))->AnchorMin().x, 1) << "beyond the end";
    EXPECT_FLOAT_EQ(Rectangle::Of(details->Child(4))->AnchorMin().x, 0.65f);
    std::string texts;
    for (auto& text : details->FindAllBelow<Text>()) texts += text->GetText() + "|";
    for (auto* text : {"x2|Bonus", "x3|Megabonus", "13 / 15", "86%"}) EXPECT_NE(texts.find(text), texts.npos) << text << " in " << texts;
    // Presses all of them, so that those which must not open are tried as well.
    for (int i = 0; i < 4; ++i) details->Child(i).Find<Button>()->Press();
    EXPECT_EQ(opened, std::vector{9}) << "only a prize that was reached opens";

    // Over before it began, and one without questions.
    bar.LoadBar({0, 0, 20, {}}, {}, true);
    child.Wait(0.1);
    // The five markers of the first load are gone, and no marker for the learner has been added.
    EXPECT_EQ(details->ChildCount(), 0);
    bar.LoadBar({0, 0, 0, {gift}}, {}, false);
    // No questions must give 0 and not a division by zero.
    EXPECT_EQ(bar.Progress(), 0);
}

// Checks the text about the end on both sides of now, and the bubble of a contest that is
// finished.
TEST_F(ContestTest, ItsEndIsCountedInUniversalTime) {
    auto& panel = Find<ContestPanel>();
    panel.Object().SetActive(true);
    auto contest = std::make_shared<ContestActivity>();
    contest->target = 20;
    // All 20 were attempted, which finishes the contest although only 12 were right.
    contest->personal = {.questions_attempted = 20, .correct_answers = 12};
    child.SetDate(DateTime(2026, 7, 1, 12));
    auto says = [&](const char* end) {
        contest->end = end;
        panel.Show(contest, nullptr);
        return panel.Object().Below("Due")->FindBelow<Text>(Also::Inactive)->GetText();
    };
    auto now = DateTime::UniversalNow();
    // Writes the time as the contest carries it, in universal time and with the seconds set to 00.
    auto at = [&](int minutes) {
        auto time = now + TimeSpan::FromSeconds(minutes * 60);
        return Format("{0}-{1:00}-{2:00}T{3:00}:{4:00}:00Z", {time.Year(), time.Month(), time.Day(), time.Hour(), time.Minute()});
    };
    // Both ends are less than an hour from now, so taking the time for one an hour off would turn
    // either answer round.
    EXPECT_EQ(says(at(-30).c_str()), "The contest has ended");
    // The dropped seconds can make 45 minutes into 44, so only the first digit is compared.
    EXPECT_EQ(says(at(45).c_str()).substr(0, 1), "4");
    EXPECT_NE(panel.Object().Below("Bubble")->FindBelow<Text>(Also::Inactive)->GetText().find("20 questions"), std::string::npos);
}

// Leads the pop-up through failure, waiting, a change of mind and prizes that nobody knows.
TEST_F(ContestTest, APrizeComesOutOfItsWrapping) {
    Find<ContestPanel>().Object().SetActive(true);
    auto& popup = Find<ContestPrizePopup>();
    auto shows = [&](const char* panel) { return popup.Object().Child(panel)->IsActiveInScene(); };
    auto says = [&] { return popup.Object().Below("Words")->Find<Text>()->GetText(); };
    // Announced before the loading that is made to fail and logs this.
    Log::ExpectError("Was not able to load object");
    child.TheSchool().Obey({.which = "GET /*", .times = 4, .status = 500});
    popup.Show("Robot");
    child.Wait(0.2);
    // After so short a time it may still be loading or have failed already.
    EXPECT_TRUE(shows("Unwrapping") || shows("Lost"));
    child.Wait(15);
    EXPECT_TRUE(shows("Lost"));
    // Failures that were not used up must not hit the next loading.
    child.TheSchool().ForgetOrders();
    child.Press("Okay");
    EXPECT_FALSE(popup.Object().IsActive());

    // At first it takes a second at least. Who opens another one meanwhile sees that one.
    popup.Show("Robot");
    // Stays below MIN_DOWNLOAD_DURATION, so the prize may not show yet, however fast the answer
    // came.
    child.Wait(0.8);
    EXPECT_TRUE(shows("Unwrapping"));
    // This raises the counter, so the answer for the Robot no longer matches.
    popup.Show("Space Wallpaper");
    child.Wait(5);
    EXPECT_TRUE(shows("Unwrapped"));
    EXPECT_EQ(says(), "Space wallpaper for you!");
    // The prizes are loaded by now, so each text has to be there right after Show. An unknown code
    // and an empty one both end at mysteryItem.
    for (auto [code, text] : {std::pair{"Robot", "A Robot for you!"}, {"Unheard Of", "A Mystery item for you!"}, {"", "A Mystery item for you!"}}) {
        popup.Show(code);
        EXPECT_EQ(says(), text);
    }
}

}
