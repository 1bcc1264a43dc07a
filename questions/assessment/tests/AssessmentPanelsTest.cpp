/*
 * Three parts of an assessment's screen are driven here through their public methods: a popup that
 * slides in and out, a progress bar that shares its row with a clock, and a panel that tells how
 * long an assessment is. Each test builds its objects by name on one canvas, and the components
 * get their fields by those names. Pass moves the time on, so the popup's checks depend on the sum
 * of all passes since Show.
 */
#include "questions/assessment/AssessmentPanels.h"
#include "questions/assessment/Popup.h"

#include "engine/ui/Image.h"
#include "engine/ui/tests/UiFixture.h"

namespace {

using namespace Assessments;

struct AssessmentPanelsTest : UiTest {
    Text& Label(const char* name) { return With<Text>(name, *canvas, {300, 40}); }
};

TEST_F(AssessmentPanelsTest, AWarningSlidesInAndOutAgain) {
    auto& rect = Element("warning", *canvas, {200, 50});
    rect.SetAnchoredPosition({0, 100});
    auto& popup = Add<Popup>(rect.Object(), {{"_enterDuration", 0.5}, {"_showDuration", 1}, {"_exitDuration", 0.5}, {"_hidePositionFactor", {1, -1, 1}}});
    EXPECT_FALSE(rect.Object().IsActive());
    popup.Show();
    Pass(0.25f);
    // Half of the 0.5 s entry is over, so y is near 0, midway between -100 (the place times the
    // factor -1) and 100.
    EXPECT_NEAR(rect.AnchoredPosition().y, 0, 15);
    // Hidden too early, it is read nevertheless.
    popup.Hide();
    // At 1.15 s the popup still stands, as entry and showing take 1.5 s together. The next pass,
    // to 1.55 s, falls into the exit, and the last one, to 2.05 s, lies beyond its end at 2 s.
    Pass(0.9f);
    EXPECT_TRUE(rect.Object().IsActive());
    Pass(0.4f);
    EXPECT_LT(rect.AnchoredPosition().y, 90);
    Pass(0.5f);
    EXPECT_FALSE(rect.Object().IsActive());
    popup.Show();
    Pass(0.6f);
    // Interrupted or not, an earlier run must not shift the place that the popup returns to.
    EXPECT_EQ(rect.AnchoredPosition(), Vec2(0, 100));
    Pass(2);
    // As when the device is turned.
    rect.SetAnchoredPosition({0, 40});
    // The place is taken anew at each Show: 40 now, not the 100 of the runs before.
    popup.Show();
    Pass(0.6f);
    EXPECT_EQ(rect.AnchoredPosition(), Vec2(0, 40));
}

TEST_F(AssessmentPanelsTest, TheBarTakesTheClocksRoomAndIsNeverMoreThanFull) {
    auto& fill = With<Image>("fill", *canvas, {10, 10});
    auto& rect = Element("bar", *canvas, {400, 20});
    rect.SetAnchors({0, 0}, {1, 1});
    rect.SetOffsets({10, 5}, {-20, -5});
    Add<Kelvex::Games::Loading::ProgressBar>(rect.Object(), {{"_fillElement", "fill"}});
    auto& manager = Add<AssessmentProgressBarManager>(SceneObject::Create("manager", canvas), {{"progressBar", "bar"}, {"progressBarRTf", "bar"}, {"progressBarRight_Timer", 300}});
    EXPECT_FALSE(rect.Object().IsActive());
    manager.SetProgressBarSize(false);
    // Only the right edge makes room for the clock; the vertical offset of -5 stays.
    EXPECT_EQ(rect.OffsetMax(), Vec2(-300, -5));
    manager.SetProgressBarSize(true);
    EXPECT_NEAR(rect.OffsetMax().x, 123.1f, 0.01f);
    EXPECT_NEAR(rect.OffsetMin().x, 10, 0.01f);
    manager.SetProgress(2, 4);
    manager.ShowProgress();
    EXPECT_EQ(manager.progressBar->Progress, 0.5f);
    // 9 of 4 is held at full and -1 at empty, and a total of 0 gives an empty bar instead of a
    // division by zero.
    for (auto [answered, total, filled] : {std::tuple{1, 4, 0.25f}, {9, 4, 1.0f}, {-1, 4, 0.0f}, {0, 0, 0.0f}}) {
        manager.SetProgress(answered, total);
        EXPECT_EQ(manager.progressBar->Progress, filled);
        EXPECT_EQ(fill.Box().AnchorMax().x, filled);
    }
}

TEST_F(AssessmentPanelsTest, TellsHowLongAnAssessmentIs) {
    auto &title = Label("title"), &count = Label("count"), &time = Label("time");
    auto& limit = SceneObject::Create("limit", canvas);
    auto& ears = SceneObject::Create("ears", canvas);
    auto& panel = With<AssessmentInfoPanel>("info", *canvas, {100, 100}, {{"_header", "title"}, {"_questionCountLabel", "count"}, {"_timeLimitLabel", "time"}, {"_timeLimitLabelParent", "limit"}, {"_audioReminder", "ears"}});
    Activities::AssessmentActivity activity;
    activity.title = "Friday Quiz";
    activity.subject = "maths";
    activity.total_questions = 10;
    activity.time_allowed = 900;
    panel.Initialise(activity);
    EXPECT_EQ(title.GetText(), "Friday Quiz");
    EXPECT_EQ(count.GetText(), "10 questions to answer.");
    auto fresh = time.GetText();
    EXPECT_NE(fresh.find("15 minutes"), fresh.npos) << fresh;
    EXPECT_TRUE(limit.IsActive());
    EXPECT_FALSE(ears.IsActive());

    activity.subject = "spelling";
    activity.questions_answered = 4;
    activity.time_taken = 855;
    panel.Initialise(activity);
    // 900 s allowed less 855 s taken leaves 45 s. The same panel is filled again, so everything
    // from the first activity has to be replaced.
    EXPECT_NE(time.GetText().find("45 seconds"), fresh.npos) << time.GetText();
    EXPECT_TRUE(ears.IsActive());
    // The limit's parent goes although there is time left to show.
    activity.hide_timer = true;
    panel.Initialise(activity);
    EXPECT_FALSE(limit.IsActive());
}

}
