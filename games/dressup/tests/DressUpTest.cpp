/*
 * Plays matches through the interface, with a simulated child and simulated friends, and checks
 * the settings separately. The fixture brings the child home; a test then enters the lobby, lets
 * friends join if it needs them, and calls Begin, which stops at the first question. Answer opens
 * the wardrobe without going through the question on the screen. Waits stand between the steps
 * because clothes, pictures and rounds need game time to arrive.
 */
#include <gtest/gtest.h>

#include "core/tests/Ear.h"
#include "engine/log/Errors.h"
#include "engine/object/World.h"
#include "engine/object/tests/SetFields.h"
#include "framework/game/IGameLifecycle.h"
#include "games/dressup/DressUpGame.h"
#include "games/dressup/clothes/DressUpClothesApplier.h"
#include "games/dressup/clothes/DressUpClothesUI.h"
#include "games/dressup/players/DressUpBot.h"
#include "questions/display/JudgingDisplay.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::DressUp;

namespace {

TEST(DressUpSettingsTest, EverybodyHasTheSameThemesAndSharesTheTimeAmongThem) {
    DressUpSettingsSO settings, other;
    auto order = settings.Shuffle(417);
    EXPECT_EQ(order, other.Shuffle(417));
    EXPECT_NE(order, other.Shuffle(418));
    EXPECT_EQ(std::set(order.begin(), order.end()).size(), 8u);
    EXPECT_EQ(std::ranges::count(order, "defaultTheme"), 0);
    settings.Initialise();
    // Nine steps through eight themes: the ninth, at index 8, has to come back to index 0.
    for (int round = 0; round < 9; ++round) EXPECT_EQ(settings.IncrementCurrentTheme(), settings.shuffledThemes[std::size_t(round % 8)]);

    EXPECT_EQ(settings.SetRoundTimesBasedOnClock(100), 115);
    EXPECT_EQ(settings.themeActiveTimer, 33);
    settings.SetTimeSync();
    EXPECT_EQ(settings.TimeSync().phase, "Tutorial");
    // The third round ends three equal stretches of 38 seconds, 114 in all, after the tutorial's
    // prompt.
    EXPECT_EQ((settings.roundTimes[2].roundTimeEnd - settings.tutorialRoundTime.themePromptTimeEnd).TotalSeconds(), 3 * 38);
}

/// A signed-in child on the stage, against a computer that does nothing.
class DressUpTest : public testing::Test {
protected:
    DressUpTest() {
        child.ComeHome();
    }
    void EnterLobby() {
        child.EnterLobby("DressUp");
    }
    /// Up to the first question.
    void Begin(int seconds = 240) {
        SetFields(Game(), {{"gameLength", seconds}});
        // A rate of 0 is below the lowest roll, 1, so the computer skips each attempt and cannot
        // disturb the points. Both fields have to be set before the match is started.
        SetFields(*World::Now().Find<DressUpBot>(), {{"answerPercentageSuccessRate", 0}});
        child.Press("Start now");
        child.Wait(1);
        child.PressIfThere("Okay");
        child.WaitToSee("Round 1 of 4");
        child.Wait(1);
    }
    void Answer(int value) {
        // Hands the game a correct answer directly. The value is how many things may then be put
        // on: after 3, the picker closes with the third.
        Game().CorrectAnswerLockoutEnded({.Correct = true, .Value = value});
        child.Wait(1.5);
    }
    static DressUpGame& Game() { return *World::Now().Find<DressUpGame>(); }
    static DressUpClothesUI& Wardrobe() { return *World::Now().Find<DressUpClothesUI>(); }
    static DressUpSettingsSO& Settings() { return *World::Now().Find<DressUpSettingsSO>(); }
    static DressUpPlayer& Player(int index) { return *World::Now().Find<DressUpReferencer>()->GetCharacters().at(index); }
    static SceneObject& Picker() { return *World::Now().Find("Interface")->Child("Picker"); }
    static bool IsOpen() { return Picker().IsActive(); }
    static bool IsAsked() { return World::Now().Find<Kelvex::Games::Common::IGameLifecycle>()->IsQuestionTime(); }
    static bool IsShownHow() { return World::Now().Find("Interface")->Child("Hint")->IsActive(); }
    static SceneObject& Cell(int index) { return Picker().Child(index); }
    static Item In(int index) { return Cell(index).Find<DressUpClothesPanel>()->GetAvatarItemAsset(); }
    // Asks the model and not the player's own record, so it also proves that the clothes have
    // reached the avatar.
    static bool Wears(int player, const Item& item) {
        auto* feature = Player(player).GetVisualiser()->CurrentModel().features->Find(Kelvex::Avatar3D::NameOf(item->category));
        return feature && feature->code == item->name;
    }
    Vec2 PlaceOf(int player) const { return child.PlaceOf("Place " + std::to_string(player)) + Vec2(0, 60); }
    void Drag(int cell, Vec2 to) {
        auto& hands = child.TheHands();
        hands.Hold(1, MiddleOf(Cell(cell)));
        // The press has to be noticed before the finger moves, or there is nothing to drag; the
        // wait at the end lets the drop take effect before the caller looks.
        child.Wait(0.1);
        hands.Pull(1, to, 0.3);
        hands.LetGo(1);
        child.Wait(0.1);
    }
    Child child;
};

TEST_F(DressUpTest, ThingsGoToWhomeverTheyAreDroppedOn) {
    EnterLobby();
    Begin();
    EXPECT_TRUE(IsAsked());
    EXPECT_FALSE(IsOpen());
    Answer(3);
    ASSERT_TRUE(IsOpen());
    auto offered = Wardrobe().CurrentClothingItems();
    ASSERT_EQ(offered.size(), 8u);
    std::map<Kelvex::Avatar3D::AvatarItemCategory, int> ofCategory;
    // Counts while checking: a third thing of the same category would make 3 and fail.
    for (auto& item : offered) EXPECT_LE(++ofCategory[item->category], 2);

    // On nobody, and back where it came from
    auto first = In(0);
    Drag(0, child.PlaceAt({640, 300}));
    // Another cell is part of the wardrobe, and so counts as nobody even if a player stands behind
    // it.
    Drag(0, MiddleOf(Cell(1)));
    EXPECT_EQ(In(0), first);
    EXPECT_TRUE(IsShownHow());
    // On oneself; another one of its kind comes, once its picture is there
    Drag(0, PlaceOf(0));
    EXPECT_FALSE(IsShownHow());
    EXPECT_TRUE(Wears(0, first));
    EXPECT_FALSE(Wears(1, first));
    child.Wait(1);
    ASSERT_TRUE(In(0));
    EXPECT_NE(In(0), first);
    EXPECT_EQ(In(0)->category, first->category);
    // The replacement has to be new, not one of the eight offered at first.
    EXPECT_EQ(std::ranges::count(offered, In(0)), 0);
    // On the other one
    int before = Player(0).RoundScore();
    auto second = In(2);
    Drag(2, PlaceOf(1));
    EXPECT_TRUE(Wears(1, second));
    EXPECT_EQ(Player(0).RoundScore(), before);
    child.Wait(1);
    // A double click, and a third one on what is empty by then
    auto third = In(4);
    ASSERT_TRUE(IsOpen());
    // The first two taps use up the last of the three turns, so the picker closes and the next
    // question comes. The third tap must not dress anybody again.
    for (int i = 0; i < 3; ++i) child.Tap(MiddleOf(Cell(4)));
    child.Wait(0.1);
    EXPECT_TRUE(Wears(0, third));
    EXPECT_FALSE(IsOpen());
    EXPECT_TRUE(IsAsked());
}

TEST_F(DressUpTest, EachRoundBeginsWithAQuestionAndEndsWhateverIsHeld) {
    EnterLobby();
    Begin(40);
    std::set<std::string> themes;
    std::vector<Item> offered;
    for (int round = 1; round <= 4; ++round) {
        SCOPED_TRACE(round);
        child.WaitToSee("Round " + std::to_string(round) + " of 4");
        child.Wait(0.5);
        EXPECT_TRUE(IsAsked());
        // Turns that are not used are kept: 2 from the first round and 1 from each of the other
        // three make the 5 that are used up at the end.
        Answer(round == 1 ? 2 : 1);
        ASSERT_TRUE(IsOpen());
        // In the first round there is nothing to compare with; from the second on, nothing may
        // return from the set offered just before.
        for (auto& item : Wardrobe().CurrentClothingItems()) EXPECT_EQ(std::ranges::count(offered, item), 0);
        offered = Wardrobe().CurrentClothingItems();
        themes.insert(std::to_string(int(Settings().currentTheme)));
        // The last round stays open, so that the saved turns can be used in it.
        if (round == 4) break;
        // Held until the round is over, and let go then
        auto held = In(3);
        // The finger stays down over the player while the time runs out. The drop comes after the
        // round, and must no longer dress anybody.
        child.TheHands().Hold(1, MiddleOf(Cell(3)));
        child.TheHands().Pull(1, PlaceOf(0), 0.3);
        while (Game().CanDressUp()) child.Wait(0.2);
        EXPECT_FALSE(IsOpen());
        EXPECT_FALSE(IsAsked());
        child.TheHands().LetGo(1);
        child.Wait(0.2);
        EXPECT_FALSE(Wears(0, held));
    }
    EXPECT_EQ(themes.size(), 4u);
    // Those of the rounds before are still there
    for (int turn = 0; turn < 5; ++turn) {
        ASSERT_TRUE(IsOpen()) << turn;
        Drag(turn, PlaceOf(0));
    }
    EXPECT_FALSE(IsOpen());
    // Read before the end, so that the final total can be compared with the sum of the rounds.
    int total = Player(0).SumOfRounds();
    child.WaitToSee("Winner");
    EXPECT_EQ(Player(0).TotalScore(), total);
    child.WaitToSee("Well played!");
    child.ExpectToSee(std::to_string(total) + " points");
}

TEST_F(DressUpTest, AWrongAnswerAtTheEndOfARoundBringsNoQuestionBetweenRounds) {
    EnterLobby();
    Begin(40);
    // Brings the wrong answer close to the end of the round, so that what follows it would fall
    // into the pause.
    child.Wait(7.5);
    Answering::Wrong(child);
    while (Game().CanDressUp()) child.Wait(0.1);
    auto sees = [] { return bool(World::Now().Find<Kelvex::Questions::JudgingDisplay>()); };
    // Still in the pause, when no question may be showing; three seconds later the next round has
    // begun, and one must be there.
    child.Wait(2.5);
    EXPECT_FALSE(Game().CanDressUp());
    EXPECT_FALSE(sees());
    child.Wait(3);
    EXPECT_TRUE(sees());
}

TEST_F(DressUpTest, WhoThinksLongAboutLeavingLosesNoTime) {
    EnterLobby();
    Begin(40);
    child.Press("Home");
    // Longer than the whole match of 40 seconds, so it would be over if the time went on behind
    // the dialog. Afterwards the first round still has to run for a while before the second comes.
    child.Wait(70);
    child.Press("Play on");
    child.Wait(6);
    child.ExpectToSee("Round 1 of 4");
    child.Wait(10);
    child.ExpectToSee("Round 2 of 4");
}

TEST_F(DressUpTest, PointsComeFromTheOwnCatalogue) {
    EnterLobby();
    auto& friends = child.TheFriends();
    friends.Join(1);
    friends.Join(2);
    child.Wait(1);
    // Who leaves the lobby leaves the stage, also before the avatar has come, and others may have the place
    for (int i = 0; i < 3; ++i) friends.Leave(2), child.Wait(0.5), friends.Join(2), child.Wait(0.5);
    // The child and two friends. A place that was not cleared after one of the quick changes would
    // show up as a fourth player.
    EXPECT_EQ(World::Now().FindAll<DressUpPlayer>().size(), 3u);
    friends.Leave(2);
    child.Wait(2);
    EXPECT_EQ(World::Now().FindAll<DressUpPlayer>().size(), 2u);
    Begin();

    // Sends what a friend's app would send, including the score it claims, so a test can claim
    // something untrue.
    auto dress = [&](const char* item, const char* category, int score, int player, int theme) {
        friends.Call(1, "ApplyClothingItemRPC", {item, category, score, player, theme, "FFFFFF", "none"}, "Game");
        child.Wait(0.3);
    };
    using enum Kelvex::Avatar3D::AvatarItemCategory;
    auto points = [](auto category, int round = 0) { return Player(1).GetRoundCategoryScoreDict(round).at(category); };
    auto crown = DressUpReferencer::GetAvatarItemCollection()->GetItem("Crown");
    int worth = DressUpClothesApplier::ScoreOf(*crown, Settings().currentTheme);
    // The claimed score differs from the real one on purpose: 3 if the crown is worth 10,
    // otherwise 10. The points can then match only if they were worked out on this side.
    dress("Crown", "Headwear", worth == 10 ? 3 : 10, 1, 0);
    EXPECT_EQ(points(Headwear), worth);
    EXPECT_TRUE(Wears(1, crown));
    // Things of a newer app
    dress("Space Hat", "Headwear", 1000, 1, 0);
    EXPECT_EQ(points(Headwear), 10);
    EXPECT_TRUE(Wears(1, crown));
    // What isn't clothes, and themes that this match does not have
    int before = Player(1).SumOfRounds();
    // The match has four rounds, numbered 0 to 3, so 4 is the first number past the end.
    for (int theme : {-1, 4, 7, 1'000'000}) dress("Crown", "Headwear", 10, 1, theme);
    dress("wheelchair1", "Wheelchair", 10, 1, 0);
    dress("Space Hat", "Nonsense", 10, 1, 0);
    EXPECT_EQ(Player(1).SumOfRounds(), before);
    EXPECT_FALSE(Player(1).GetVisualiser()->HasWheelchair());
    // Has to be announced before the call that causes it. Only 0 and 1 are on the stage by now.
    Log::ExpectError("Does not contain PlayerIndex 3");
    dress("Crown", "Headwear", 10, 3, 0);
    // Who leaves during the match stays on the stage
    friends.Leave(1);
    child.Wait(1);
    EXPECT_EQ(Player(1).SumOfRounds(), before);
}

TEST_F(DressUpTest, WhoLeavesDoesNotWin) {
    EnterLobby();
    auto& friends = child.TheFriends();
    friends.Join(1);
    child.Wait(1);
    Begin(40);
    // Ten points for the friend and none for the child, who puts nothing on: the friend would win
    // by points alone.
    friends.Call(1, "ApplyClothingItemRPC", {"Space Hat", "Headwear", 10, 1, 0, "FFFFFF", "none"}, "Game");
    friends.Leave(1);
    while (!Game().GameEnded()) child.Wait(1);
    // Makes sure of the premise; if the friend were not ahead, the child's win would prove nothing
    // about leaving.
    EXPECT_GT(Player(1).TotalScore(), Player(0).TotalScore());
    auto has = [](int player) { return Player(player).Object().Below("Winner")->IsActive(); };
    EXPECT_TRUE(has(0));
    EXPECT_FALSE(has(1));
}

TEST_F(DressUpTest, AHundredAndTwentyFivePointsAreAFeat) {
    EnterLobby();
    // Has to listen before the points are set, or a message sent too early would go unnoticed.
    Ear ear("Reached Target Score in Vure Zadezad");
    Begin();
    // One point short for the child, and enough for somebody else: neither may be announced.
    // Exactly 125 for the child then is, once.
    Player(0).SetTotalScore(124);
    Player(1).SetTotalScore(125);
    child.Wait(0.1);
    EXPECT_EQ(ear.heard, 0);
    Player(0).SetTotalScore(125);
    child.Wait(0.1);
    EXPECT_EQ(ear.heard, 1);
}

}
