/*
 * Runs the small behaviours, and the switch, through simulated time. Machine builds a bare
 * animator for the tests that need one, and Pass moves time on so that each check falls clearly
 * before or after a delay. Objects are switched on and off by hand to set off the behaviours.
 */
#include "core/scenes/SmallBehaviours.h"

#include "core/ui/Switch.h"
#include "engine/ui/tests/UiFixture.h"

namespace {

struct SmallBehavioursTest : UiTest {
    /// An object that plays a machine of these states; they last a second each.
    Animator& Machine(const char* name, const std::vector<std::string>& states) {
        auto clip = std::make_shared<AnimationClip>();
        clip->length = 1;
        auto machine = std::make_shared<StateMachine>();
        machine->layers.resize(1);
        for (auto& state : states) machine->layers[0].states.push_back({state, clip});
        // The first state can go to the last by the trigger "Play", which is what the arrow sets.
        // With a single state this leads back to itself.
        machine->layers[0].states[0].transitions = {{states.back(), {"Play"}}};
        auto& object = SceneObject::Create(name);
        // Off while it is put together, so that the animator does not begin before it has its
        // machine.
        object.SetActive(false);
        auto& animator = object.Add<Animator>();
        animator.machine = machine;
        return animator;
    }
};

TEST_F(SmallBehavioursTest, AnArrowPlaysOnceItsDelayIsOver) {
    auto& arrow = Machine("arrow", {"Still", "Pointing"});
    // The delay is read in OnStarted, so it has to be set before then.
    Add<ArrowController>(arrow.Object()).SetDelay(0.3f);
    Pass(0.2f);
    EXPECT_TRUE(arrow.IsIn("Still"));
    // 0.2 + 0.3 = 0.5 seconds in all, past the delay of 0.3.
    Pass(0.3f);
    EXPECT_TRUE(arrow.IsIn("Pointing"));
}

TEST_F(SmallBehavioursTest, ASwitchPlaysItsStates) {
    auto& animator = Machine("switch", {"Off Instant", "On Instant", "Switch On", "Switch Off"});
    auto& lamp = SceneObject::Create("lamp");
    auto& toggle = Add<Common::Components::Switch>(
        animator.Object(), {{"animator", "switch"}, {"onToggledOn", "lamp.SetActive(false)"}});
    toggle.SetStateOn(true);
    EXPECT_TRUE(animator.IsIn("On Instant"));
    // Setting the state did not raise onToggledOn, or the lamp would be off; the later toggle to
    // on does raise it.
    EXPECT_TRUE(lamp.IsActive());
    toggle.Toggle();
    EXPECT_TRUE(animator.IsIn("Switch Off"));
    toggle.Toggle();
    EXPECT_TRUE(animator.IsIn("Switch On"));
    EXPECT_FALSE(lamp.IsActive());
    // The switch must keep its own state even when its animator is off.
    animator.SetOn(false);
    toggle.SetStateOff(false);
    EXPECT_FALSE(toggle.On());
}

TEST_F(SmallBehavioursTest, AStateSetsItsFlagAndPicksTheNextAtRandom) {
    auto& animator = Machine("pet", {"Idle"});
    // Machine cannot add behaviours to states, so its machine is replaced by one read from JSON.
    // Each random list holds a single name, which makes the pick certain.
    KindOf<AssetRef<StateMachine>>().Read(Json::parse(R"({"StateMachine": {"layers": [{"states": [
        {"name": "Idle", "behaviours": [{"AnimatorBoolToggle": {"animatorBoolName": "Calm"}}]},
        {"name": "Sniff", "behaviours": [{"AnimatorRandomBehaviour": {"statesNames": ["Sleep"]}}]},
        {"name": "Sleep", "behaviours": [{"AnimatorRandomBehaviour": {"statesNames": ["Sleep"]}}]}]}]}})"),
                                          &animator.machine, Reader());
    animator.Object().SetActive(true);
    EXPECT_TRUE(animator.GetBool("Calm"));
    animator.Play("Sniff");
    // Leaving Idle sets the opposite of the entry value.
    EXPECT_FALSE(animator.GetBool("Calm"));
    Pass(0.5f);
    // Sleep can only pick itself, so it starts no further fade and stays.
    EXPECT_TRUE(animator.IsIn("Sleep"));
}

TEST_F(SmallBehavioursTest, APuffShowsHoldsAndGoes) {
    auto& effect = SceneObject::Create("effect");
    auto& puff = Element("puff", effect, {100, 100});
    auto& image = puff.Object().Add<Image>();
    Add<CoinsPoofEffect>(effect, {{"poofEffectObj", "puff"}, {"poofEffectImage", "puff"}});
    // The second round shows that a puff starts afresh from its small scale after it has ended
    // once.
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(puff.Object().LocalScale(), Vec3(0.5f));
        // Past the growth of 0.1 seconds and within the hold, which lasts until 0.35. The shake
        // turns the puff and leaves its scale at 0.9.
        Pass(0.2f);
        EXPECT_NEAR(puff.Object().LocalScale().x, 0.9f, 0.001f);
        EXPECT_EQ(image.GetColour().a, 1);
        // At 0.6 seconds the whole run of 0.45 is over.
        Pass(0.4f);
        EXPECT_FALSE(effect.IsActive());
        effect.SetActive(true);
    }
}

TEST_F(SmallBehavioursTest, PanelsPauseTheGameAndTheLastGivesItsPaceBack) {
    // Not 1, so that going back to a fixed normal pace would fail the test.
    Time::SetScale(0.5f);
    auto &panel = SceneObject::Create("panel"), &question = SceneObject::Create("question");
    panel.Add<PauseTimeOnEnable>();
    question.Add<PauseTimeOnEnable>();
    // The question still holds the game, so the first panel to go must not start time again.
    panel.SetActive(false);
    EXPECT_EQ(Time::Scale(), 0);
    question.SetActive(false);
    EXPECT_EQ(Time::Scale(), 0.5f);
}

TEST_F(SmallBehavioursTest, ThingsEndThemselves) {
    using Kelvex::Utils::SelfDestruct;
    // Held as references that turn false once their object is destroyed.
    Ref<SceneObject> late = Add<SelfDestruct>(SceneObject::Create("late"), {{"delay", 0.5}}).Object(),
                     hidden = Add<SelfDestruct>(SceneObject::Create("hidden"), {{"delay", 0.5}}).Object(),
                     fleeting = Add<SelfDestruct>(SceneObject::Create("fleeting"), {{"destroyOnDisable", true}}).Object();
    Pass(0.3f);
    hidden->SetActive(false);
    // Its delay is the default of 1 second, so after 0.3 only the switching off can have destroyed
    // it.
    fleeting->SetActive(false);
    Frame();
    EXPECT_TRUE(late);
    EXPECT_FALSE(fleeting);
    Pass(0.5f);
    EXPECT_FALSE(late);
    // It was switched off before its 0.5 seconds were over, and its timer did not end it while it
    // was off.
    EXPECT_TRUE(hidden);
}

}
