/*
 * Plays the animals game with a simulated child and checks turns, points, layout, the computer and
 * play between devices. Begin starts a game with the computer switched off, and Answer hands out
 * turns without a question. Drag and Drop go through touch and the drag controller, while Put
 * places an animal straight through the panel controller. WaitFor steps time until the rounds
 * reach a state, and many checks compare what is there before and after it. The lengths of the
 * waits matter, as they are measured against the clocks of the rounds.
 */
#include <gtest/gtest.h>

#include "core/tests/Ear.h"
#include "core/tests/The.h"
#include "engine/object/tests/SetFields.h"
#include "games/animals/AnimalsGame.h"
#include "games/animals/panels/AnimalsPlayerPanelController.h"
#include "games/animals/players/AnimalsAIController.h"
#include "games/animals/players/AnimalsDragController.h"
#include "games/animals/rounds/AnimalsGameLifecycleController.h"
#include "questions/display/JudgingDisplay.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::Animals;
using enum AnimalsScoreCategory;

namespace {

constexpr auto playing = AnimalsGameLifecycleState::Placement, scores = AnimalsGameLifecycleState::Scores;
// Positions in the game's list of animals, so they must follow its order.
constexpr int tiger = 0, elephant = 1, duck = 5, rabbit = 9;

/// A signed-in child in the ring.
class AnimalsTest : public testing::Test {
protected:
    AnimalsTest() {
        child.ComeHome();
    }
    void EnterLobby(int place = 0) {
        child.EnterLobby("animals", place);
    }
    /// With a computer that only watches.
    void Begin(int roundLength) {
        // The clock takes the length when a round starts, so this must come before the press.
        SetFields(Rounds(), {{"_roundLength", roundLength}});
        child.Press("Start now");
        World::Now().Find<AnimalsAIController>()->SetOn(false);
        child.Wait(2);
    }

    static AnimalsGameLifecycleController& Rounds() { return The<AnimalsGameLifecycleController>(); }
    static AnimalsPlayerPanelController& Places() { return The<AnimalsPlayerPanelController>(); }
    static int Points() { return Places().LocalPlayerPanel().Score(); }
    // Holds for the current round only: after the next one begins, the same animal can be worth
    // something else.
    static int Worth(int animal) { return The<AnimalsGame>().Animals()[std::size_t(animal)].ScoreFor(Rounds().CurrentCategory()); }
    static bool IsAsked() { return bool(World::Now().Find<Kelvex::Questions::JudgingDisplay>()); }
    static bool IsOffered() {
        auto offer = World::Now().Find("Offer");
        return offer && offer->IsActiveInScene();
    }
    /// Up to the next scores, or the next round.
    void WaitFor(AnimalsGameLifecycleState state) {
        // Gives up after 600 steps of a tenth of a second, which is a minute.
        for (int i = 0; Rounds().State() != state && i < 600; ++i) child.Wait(.1);
        // A failure here leaves only this helper; the test itself goes on.
        ASSERT_EQ(Rounds().State(), state);
    }

    /// As an answer that is worth so much does.
    void Answer(int value) {
        // The value becomes the number of turns: after 2, two animals can be dropped before the
        // next question.
        The<AnimalsGame>().CorrectAnswerLockoutEnded({.Correct = true, .Value = value});
        child.Wait(.1);
        // How to play, before the first animal
        child.PressIfThere("Okay");
        child.Wait(.5);
    }
    static Vec3 Over(const std::string& player, const std::string& half) { return World::Now().Find(player)->Below("Over" + half)->Position(); }
    void Drag(const std::string& player, const std::string& half) {
        auto& hands = child.TheHands();
        hands.Hold(1, child.PlaceOf("Offer"));
        hands.Pull(1, Vec2(Camera::Main()->WorldToScreen(Over(player, half))));
    }
    void Drop(const std::string& player, const std::string& half) {
        Drag(player, half);
        child.TheHands().LetGo(1);
        child.Wait(.1);
    }
    /// Without a turn.
    void Put(int animal, const std::string& player, const std::string& half) {
        // Skips the drag controller, so EndTurn isn't called from there and what is on offer
        // stays.
        EXPECT_TRUE(Places().PlaceAnimal(The<AnimalsGame>().Animals()[std::size_t(animal)], Over(player, half)));
        child.Wait(.1);
    }
    Child child;
};

TEST_F(AnimalsTest, HalvesMakeANameAndPoints) {
    EnterLobby();
    Begin(4);
    Put(elephant, "Mine", "Front");
    child.ExpectToSeeIn("Ele", "Mine");
    Put(tiger, "Mine", "Back");
    child.ExpectToSeeIn("Eleger", "Mine");
    Put(duck, "Other 1", "Back");
    child.ExpectToSeeIn("duck", "Other 1");
    // One half counts an animal's worth once, so the front and back of two animals add up.
    int first = Worth(elephant) + Worth(tiger);
    EXPECT_EQ(Points(), 0);
    WaitFor(scores);
    EXPECT_EQ(Points(), first);
    EXPECT_EQ(Places().AiPlayerPanel()->Score(), Worth(duck));
    child.ExpectToSeeIn(std::to_string(first), "Mine");

    // What stays counts again for the next question, and a whole animal counts twice
    WaitFor(playing);
    Put(tiger, "Mine", "Front");
    child.ExpectToSeeIn("Tiger", "Mine");
    int second = 2 * Worth(tiger);
    WaitFor(scores);
    // The score runs on over the rounds, so the first round's points are still in it.
    EXPECT_EQ(Points(), first + second);

    Animal half;
    half._scores = {{Speed, 3}, {Speed, 9}};
    // Of two entries for one category the first counts, and a missing category gives 0.
    EXPECT_EQ(half.ScoreFor(Speed), 3);
    EXPECT_EQ(half.ScoreFor(Strength), 0);
    for (auto [category, name] : {std::pair{HotClimate, "Hot Climate"}, {ColdClimate, "Cold Climate"}, {Cuteness, "Cuteness"}})
        EXPECT_EQ(AnimalsScoreCategoryExtensions::ToString(category), name);
}

TEST_F(AnimalsTest, AllPlacesAreInSightAndInTheMiddleHoweverManyPlay) {
    EnterLobby();
    Begin(60);
    Answer(1);
    // From side to side, in parts of the screen
    auto places = [] {
        std::vector<Vec3> edges;
        for (auto& panel : World::Now().Find("Places")->FindAllBelow<AnimalsPlayerPanel>())
            for (float side : {-1.5f, 1.5f}) edges.push_back(Camera::Main()->WorldToView(panel->Object().Position() + Vec3(side, 0, 0)));
        return Bounds::Around(edges);
    };
    for (int players = 2; players <= 4; ++players) {
        // Two are there from the start; the third is added with 2 and -3, the fourth with 3 and
        // -4.
        if (players > 2) Places().AddPlayer(players - 1, -players, false, false);
        for (bool isUpright : {false, true}) {
            SCOPED_TRACE(std::to_string(players) + (isUpright ? " players, upright" : " players, lying"));
            child.Wait(1);
            EXPECT_NEAR(places().centre.x, 0.5f, 0.01f);
            EXPECT_LT(places().size.x, 1);
            // Lying, the places together must span more than 0.22 of the width per player: 0.44
            // for two, 0.88 for four.
            EXPECT_GT(places().size.x, isUpright ? 0.85f : float(players) * 0.22f);
            child.Turn();
        }
    }
    // Who leaves while an animal is held pulls no place away from under it
    child.Wait(1);
    Drag("Mine", "Front");
    Vec3 mine = Over("Mine", "Front");
    // The remaining places will move to the middle again, but only after the release, so that the
    // half under the finger stays where the child aimed.
    Places().RemovePlayer(3);
    child.Wait(1);
    EXPECT_EQ(Over("Mine", "Front"), mine);
    child.TheHands().LetGo(1);
    child.Wait(1);
    EXPECT_NE(Over("Mine", "Front"), mine);
}

TEST_F(AnimalsTest, EachTurnIsOneDropAndThenComesAQuestion) {
    EnterLobby();
    Begin(30);
    EXPECT_FALSE(IsOffered());
    Answer(2);
    ASSERT_TRUE(IsOffered());
    ASSERT_TRUE(World::Now().Find("Hint"));
    child.Wait(1.6);
    EXPECT_LT(glm::distance(World::Now().Find("Hand")->Position(), Over("Mine", "Front")), .01f) << "the hand goes to the child's own";
    // Neither a tap nor a drop beside uses it
    child.Tap(child.PlaceOf("Offer"));
    // The tap already counts as a beginning and takes the hint away, yet it uses no turn.
    EXPECT_FALSE(World::Now().Find("Hint"));
    child.TheHands().Hold(1, child.PlaceOf("Offer"));
    child.TheHands().Pull(1, child.PlaceAt({640, 140}));
    child.TheHands().LetGo(1);
    child.Wait(2.2);
    ASSERT_TRUE(IsOffered());
    // Nor one that is held while the child is asked whether to leave
    Drag("Mine", "Front");
    auto shownOnMine = [] { return World::Now().Find("Mine")->Below("Front")->ChildCount(); };
    EXPECT_EQ(shownOnMine(), 1);
    child.TheHands().Tap(2, child.PlaceOf("Home"));
    child.Wait(.2);
    // The drag has failed, so the preview is cleared although the first finger is still down.
    EXPECT_EQ(shownOnMine(), 0);
    child.TheHands().LetGo(1);
    child.Press("Play on");
    child.Wait(.3);
    // It is made once, however long it is held there. Then somebody else changes the same half
    Drag("Mine", "Front");
    // The id tells whether the preview was made anew: the same name could belong to a new object.
    auto tried = World::Now().Find("Mine")->Below("Front")->Child(0).Id();
    child.Wait(.1);
    EXPECT_EQ(World::Now().Find("Mine")->Below("Front")->Child(0).Id(), tried);
    auto frontOfMine = [] { return World::Now().Find("Mine")->Below("Front")->Child(0).Name(); };
    auto held = The<AnimalsDragController>().CurrentAnimal->_armatureFrontName;
    // Whatever is held, the other must differ, or the checks below couldn't tell the two apart.
    int other = held == "tiger front" ? duck : tiger;
    Put(other, "Mine", "Front");
    EXPECT_EQ(frontOfMine(), held);
    child.TheHands().Pull(1, child.PlaceAt({640, 140}));
    EXPECT_EQ(frontOfMine(), The<AnimalsGame>().Animals()[std::size_t(other)]._armatureFrontName);
    child.TheHands().LetGo(1);

    Drop("Mine", "Front");
    EXPECT_EQ(frontOfMine(), held);
    EXPECT_FALSE(IsOffered());
    // Drop has waited 0.1 seconds already, so the next offer must come between 1.8 and 2.1 seconds
    // after the release.
    child.Wait(1.7);
    EXPECT_FALSE(IsOffered());
    child.Wait(.3);
    ASSERT_TRUE(IsOffered());
    // The second and last turn of Answer(2). It is still there, so the tap, the drop beside and
    // the broken drag have used none.
    Drop("Other 1", "Back");
    child.Wait(1.7);
    EXPECT_FALSE(IsAsked());
    child.Wait(.4);
    EXPECT_TRUE(IsAsked());
}

TEST_F(AnimalsTest, ARoundEndsInTheMiddleOfAnything) {
    EnterLobby();
    Begin(6);
    // A drag: nothing is dropped, and what is left over goes on in the next round
    Answer(2);
    Drag("Mine", "Front");
    WaitFor(scores);
    EXPECT_FALSE(IsOffered());
    EXPECT_EQ(Points(), 0);
    // The end of the round has broken off the drag, so letting go places nothing and the same
    // animal is offered again.
    child.TheHands().LetGo(1);
    auto* offered = The<AnimalsDragController>().CurrentAnimal;
    WaitFor(playing);
    EXPECT_TRUE(IsOffered());
    EXPECT_FALSE(IsAsked());
    EXPECT_EQ(The<AnimalsDragController>().CurrentAnimal, offered);
    // The last turn ends just before the scores: the next question waits for the next round
    Drop("Mine", "Front");
    child.Wait(4.5);
    Drop("Mine", "Back");
    WaitFor(scores);
    // A question comes about two seconds after the last drop, so by now it would be there if the
    // scores didn't hold it back.
    child.Wait(3);
    EXPECT_FALSE(IsAsked());
    WaitFor(playing);
    EXPECT_TRUE(IsAsked());
    // A wrong answer: its question waits too
    child.Wait(4.5);
    Answering::Wrong(child);
    WaitFor(scores);
    child.Wait(3);
    EXPECT_FALSE(IsAsked());
    WaitFor(playing);
    child.Wait(.1);
    EXPECT_TRUE(IsAsked());
    child.Wait(1);
    Answering::Right(child);
    child.Wait(1);
    EXPECT_TRUE(IsOffered());
}

TEST_F(AnimalsTest, SixtyPointsAreAFeat) {
    EnterLobby();
    // Two animals that are worth as much whatever is asked
    Json animals = Json::array();
    // The two halves give 30 + 29 = 59 in the first round, just short of 60. They stay, so the
    // totals after the next rounds are 118 and 177.
    for (int worth : {30, 29}) {
        Json points = Json::array();
        for (int category = 0; category < 8; ++category) points.push_back({{"_category", category}, {"_score", worth}});
        animals.push_back({{"_id", int(animals.size())}, {"_armatureFrontName", "pig front"}, {"_armatureBackName", "pig back"}, {"_scores", points}});
    }
    SetFields(The<AnimalsGame>(), {{"_animals", animals}});
    Begin(4);
    Ear ear("Scored 60 points in Animals");
    Put(0, "Mine", "Front");
    Put(1, "Mine", "Back");
    WaitFor(scores);
    EXPECT_EQ(Points(), 59);
    child.Wait(.1);
    EXPECT_EQ(ear.heard, 0);
    for (int round = 2; round <= 3; ++round) {
        WaitFor(playing);
        WaitFor(scores);
        child.Wait(.1);
        // Heard once at the scores of each round from the second on, not only when 60 is first
        // passed.
        EXPECT_EQ(ear.heard, round - 1);
    }
}

TEST_F(AnimalsTest, TheComputerDropsNowAndThen) {
    // The child's place is the last, and the computer has the first
    EnterLobby(3);
    child.Press("Start now");
    std::vector<double> drops;
    std::string before;
    auto all = [] {
        std::string names;
        for (auto* player : {"Mine", "Other 1"})
            for (auto* half : {"Front", "Back"}) {
                auto place = World::Now().Find(player)->Below(half);
                // Ids rather than names, since the same kind of animal may be dropped on the same
                // half twice.
                names += place->ChildCount() ? std::to_string(place->Child(0).Id()) + " " : "- ";
            }
        return names;
    };
    before = all();
    for (double time = 0; Rounds().State() == playing; time += 1 / 30.0) {
        child.Wait(1 / 30.0);
        if (auto now = all(); now != before) drops.push_back(time), before = now;
    }
    ASSERT_GE(drops.size(), 5u);
    // The shortest wait is 5 - 1.5 = 3.5 seconds; 3.4 leaves room for the steps of 1/30 second.
    for (std::size_t i = 1; i < drops.size(); ++i) EXPECT_GE(drops[i] - drops[i - 1], 3.4);
    // The longest wait between drops is 6.5 seconds, so the timer has run out and only the scores
    // hold the computer back. It drops at once when the next round begins.
    child.Wait(6.5);
    EXPECT_EQ(all(), before);
    WaitFor(playing);
    child.Wait(.1);
    EXPECT_NE(all(), before);
    EXPECT_GT(Places().AiPlayerPanel()->Score(), 0);
}

TEST_F(AnimalsTest, OnlyAnimalsThatThereAreCanBeSent) {
    auto& friends = child.TheFriends();
    EnterLobby();
    friends.Join(1);
    child.Wait(1);
    Begin(6);
    constexpr int me = 101;
    auto send = [&](int animal, int user, int part) {
        friends.Call(1, "PlaceAnimalRpc", {animal, user, part}, "Game");
        child.Wait(.5);
    };
    send(tiger, me, 0);
    // None of these may land: there is no animal 99 or -1, no user 999, and the parts are just 0
    // for the front and 1 for the back.
    for (auto [animal, user, part] : {std::array{99, me, 0}, {-1, me, 1}, {rabbit, me, 2}, {rabbit, me, 7}, {rabbit, 999, 1}}) send(animal, user, part);
    child.ExpectToSeeIn("Ti", "Mine");
    EXPECT_FALSE(World::Now().Find("Mine")->Below("Back")->ChildCount());

    // Who began a little later may still drop something for the round that is over here; who began earlier is in the next
    WaitFor(scores);
    int points = Worth(tiger);
    EXPECT_EQ(Points(), points);
    child.Wait(2);
    send(rabbit, me, 1);
    // Sent about 2 seconds into the scores, within their first half, so it counts; the duck comes
    // after about 5.5 and doesn't.
    EXPECT_EQ(Points(), points += Worth(rabbit));
    child.Wait(3);
    send(duck, me, 1);
    EXPECT_EQ(Points(), points);
}

/// Mia has opened the ring, and the child hears three seconds later that it begins.
TEST_F(AnimalsTest, BothSeeTheSameAnimalsAndPoints) {
    auto& friends = child.TheFriends();
    auto lead = [&](const std::string& line) { friends.Lead(1, line); };
    lead(R"(do "sign in at school" with "mia" and "moon")");
    lead(R"(go to scene "animals")");
    lead(R"(wait 20 seconds to see "Who will play")");
    child.GoTo("animals");
    child.WaitToSee("Mia O");
    child.Wait(1);
    // Delays what the child's device receives by 3 seconds, so its rounds run that far behind the
    // other's.
    friends.LineOf(0).down = 3;
    lead(R"(press "Start now")");
    child.Wait(3.5);
    friends.LineOf(0).down = 0;
    child.Wait(1);

    auto textIn = [](const std::string& player, const std::string& name) {
        return World::Now().Find(player)->Below(name)->FindBelow<Text>(Also::Inactive)->GetText();
    };
    auto expectTheSame = [&] {
        // Each device calls its own child's place Mine, so the two panels are compared crosswise.
        for (auto [here, there] : {std::pair{"Mine", "Other 1"}, {"Other 1", "Mine"}})
            for (auto* name : {"Name", "Score"}) lead("see \"" + textIn(here, name) + "\" in \"" + there + "\"");
    };
    int round = 0;
    auto playRound = [&] {
        lead("see \"Round " + std::to_string(++round) + " of 4\"");
        lead("see \"" + World::Now().Find("Category")->Find<Text>()->GetText() + "\"");
        // Mia is in a hurry with hers
        lead(R"(answer right if asked)");
        lead("wait 1 second");
        lead(R"(press "Okay" if it is there)");
        lead("wait 0.5 seconds");
        lead(R"(hold "Offer")");
        lead("pull to 720, 330");
        lead("let go");
        Put(rabbit, "Other 1", "Front");
        // ... and is shown the points when the child drops this
        while (The<Kelvex::Common::UI::CountdownClock>().RemainingSeconds() > 1) child.Wait(.1);
        lead(R"(see "Scores")");
        EXPECT_EQ(Rounds().State(), playing);
        // With about a second left here and 3 seconds between them, the other device is some 2
        // seconds into its scores, early enough to count these. Tiger and duck alternate so that
        // the second round changes the half.
        Put(round % 2 ? tiger : duck, "Mine", "Back");
        Put(elephant, "Other 1", "Back");
        WaitFor(scores);
        child.Wait(.3);
        expectTheSame();
        // Equal scores of zero would prove nothing.
        EXPECT_GT(Points(), 0);
        WaitFor(playing);
        child.Wait(.2);
    };
    playRound();
    playRound();
}

}
