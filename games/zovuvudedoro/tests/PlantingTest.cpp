/*
 * Plays whole rounds through a simulated child, friends and computer, and checks owners, texts on
 * screen and requests to the server. A test enters the lobby, changes settings if needed, begins,
 * answers to earn plants and then presses tiles. Rows filled through the bot's entry bring about
 * crowded beds without waiting for anyone to play. Tiles are named by X and Y, with X running from
 * 7 at the start to 0 at the finish.
 */
#include <gtest/gtest.h>

#include "core/tests/Ear.h"
#include "core/tests/The.h"
#include "engine/object/World.h"
#include "engine/object/tests/SetFields.h"
#include "framework/game/GameManager.h"
#include "games/zovuvudedoro/ZovuvUdedoroGame.h"
#include "games/zovuvudedoro/board/ZovuvUdedoroAIController.h"
#include "games/zovuvudedoro/board/ZovuvUdedoroSceneryController.h"
#include "games/zovuvudedoro/board/ZovuvUdedoroTileInputController.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"
#include "tools/look/Cost.h"

using namespace Engine;
using namespace Kelvex::Games::ZovuvUdedoro;

namespace {

constexpr const char* feat = "Completed Zovuvudedoro in under 20 seconds";

/// A signed-in child at the flower bed. The computer only plants when it is told to.
class PlantingTest : public testing::Test {
protected:
    PlantingTest() {
        child.ComeHome();
    }
    void EnterLobby(int place = 0) {
        child.EnterLobby("zovuvudedoro", place);
        // A first beat after 1000 seconds lies beyond every round here. A test that wants the
        // computer to play sets its own rate after this call and before Begin, because the first
        // beat is booked with the rate of that moment.
        Computer(1000);
    }
    /// Up to the first question.
    void Begin(int duration = 180) {
        // Set before the start is pressed, so that the round runs with it.
        SetFields(The<ZovuvUdedoroGame>(), {{"GameDuration", duration}});
        child.Press("Start now");
        child.Wait(.1);
    }
    static void Computer(float everySeconds) {
        SetFields(The<ZovuvUdedoroAIController>(), {{"_botQuestionAnswerRate", everySeconds}, {"_botAnswerRateVariance", 0}});
    }
    static ZovuvUdedoroTile& Tile(int x, int y) {
        for (auto& tile : The<ZovuvUdedoroSceneryController>().ZovuvUdedoroTiles)
            if (tile->Index.X == x && tile->Index.Y == y) return *tile;
        // A wrong coordinate in a test stops it here, not at a null tile later.
        throw std::out_of_range("no such tile");
    }
    static int OwnerOf(int x, int y) { return Tile(x, y).OwnerPlayerIndex; }
    static int Planted() { return The<ZovuvUdedoroTileInputController>().NumOfMovesThisGameThisGame(); }
    static bool IsAsked() { return The<ZovuvUdedoroGame>().IsQuestionTime(); }
    /// As a finger does.
    static void Press(int x, int y) {
        PointerEvent event;
        Tile(x, y).OnPointerDown(event);
    }
    /// Somebody who plays here takes a whole row, but for some tiles.
    static void FillRow(int x, int owner, std::set<int> except = {}) {
        // Rows are shifted by half their number, so each has eight tiles: row 7 runs from y = -3
        // to 4, row 0 from 0 to 7. Tiles that are already taken keep their owner, as Plant refuses
        // them.
        for (int y = -(x / 2); y < 8 - x / 2; ++y)
            if (!except.contains(y)) The<ZovuvUdedoroTileInputController>().HandleBotClickedTile(Tile(x, y).Index.ToString(), owner);
    }
    /// As an answer that is worth so much does.
    void Answer(int value) {
        The<ZovuvUdedoroGame>().CorrectAnswerLockoutEnded({.Correct = true, .Value = value});
        child.Wait(.1);
        child.PressIfThere("Okay");
    }
    /// From the first row to the last but one.
    void PlantAcross() {
        // Seven plants, each next to the one before. It ends at (1,3), from where (0,3) is one
        // step away, and needs an answer worth at least seven.
        for (auto [x, y] : {std::pair{7, 0}, {6, 0}, {5, 1}, {4, 1}, {3, 2}, {2, 2}, {1, 3}}) Press(x, y);
    }
    Child child;
};

TEST_F(PlantingTest, AnAnswerIsWorthItsPlants) {
    // Place 3 shows that plants go to the child's own index and not simply to 0.
    EnterLobby(3);
    Begin();
    Press(7, 0);
    EXPECT_EQ(Planted(), 0) << "nothing to plant yet";
    Answer(0);
    EXPECT_TRUE(IsAsked()) << "who has nothing to plant is asked again";
    Answer(3);
    EXPECT_FALSE(IsAsked());
    // Out of reach, then one's own, then taken
    Press(6, 0);
    EXPECT_EQ(Planted(), 0);
    Press(7, 0);
    Press(7, 0);
    EXPECT_EQ(Planted(), 1);
    EXPECT_EQ(OwnerOf(7, 0), 3);
    // Two rows from (7,0), so not a neighbour.
    Press(5, 0);
    EXPECT_EQ(Planted(), 1);
    The<ZovuvUdedoroTileInputController>().HandleBotClickedTile("[6,0,-6]", 0);
    Press(6, 0);
    EXPECT_EQ(OwnerOf(6, 0), 0);
    // Asked whether to leave
    child.Press("Home");
    // Refused while the question whether to leave is open, though the tile is free and in reach.
    Press(6, 1);
    EXPECT_FALSE(Tile(6, 1).Claimed());
    child.Press("Play on");
    Press(6, 1);
    EXPECT_FALSE(IsAsked());
    // The third and last plant of the answer, after (7,0) and (6,1), so the next question comes.
    Press(5, 1);
    EXPECT_TRUE(IsAsked());
    Press(4, 1);
    // Three of the child's and the one at (6,0); the press on (4,1) came during a question.
    EXPECT_EQ(Planted(), 4);
}

TEST_F(PlantingTest, WhoPlantsInTheLastRowHasFinished) {
    struct {
        double seconds;
        int duration;
        bool isQuick;
    } cases[] = {{19.5, 180, true}, {20.5, 180, false}, {24.5, 25, false}};
    for (auto [seconds, duration, isQuick] : cases) {
        SCOPED_TRACE(seconds);
        Ear ear(feat);
        child.TheSchool().ClearLog();
        EnterLobby();
        Begin(duration);
        double start = child.Played();
        Answer(9);
        PlantAcross();
        // Waits only for what is left, as answering and planting have already used some of the
        // time.
        child.Wait(seconds - (child.Played() - start));
        // The last free tile is one of the last row
        for (int x = 1; x < 8; ++x) FillRow(x, 2);
        // Leaves (0,3) as the only free tile of the whole bed. Pressing it finishes the game and
        // uses up the last room at once, and the finish has to win.
        FillRow(0, 2, {3});
        Press(0, 3);
        EXPECT_EQ(OwnerOf(0, 3), 0);
        Press(0, 4);
        child.Wait(2);
        // For two seconds no closing text may show, neither the right one nor those for being
        // stuck or late.
        EXPECT_FALSE(child.Sees("Well played!"));
        EXPECT_FALSE(child.Sees("No room left to plant!"));
        EXPECT_FALSE(child.Sees("Time's up!"));
        child.WaitToSee("Well played!", 2);
        EXPECT_EQ(ear.heard, isQuick);
        child.Wait(1);
        if (isQuick) child.ExpectRequest("PUT /api/v2/badges/ZovuvudedoroBadge", {{"achieved", true}});
        // Whole seconds, cut and not rounded: 19.5 shows as 19 s.
        child.ExpectToSee(std::to_string(int(seconds)) + " s");
        // In tenths; it took a moment to begin, and the instructions have stopped the clock.
        bool isPosted = false;
        for (int more : {-2, -1, 0, 1, 2})
            isPosted |= bool(child.FindRequest("POST /api/games/zovuvudedoro/best_scores", {{"score", std::to_string(int(seconds * 10) + more)}}));
        // For 19.5 seconds any score from 193 to 197 will do.
        EXPECT_TRUE(isPosted);
    }
}

TEST_F(PlantingTest, WhoIsWalledInOrLateDidNotFinish) {
    for (bool whileThinking : {false, true}) {
        SCOPED_TRACE(whileThinking);
        EnterLobby();
        Begin();
        // Worth 1, the answer is used up by the one press and the next question is open when the
        // wall closes; worth 2, a plant is still in hand.
        Answer(whileThinking ? 1 : 2);
        Press(7, 0);
        EXPECT_EQ(IsAsked(), whileThinking);
        if (whileThinking) Answering::Wrong(child);
        // The child keeps (7,0), but all its neighbours and the rest of the starting row are now
        // taken.
        for (int x : {7, 6}) FillRow(x, 1);
        child.Wait(.1);
        child.ExpectToSee("No room left to plant!");
        // Watches for two and a half seconds, as a question could also come late.
        for (int i = 0; i < 5; ++i) {
            child.Wait(.5);
            EXPECT_FALSE(IsAsked());
            EXPECT_LT(child.Texts().size(), 4u) << "no question comes any more";
        }
        child.WaitToSee("Well played!", 2);
        child.Wait(1);
        child.ExpectToSee("Did not finish");
    }

    // The same for who is out of time
    EnterLobby();
    Begin(10);
    Answer(9);
    // Seven of nine plants are used, so the later press on (0,3) fails because of the time and not
    // for want of plants.
    PlantAcross();
    child.WaitToSee("Time's up!", 11);
    Press(0, 3);
    EXPECT_FALSE(Tile(0, 3).Claimed());
    child.WaitToSee("Well played!", 5);
    child.Wait(1);
    child.ExpectToSee("Did not finish");
    // A round without a finish is posted as -1.
    child.ExpectRequest("POST /api/games/zovuvudedoro/best_scores", {{"score", "-1"}});
}

TEST_F(PlantingTest, FriendsPlantForThemselvesOnly) {
    EnterLobby();
    auto& friends = child.TheFriends();
    friends.Join(1);
    friends.Join(2);
    child.Wait(2);
    Begin();
    auto plant = [&](int who, const std::string& tile, int player) {
        friends.Call(who, "HandlePlayerClickedTile", {tile, player}, "Game");
        child.Wait(.1);
    };
    // Friend 1 tries to plant as the child, as another friend, and for seats that nobody has.
    for (int player : {0, 2, 3, 7, -1}) plant(1, "[7,0,-7]", player);
    // A tile outside the bed, then text that is no index at all; both must be passed over.
    plant(1, "[9,0,-9]", 1);
    plant(1, "rose", 1);
    EXPECT_EQ(Planted(), 0);
    plant(1, "[7,0,-7]", 1);
    plant(2, "[7,0,-7]", 2);
    EXPECT_EQ(OwnerOf(7, 0), 1) << "the first one stands";
    // On the friend's own device that tile may be his
    plant(2, "[6,0,-6]", 2);
    EXPECT_EQ(OwnerOf(6, 0), 2);

    plant(1, "[0,3,-3]", 1);
    child.Wait(4);
    EXPECT_TRUE(IsAsked()) << "a friend's finish ends nothing here";
    friends.Leave(2);
    child.Wait(.5);
    EXPECT_TRUE(The<ZovuvUdedoroGame>().Character(2)) << "who leaves in the match stays behind the bed";
    // The child's own round goes on: an answer still earns a plant.
    Answer(1);
    Press(7, 1);
    EXPECT_EQ(OwnerOf(7, 1), 0);
}

TEST_F(PlantingTest, AFullBedIsNotTooMuchToDraw) {
    EnterLobby();
    // Four are enough to begin by themselves.
    for (int who : {1, 2, 3}) child.TheFriends().Join(who);
    child.Wait(4);
    // The free tile (7,4) keeps the child from being out of moves, which would end the round
    // before the drawing is measured.
    FillRow(7, 3, {4});
    // Owners go 1, 2, 3, 0, 1, 2, so the plants of all four are on the bed.
    for (int x = 1; x < 7; ++x) FillRow(x, x % 4);
    child.Wait(2);
    ASSERT_TRUE(IsAsked());
    ASSERT_TRUE(The<ZovuvUdedoroGame>().Character(3));
    auto cost = Cost::Of(child);
    EXPECT_LE(cost.triangles, 60'000) << cost.ToText();
}

TEST_F(PlantingTest, TheComputerFindsItsWay) {
    EnterLobby();
    Computer(2);
    Begin();
    auto own = [] { return The<ZovuvUdedoroSceneryController>().MyTiles(1); };
    // Four beats of two seconds: one plant each in rows 7, 6, 5 and 4.
    child.Wait(2 * 4);
    ASSERT_EQ(own().size(), 4u);
    int row = 7;
    for (auto& tile : own()) row = std::min(row, tile->Index.X);
    EXPECT_EQ(row, 4) << "straight on";
    // All but one gap in the last row is taken: it finds the gap, and stops there
    FillRow(0, 2, {0});
    child.Wait(2 * 16);
    EXPECT_EQ(OwnerOf(0, 0), 1);
    auto count = own().size();
    // Four more beats would have brought four more plants, had it not stopped.
    child.Wait(8);
    EXPECT_EQ(own().size(), count);
    child.ExpectNotToSee("Well played!");

    // Walled in, it begins anew while there is room
    EnterLobby();
    Computer(2);
    Begin();
    child.Wait(2.2);
    auto& scenery = The<ZovuvUdedoroSceneryController>();
    auto first = scenery.MyTiles(1).at(0);
    // Takes everything around its first plant, so the second has to go elsewhere in the starting
    // row.
    for (auto& tile : scenery.MyTileNeighbours(1)) The<ZovuvUdedoroTileInputController>().HandleBotClickedTile(tile->Index.ToString(), 2);
    child.Wait(2);
    ASSERT_EQ(scenery.MyTiles(1).size(), 2u);
    // A wall across the bed: it fills what is left, and then does nothing. The child has got further.
    The<ZovuvUdedoroTileInputController>().HandleBotClickedTile(Tile(1, 3).Index.ToString(), 0);
    // Row 3 is closed from side to side, which leaves the computer at most the 32 tiles of rows 4
    // to 7; the 40 beats that follow are enough to fill them.
    FillRow(3, 2);
    child.Wait(2 * 40);
    EXPECT_TRUE(scenery.AvailableTilesFor(1).empty());
    for (auto& tile : scenery.MyTiles(1)) EXPECT_GT(tile->Index.X, 3);
}

}
