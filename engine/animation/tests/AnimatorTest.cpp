/*
 * Checks an animator on a small tree of objects, with state machines read from JSON as content
 * would give them. Parameters are set or states played, frames of a tenth of a second pass, and
 * the object's place is compared with what the clips add to its own. A behaviour attached to the
 * states writes each entry and exit into a story, which also shows their order.
 */
#include "engine/animation/Animator.h"

#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/log/Errors.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"

using namespace Engine;

namespace {

// Outside the fixture because the behaviours that write here are made from content and are given
// no pointer to the test.
std::string story;
double played = 0;

struct Teller : StateBehaviour {
    std::string word;
    // Not described, so content cannot set it. Counting from 1 shows that `OnEnabled` came before
    // the first entry, and separate counts show that each state has a behaviour of its own.
    int times = 0;
    void OnEnabled() override { times = 1; }
    void OnStateEnter(Animator&, const At& at) override {
        EXPECT_EQ(at.fullPath, Animator::Id("Base." + word));
        EXPECT_EQ(at.name, Animator::Id(word));
        story += word + std::to_string(times++) + " ";
    }
    void OnStateExit(Animator&, const At& at) override {
        story += "/" + word + " ";
        played = at.part;
    }
    DESCRIBE(Teller, (), word)
};
REGISTER_TYPE(Teller)

AssetRef<StateMachine> Machine(const char* layers) {
    AssetRef<StateMachine> machine;
    // Wraps the layers in an inline asset, so the tests go through the same reading as a reference
    // in content.
    KindOf<AssetRef<StateMachine>>().Read(Json{{"StateMachine", {{"layers", Json::parse(layers)}}}}, &machine, Reader());
    return machine;
}

struct AnimatorTest : testing::Test {
    void SetUp() override {
        ProcessWideValues::EmptyAll();
        story.clear();
        Time::Drive(true);
        World::Now().OpenEmpty("test");
        auto& door = SceneObject::Create("Door");
        door.SetLocalPosition({10, 0, 0});
        // The handle hangs two levels below the door, so the clip's track has to find it by name
        // deeper than among the direct children.
        SceneObject::Create("Handle", &SceneObject::Create("Frame", &door));
        animator = &door.Add<Animator>();
        // The clip moves x by 2 and turns the handle by 90 degrees within a second. Its track for
        // a bell has no object to move, which is why tests that play this clip expect an error.
        animator->machine = Machine(R"([{"states": [
            {"name": "Closed", "behaviours": [{"Teller": {"word": "Closed"}}],
             "transitions": [{"to": "Open", "when": ["Knock", "!Locked", "Strength > 2"]}]},
            {"name": "Open", "behaviours": [{"Teller": {"word": "Open"}}],
             "transitions": [{"to": "Closed", "exitTime": 1, "blend": 0.2}],
             "clip": {"AnimationClip": {"tracks": [
                {"property": "x", "curve": ["linear", [0, 0], [1, 2]]},
                {"object": "Handle", "property": "turnZ", "curve": ["linear", [0, 0], [1, 90]]},
                {"object": "Bell", "property": "scale", "curve": "linear"}]}}}]}])");
    }
    void TearDown() override {
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
    void Pass(int frames) {
        while (frames-- > 0) {
            Time::BeginFrame(0.1);
            World::Now().RunStarts();
            World::Now().RunLateFrames();
        }
    }
    float X() { return animator->Object().LocalPosition().x; }
    Animator* animator;
};

TEST_F(AnimatorTest, ChangesStatesByItsConditionsAndBlendsBack) {
    Log::ExpectError("A clip on Door moves what is not there: Bell scale");
    animator->SetTrigger("Knock");
    animator->SetBool("Locked", true);
    animator->SetNumber("Strength", 3);
    // One condition of three fails, so the state stays and the trigger is kept until the door is
    // unlocked.
    Pass(2);
    EXPECT_TRUE(animator->IsIn("Closed"));
    animator->SetBool("Locked", false);
    Pass(1);
    EXPECT_TRUE(animator->IsIn("Open"));
    EXPECT_FALSE(animator->GetBool("Knock")) << "used up";
    // Half of the clip: 10 + 2 * 0.5 and half of 90 degrees.
    Pass(5);
    EXPECT_NEAR(X(), 11, 1e-4);
    EXPECT_NEAR(animator->Object().Below("Handle")->LocalEuler().z, 45, 1e-2);
    Pass(5);
    EXPECT_TRUE(animator->IsIn("Closed"));
    EXPECT_EQ(X(), 12);
    // The closed state has no clip and so stands for the object's own place, 10. Halfway through
    // the blend of 0.2 s that gives the middle between 12 and 10.
    Pass(1);
    EXPECT_NEAR(X(), 11, 1e-4);
    EXPECT_TRUE(animator->IsBlending());
    Pass(1);
    EXPECT_EQ(X(), 10);
    EXPECT_FALSE(animator->IsBlending());
    // Without a blend the old state is left before the new one is entered; with one, it is left
    // when the blend is over, after the new entry.
    EXPECT_EQ(story, "Closed1 /Closed Open1 Closed2 /Open ");
    EXPECT_NEAR(played, 1.2, 1e-4) << "it went on while the next state took over";
}

TEST_F(AnimatorTest, PlaysAtOnceAndBeginsAnewWhenItComesBack) {
    Log::ExpectError("A clip on Door moves what is not there: Bell scale");
    animator->Play("Base.Open");
    // An unknown state changes nothing: the open state plays on.
    animator->Play("Nowhere");
    Pass(5);
    EXPECT_NEAR(X(), 11, 1e-4);
    animator->Object().SetActive(false);
    // What is set while the object is off does not outlast its return: it begins in its first
    // state, without the trigger and at its own place.
    animator->SetTrigger("Knock");
    animator->Play("Open");
    animator->Object().SetActive(true);
    EXPECT_EQ(X(), 10);
    EXPECT_TRUE(animator->IsIn("Closed"));
    EXPECT_FALSE(animator->GetBool("Knock"));
    animator->CrossFade("Open", 0.5f);
    EXPECT_TRUE(animator->IsIn("Open"));
    // Without a machine, playing and passing a frame must do no harm and leave the object where it
    // is.
    animator->machine = nullptr;
    animator->Play("Open");
    Pass(1);
    EXPECT_EQ(X(), 10);
}

TEST_F(AnimatorTest, MovesFromWhereOthersPutItsObject) {
    Log::ExpectError("A clip on Door moves what is not there: Bell scale");
    animator->Play("Open");
    Pass(1);
    // The new place becomes the base for the whole clip: at 0.5 s x is 20 + 1, not 20 plus what
    // was still to come. No track moves y, so it stays at 5.
    animator->Object().SetLocalPosition({20, 5, 0});
    Pass(4);
    EXPECT_NEAR(X(), 21, 1e-4);
    EXPECT_EQ(animator->Object().LocalPosition().y, 5);

    auto& popup = SceneObject::Create("Popup");
    auto& group = popup.Add<CanvasGroup>();
    popup.Add<Animator>().machine = Machine(R"([{"states": [{"name": "Appear", "clip": {"AnimationClip": {"tracks": [
        {"property": "scale", "curve": ["linear", [0, 0], [0.2, 1]]},
        {"property": "opacity", "curve": ["linear", [0, 0], [0.2, 1]]}]}}}]}])");
    // Set before the first frame, this is the scale that the clip's values are multiplied with: 3
    // * 0.5 after half of its 0.2 s.
    popup.SetLocalScale(3);
    Pass(1);
    EXPECT_FLOAT_EQ(popup.LocalScale().x, 1.5f);
    EXPECT_FLOAT_EQ(group.opacity, 0.5f);
    Pass(1);
    EXPECT_EQ(popup.LocalScale(), Vec3(3));
    group.SetOpacity(0.3f);
    Pass(1);
    EXPECT_EQ(group.opacity, 0.3f) << "left alone when the clip is over";
}

TEST_F(AnimatorTest, MixesClipsByANumberAndLetsLaterLayersWin) {
    animator->machine = Machine(R"([
        {"states": [{"name": "Go", "mixBy": "Speed", "mix": [
            {"at": 0, "clip": {"AnimationClip": {"tracks": [{"property": "y", "curve": [[0, 0], [1, 0]]}]}}},
            {"at": 2, "clip": {"AnimationClip": {"tracks": [{"property": "y", "curve": [[0, 8], [1, 8]]}]}}}]}],
         "fromAny": [{"to": "Go", "when": ["Speed > 0"]}]},
        {"name": "Face", "states": [{"name": "Plain"}, {"name": "Big", "clip": {"AnimationClip": {"loop": true, "tracks": [
            {"property": "y", "curve": ["linear", [0, 1], [0.4, 5]]}]}}}]}])");
    auto y = [&] { return animator->Object().LocalPosition().y; };
    // 0.5 is a quarter of the way from 0 to 2, so y is a quarter of 8. A number above the last
    // clip's plays that one alone.
    animator->SetNumber("Speed", 0.5f);
    Pass(1);
    EXPECT_EQ(y(), 2);
    animator->SetNumber("Speed", 9);
    Pass(1);
    EXPECT_EQ(y(), 8);
    animator->Play("Big", 1);
    // The clip loops every 0.4 s, so after 0.5 s it is 0.1 s into its second round: 1 + 4 * 0.25 =
    // 2. Four more frames are one whole round and give 2 again.
    Pass(5);
    EXPECT_NEAR(y(), 2, 1e-4);
    animator->SetWeight("Face", 0.25f);
    Pass(4);
    EXPECT_NEAR(y(), 0.25f * 2 + 0.75f * 8, 1e-4);
    // Neither the first layer's weight nor that of a layer which does not exist has any effect.
    animator->SetWeight(0, 0);
    animator->SetWeight("Feet", 1);
    animator->SetWeight("Face", 0);
    Pass(1);
    EXPECT_NEAR(y(), 8, 1e-4) << "the first layer is what the others lie over";
}

}
