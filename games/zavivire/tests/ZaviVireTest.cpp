/*
 * Plays the game in its real scene with a simulated child who enters the lobby, presses, touches
 * windows and waits. The tests cover the tower's layout, moves and questions, arrows, score and
 * badge, the time limit, computers and friends. Begin must follow EnterLobby, and fields such as
 * the time limit are set between the two, because the start of the match reads them. One flight
 * takes about a second, so a wait of 1.1 sees one landing.
 */
#include <gtest/gtest.h>

#include "core/tests/Ear.h"
#include "core/tests/The.h"
#include "engine/object/tests/SetFields.h"
#include "framework/exit/ExitGamePanel.h"
#include "framework/game/GameManager.h"
#include "framework/together/EndScoreboard.h"
#include "games/zavivire/ZaviVireGame.h"
#include "games/zavivire/drones/ZaviVireBot.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::ZaviVire;

namespace {

/// A signed-in child before the tower.
class ZaviVireTest : public testing::Test {
protected:
    ZaviVireTest() {
        child.ComeHome();
    }
    void EnterLobby(int place = 0) {
        child.EnterLobby("zavivire", place);
        slot = place;
    }
    /// Up to the first question.
    void Begin() {
        child.Press("Start now");
        child.Wait(.5);
    }
    // Drones that nobody flies count too, so that the index stays the slot when places are empty.
    static Drone& DroneOf(int index) { return *World::Now().FindAll<Drone>(Also::Inactive).at(std::size_t(index)); }
    Drone& Mine() { return DroneOf(slot); }
    static Window& At(int storey, int room) { return *The<WindowGenerator>().GetWindow(storey, room); }
    static bool IsAsked() { return The<ZaviVireGame>().IsQuestionTime(); }
    /// The rooms of the lit windows.
    static std::vector<int> Lit() {
        std::vector<int> rooms;
        // Choice keeps its windows while they are dark, so only the filter tells whether the child
        // may press them.
        for (auto& window : The<ZaviVireGame>().Choice())
            if (window->IsHighlighted()) rooms.push_back(window->RoomIndex);
        return rooms;
    }
    /// As an answer that is worth so much does.
    void Answer(int value) {
        // Goes straight to the game, past the question itself, so a test can pick any value, even
        // 0.
        The<ZaviVireGame>().CorrectAnswerLockoutEnded({.Correct = true, .Value = value});
        child.Wait(.1);
        child.PressIfThere("Okay");
    }
    static void Touch(Window& window) {
        PointerEvent finger;
        // Takes the way of a real press, with the window's own checks. Calling MoveToWindow on the
        // drone skips them and costs no move.
        window.OnPointerDown(finger);
    }
    /// No arrows, so that each move ends where it goes.
    static void TakeArrowsAway() {
        for (auto& window : World::Now().FindAll<Window>()) window->ConsumeBoost();
    }
    void PutAt(Window& window) {
        Mine().MoveToWindow(window);
        child.Wait(1.1);
    }
    Child child;
    int slot = 0;
};

TEST_F(ZaviVireTest, TheTowerIsARingOfWindowsOnEachStorey) {
    EnterLobby();
    auto& tower = The<WindowGenerator>();
    EXPECT_EQ(tower.WindowsPerFloor(), 16);
    // Four windows to a side, 1.5 apart, and storeys 1.62 high. Room 5 is the second on its side,
    // at -2.25 + 1.5 = -.75, and storey 17 lies at 17 * 1.62 = 27.54.
    for (auto& [storey, room, place, outward] : std::vector<std::tuple<int, int, Vec3, Vec3>>{
             {0, 0, {-2.25f, 0, -3}, {0, 0, -1}},
             {1, 5, {3, 1.62f, -.75f}, {1, 0, 0}},
             {2, 8, {2.25f, 3.24f, 3}, {0, 0, 1}},
             {17, 15, {-3, 27.54f, -2.25f}, {-1, 0, 0}}}) {
        auto& window = At(storey, room).Object();
        EXPECT_LT(glm::distance(window.Position(), place), .001f) << window.Name();
        EXPECT_LT(glm::distance(window.Forward(), outward), .001f) << window.Name();
    }
    EXPECT_EQ(&At(3, -1), &At(3, 15));
    // Rooms go round and storeys stop at the top: room 16 is room 0 again, and storey 99 becomes
    // 17.
    EXPECT_EQ(&At(99, 16), &At(17, 0));
    auto next = tower.GetNextWindows(3, 0);
    EXPECT_EQ(next, (std::vector<Ref<Window>>{At(4, 15), At(4, 0), At(4, 1)}));
    EXPECT_TRUE(tower.GetNextWindows(17, 4).empty());

    int boosts = 0;
    for (int storey = 0; storey < 18; ++storey)
        for (int room = 0; room < 16; ++room)
            if (auto& window = At(storey, room); window.HasBoost()) {
                ++boosts;
                EXPECT_TRUE(storey > 0 && storey < 17);
                // From storey 16 this asks for 18, which At turns into 17.
                EXPECT_EQ(window.BoostTarget, &At(storey + 2, room)) << "the last but one throws onto the top";
            }
    // Arrows may hang on storeys 1 to 16, which is 256 windows; the test holds their number to a
    // range, not to one value.
    EXPECT_GT(boosts, 5);
    EXPECT_LT(boosts, 40);
}

TEST_F(ZaviVireTest, AnAnswerIsWorthItsMovesAndOneQuestionFollows) {
    EnterLobby();
    Begin();
    TakeArrowsAway();
    int asked = 0;
    auto manager = World::Now().Find<Kelvex::Games::Common::GameManager>();
    // Added after Begin, so the first question isn't counted.
    manager->onQuestionTimeStarted.Add({manager.Get(), [&] { ++asked; }});
    EXPECT_EQ(Lit(), std::vector<int>());
    Touch(At(0, 1));
    EXPECT_TRUE(Mine().IsIdle()) << "nothing is lit yet";

    // Two moves in hand: the first is spent on storey 0, the second on storey 1.
    Answer(2);
    EXPECT_EQ(Lit(), (std::vector<int>{0, 1, 2}));
    // Room 0 is lit, but while the exit panel is open a press on it does nothing.
    Kelvex::GamesFramework::ExitGamePanel::SetVisible(true);
    Touch(At(0, 0));
    Kelvex::GamesFramework::ExitGamePanel::SetVisible(false);
    // One window beside the choice and one a storey above it; both are dark.
    Touch(At(0, 3));
    Touch(At(1, 1));
    EXPECT_TRUE(Mine().IsIdle());
    Touch(At(0, 0));
    // The other finger is too late
    Touch(At(0, 2));
    EXPECT_EQ(Mine().CurrentWindow, &At(0, 0));
    EXPECT_EQ(Lit(), std::vector<int>());
    child.Wait(1.1);
    EXPECT_EQ(Lit(), (std::vector<int>{15, 0, 1})) << "round the edge of the tower";
    Touch(At(1, 15));
    child.Wait(.5);
    // Half-way the detour is at its widest. A straight line from (-2.25, -4) to (-4, -2.25) would
    // pass only about 4.4 from the middle.
    EXPECT_GT(glm::length(Mine().Object().Position() * Vec3(1, 0, 1)), 5.2f) << "it keeps clear of the edge";
    // Another answer while it flies is for later
    Answer(1);
    EXPECT_EQ(Lit(), std::vector<int>());
    // With the .5 and .1 seconds already waited, this completes the second flight.
    child.Wait(.6);
    EXPECT_LT(glm::distance(Mine().Object().Position(), Vec3(-4, 1.92f, -2.25f)), .001f);
    EXPECT_EQ(Lit(), (std::vector<int>{14, 15, 0}));
    // The late answer left one move in hand, so the landing lit windows instead of asking. The
    // question comes once that move is flown too.
    EXPECT_EQ(asked, 0);
    Touch(At(2, 15));
    child.Wait(1.1);
    EXPECT_EQ(asked, 1);

    // Neither what is worth nothing nor a mistake moves anybody, and the game goes on
    Answer(0);
    // With nothing added and no moves left, GoOn asks again at once.
    EXPECT_TRUE(IsAsked());
    Answering::Wrong(child);
    child.Wait(.3);
    EXPECT_TRUE(Mine().Pilot().Avatar()->Object().Find<Animator>()->IsIn("Wrong", 1));
    child.Wait(3);
    EXPECT_TRUE(IsAsked());
    EXPECT_EQ(Mine().CurrentWindow, &At(2, 15));
}

TEST_F(ZaviVireTest, AnArrowThrowsTheChildTwoStoreysFurtherOnce) {
    EnterLobby();
    Begin();
    TakeArrowsAway();
    At(0, 1).BoostTarget = At(2, 1);
    At(2, 1).BoostTarget = At(2, 1);
    Answer(1);
    Touch(At(0, 1));
    child.Wait(1.1);
    EXPECT_FALSE(At(0, 1).HasBoost());
    EXPECT_EQ(Mine().CurrentWindow, &At(2, 1));
    // After 1.1 seconds the throw is under way: CurrentWindow is already the target, but the
    // landing that leads to the question is still to come.
    EXPECT_FALSE(IsAsked());
    // Makes 2.1 seconds in all, enough for two flights but not for a third.
    child.Wait(1);
    EXPECT_TRUE(IsAsked()) << "the throw was free, and an arrow to where it is throws nobody";

    // From the last but one it goes onto the top
    At(16, 4).BoostTarget = At(18, 4);
    // At turned storey 18 into the top one, so the flight here and the throw end the race within
    // 2.2 seconds.
    Mine().MoveToWindow(At(16, 4));
    child.Wait(2.2);
    EXPECT_TRUE(Mine().HasWon);
    child.WaitToSee("Well played!");
}

TEST_F(ZaviVireTest, LessThanAMinuteToTheTopEarnsTheBadge) {
    for (auto [seconds, earned] : {std::pair{59.8f, 1}, {60.1f, 0}}) {
        SCOPED_TRACE(seconds);
        // A new ear for each round, so that it counts the messages of one race only.
        Ear ear("Finished Zavi Vire Under a Minute");
        EnterLobby();
        Begin();
        TakeArrowsAway();
        Mine().MoveToWindow(At(16, 1));
        // The last flight takes a second, so it starts that much earlier: at 58.8 for an arrival
        // at 59.8.
        child.Wait(seconds - 1 - Mine().SecondsSinceStart());
        Mine().MoveToWindow(At(17, 1));
        child.Wait(1.1);
        EXPECT_TRUE(Mine().HasWon);
        EXPECT_EQ(ear.heard, earned);
        int score = World::Now().Find<Kelvex::Games::Common::GameManager>()->FinalScore();
        // The score is in tenths of a second, so 59.8 gives 598; the margin of 1 allows for the
        // length of a frame.
        EXPECT_NEAR(score, seconds * 10, 1);
        child.WaitToSee("Well played!");
    }
    child.ExpectRequest("PUT /api/v2/badges/ZaviVireBadge", {{"achieved", true}});
}

TEST_F(ZaviVireTest, WhoIsStillBelowWhenTheTimeIsUpHasTheWholeTime) {
    for (bool isFlying : {false, true}) {
        SCOPED_TRACE(isFlying);
        EnterLobby();
        // Before Begin, because StartMatch hands the limit to the timer.
        SetFields(The<ZaviVireGame>(), {{"_gameTimeout", 6}});
        Begin();
        TakeArrowsAway();
        if (isFlying) {
            Answer(2);
            // Taking off at second 5 puts the landing at about 6, when the time is up, with one of
            // the two moves unspent.
            child.Wait(5 - Mine().SecondsSinceStart());
            Touch(At(0, 1));
        }
        child.Wait(6.1 - Mine().SecondsSinceStart());
        // Exactly 60, as the time limit passes on its own 6 seconds and not the drone's clock.
        EXPECT_EQ(World::Now().Find<Kelvex::Games::Common::GameManager>()->FinalScore(), 60);
        child.Wait(1);
        EXPECT_FALSE(isFlying && IsAsked()) << "who lands too late is asked no more";
        EXPECT_EQ(Lit(), std::vector<int>());
        EXPECT_FALSE(Mine().HasWon);
        child.WaitToSee("Well played!");
    }
}

TEST_F(ZaviVireTest, ThreeComputersTakeTheOtherPlaces) {
    EnterLobby(3);
    // Set before the match starts, since the first delay is drawn from the pace as well. A ratio
    // of 1 makes every answer a climb.
    for (int i : {0, 1, 2}) SetFields(*DroneOf(i).Object().Find<ZaviVireBot>(), {{"_answerFrequency", .4}, {"_correctnessRatio", 1}});
    Begin();
    Answer(1);
    EXPECT_EQ(Lit(), (std::vector<int>{1, 2, 3}));
    // The next answer may come before the last move has ended
    child.Wait(4);
    // The first answer comes within .8 seconds and the others .4 apart, so at least eight have
    // been given; storey 5 leaves plenty of room.
    for (int i : {0, 1, 2}) EXPECT_GT(DroneOf(i).CurrentWindow->Storey, 5);
    child.Wait(6);
    Mine().MoveToWindow(At(17, 2));
    child.Wait(1.1);
    for (int i : {0, 1, 2}) {
        EXPECT_TRUE(DroneOf(i).HasWon);
        // The top windows lie at 27.54, so more than 30 shows the rise over the roof.
        EXPECT_GT(DroneOf(i).Object().Position().y, 30);
        EXPECT_FALSE(DroneOf(i).Object().Find<ZaviVireBot>()->IsOn());
    }
    child.WaitToSee("Well played!");
    child.Wait(1);
    child.ExpectToSee("Challenger");
    child.ExpectNotToSee("Still playing");
}

TEST_F(ZaviVireTest, FriendsFlyWhereTheySayAndNobodySpeaksForAnother) {
    // Whose avatar never comes races all the same
    child.TheSchool().Obey({.which = "GET /api/v2/users/*", .delay = -1});
    EnterLobby();
    child.TheFriends().Join(1);
    child.TheFriends().Join(2);
    child.Wait(2);
    child.Press("Start now");
    child.Wait(1);
    EXPECT_FALSE(DroneOf(1).Pilot().Avatar());
    // With two friends the child isn't alone, so StartMatch puts no computer in the free place.
    EXPECT_FALSE(DroneOf(3).Object().IsActiveInScene()) << "nobody flies for who isn't there";
    auto fly = [&](int who, int drone, Json storey, Json room) {
        child.TheFriends().Call(who, "RemoteMoveWindow", {storey, room}, "Drone " + std::to_string(drone));
        child.Wait(.1);
    };
    // Friend 1 tries to move the child's drone and friend 2's; neither call comes from the pilot
    // of that drone.
    for (int drone : {0, 2}) fly(1, drone, 0, 1);
    // Now its own drone, but with each index just outside the tower, and then far outside.
    for (auto [storey, room] : {std::pair{-1, 0}, {18, 0}, {0, -1}, {0, 16}, {1 << 30, 1 << 30}}) fly(1, 1, storey, room);
    for (int drone : {0, 1, 2}) EXPECT_FALSE(DroneOf(drone).CurrentWindow) << drone;

    At(1, 3).BoostTarget = At(3, 3);
    // The second call comes .1 seconds later and cuts the first flight short.
    fly(1, 1, 0, 2);
    fly(1, 1, 1, 3);
    child.Wait(1.1);
    EXPECT_EQ(DroneOf(1).CurrentWindow, &At(1, 3)) << "arrows are for those on whose device they are";
    EXPECT_TRUE(DroneOf(1).IsIdle());
    // Slot 1 flies 3 metres out, so from the wall at -3 it hovers at -6.
    EXPECT_LT(glm::distance(DroneOf(1).Object().Position(), Vec3(2.25f, 1.92f, -6)), .001f);
    child.Wait(6);
    EXPECT_TRUE(DroneOf(1).Pilot().Avatar()) << "one of the presets stands in";

    // Room 0 will be one of the child's three windows, so this drone is in the way.
    fly(1, 1, 0, 0);
    child.TheFriends().Leave(2);
    child.Wait(1.1);
    EXPECT_FALSE(DroneOf(2).Object().IsActiveInScene());
    Answer(1);
    child.Wait(.6);
    EXPECT_LT(DroneOf(1).Object().LocalScale().x, .5f) << "it hides no window to choose";
    Touch(At(0, 1));
    child.Wait(1.1);
    EXPECT_TRUE(IsAsked());
    EXPECT_GT(DroneOf(1).Object().LocalScale().x, .95f);
    fly(1, 1, 0, 1);
    child.Wait(1.6);
    EXPECT_LT(DroneOf(1).Object().LocalScale().x, .5f) << "nor the child's own drone";
    fly(1, 1, 17, 0);
    child.Wait(3.2);
    EXPECT_TRUE(DroneOf(1).HasWon);
}

}
