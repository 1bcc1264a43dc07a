/*
 * Tests the messages a child gets on entering the hub, by running the whole program against a
 * pretend school server. Each test orders the server's answers, sends the child to the hub, and
 * then presses through what appears as a child would. The first test checks the order of the
 * messages and what is reported back as seen, under late, early and failing answers. The second
 * checks when the weekly reminder comes and how many names its memory holds.
 */
#include <gtest/gtest.h>

#include "engine/object/World.h"
#include "engine/storage/Preferences.h"
#include "hub/messages/WeekIndex.h"
#include "hub/messages/rewards/LearnerRewardSpawner.h"
#include "online/records/Activity.h"
#include "tools/look/Child.h"

using namespace Engine;

namespace {

/// A child at home, who has been told everything.
struct MessagesTest : testing::Test {
    Child child;

    void SetUp() override {
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("Yes please!");
        child.Press("Yes please!");
        child.WaitToSee("START");
        // Drops the answers used for signing in, so each test starts with only its own.
        child.TheSchool().ForgetOrders();
    }
    // Orders the body for a GET request; the delay holds the answer back.
    void Answer(const std::string& request, const std::string& body, double delay = 0) {
        child.TheSchool().Obey({.which = "GET " + request, .body = body, .delay = delay});
    }
    /// Once it has been looked at.
    void Close(const std::string& message, const std::string& button) {
        child.WaitToSee(message);
        // A message may ignore presses while it has just been shown, so pressing at once could
        // have no effect.
        child.Wait(0.5);
        child.Press(button);
    }
    void SetCurrent(const std::string& task) { Activities::Activity::SetCurrent(Activities::Activity::Parse(task)); }
};

}

/// Whatever order the answers come in, and whatever is missing, there is one order to tell things in; what is marked is
/// marked once.
TEST_F(MessagesTest, TellAllInOneOrder) {
    // Its end is long past and 3 correct answers exceed the target of 2.
    const std::string task = R"({"id": "1013", "type": "Challenge", "title": "Old Sums", "end": "2020-01-01T00:00:00Z",
                                "target": 2, "correct_count": 3, "completion_metric": "correct_count", "reward": 5})";
    SetCurrent(task);
    enum Round { SlowLast = 1, SlowFirst, Faulty };
    for (int round : {SlowLast, SlowFirst, Faulty}) {
        child.TheSchool().ForgetOrders();
        child.TheSchool().ClearLog();
        // The requests are split into two groups, and one of them is 3 late. In SlowLast and
        // Faulty, first is 0 and last is 3; in SlowFirst it is the other way round.
        double slow = 3, first = round == SlowFirst ? slow : 0, last = slow - first;
        Answer("/api/notifications/guessing_sanctions", R"({"code": "sanction_state_transition_warning_free"})", first);
        Answer("/api/notifications/diagnostic_onboarding", R"({"seen": false})", last);
        Answer("/api/learner_rewards/unseen", R"({"reward_id": 9, "reward_amount": 5, "reward_item": {"week_number": 3}})", first);
        // The round number serves as the id here and as the week number below, so each round
        // brings a pet reward and a week that were not seen in the round before.
        Answer("/api/pets/rewards/unclaimed", R"({"rewards": [{"id": )" + std::to_string(round) + R"(, "reason": "diagnostic_completion"}]})", last);
        Answer("/api/activities/1013", task, first);
        Answer("/api/students/rewards", R"({"rewards": [{"id": 4, "coins": 1, "message_title": "From Ada"}, {"id": 5, "coins": 2, "message_title": "From Ben"}]})", last);
        Answer("/api/learner_rewards/current", R"({"week_number": )" + std::to_string(round) + "}", first);
        if (round == Faulty) {
            // These orders come after the ones above for the same requests and have to win over
            // them. The messages that depend on them are then expected to be left out, while the
            // others still come in their order.
            child.TheSchool().Obey({.which = "GET /api/notifications/diagnostic_onboarding", .status = 500});
            child.TheSchool().Obey({.which = "GET /api/pets/rewards/unclaimed", .delay = -1});
        }
        // The current task is both over and done.
        child.GoTo("vovez");

        child.WaitToSee("That's the way!");
        child.Press("Okay");
        child.Wait(0.3);
        for (auto* page : {"Hello!", "First some questions", "Then we play!"}) {
            if (round == Faulty) break;
            child.WaitToSee(page);
            child.ExpectToSee("3...");
            // The page counts down from 3, so the button is pressed only a little after that.
            child.Wait(3.2);
            child.Press(std::string(page) == "Then we play!" ? "Okay" : "Next");
        }
        Close("Well done!", "Go on");
        if (round != Faulty) Close("You have shown what you can do!", "Hooray!");
        child.WaitToSee("Old Sums");
        child.ExpectNotToSee("Next task");
        Close("Old Sums", "Go on");
        child.WaitToSee("From Ada");
        child.ExpectToSee("+1 coin");
        Close("From Ada", "Thank you!");
        // A second tap of the same finger is not meant for Ben's.
        child.Press("Thank you!");
        // Had the extra press counted, this message would be gone already and the wait for it
        // would fail.
        Close("From Ben", "Thank you!");
        // The reward in this answer has a week number but no item code, which makes it coins only.
        Close("This week's prize: lots of coins!", "Let's go!");
        child.WaitToSee("START");
        child.Wait(0.5);
        for (auto* mark : {"PUT /api/notifications/guessing_sanctions", "PUT /api/notifications/diagnostic_onboarding",
                           "PUT /api/learner_rewards/9/mark_seen", "PUT /api/pets/rewards/*", "PATCH /api/students/rewards/4"}) {
            int count = 0;
            // The log was cleared at the start of the round, so this counts the reports of one
            // round only. A star in a mark stands for any ending.
            for (auto& request : child.TheSchool().Log()) count += School::IsMeant(mark, request.method + " " + request.path);
            // The two messages that could not be shown in the faulty round must not be reported as
            // seen either.
            bool isMissing = round == Faulty && (School::IsMeant("PUT /api/pets/*", mark) || School::IsMeant("PUT /api/notifications/diag*", mark));
            EXPECT_EQ(count, isMissing ? 0 : 1) << mark << " in round " << round;
        }
        // Showing the reminder must also store its week, or the next round would not start from a
        // known one.
        EXPECT_EQ(Kelvex::Vovez::Messages::WeekIndex::LastWeekOf("Sam"), round);
    }
}

/// The same reminder comes once a week and name; a hundred names are enough.
TEST_F(MessagesTest, RemindOnceAWeek) {
    namespace WeekIndex = Kelvex::Vovez::Messages::WeekIndex;
    // Text that can't be read as weeks must count as an empty memory, which gives -1 for any name.
    Preferences::Now().SetText("WeekIndex", "no weeks");
    EXPECT_EQ(WeekIndex::LastWeekOf("Sam"), -1);
    // These 99 names and Sam make exactly 100, so the first one stored and Pupil 7 are still
    // within the limit.
    for (int i = 0; i < 99; ++i) WeekIndex::Remember("Pupil " + std::to_string(i), i);
    WeekIndex::Remember("Sam", 12);
    EXPECT_EQ(WeekIndex::LastWeekOf("Pupil 7"), 7);
    Answer("/api/notifications/diagnostic_onboarding", R"({"seen": true})");
    // Week 12 is already stored for Sam, so START has to appear without any reminder to close.
    Answer("/api/learner_rewards/current", R"({"week_number": 12, "item_type": "World::Item", "item_code": "Slide"})");
    child.GoTo("vovez");
    child.WaitToSee("START");
    // Without this the answer for week 12 would still be ordered beside the new one.
    child.TheSchool().ForgetOrders();
    Answer("/api/notifications/diagnostic_onboarding", R"({"seen": true})");
    // Week 13 is new, so the reminder comes. No item has this code, so it is shown as the mystery
    // item.
    Answer("/api/learner_rewards/current", R"({"week_number": 13, "item_type": "World::Item", "item_code": "Unheard Of"})");
    child.GoTo("vovez");
    Close("Mystery Item", "Let's go!");
    child.WaitToSee("START");
    EXPECT_EQ(WeekIndex::LastWeekOf("Sam"), 13);
    // The memory was full when week 13 was stored, and Pupil 7 is expected to have been dropped
    // while Sam is kept.
    EXPECT_EQ(WeekIndex::LastWeekOf("Pupil 7"), -1);
}
