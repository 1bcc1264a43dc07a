/*
 * Checks the maze generator, its cells, the pathfinder and the on-screen pad in an otherwise empty
 * world. Make builds a generator from plain fields, but there are no cells until one of the
 * Generate methods has run. Path joins the pathfinder to the maze through IsOpen alone. The
 * thousand mazes are searched by the test's own loop, so a mistake in the pathfinder cannot hide
 * one in the generator.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/log/Errors.h"
#include "engine/object/tests/SetFields.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"
#include "games/shadowmaze/maze/ShadowMazeGenerator.h"
#include "games/shadowmaze/shadow/DepthFirstPathfinder.h"
#include "games/shadowmaze/walking/FirstPersonDPad.h"

using namespace Engine;
using namespace Kelvex::Games::ShadowMaze;
using namespace MazeDirection;
using testing::ElementsAre, testing::HasSubstr;

namespace {

/// The grid and what is worked out on it, without a game.
class MazeTest : public testing::Test {
protected:
    MazeTest() {
        Time::Drive(true);
        World::Now().OpenEmpty("maze");
    }
    ~MazeTest() override {
        // The scenes go first, while the process-wide values that their objects may use still
        // exist.
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
    // The reference is to a component in the world, and ends with its object: at Destroy, or when
    // the fixture closes the scenes.
    static ShadowMazeGenerator& Make(int size, const Json& rooms) {
        return AddWith<ShadowMazeGenerator>(SceneObject::Create("Maze"), {{"_xSize", size}, {"_ySize", size}, {"_roomLocations", rooms}});
    }
    static Json Rooms(Coordinate one, Coordinate other) {
        return {{{"X", one.X}, {"Y", one.Y}}, {{"X", other.X}, {"Y", other.Y}}};
    }
    static std::vector<Coordinate> Path(const ShadowMazeGenerator& maze, Coordinate from, Coordinate to) {
        std::vector<Coordinate> path;
        DepthFirstPathfinder().FindPath(from, to, path, [&](Coordinate at, int side) { return maze.IsOpen(at, side); });
        return path;
    }
};

TEST_F(MazeTest, OfAThousandMazesEachHasAWayToEveryCell) {
    struct {
        int size;
        Coordinate farRoom;
    } kinds[] = {{10, {8, 7}}, {11, {9, 8}}};
    for (auto& kind : kinds) {
        // One generator serves 500 seeds, so anything a run leaves behind for the following one
        // would show up here.
        auto& maze = Make(kind.size, Rooms({0, 1}, kind.farRoom));
        EXPECT_EQ(maze.FindFault(), "");
        for (int seed = 0; seed < 500; ++seed) {
            SCOPED_TRACE(seed);
            Random::Seed(seed);
            // Of ten seeds in a row one selects the oldest, one at random and eight the newest:
            // 50, 50 and 400 for each size.
            if (seed % 10 == 1) maze.GenerateSelectingOldest();
            else if (seed % 10 == 2) maze.GenerateSelectingRandom();
            else maze.GenerateSelectingNewest();
            ASSERT_NE(maze.StartRoom, maze.EndRoom);
            std::set<Coordinate> reached;
            std::vector<Coordinate> next{maze.StartRoom};
            int waysOutOfRooms = 0;
            while (!next.empty()) {
                auto at = next.back();
                next.pop_back();
                // A cell may be pushed by several neighbours but is expanded once, which ends the
                // search and keeps the count of ways right.
                if (!reached.insert(at).second) continue;
                auto& cell = *maze.GetMazeCell(at);
                for (int side = 0; side < 4; ++side) {
                    auto* neighbour = maze.GetMazeCell(at.Neighbour(side));
                    // Both cells must agree on the wall between them, and the rim, where there is
                    // no neighbour, must be walled. A failed assertion leaves the test, so past
                    // this line an open side has a neighbour to follow.
                    ASSERT_EQ(cell.HasWall(side), !neighbour || neighbour->HasWall(Opposite(side)));
                    if (cell.HasWall(side)) continue;
                    next.push_back(neighbour->Position);
                    waysOutOfRooms += cell.IsInRoom() && !neighbour->IsInRoom();
                }
            }
            // 100 cells for size 10 and 121 for size 11.
            ASSERT_EQ(int(reached.size()), kind.size * kind.size);
            // Two for both rooms together; the next two lines say where: north of the start room's
            // far corner and south of the end room's first cell.
            ASSERT_EQ(waysOutOfRooms, 2);
            ASSERT_TRUE(maze.IsOpen(maze.StartRoom + Coordinate::One(), NORTH));
            ASSERT_TRUE(maze.IsOpen(maze.EndRoom, SOUTH));
        }
        Destroy(maze.Object());
    }
}

TEST_F(MazeTest, RoomsThatCannotBeAreFoundBeforeAnybodyPlays) {
    struct {
        Coordinate one, other;
        const char* fault;
    } cases[] = {{{0, 1}, {0, 1}, "two different places"}, {{0, 1}, {9, 7}, "not inside"}, {{0, 0}, {8, 7}, "needs a cell before"}, {{0, 1}, {8, 8}, "needs a cell before"}};
    // Indices run from 0 to 9. A room at (9, 7) would reach column 10, one at (0, 0) leaves no row
    // to its south, and one at (8, 8) fills rows 8 and 9 and leaves none to its north.
    for (auto& [one, other, fault] : cases) EXPECT_THAT(Make(10, Rooms(one, other)).FindFault(), HasSubstr(fault));
}

TEST_F(MazeTest, CellsKnowWhereTheyAre) {
    auto& maze = Make(10, Rooms({0, 1}, {8, 7}));
    EXPECT_FALSE(maze.GetMazeCell(0, 0)) << "nothing is there before it is generated";
    maze.GenerateSelectingNewest();
    maze.Object().SetPosition({100, 0, 0});
    // Measured from the maze's own place, now 100 to the east. Cells lie about their middles,
    // three metres apart: 7.4 / 3 rounds to 2 and 1.6 / 3 to 1.
    EXPECT_EQ(maze.GetMazeCell(Vec3(107.4f, 1, 1.6f))->Position, (Coordinate{2, 1}));
    // 1.6 metres west of the first middle is past that cell's edge at 1.5, so no cell is there.
    EXPECT_FALSE(maze.GetMazeCell(Vec3(98.4f, 0, 0)));
    EXPECT_EQ(maze.GetWorldPosition(2, 1), Vec3(106, 0, 3));
    // A share of the whole grid from edge to edge. It spans 30 metres from -1.5, so 13.5 gives 15
    // / 30 and 28.5 gives 30 / 30.
    EXPECT_EQ(maze.GetRelativePosition({113.5f, 0, 28.5f}), Vec2(.5f, 1));

    MazeCell cell({3, 5}), northEast({4, 6}), far({3, 7});
    // A diagonal neighbour counts as adjacent, and so does the cell itself; two rows away is too
    // far.
    EXPECT_TRUE(cell.IsAdjacentTo(northEast) && cell.IsAdjacentTo(cell) && !cell.IsAdjacentTo(far));
    EXPECT_TRUE(northEast.IsNorthOf(cell) && northEast.IsEastOf(cell) && cell.IsSouthOf(far) && !cell.IsWestOf(far));
    // Both axes differ here, and the answer is the one along x.
    EXPECT_EQ(cell.ReturnDirectionTo(northEast), EAST);
    EXPECT_EQ(far.ReturnDirectionTo(cell), SOUTH);
    EXPECT_EQ(cell.Position.ToString(), "(3, 5)");
    // The error is announced before the call that logs it; the bad direction then gives back the
    // cell itself.
    Log::ExpectError("7 is not a direction!");
    EXPECT_EQ(cell.Position.Neighbour(7), cell.Position);
}

TEST_F(MazeTest, APathHasBothItsEndsAndIsEmptyWhereThereIsNone) {
    auto& maze = Make(10, Rooms({0, 1}, {8, 7}));
    maze.GenerateSelectingNewest();
    auto path = Path(maze, maze.StartRoom, maze.EndRoom);
    ASSERT_GT(path.size(), 10u);
    EXPECT_EQ(path.front(), maze.StartRoom);
    EXPECT_EQ(path.back(), maze.EndRoom);
    for (std::size_t i = 1; i < path.size(); ++i) {
        int side = maze.GetMazeCell(path[i - 1])->ReturnDirectionTo(*maze.GetMazeCell(path[i]));
        // A diagonal step in the path would fail here, because one direction changes one axis.
        EXPECT_EQ(path[i - 1].Neighbour(side), path[i]);
        EXPECT_TRUE(maze.IsOpen(path[i - 1], side));
    }
    // The same cell as start and goal gives a path of one, since an empty path means that there is
    // no way.
    EXPECT_THAT(Path(maze, {4, 4}, {4, 4}), ElementsAre(Coordinate{4, 4}));
    EXPECT_TRUE(Path(maze, {4, 4}, {40, 4}).empty());
}

TEST_F(MazeTest, AFingerThatIsDownSlidesFromButtonToButton) {
    using namespace ::Games::ShadowMaze::Controllers;
    auto& pad = SceneObject::Create("Pad").Add<FirstPersonDPad>();
    auto make = [](const char* name, int horizontal) -> FirstPersonDPadButton& {
        auto& button = SceneObject::Create(name).Add<FirstPersonDPadButton>();
        SetFields(button, {{"_dPad", "Pad"}, {"_horizontalInput", horizontal}});
        return button;
    };
    auto &left = make("Left", -1), &right = make("Right", 1);
    PointerEvent event;
    left.OnPointerEnter(event);
    EXPECT_FALSE(pad.Left()) << "a mouse only passes over it";
    left.OnPointerDown(event);
    EXPECT_TRUE(pad.Left());
    // No OnPointerUp comes in between, so the pad still takes the finger as down while the
    // direction changes.
    left.OnPointerExit(event);
    right.OnPointerEnter(event);
    EXPECT_TRUE(pad.Right() && !pad.Left());
    // Hiding a button must let go of its direction at once, before the finger's exit arrives.
    right.Object().SetActive(false);
    EXPECT_FALSE(pad.Right());
    left.OnPointerUp(event);
    right.OnPointerExit(event);
    right.Object().SetActive(true);
    right.OnPointerEnter(event);
    right.OnPointerDown(event);
    EXPECT_TRUE(pad.Right()) << "it counts right after it was hidden under a finger";
}

}
