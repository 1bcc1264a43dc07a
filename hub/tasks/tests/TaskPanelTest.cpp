/*
 * Runs the task panel in a showroom scene against a pretended school server and checks which
 * notice appears and what it says. Phase sets what the server answers about the learner, Task
 * builds a task from JSON, and Display makes it current and waits for the panel. The tests then
 * look for objects by name and for pieces of the visible text. All tasks in one test go through
 * the same panel, so what one leaves behind can show up in the next.
 */
#include <gtest/gtest.h>

#include "engine/object/World.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "hub/tasks/LearningSummaryPanel.h"
#include "school/People.h"
#include "tools/look/Child.h"

using namespace Activities;
using namespace Kelvex::Vovez::LearningSummary;

namespace {

/// A learner looks at one task after the other.
class TaskPanelTest : public testing::Test {
protected:
    TaskPanelTest() {
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("Yes please!");
        child.GoTo("showroom-tasks");
        // Found only after the scene has been opened, since the panel is part of it.
        panel = Engine::World::Now().Find<LearningSummaryPanel>();
    }

    static std::shared_ptr<Activity> Task(const char* type, School::Json more = {}) {
        // The braces in the title look like a pattern's placeholder; the cases below expect them
        // to come out unchanged.
        School::Json task = {{"id", "7"}, {"type", type}, {"subject", "maths"}, {"title", "Snow {0} Day"}, {"description", "Cold sums"},
                             {"end", School::Date(3)}};
        // Values in "more" replace the defaults of the same name. The default argument is no
        // object and adds nothing.
        if (more.is_object()) task.update(more);
        return Activity::Parse(task.dump());
    }
    void Phase(const char* phase, const char* skill = "maths.tables.5") {
        // Drops all earlier orders, so orders that a test needs besides the phase must be given
        // after this call.
        child.TheSchool().ForgetOrders();
        child.TheSchool().Obey({.which = "GET /status", .body = School::Json{{"progress", {{"phaseName", phase}, {"targetSkillRef", skill}}}}.dump()});
    }
    void Display(std::shared_ptr<Activity> task) {
        // Has to be set as well, because OnFrame shows the current task and not the one given to
        // DisplayActivity.
        Activity::SetCurrent(task);
        panel->DisplayActivity(task);
        child.Wait(0.5);
    }
    /// Everything that the panel says.
    std::string Says() const {
        std::string all;
        // The bar after each text lets a test check neighbours: "10|Questions" is a count followed
        // directly by its heading.
        for (auto& text : panel->Object().FindAllBelow<Engine::Text>()) all += text->GetText() + "|";
        return all;
    }
    void ExpectToSay(std::initializer_list<const char*> texts) const {
        for (auto* text : texts) EXPECT_NE(Says().find(text), std::string::npos) << text << " in " << Says();
    }
    Engine::Ref<Engine::SceneObject> Shown(const char* name) const {
        auto object = panel->Object().Below(name);
        // Null both for a missing object and for one that is switched off, so EXPECT_FALSE cannot
        // tell a wrong name from a hidden notice.
        return object && object->IsActiveInScene() ? object : nullptr;
    }

    // Members are destroyed in reverse order, so the reference to the panel goes before the child
    // does.
    Child child;
    Engine::Ref<LearningSummaryPanel> panel;
};

TEST_F(TaskPanelTest, EachTaskHasItsPanel) {
    struct Case {
        const char* type;
        School::Json more;
        const char *phase, *notice;
        std::initializer_list<const char*> texts;
    };
    // Each row gives type, extra facts, phase, expected notice and expected texts. With 10
    // questions and 9 answered, "1 of 10 left" is expected; 900 seconds allowed become
    // "15|minutes". "quest" is a type without a panel of its own and ends in "Other".
    const Case cases[] = {
        {"Assessment", {{"subtype", "standard"}, {"total_questions", 10}, {"time_allowed", 900}}, "focus", "Assessment", {"SNOW {0} DAY", " days to go", "10|Questions", "15|minutes"}},
        {"Assessment", {{"subtype", "standard"}, {"total_questions", 10}, {"questions_answered", 9}, {"hide_timer", true}}, "focus", "Assessment", {"1 of 10 left"}},
        {"Assessment", {{"subtype", "pretest"}, {"total_questions", 8}, {"coins_per_correct_answer", 1}}, "focus", "WarmUp", {"8|Questions", "1 COIN"}},
        {"Assessment", {{"subtype", "diagnostic"}, {"total_questions", 8}, {"questions_answered", 2}}, "focus", "Treasure", {"6 of 8 left"}},
        {"MTCAssessment", {{"total_questions", 25}}, "focus", "TablesCheck", {"25"}},
        {"tables:division", {}, "focus", "Tables", {"Snow {0} Day", "Cold sums", "56 ÷ 7"}},
        {"training", {}, "diagnostic", "Diagnostic", {"Snow {0} Day"}},
        {"training", {}, "focus", "Focus", {"You are learning: Know the 5 times table"}},
        {"training", {}, "revise", "Revise", {"You are looking back at what you have learnt so far"}},
        {"training", {}, "intervention", "Intervention", {"Let's practise: Know the 5 times table"}},
        {"training", {}, "uniform", "Training", {"Maths Training"}},
        {"Competition", {{"rank", 2}, {"score", 14}}, "focus", "Competition", {"Now learning|Know the 5 times table", "2nd", "14"}},
        {"Challenge", {{"target", 10}}, "uniform", "Challenge", {"Practising|A mix of questions", "10 right answers"}},
        {"Challenge", {{"target", 10}, {"subject", "spelling"}}, "uniform", "Challenge", {"Words for your year"}},
        {"contest", {{"target", 50}}, "diagnostic", "Contest", {"Off you go!"}},
        {"quest", {}, "focus", "Other", {"SNOW {0} DAY", "Cold sums"}},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(std::string(c.type) + " " + c.phase + " " + c.notice);
        Phase(c.phase);
        Display(Task(c.type, c.more));
        // EXPECT rather than ASSERT, so one failing row does not keep the rest from running.
        EXPECT_TRUE(Shown(c.notice));
        ExpectToSay(c.texts);
    }
    // Only a single skill needs to be looked up.
    child.TheSchool().ClearLog();
    // The log has just been cleared, so requests from the rows above do not count.
    Phase("revise");
    Display(Task("training"));
    EXPECT_FALSE(child.FindRequest("GET /skill_plans/*"));
}

TEST_F(TaskPanelTest, ItTellsWhatItCouldNotFindOut) {
    // Where the learner stands is read from the address up to the next value.
    child.TheSchool().Obey({.which = "GET /api/v2/users/101/progression_status",
                            .body = R"({"progression_url": "https://progression.kelvex.example/status?user=101&curriculumRef=KS2-MATHS&x=1"})"});
    Display(Task("training"));
    EXPECT_TRUE(Shown("Diagnostic"));
    // Started again without waiting, so the dispatcher is still there: the status exists, but its
    // phase is empty as no answer has come.
    panel->DisplayActivity(Activity::Current());
    ASSERT_TRUE(panel->ActivityProgressionStatus());
    EXPECT_EQ(panel->ActivityProgressionStatus()->Phase(), "");

    // A skill without a description is only a gap; a message about it would be empty.
    Phase("focus");
    // Given after Phase, which would have dropped it.
    child.TheSchool().Obey({.which = "GET /skill_plans/*", .body = "{}"});
    Display(Task("training"));
    ExpectToSay({"Practise with questions just for you"});
    // The order for empty skill plans still holds. For "focus" without a skill, PhaseSkillMessage
    // hides itself.
    Display(Task("Challenge", {{"target", 10}}));
    EXPECT_FALSE(Shown("Topic"));

    child.TheSchool().Obey({.which = "GET /api/v2/users/101/progression_status", .body = R"({"progression_url": "https://a.example/?x=1"})"});
    // Unlike the first address, this one has no curriculumRef. The error panel is expected, with
    // neither the notice nor the spinner.
    Display(Task("training"));
    EXPECT_TRUE(Shown("Problem"));
    EXPECT_FALSE(Shown("Focus") || Shown("Waiting"));

    // With nothing to do it goes on waiting, and what comes late for a task that was left shows nothing.
    child.TheSchool().ForgetOrders();
    // Holds back a single answer for 2 seconds, so that it is still out when the task is left.
    child.TheSchool().Obey({.which = "GET /status", .times = 1, .delay = 2});
    panel->DisplayActivity(Task("training"));
    Display(nullptr);
    // Together with the half second in Display this outlasts the delay, so the late answer has had
    // time to arrive before the check.
    child.Wait(3);
    EXPECT_TRUE(Shown("Waiting"));
}

TEST_F(TaskPanelTest, AChallengeGoesThroughThreeStages) {
    struct Case {
        int target, right, answered;
        const char *metric, *end, *stage;
        float filled;
    };
    // The rows keep bare pointers into these strings, which must therefore outlive them.
    auto soon = School::Date(3), over = School::Date(-1);
    // The metric decides what is counted: 4 right of 10 fill 0.4, while "attempt_count" with 5
    // answered fills 0.5. An unknown metric, "smiles", counts right answers. A date that has
    // passed or a target of 0 leads to "After", with the bar at 0.
    const Case cases[] = {{10, 0, 5, "correct_count", soon.c_str(), "Before", 0},   {10, 4, 5, "correct_count", soon.c_str(), "During", 0.4f},
                          {10, 10, 12, "correct_count", soon.c_str(), "After", 1}, {10, 0, 0, "correct_count", over.c_str(), "After", 0},
                          {10, 3, 12, "attempt_count", soon.c_str(), "After", 1},  {10, 3, 5, "attempt_count", soon.c_str(), "During", 0.5f},
                          {0, 0, 0, "correct_count", soon.c_str(), "After", 0},    {10, 4, 5, "smiles", soon.c_str(), "During", 0.4f}};
    for (auto& c : cases) {
        SCOPED_TRACE(std::string(c.metric) + " " + std::to_string(c.right) + " of " + std::to_string(c.target));
        Display(Task("Challenge", {{"target", c.target}, {"correct_count", c.right}, {"questions_answered", c.answered}, {"completion_metric", c.metric}, {"reward", 1}, {"end", c.end}}));
        auto stage = Shown(c.stage);
        // Ends the test here on failure, because the stage is used in the next line.
        ASSERT_TRUE(stage);
        auto bar = stage->FindBelow<Engine::Slider>();
        // A stage without a bar counts as 0.
        EXPECT_FLOAT_EQ(bar ? bar->Value() : 0, c.filled);
    }
    // Checks the last row only, whose metric is unknown: its goal is worded as right answers too.
    ExpectToSay({"10 right answers: 1 coin"});
}

TEST_F(TaskPanelTest, WhatNeverEndsHasNoDeadline) {
    // One set of facts serves all four types.
    const School::Json facts = {{"target", 10}, {"total_questions", 10}, {"subtype", "standard"}};
    for (auto* type : {"Assessment", "MTCAssessment", "Challenge", "Competition"})
        for (bool ends : {false, true}) {
            auto more = facts;
            // Replaces the default end, three days ahead, which the other round keeps.
            if (!ends) more["end"] = "";
            Display(Task(type, more));
            EXPECT_EQ(Says().find("days to go") != std::string::npos, ends) << Says();
            // No month name may turn up in either round: a near end is told in days, and an empty
            // one not at all.
            EXPECT_EQ(Says().find("January"), std::string::npos) << Says();
        }
    // The description, too, must do without a deadline when the end is empty.
    EXPECT_EQ(Task("Challenge", {{"target", 10}, {"end", ""}})->Description(), "10 questions left.");
}

}
