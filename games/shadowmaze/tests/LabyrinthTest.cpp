/*
 * Plays the labyrinth by way of a simulated child and checks what the rabbit, the seasons and the
 * gates do. The fixture looks up the manager and the rabbit anew at every call, because a test may
 * enter the scene again and the rabbit is gone after a win. Begin comes first, then a turn is
 * given or earned before anybody walks, and the waits let time pass for whatever moves.
 */
#include "core/instructions/InstructionsLogManager.h"
#include "engine/drawing/Renderer.h"
#include "engine/maths/Colours.h"
#include "games/shadowmaze/labyrinth/LabyrinthDoorway.h"
#include "games/shadowmaze/labyrinth/WhiteRabbitController.h"
#include "games/shadowmaze/labyrinth/WhiteRabbitManager.h"
#include "games/shadowmaze/tests/Explorer.h"

using namespace Engine;
using namespace Kelvex::Games::Labyrinth;
using Kelvex::Games::ShadowMaze::Coordinate, Kelvex::Games::ShadowMaze::Explorer, Kelvex::Games::ShadowMaze::ExplorerTest,
    Kelvex::Games::ShadowMaze::ShadowMazeGame;

namespace {

struct LabyrinthTest : ExplorerTest {
    static WhiteRabbitManager& Manager() { return The<WhiteRabbitManager>(); }
    static WhiteRabbitController& Rabbit() { return The<WhiteRabbitController>(); }
    /// The part of the way on which the rabbit waits.
    static float PartOfTheWay() { return float(Manager().CurrentRabbitIndex()) / float(Manager().PathToExit().size()); }
};

TEST_F(LabyrinthTest, TheRabbitLeadsOutWhoeverFollowsItAndWaitsFurtherOnNextTime) {
    child.TheHardware().isChromebook = true;
    explorer.hasKeys = true;
    Begin("labyrinth");
    // On a path of 40 cells the rabbit would have to wait at an index from 10 to 18.
    EXPECT_GE(PartOfTheWay(), 0.25f);
    EXPECT_LE(PartOfTheWay(), 0.45f);
    // A long turn keeps question time from breaking into the walk behind the rabbit.
    SetFields(Game(), {{"_playTimeDuration", 250}});
    explorer.EarnTurn();
    auto path = Manager().PathToExit();
    // Counts back from the rabbit towards the start, so ahead(1) is the last cell before it. The
    // index is read at each call because the rabbit moves on, and it must not be smaller than the
    // count.
    auto ahead = [&](int cells) { return path[std::size_t(Manager().CurrentRabbitIndex() - cells)]; };
    EXPECT_EQ(Rabbit().CurrentState(), WhiteRabbitController::State::Relaxed);
    explorer.WalkTo(ahead(1));
    EXPECT_EQ(Rabbit().CurrentState(), WhiteRabbitController::State::Panicked);

    // It keeps still while somebody answers.
    int before = Manager().CurrentRabbitIndex();
    // Set by hand while the rabbit is panicked, so that it is the question that holds it in place.
    Game().QuestionTime = true;
    Vec3 place = Rabbit().Object().Position();
    child.Wait(3);
    EXPECT_EQ(Rabbit().Object().Position(), place);
    Game().QuestionTime = false;
    // It runs on, further than one can see, and calms down.
    child.Wait(14);
    // More than five cells: from index 12 it must have come to 18 or beyond.
    EXPECT_GT(Manager().CurrentRabbitIndex(), before + 5);
    EXPECT_EQ(Rabbit().CurrentState(), WhiteRabbitController::State::Relaxed);

    explorer.WalkTo(path.back(), 120);
    EXPECT_TRUE(ShadowMazeGame::GameWon);
    EXPECT_FALSE(World::Now().Find<WhiteRabbitController>()) << "it is gone too";
    child.WaitToSee("You found the rabbit!");
    child.Wait(2);
    child.ExpectRequest("PUT /api/v2/badges/LabyrinthRabbitBadge", {{"achieved", true}});

    Enter("labyrinth");
    // The second range begins where the first one ended: 18 to 30 on a path of 40 cells.
    EXPECT_GE(PartOfTheWay(), 0.45f);
    EXPECT_LE(PartOfTheWay(), 0.75f);
}

TEST_F(LabyrinthTest, TheGardenWearsTheColoursOfTheSeason) {
    struct {
        int month;
        const char* hedge;
        bool isWinter;
    } seasons[] = {{3, "93DB62", false}, {7, "5CC24C", false}, {11, "FF9440", false}, {1, "7CC9BE", true}};
    Begin("labyrinth");
    for (auto& [month, hedge, isWinter] : seasons) {
        SCOPED_TRACE(month);
        // The date comes before the scene is entered again, since the checks below look at what it
        // wears on entry.
        child.SetDate({2026, month, 10, 18});
        Enter("labyrinth");
        auto colour = [](const SceneObject& object) { return ToHex(object.Find<Renderer>()->MaterialAt(0)->ColourOf("_Color")); };
        auto room = World::Now().Find(Explorer::Maze().StartRoom.ToString());
        EXPECT_EQ(colour(*room->Below("Leaves")), hedge);
        EXPECT_EQ(room->Below("Snow")->IsActive(), isWinter);
        EXPECT_EQ(colour(*Rabbit().Object().Below("Fur")), isWinter ? "B57A4E" : "FDFBFF");
        EXPECT_EQ(colour(*The<LabyrinthDoorway>().Object().Below("Leaves")), hedge);
    }
}

TEST_F(LabyrinthTest, AGateSwingsAwayFromWhoeverComes) {
    Begin("labyrinth");
    GiveTurn();
    // From a start room at (0, 1) this is (1, 2), the cell whose north side leads out of the room.
    auto first = Explorer::Maze().StartRoom + Coordinate::One();
    auto& gate = dynamic_cast<LabyrinthDoorway&>(*Explorer::Maze().GetDoor(first, 0));
    // Cells are three metres wide, so half of one reaches the border where the gate stands.
    Vec3 middle = PlaceOf(first) + Vec3(0, 0, 1.5f);
    for (float side : {-1.0f, 1.0f}) {
        Explorer::Me().SetPosition(middle + Vec3(0, 0, side));
        child.Wait(1.2);
        // Coming from the south, side is -1 and the angle 90; from the north it is -90.
        EXPECT_FLOAT_EQ(gate.Angle(), -90 * side);
        EXPECT_GT(gate.Object().Below("Right Wing")->Right().z * side, 0.9f);
        // Going away lets the gate close, so the second side starts from angle 0 as well.
        Explorer::Me().SetPosition(PlaceOf(Explorer::Maze().StartRoom));
        child.Wait(1.2);
        EXPECT_EQ(gate.Angle(), 0);
    }
}

}
