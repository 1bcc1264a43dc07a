/*
 * Plays clips on a small creature while the test moves the clock on by tenths of a second. The
 * tests go up in layers: first the figure, which plays, fades and holds clips, then the executor
 * from ArmatureUtil, which decides whether a request may break in and calls back at the end of a
 * clip, and last the wrapper, which makes a figure by name from a set. The fixture builds the
 * creature anew for each test, and callbacks leave their traces in story.
 */
#include <gtest/gtest.h>

#include "avatars/flat/ArmatureAnimationExecutor.h"
#include "avatars/flat/ArmatureWrapper.h"
#include "engine/base/ProcessWide.h"
#include "engine/log/Errors.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

using namespace Engine;
using namespace Kelvex::GamesFramework::Characters;

namespace {

/// A creature of a body and an eye, whose clips last from half a second to two.
struct FlatFigureTest : testing::Test {
    SceneObject* creature;
    Ref<FlatFigure> figure;
    std::string story;

    void SetUp() override {
        // Process-wide values outlast a single test, so they are emptied before and after each
        // one. TearDown closes the world first, while those values are still there for its
        // objects.
        ProcessWideValues::EmptyAll();
        Time::Drive(true);
        World::Now().OpenEmpty("test");
        creature = &SceneObject::Create("Creature");
        auto& body = SceneObject::Create("Body", creature);
        SceneObject::Create("Eye", &body).Add<SpriteRenderer>();
        figure = creature->Add<FlatFigure>();
        // The jump rises 10 in one second, so the height shows how far it has come: 5 is half a
        // second. Walk moves the eye and leaves the body alone, and land turns the body without
        // lifting it.
        KindOf<decltype(figure->clips)>().Read(Json::parse(R"({
            "idle": {"AnimationClip": {"loop": true, "tracks": [{"object": "Body", "property": "y", "curve": ["linear", [0, 0], [1, 0]]}]}},
            "jump": {"AnimationClip": {"tracks": [{"object": "Body", "property": "y", "curve": ["linear", [0, 0], [1, 10]]}]}},
            "land": {"AnimationClip": {"tracks": [{"object": "Body", "property": "turnZ", "curve": ["linear", [0, 0], [0.5, 90]]}]}},
            "walk": {"AnimationClip": {"loop": true, "tracks": [{"object": "Eye", "property": "x", "curve": ["linear", [0, 0], [2, 2]]}]}}})"),
                                               &figure->clips, Reader());
    }
    void TearDown() override {
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
    void Pass(float seconds) {
        // Adding a half before cutting to a whole number keeps a rounding error in the float from
        // losing a frame: 0.9 gives 9 frames. In each of them the clock moves before the routines
        // that depend on it run.
        for (int frames = int(seconds * 10 + 0.5f); frames-- > 0;) {
            Time::BeginFrame(0.1);
            World::Now().RunStarts();
            Routines::RunDue();
            World::Now().RunLateFrames();
        }
    }
    float Height() const { return creature->Child("Body")->LocalPosition().y; }
    void Tell() { story += "!"; }
};

}

TEST_F(FlatFigureTest, PlaysClipsByNameAndGoesOverFromOneToAnother) {
    figure->Completed.Add([this](const std::string& clip) { story += clip + " "; });
    // The 2 stands for rounds, so a clip of one second lasts two. At 1.5 seconds the height is 5
    // again, and after the end it stays at 10.
    auto jump = figure->Play("jump", 2);
    EXPECT_EQ(jump->Duration(), 2);
    Pass(0.5f);
    EXPECT_NEAR(Height(), 5, 1e-3);
    Pass(1);
    EXPECT_NEAR(Height(), 5, 1e-3) << "the second round";
    EXPECT_FALSE(jump->IsCompleted());
    Pass(1);
    EXPECT_TRUE(jump->IsCompleted());
    EXPECT_NEAR(Height(), 10, 1e-3) << "it stays as the clip ended";

    // Both stand still while one goes over into the other.
    auto walk = figure->FadeIn("walk", 1);
    Pass(0.4f);
    // After 0.4 of a fade of one second, the height is 0.6 times the 10 of the jump plus 0.4 times
    // 0.
    EXPECT_NEAR(Height(), 6, 1e-3);
    Pass(1.6f);
    EXPECT_NEAR(Height(), 0, 1e-3);
    // Of the 2 seconds since FadeIn, the first went to the fade, with the walk standing at its
    // start. One second of walking then moves the eye by 1.
    EXPECT_NEAR(creature->Below("Eye")->LocalPosition().x, 1, 1e-3);
    Pass(9);
    EXPECT_FALSE(walk->IsCompleted());
    figure->PlayFrom("jump", 0.9f);
    Pass(0.1f);
    EXPECT_NEAR(Height(), 10, 1e-3);
    // The clip is held at 0.3 seconds, a height of 3, and does not complete however long it
    // stands.
    auto stands = figure->StandAt("jump", 0.3f);
    Pass(3);
    EXPECT_NEAR(Height(), 3, 1e-3);
    EXPECT_FALSE(stands->IsCompleted());
    // The looping walk ran for 11 seconds and the held clip for 3, and neither reported an end.
    EXPECT_EQ(story, "jump jump ");
    Log::ExpectError("The figure Creature has no clip fly");
    // An unknown name is logged and gives an empty result, so callers have to check it before use.
    EXPECT_FALSE(figure->Play("fly"));
}

TEST_F(FlatFigureTest, APoliteRequestWaitsForTheEndOfTheClip) {
    auto player = ArmatureUtil::GetConcurrentExecutor(*figure);
    EXPECT_EQ(player->CurrentAnimationClipName(), "");
    EXPECT_TRUE(player->PlayAnimationIfNotBusy("jump"));
    EXPECT_FALSE(player->PlayAnimationIfNotBusy("land"));
    StartRoutine(*figure, player->PlayAnimationWhenCurrentIsDone("land"));
    Pass(0.9f);
    EXPECT_EQ(player->CurrentAnimationClipName(), "jump");
    Pass(0.2f);
    EXPECT_EQ(player->CurrentAnimationClipName(), "land");
    // It insists. The block of what it broke off ends before its own.
    player->PlayAndStop("jump");
    // Land began at about 1 second and lasts half a second, so its block is over by 1.7. The
    // request gets through although the jump, begun at 1.1, would run until 2.1.
    Pass(0.6f);
    EXPECT_TRUE(player->PlayAnimationIfNotBusy("land"));
    player->LoopAnimation("walk");
    EXPECT_TRUE(player->PlayAnimationIfNotBusy("jump")) << "what goes on without end blocks nobody";
    // GoToAndStop does not change the name that the player reports.
    player->GoToAndStop("land");
    EXPECT_EQ(player->CurrentAnimationClipName(), "jump");
}

TEST_F(FlatFigureTest, CallsOnceWhenTheClipIsOver) {
    auto player = ArmatureUtil::GetConcurrentExecutor(*figure);
    // Inside a test, this has the type of a class derived from the fixture. The cast makes the
    // object and the method name the same class.
    Callback<> tell(static_cast<FlatFigureTest*>(this), &FlatFigureTest::Tell);
    player->ExecuteActionWhenAnimationComplete(tell);
    player->PlayAndStop("jump");
    player->ExecuteActionWhenAnimationComplete(tell);
    // Asking again with the same callback does not add a second call, and the request made before
    // anything played adds none either.
    player->ExecuteActionWhenAnimationComplete(tell);
    Pass(0.9f);
    EXPECT_EQ(story, "");
    Pass(2);
    EXPECT_EQ(story, "!");
    // Dropped by the next clip, by itself, and with the player.
    player->PlayAndStop("land");
    player->ExecuteActionWhenAnimationComplete(tell);
    player->LoopAnimation("walk");
    player->PlayAndStop("land");
    player->ExecuteActionWhenAnimationComplete(tell);
    player->CancelAnimationCompleteAction(tell);
    Pass(1);
    player->PlayAndStop("land");
    player->ExecuteActionWhenAnimationComplete(tell);
    StartRoutine(*figure, player->PlayAnimationWhenCurrentIsDone("jump"));
    // The waiting routine was started on the figure and so is not stopped by the figure when the
    // player goes. It must still neither play the jump nor call the action.
    player.reset();
    Pass(1);
    EXPECT_EQ(story, "!");
    EXPECT_EQ(figure->Now()->Name(), "land");
}

TEST_F(FlatFigureTest, ComesBackToItsIdleClipWhenItIsFree) {
    auto player = ArmatureUtil::GetConcurrentExecutor(*figure, "idle");
    EXPECT_EQ(figure->Now()->Name(), "idle");
    EXPECT_FALSE(player->PlayAnimationIfNotBusy("jump")) << "the first round of the idle clip counts too";
    Pass(1.1f);
    EXPECT_TRUE(player->PlayAnimationIfNotBusy("jump"));
    player->ExecuteActionWhenAnimationComplete({static_cast<FlatFigureTest*>(this), &FlatFigureTest::Tell});
    Pass(0.5f);
    EXPECT_EQ(figure->Now()->Name(), "jump");
    Pass(0.7f);
    EXPECT_EQ(figure->Now()->Name(), "idle");
    // The player keeps the name of the last clip asked of it. The return to idle shows in the
    // figure's Now alone.
    EXPECT_EQ(player->CurrentAnimationClipName(), "jump");
    EXPECT_EQ(story, "!");
}

TEST_F(FlatFigureTest, IsMadeByNameAndWearsItsSkin) {
    auto set = std::make_shared<FlatFigures>();
    auto pink = std::make_shared<Sprite>();
    set->name = "creatures";
    set->figures["frog"] = *creature;
    set->skins["pink"]["Eye"] = pink;
    auto& place = SceneObject::Create("Place");
    place.SetLayer(7);
    auto& wrapper = place.Add<ArmatureWrapper>();
    // The names are set before the model is made, because its constructor is what fills Armature.
    wrapper.SkeletonDataName = set, wrapper.ArmatureName = "frog", wrapper.SkinName = "pink";
    ArmatureWrapperModel model(wrapper, &place);
    ASSERT_TRUE(wrapper.Armature);
    EXPECT_EQ(wrapper.Armature->Object().Parent(), &place);
    EXPECT_EQ(wrapper.Armature->Part("Eye")->sprite, pink);
    EXPECT_EQ(wrapper.Armature->Part("Eye")->Object().Layer(), 7);
    // The figure in the set serves as a pattern: the skin goes onto the copy, and the original eye
    // keeps no sprite.
    EXPECT_EQ(figure->Part("Eye")->sprite, nullptr);
    // Every call makes a new executor, so a caller who wants to keep its blocks and callbacks has
    // to hold on to one.
    EXPECT_NE(model.GetConcurrentExecutor(), model.GetConcurrentExecutor());
    Log::ExpectError("Among the figures creatures there is no toad");
    wrapper.ArmatureName = "toad";
    EXPECT_FALSE(ArmatureWrapperModel(wrapper).GetConcurrentExecutor());
}
