/*
 * Plays the farm game through a simulated child that waits, taps at the plots' places on the
 * screen and reads what is shown. Each test starts at the first question, where the fixture leaves
 * it; Answer then calls the game directly, while harvesting and building go through taps or
 * through the farm manager. The clock stands still during questions, so the time checks rest on
 * the length of a turn: about 13.2 seconds, cut short when nothing can be done and lengthened by
 * time kept from earlier turns.
 */
#include <gtest/gtest.h>

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "core/tests/Ear.h"
#include "core/tests/The.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/log/Errors.h"
#include "engine/object/tests/SetFields.h"
#include "engine/ui/Button.h"
#include "games/zezuradev/ZezuradevGame.h"
#include "games/zezuradev/buildings/Farmhouse.h"
#include "games/zezuradev/farm/FarmManager.h"
#include "games/zezuradev/farm/FarmPlot.h"
#include "games/zezuradev/farm/FarmResource.h"
#include "games/zezuradev/life/RigidbodyFollower.h"
#include "games/zezuradev/menu/BuildMenu.h"
#include "tools/look/Child.h"
#include "tools/look/Cost.h"

using namespace Engine;
using namespace Kelvex::Games::Zezuradev;

namespace {

/// On the farm, at the first question; its four sheaves of wheat are ripe.
class ZezuradevTest : public testing::Test {
protected:
    ZezuradevTest() {
        child.ComeHome();
        child.GoTo("Zezuradev");
        child.Wait(3);
    }
    static FarmPlot& Plot(int number) { return *World::Now().Find("P" + std::to_string(number))->Find<FarmPlot>(); }
    static int Total() { return The<FarmManager>().TotalHarvest(); }
    static bool IsAsked() { return The<ZezuradevGame>().IsQuestionTime(); }

    /// A right answer of that value, as the school judges it.
    void Answer(int value) {
        Kelvex::Games::Common::Answer answer;
        answer.Value = value;
        // The game gets both calls that follow a right answer at once, so no test has to sit out
        // the lockout between them.
        The<ZezuradevGame>().QuestionAnsweredCorrectly(answer);
        The<ZezuradevGame>().CorrectAnswerLockoutEnded(answer);
        child.Wait(0.1);
        child.PressIfThere("Okay");
    }
    Vec2 PlaceOf(int plot) const { return child.PlaceOf("P" + std::to_string(plot)); }
    void Tap(int plot, int times = 1) {
        for (; times > 0; --times) child.Tap(PlaceOf(plot));
    }
    void Build(int plot, const std::string& field) {
        Tap(plot);
        child.Press(field);
        // A second tap on a button that has gone would mean nothing.
        child.Wait(0.5);
    }
    /// How long it takes until the next question.
    double WaitForQuestion() {
        // Gives up after 60 played seconds, so a question that does not come shows as a wrong
        // duration and not as an endless loop.
        double begin = child.Played();
        while (!IsAsked() && child.Played() < begin + 60) child.Wait(0.05);
        return child.Played() - begin;
    }
    /// All that grows.
    void Ripen() {
        for (auto& field : World::Now().FindAll<FarmField>()) field->AddBonus(1000, 0.1f);
        child.Wait(0.3);
    }
    /// The badge is told of it by such a message.
    Child child;
};

TEST_F(ZezuradevTest, EnoughRightAnswersOpenTheFarmAndWhatIsOverCountsNextTime) {
    SetFields(The<ZezuradevGame>(), {{"_questionBatchSize", 3}});
    child.Wait(20);
    child.ExpectToSee("2:00");
    // Two answers of 2 make 4 against a batch of 3: the second opens the farm and leaves 1, which
    // with the 2 of the last answer makes 3 again.
    Answer(2);
    EXPECT_TRUE(IsAsked());
    Tap(1);
    Answer(2);
    EXPECT_FALSE(IsAsked());
    EXPECT_EQ(Total(), 0);
    // Whoever turns the screen sees the same as before.
    child.Turn();
    child.Wait(0.1);
    EXPECT_EQ(Camera::Main()->Object().Position(), World::Now().Find("PlayView")->Position());
    // Once it is over the camera goes back, and the clock with it.
    EXPECT_NEAR(WaitForQuestion(), 13.2, 0.3);
    // These five seconds fall into question time and cost nothing: 120 less about 13.4 seconds of
    // play still reads 1:46.
    child.Wait(5);
    child.ExpectToSee("1:46");
    Answer(2);
    EXPECT_FALSE(IsAsked());
}

TEST_F(ZezuradevTest, TimeThatIsLeftWhenNothingCanBeDoneIsKept) {
    SetFields(The<FarmManager>(), {{"_levelTargets", {4, 1000}}});
    Answer(5);
    child.Wait(1);
    // The last sheaf fills the silo: now there is something to build.
    Tap(1, 4);
    EXPECT_EQ(Total(), 4);
    EXPECT_FALSE(IsAsked());
    Build(3, "Carrots");
    EXPECT_FALSE(Plot(4).IsBuildable());
    // With nothing ripe and nothing to build the turn ends early, and its unused seconds are kept.
    EXPECT_LT(WaitForQuestion(), 1.3);

    Answer(5);
    child.Wait(1);
    Ripen();
    Tap(1, 4);
    Tap(3, 4);
    EXPECT_EQ(Total(), 12);
    EXPECT_NEAR(WaitForQuestion(), 1.2, 0.2);

    // Some 20 seconds are kept by now. Twelve are given back, then the rest.
    Answer(5);
    EXPECT_NEAR(WaitForQuestion(), 25.2, 0.3);
    Answer(5);
    double last = WaitForQuestion();
    // What was still kept, roughly 3 to 11 seconds, comes on top of the usual 13.2.
    EXPECT_GT(last, 16);
    EXPECT_LT(last, 24);
    Answer(5);
    EXPECT_NEAR(WaitForQuestion(), 13.2, 0.3);
}

TEST_F(ZezuradevTest, AFullSiloBeginsAnewAndBringsOneFieldHoweverManyFingersChoose) {
    SetFields(The<FarmManager>(), {{"_levelTargets", {2, 3}}});
    auto& farm = The<FarmManager>();
    Answer(5);
    child.Wait(1);
    // Of these 5 only 2 were needed. The 3 left over must be dropped, or they would meet the next
    // target of 3 by themselves.
    farm.StoreHarvest(5);
    EXPECT_TRUE(Plot(2).IsBuildable());
    // What was over is gone; the last target goes on.
    farm.StoreHarvest(2);
    farm.StoreHarvest(1);
    Tap(2);
    child.ExpectToSee("What shall we grow here?");
    // The farmhouse is still small.
    EXPECT_FALSE(World::Now().Find("Sheep tile")->Find<Button>()->IsInteractable());
    auto wheat = World::Now().Find("Wheat tile")->Find<Button>(), carrots = World::Now().Find("Carrots tile")->Find<Button>();
    wheat->Press();
    // Wheat has been chosen already, so this calls the handler directly, as a second finger at the
    // same moment would; plot 2 must still hold one field.
    carrots->onClick();
    EXPECT_EQ(Plot(2).Object().FindAllBelow<FarmField>().size(), 1u);
    // Two were earned.
    Tap(3);
    child.Press("Later");
    EXPECT_TRUE(Plot(3).IsBuildable());
    Build(3, "Wheat");
    EXPECT_FALSE(Plot(4).IsBuildable());
    child.WaitToSee("Farm Hand", 1);
    EXPECT_EQ(The<Farmhouse>().CurrentTier(), 1);
    EXPECT_TRUE(World::Now().Find("Barn"));
}

TEST_F(ZezuradevTest, NothingIsBuiltAfterTheLastMoment) {
    Answer(5);
    child.Wait(1);
    Tap(1, 4);
    child.Wait(10);
    Tap(2);
    child.ExpectToSee("What shall we grow here?");
    auto wheat = World::Now().Find("Wheat tile")->Find<Button>();
    child.Wait(1);
    child.ExpectNotToSee("What shall we grow here?");
    // Calls the handler of a button whose menu has closed, as a press that comes too late would.
    // Neither this nor another tap on the plot may build anything.
    wheat->onClick();
    Tap(2);
    EXPECT_FALSE(Plot(2).Field);
    EXPECT_LT(WaitForQuestion(), 1.2);
    child.Wait(3);
    child.ExpectToSee("1:46");

    // The field is not lost, unless the clock runs out just then.
    Answer(5);
    child.Wait(1);
    Tap(2);
    child.ExpectToSee("What shall we grow here?");
    child.Press("Later");
    // Nine turns of about 13.3 seconds have gone when the loop ends, nearly all of the 120, so the
    // tap after it meets the last moment of the clock.
    for (int i = 0; i < 8; ++i) {
        WaitForQuestion();
        Answer(5);
    }
    Tap(2);
    child.WaitToSee("Time's up!");
    child.ExpectNotToSee("What shall we grow here?");
    child.Wait(1);
    EXPECT_TRUE(World::Now().Find("Me")->FindBelow<Animator>()->IsIn("Cheers"));
    child.WaitToSee("Well played!");
    child.ExpectRequest("POST /api/games/zezuradev/best_scores", {{"score", "4"}});
    child.ExpectToSee("Seed Sower");
}

TEST_F(ZezuradevTest, OnlyAPressInTheSceneHarvestsWithAFingerOrAMouse) {
    Answer(5);
    child.Wait(1.5);
    auto& hands = child.TheHands();
    // The press begins on the total, not on the field, so pulling the finger over plot 1 and
    // letting go there harvests nothing.
    hands.Hold(1, child.PlaceOf("Total"));
    hands.Pull(1, PlaceOf(1));
    hands.LetGo(1);
    EXPECT_EQ(Total(), 0);
    // A high crop covers the plot behind, and counts for its own.
    child.Tap(child.PlaceOf("P1") + Vec2(-40, 60));
    EXPECT_EQ(Total(), 1);
    Input::FeedPointer(PlaceOf(1));
    Input::FeedButton(0, true);
    child.Wait(0.1);
    Input::FeedButton(0, false);
    child.Wait(0.1);
    EXPECT_EQ(Total(), 2);
    // The other hand may rest on the screen.
    hands.Hold(2, PlaceOf(7));
    Tap(1);
    EXPECT_EQ(Total(), 3);
    hands.LetGo(2);
    // A finger that was on a field as the game stopped.
    hands.Hold(1, PlaceOf(1));
    Time::SetScale(0);
    child.Wait(30);
    hands.LetGo(1);
    EXPECT_EQ(Total(), 3);
    Time::SetScale(1);
    // Only the beginning of the time is given, so 1:50 to 1:59 will do; had the 30 stopped seconds
    // counted, it would be 1:30 or less.
    child.ExpectToSee("1:5");
    Tap(1);
    EXPECT_EQ(Total(), 4);
}

TEST_F(ZezuradevTest, EachHintIsShownUntilItWasFollowedOnce) {
    const std::string harvest = "Harvest what is ripe!", build = "The silo is full! Choose a place for a new field.";
    Answer(5);
    child.Wait(2.5);
    child.ExpectNotToSee(harvest);
    child.Wait(1);
    child.ExpectToSee(harvest);
    EXPECT_TRUE(World::Now().Find("HintArrow"));
    Tap(1);
    child.ExpectNotToSee(harvest);
    Tap(1, 3);
    child.Wait(3.2);
    child.ExpectToSee(build);
    // Eleven fits one arrow for each of the plots 2 to 12, all still fallow.
    EXPECT_EQ(World::Now().FindAll<Kelvex::Games::Common::ObjectScaler>().size(), 11u);
    WaitForQuestion();
    child.ExpectNotToSee(build);
    EXPECT_FALSE(World::Now().Find("HintArrow"));
    // Question time took the hint away before it was followed, so it returns in the next turn.
    Answer(5);
    child.Wait(3.5);
    child.ExpectToSee(build);
    Tap(2);
    // Opening the menu is enough to have followed the hint, even if the choice is put off.
    child.Press("Later");
    child.Wait(4);
    child.ExpectNotToSee(build);
    child.ExpectNotToSee(harvest);
}

TEST_F(ZezuradevTest, TheLastOfTwelveFieldsEarnsTheBadge) {
    Ear ear("Farmed all fields in Farmhouse");
    Answer(5);
    child.Wait(1);
    Tap(1);
    auto& farm = The<FarmManager>();
    // No farm has more to draw.
    const char* fields[] = {"Wheat", "Wheat", "Sheep", "Sheep", "Sheep", "Sheep", "Sheep", "Sheep", "Cows", "Cows", "Cows"};
    // Eleven fields go to plots 2 to 12, hence the index plot - 2. The check that begins each pass
    // shows that no earlier field earns the badge.
    for (int plot = 2; plot <= 12; ++plot) {
        EXPECT_EQ(ear.heard, 0);
        if (IsAsked()) Answer(5), child.Wait(1);
        farm.StoreHarvest(30);
        Build(plot, fields[plot - 2]);
    }
    child.Wait(0.2);
    EXPECT_EQ(ear.heard, 1);
    child.ExpectToSee("Harvest Hero");
    // A full silo has nothing more to give.
    farm.StoreHarvest(30);
    EXPECT_FALSE(IsAsked());
    child.Wait(0.2);
    EXPECT_EQ(ear.heard, 1);
    Ripen();
    child.Wait(1);
    EXPECT_LE(Cost::Of(child).triangles, 60000);
    EXPECT_TRUE(farm.FindFault().empty());
    // FindFault comes back empty for the farm as it stands, and must report something once this
    // one setting is changed.
    SetFields(farm, {{"_rankIncrement", 2}});
    EXPECT_FALSE(farm.FindFault().empty());
}

TEST_F(ZezuradevTest, WithoutAvatarsTheFarmIsAsGood) {
    // The fixture has already opened the game once, so the failure is set first and the game
    // entered anew to meet it.
    Kelvex::Avatar3D::AvatarAssetBundleLoader::Instance()->Failed = true;
    Log::ExpectError("[ZezuradevGame] AvatarAssetBundleLoader.Collection is null.");
    child.GoTo("Zezuradev");
    child.Wait(3);
    The<Farmhouse>().TierUp();
    Answer(5);
    EXPECT_FALSE(IsAsked());
    Tap(1);
    EXPECT_EQ(Total(), 1);
}

/// Nine seconds a question, 85 of 100 right; in the field two taps a second.
TEST_F(ZezuradevTest, AnAverageChildHarvestsAsMuchAsWasReckoned) {
    auto& menu = The<BuildMenu>();
    while (!child.Sees("Time's up!")) {
        if (IsAsked()) {
            child.Wait(9);
            if (Random::Float() < 0.85f) Answer(Random::Float() < 0.7f ? 3 : 2);
            continue;
        }
        child.Wait(0.5);
        int wanted = 0;
        // Going down from 12, a buildable plot replaces whatever was wanted, and a ripe one
        // replaces only another ripe one. So the lowest buildable plot wins, else the lowest ripe
        // one: with 1 and 3 ripe and 5 buildable, it is 5.
        for (int plot = 12; plot > 0; --plot)
            if (Plot(plot).IsHarvestable() && !(wanted && Plot(wanted).IsBuildable())) wanted = plot;
            else if (Plot(plot).IsBuildable()) wanted = plot;
        if (wanted) Tap(wanted);
        if (menu.Hidden()) continue;
        child.Wait(1);
        const char* best[] = {"Wheat", "Sheep", "Bees", "Maize"};
        child.PressIfThere(best[std::min(The<Farmhouse>().CurrentTier(), 3)]);
    }
    // Chance decides the answers, so about a fifth either way is allowed: 122 to 184.
    EXPECT_NEAR(Total(), 153, 31);
}

TEST_F(ZezuradevTest, WhatOneSeesOfAnAnimalGoesAndLooksWhereItsBodyRolls) {
    auto& body = SceneObject::Create("Roller").Add<RigidBody>();
    body.gravity = 0;
    auto& look = SceneObject::Create("Look");
    auto& follower = AddWith<RigidbodyFollower>(look, {{"_rigidbody", "Roller"}});
    child.Wait(0.2);
    EXPECT_FALSE(follower.IsMoving());
    body.SetVelocity({1, 0, 0});
    child.Wait(0.1);
    // Half a turn takes half a second.
    EXPECT_NEAR(look.Euler().y, 36, 12);
    // At 360 degrees a second, 0.1 seconds bring 36 degrees and the full 90 take a quarter of a
    // second, so by now the turn is complete.
    child.Wait(0.4);
    EXPECT_NEAR(look.Euler().y, 90, 1);
    EXPECT_EQ(look.Position(), body.Object().Position());
    body.SetVelocity({0, 0, 0});
    child.Wait(0.1);
    EXPECT_FALSE(follower.IsMoving());
    EXPECT_NEAR(look.Euler().y, 90, 1);
}

TEST_F(ZezuradevTest, WhatIsRipeMayBeThrownOut) {
    auto& nest = SceneObject::Create("Nest");
    nest.SetPosition({0, 50, 0});
    nest.SetEuler({0, 90, 0});
    auto& egg = SceneObject::Create("Egg").Add<RigidBody>();
    egg.gravity = 0;
    auto& hen = SceneObject::Create("Hen", &Plot(1).Field->Object());
    // Kept inactive until its fields are set, since Harvest runs on start and uses _readyIndicator
    // without a check. The field above it in the tree supplies the growing speed.
    hen.SetActive(false);
    SceneObject::Create("Sign", &hen).Add<Kelvex::Games::Common::ObjectScaler>();
    auto& resource = hen.Add<FarmResource>();
    SetFields(resource, {{"_minChargeTime", 0.5}, {"_maxChargeTime", 0.5}, {"_harvestValue", 7}, {"_readyIndicator", "Sign"}, {"_indicatorTarget", "Nest"},
                         {"_mobileIndicator", "Egg"}, {"_appearForce", {0, 0, 2}}});
    hen.SetActive(true);
    child.Wait(0.4);
    EXPECT_FALSE(resource.Harvestable());
    child.Wait(0.6);
    ASSERT_TRUE(resource.Harvestable());
    // Along the nest's own axes.
    EXPECT_GT(egg.Object().Position().x, 0.2f);
    // A quarter turn about y lays the nest's z axis along the world's x, so a force of 2 along z
    // moves the egg in x alone.
    EXPECT_NEAR(egg.Object().Position().z, 0, 0.01f);
    EXPECT_EQ(resource.Harvest(), 7);
    EXPECT_FALSE(resource.Harvestable());
}

}
