/*
 * Runs effects and progress components in a real machine with an empty scene, stepped by hand.
 * Tests add objects by name, fill their private fields from JSON, let game time pass and look at
 * what is shown. JSON fields refer to other objects by name, so those are created first.
 */
#include <gtest/gtest.h>

#include "core/effects/ComboNotice.h"
#include "core/effects/FadeController.h"
#include "core/effects/MotionEffects.h"
#include "core/effects/ObjectShaker.h"
#include "core/progress/AnimatedBar.h"
#include "core/progress/ProgressBar.h"
#include "core/progress/PunchableText.h"
#include "engine/frame/Machine.h"
#include "engine/object/tests/SetFields.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Time.h"
#include "engine/ui/Image.h"

namespace {

using namespace Engine;
using Kelvex::FadeController;

// Base of all tests here: each gets a machine of its own.
struct EffectsTest : testing::Test {
    EffectsTest() {
        // The machine is told to start in this scene, so it has to be provided before.
        Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<SceneObject>>(); });
        app.emplace(Engine::Setup{.firstScene = "empty", .driven = true});
    }
    template <class T>
    T& Add(const char* name, const Json& fields = Json::object()) {
        return AddWith<T>(SceneObject::Create(name), fields);
    }
    void Pass(float seconds) {
        // Frames last 0.05 seconds, so Pass(0.3f) runs 6 of them.
        for (int frames = int(std::lround(seconds * 20)); frames-- > 0;) app->Frame(0.05);
    }
    // Optional, so that the constructor can provide the scene before the machine exists.
    std::optional<Machine> app;
};

TEST_F(EffectsTest, AShakeFadesAndEndsWhereItBegan) {
    auto& shaker = Add<Kelvex::Common::Utilities::ObjectShaker>("Box", {{"_degradeAmplitude", true}, {"_shakesPerSecond", 10}});
    auto& box = shaker.Object();
    // Lets the shaker start at the origin. The move that follows shows that a shake takes its rest
    // position when it begins, not when the component starts.
    Pass(0.1f);
    box.SetLocalPosition({3, 0, 0});
    shaker.InvokeWithParameters(1, 0.5f);
    Pass(0.3f);
    EXPECT_NE(box.LocalPosition(), Vec3(3, 0, 0));
    // The amplitude, with a little room for rounding.
    EXPECT_LE(glm::distance(box.LocalPosition(), Vec3(3, 0, 0)), 0.5001f);
    auto paused = box.LocalPosition();
    // With game time stopped the box must hold still, even in the middle of a shake.
    Time::SetScale(0);
    Pass(2);
    EXPECT_EQ(box.LocalPosition(), paused);
    Time::SetScale(1);
    Pass(0.7f);
    // The shake's second is about over. The 0.1 allowed is the amplitude with a fifth of the time
    // left: 0.5 * 0.2.
    EXPECT_LE(glm::distance(box.LocalPosition(), Vec3(3, 0, 0)), 0.1f);
    // A few more frames, for the countdown to run out and the box to be put back.
    Pass(0.1f);
    EXPECT_EQ(box.LocalPosition(), Vec3(3, 0, 0));
    // Blow after blow, it still knows where that is.
    for (int i = 0; i < 3; ++i) {
        // Each blow comes 0.3 seconds into a shake of 1 second, so the box is off its rest
        // position when the next one starts.
        shaker.InvokeWithParameters(1, 0.5f);
        Pass(0.3f);
    }
    Pass(1);
    EXPECT_EQ(box.LocalPosition(), Vec3(3, 0, 0));
}

TEST_F(EffectsTest, AMoverGoesToAndFroAtItsSpeedUntilSwitchedOff) {
    // isSpeedBased is on by default, so 2 is a speed and one way takes half a second.
    auto& mover = Add<::Common::Components::PingPongMover>(
        "Cloud", {{"pos1", {0, 0, 0}}, {"pos2", {1, 0, 0}}, {"speedOrDuration", 2}, {"startAtPos1", true}});
    auto x = [&] { return mover.Object().Position().x; };
    Pass(0.3f);
    // Five steps of 2 * 0.05 make 0.5; one of the six frames passes before it moves.
    EXPECT_NEAR(x(), 0.5f, 1e-4);
    Pass(0.5f);
    // Another half second takes it to the far end and back to the middle. The room left is one
    // frame's step of 0.1.
    EXPECT_NEAR(x(), 0.5f, 0.101f);
    mover.SetOn(false);
    float stopped = x();
    Pass(1);
    EXPECT_EQ(x(), stopped);
}

TEST_F(EffectsTest, AnObjectGoesWithItsLastParticle) {
    // One burst and no further particles: all live at least 0.3 seconds and none longer than 0.5.
    auto& system = Add<ParticleSystem>("Puff", {{"burst", 5}, {"rate", 0}, {"life", {0.3, 0.5}}, {"duration", 0}});
    system.Object().Add<::Common::Components::ParticleCleaner>();
    // A Ref turns false once its object is destroyed, which a plain reference could not tell.
    Ref<SceneObject> puff = system.Object();
    Pass(0.2f);
    EXPECT_TRUE(puff);
    Pass(2);
    EXPECT_FALSE(puff);
}

TEST_F(EffectsTest, TheFaderHoldsThenFadesAndQueuesOnlyWhatChangesSomething) {
    Add<Image>("Black");
    auto& fader = Add<FadeController>("Fader", {{"_image", "Black"}});
    EXPECT_EQ(FadeController::Instance(), &fader);
    std::string story;
    // Opaque for a second, then a second of fading; 0.9 seconds on it still holds, and at 2.1 it
    // is done.
    fader.Fade(1, 1, 1, 0, [&] { story += "clear "; });
    Pass(0.9f);
    EXPECT_EQ(fader.Alpha(), 1);
    Pass(1.2f);
    EXPECT_EQ(fader.Alpha(), 0);
    EXPECT_EQ(story, "clear ");
    // The screen is already clear, so this is dropped, callback and all.
    fader.AppendFade(0, 1, 1, 0, [&] { story += "never "; });
    fader.Fade(0, 0, 1, 1, [&] { story += "replaced "; });
    // The fade to black still runs, so this waits for it and takes the place of its callback:
    // "replaced" never gets into the story.
    fader.AppendFade(0, 1, 0.5f, 0, [&] { story += "appended "; });
    Pass(1.1f);
    // The first fade ended after 1 second; the second has just gone back to 1 and begun to fall.
    EXPECT_GT(fader.Alpha(), 0.5f);
    Pass(0.6f);
    EXPECT_EQ(fader.Alpha(), 0);
    EXPECT_EQ(story, "clear appended ");
}

TEST_F(EffectsTest, ANoticeBurstsAndGoes) {
    for (auto name : {"Base", "Burst"}) Add<Text>(name);
    auto& notice = Add<Kelvex::Common::Effects::ComboNotice>("Notice", {{"BaseText", "Base"}, {"BurstText", "Burst"}});
    auto base = World::Now().Find("Base"), burst = World::Now().Find("Burst");
    notice.Burst("x3");
    Pass(0.3f);
    EXPECT_GT(burst->LocalScale().x, 1);
    // There is no translation here, so it shows "x3" again and starts both clocks anew.
    notice.Burst();
    EXPECT_EQ(base->Find<Text>()->GetText(), "x3");
    // Past the burst's 0.5 seconds, but within the base's 1 second.
    Pass(0.7f);
    EXPECT_TRUE(base->IsActive());
    EXPECT_FALSE(burst->IsActive());
    Pass(0.5f);
    EXPECT_FALSE(base->IsActive());
}

TEST_F(EffectsTest, ABarShowsItsProgressAndRunsDown) {
    auto& fill = Add<Image>("Fill");
    auto& bar = Add<Kelvex::Games::Loading::ProgressBar>(
        "Bar", {{"_fillElement", "Fill"}, {"_fillMinimumAnchor", 0.2f}, {"_fillMaximumAnchor", 0.8f}, {"_completeColour", "#00FF00"}});
    // Red is the colour the bar has to keep until it is complete.
    fill.SetColour({1, 0, 0, 1});
    // The bar has no label text here, and setting one must do no harm.
    bar.SetLabel("nobody minds");
    bar.SetProgress(-0.2f);
    // The fill stops at its minimum anchor, while Progress keeps the value as given. The same
    // holds above 1.
    EXPECT_EQ(fill.Box().AnchorMax(), Vec2(0.2f, 1));
    EXPECT_EQ(bar.Progress, -0.2f);
    bar.SetProgress(0.5f);
    EXPECT_EQ(fill.GetColour(), (Colour{1, 0, 0, 1}));
    bar.SetProgress(1.5f);
    EXPECT_EQ(fill.Box().AnchorMax(), Vec2(0.8f, 1));
    EXPECT_EQ(fill.GetColour(), (Colour{0, 1, 0, 1}));
    EXPECT_EQ(bar.Progress, 1.5f);
    bool over = false;
    bar.DepleteOverDuration(2).OnComplete([&] { over = true; });
    Pass(1);
    // Half of the 2 seconds leave 0.5, not 0.75: it runs down from a full bar, not from the 1.5
    // set before.
    EXPECT_NEAR(bar.Progress, 0.5f, 1e-4);
    Pass(1);
    EXPECT_TRUE(over);
    EXPECT_EQ(bar.Progress, 0);
}

TEST_F(EffectsTest, APunchedTextComesBackToItsSize) {
    auto& text = Add<Text>("Count");
    auto& punchable = text.Object().Add<Kelvex::ProgressionBar::PunchableText>();
    int punches = 0;
    punchable.onPunch.Add([&] { ++punches; });
    punchable.Punch();
    Pass(0.1f);
    EXPECT_GT(text.Object().LocalScale().x, 1.1f);
    punchable.Punch(0.2f);
    Pass(0.3f);
    EXPECT_EQ(text.Object().LocalScale(), Vec3(1));
    SetFields(punchable, {{"killExistingPunches", true}});
    punchable.Punch();
    punchable.Punch();
    // Of the four calls, three raise onPunch.
    EXPECT_EQ(punches, 3);
}

// Builds the objects that the bar's fields name, then the bar itself, and keeps hold of what it
// shows.
struct AnimatedBarTest : EffectsTest {
    AnimatedBarTest() {
        for (auto name : {"Elements", "Small", "Medium", "Large", "Sparks"}) SceneObject::Create(name);
        Add<Text>("Count").Object().Add<Kelvex::ProgressionBar::PunchableText>();
        Add<Text>("Percentage").Object().Add<Animator>();
        Add<Animator>("Element").Object().Add<Kelvex::ProgressionBar::AnimatedBarElement>();
        SetFields(*World::Now().Find<Kelvex::ProgressionBar::AnimatedBarElement>(), {{"animator", "Element"}, {"particlesParent", "Sparks"}});
        bar = Add<Kelvex::ProgressionBar::AnimatedBar>(
            "Bar", {{"barElementsParent", "Elements"}, {"barElementTemplate", "Element"}, {"smallConfettiBurst", "Small"},
                    {"mediumConfettiBurst", "Medium"}, {"largeConfettiBurst", "Large"}, {"barFillText", "Count"},
                    {"barPercentageText", "Percentage"}, {"barPercentageAnimator", "Percentage"}, {"barFillCurve", {{0, 1}}}});
        count = World::Now().Find("Count")->Find<Text>();
        percentage = World::Now().Find("Percentage")->Find<Text>();
        for (auto name : {"Small", "Medium", "Large"}) bursts.push_back(World::Now().Find(name));
    }
    /// Plays a result to its end and tells what it shows.
    std::string Play(int right, int all) {
        // Cleared so that a percentage left from the last play can't pass for a new one.
        percentage->SetText("");
        bar->Initialise(right, all);
        bar->Play();
        // Just over the 3 seconds or so that the filling takes.
        Pass(3.2f);
        std::string shown = count->GetText() + " " + percentage->GetText();
        // Only active bursts are named, so one left on from an earlier play would show up here.
        for (auto& burst : bursts)
            if (burst->IsActive()) shown += " " + burst->Name();
        return shown;
    }
    Ref<Kelvex::ProgressionBar::AnimatedBar> bar;
    Ref<Text> count, percentage;
    std::vector<Ref<SceneObject>> bursts;
};

TEST_F(AnimatedBarTest, ShowsTheScoreWithItsConfetti) {
    EXPECT_EQ(Play(10, 10), "10/10 100% Large");
    EXPECT_EQ(Play(9, 10), "9/10 90% Medium");
    EXPECT_EQ(Play(7, 10), "7/10 70% Small");
    // 66.67 is cut to 66, and earns no confetti.
    EXPECT_EQ(Play(2, 3), "2/3 66%");
    EXPECT_EQ(Play(0, 10), "0/10 0%");
    // Nothing out of nothing has no percentage, hence the space at the end.
    EXPECT_EQ(Play(0, 0), "0/0 ");
    // More right answers than questions count as all of them.
    EXPECT_EQ(Play(12, 1), "1/1 100% Large");
}

TEST_F(AnimatedBarTest, TheGapsAddUpToTheirTime) {
    bar->Initialise(50, 50);
    EXPECT_EQ(World::Now().Find("Elements")->ChildCount(), 50);
    bar->Play();
    Pass(1.5f);
    // Half the time gives about half the elements; the room of 2 allows for frame steps.
    EXPECT_NEAR(std::stoi(count->GetText()), 25, 2);
    // The percentage waits until the bar is full.
    EXPECT_EQ(percentage->GetText(), "");
    Pass(1.7f);
    EXPECT_EQ(percentage->GetText(), "100%");
}

}
