/*
 * Plays the game through a simulated child and checks the board, the tower, the screen and the
 * requests that go out. The fixture enters the game and answers the first question, so each test
 * starts with swaps to spend. Most tests then lay a known board, and either run the detector
 * directly, which costs no turn, or tap the pieces as a child would. Since pieces move over many
 * frames, waits stand between an action and what it leads to.
 */
#include <gtest/gtest.h>

#include "core/tests/The.h"
#include "engine/camera/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Input.h"
#include "engine/object/tests/SetFields.h"
#include "games/zirizizuri/MatchTowerGame.h"
#include "games/zirizizuri/view/AspectRatioAdjuster.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::ZirizIzuri;

namespace {

/// Before the board, with four swaps earned.
struct ZirizIzuriTest : testing::Test {
    Child child;

    explicit ZirizIzuriTest(bool isChromebook = false) {
        child.TheHardware().isChromebook = isChromebook;
        child.ComeHome();
        child.GoTo("ZirizIzuri");
        child.Wait(1);
        Answer();
        child.PressIfThere("Okay");
        child.Wait(0.1);
    }
    static bool IsAsked() { return The<MatchTowerGame>().IsQuestionTime(); }
    void Answer() {
        Answering::Right(child);
        child.Wait(1);
    }

    /// Fills the board: row by row, from the top. Equal letters are equal pieces, a dot fits none.
    void Lay(const std::vector<std::string>& rows) {
        auto& grid = The<MatchGrid>();
        // Gives dying pieces time to free their cells, which are filled below.
        child.Wait(1);
        // One call leaves cells empty by chance and skips full ones, so many calls fill the board.
        for (int i = 0; i < 100; ++i) grid.SpawnInitialObjects();
        child.Wait(1.5);
        // Counts up from above the letters' codes, so a dot equals neither a letter nor another
        // dot.
        int unlike = 1000;
        grid.ForEachCellByRow([&](int x, int y) {
            // The first string is the top row, y = 4, so the row index runs against y.
            char letter = rows.at(std::size_t(4 - y)).at(std::size_t(x));
            grid.GetObjectAt(x, y)->TypeId = letter == '.' ? ++unlike : letter;
        });
    }
    /// What all lines on the board are worth.
    int Match() {
        auto& detector = The<MatchDetector>();
        int before = detector.Score;
        // Asks the detector itself, so no piece has to be swapped first.
        detector.StartMatching();
        child.Wait(0.1);
        return detector.Score - before;
    }
    void WaitForRest() {
        // Gives up after 30 seconds, so a board that never rests fails the expectations that
        // follow and doesn't hang the test.
        for (int i = 0; i < 300 && The<MatchTowerGame>().State() != MatchGameState::Ready; ++i) child.Wait(0.1);
    }
    Vec2 PlaceOf(int x, int y) {
        auto& grid = The<MatchGrid>();
        return Camera::Main()->WorldToScreen(grid.WorldPosition(x, y) + grid.Object().Up());
    }
    void Tap(int x, int y) {
        child.Tap(PlaceOf(x, y));
        child.Wait(0.3);
    }
};

TEST_F(ZirizIzuriTest, LinesAreWorthMoreTheLongerTheyAre) {
    struct Case {
        const char* what;
        std::vector<std::string> rows;
        int points;
    };
    int parts = 0;
    // A line is worth its length less 2. The cross is a level and an upright line sharing their
    // middle piece, 1 + 1; in the last case only the As and the Ds are three together, and the
    // pairs round them add nothing.
    for (auto& [what, rows, points] : {
             Case{"two", {"AA.AA", ".....", ".....", ".....", "....."}, 0},
             Case{"three", {".....", ".....", ".AAA.", ".....", "....."}, 1},
             Case{"four, upright", {".....", "A....", "A....", "A....", "A...."}, 2},
             Case{"five", {".....", ".....", ".....", ".....", "AAAAA"}, 3},
             Case{"a cross", {"..A..", ".AAA.", "..A..", ".....", "....."}, 2},
             Case{"side by side", {"AAA..", ".....", ".....", "BB.CC", "DDDEE"}, 2},
         }) {
        Lay(rows);
        EXPECT_EQ(Match(), points) << what;
        // Comes to 10 over all the cases, as the tower keeps growing from one to the next.
        parts += points;
    }
    // The projectiles need time to reach the tower.
    child.Wait(3);
    auto& tower = The<BuildableTower>();
    EXPECT_EQ(tower.NumberOfLevels, parts);
    // The height is one less than the number of levels: ten levels, nine metres.
    EXPECT_EQ(tower.HeightInMetres(), parts - 1);
    child.ExpectToSeeIn(std::to_string(parts), "Score");
}

TEST_F(ZirizIzuriTest, TheFourthLineOfAComboEarnsTheBadge) {
    Lay({"AAA..", ".....", "BBB..", ".....", "CCC.."});
    // Three lines in one go bring the combo to index 1, the second message and one short of the
    // badge.
    EXPECT_EQ(Match(), 3);
    child.ExpectToSee("Great!");
    child.Wait(1);
    // Checked after a wait, so that a request sent too early would have been seen.
    EXPECT_FALSE(child.FindRequest("PUT /api/v2/badges/MatchTowerBadge"));
    Lay({"AAA..", ".....", ".....", ".....", "....."});
    // The combo goes on from the board before, so this single line is its fourth and reaches index
    // 2.
    Match();
    child.ExpectToSee("Chain reaction!");
    child.Wait(1);
    child.ExpectRequest("PUT /api/v2/badges/MatchTowerBadge", {{"achieved", true}});
}

TEST_F(ZirizIzuriTest, AHintIsWhateverMakesALine) {
    auto& grid = The<MatchGrid>();
    auto& detector = The<PossibleMatchDetector>();
    // Only fills the board, so that each cell has a piece whose type can be set below.
    Lay({".....", ".....", ".....", ".....", "....."});
    // Outside the board the type is 0, which no piece here has, so a count stops at the edge.
    auto typeAt = [&](int x, int y) { return grid.WithinBounds(x, y) ? grid.GetObjectAt(x, y)->TypeId : 0; };
    auto isInLine = [&](int x, int y) {
        // Counts the equal pieces next to the cell in one direction, without the cell itself.
        auto reach = [&](int dx, int dy) {
            int n = 1;
            while (typeAt(x + dx * n, y + dy * n) == typeAt(x, y)) ++n;
            return n - 1;
        };
        // Two equal neighbours along one axis make three with the cell: the middle of three has 1
        // + 1, an end has 2 + 0.
        return reach(1, 0) + reach(-1, 0) >= 2 || reach(0, 1) + reach(0, -1) >= 2;
    };
    int hints = 0, wrong = 0;
    for (int board = 0; board < 20; ++board) {
        // Boards are drawn until none has a line. Within a standing line, swapping two equal
        // pieces would still leave a line, but the detector doesn't count the moving piece as its
        // own neighbour and would disagree.
        do grid.ForEachCellByRow([&](int x, int y) { grid.GetObjectAt(x, y)->TypeId = Random::Int(1, 6); });
        while (grid.IsAnyCell(isInLine));
        grid.ForEachCellByRow([&](int fromX, int fromY) {
            grid.ForEachCellByRow([&](int toX, int toY) {
                auto &from = *grid.GetObjectAt(fromX, fromY), &to = *grid.GetObjectAt(toX, toY);
                // Asked before the types are swapped, as the detector judges the board as it is
                // before the move.
                bool isHint = detector.PlacementWillResultInMatch(from, toX, toY).IsMatch;
                // Only the types change places, which is enough for the count and is undone right
                // after it.
                std::swap(from.TypeId, to.TypeId);
                hints += isHint;
                // Both ways of being wrong count: a hint without a line, and a line without a
                // hint.
                wrong += isHint != isInLine(toX, toY);
                std::swap(from.TypeId, to.TypeId);
            });
        });
    }
    EXPECT_EQ(wrong, 0);
    // Makes sure that there were hints to compare, as boards without any would agree too.
    EXPECT_GT(hints, 100);
}

TEST_F(ZirizIzuriTest, SwapsAreCountedAndAQuestionWaitsForTheBoard) {
    auto& game = The<MatchTowerGame>();
    EXPECT_EQ(game.RemainingTurns(), 4);
    for (int left = 3; left >= 0; --left) {
        WaitForRest();
        EXPECT_FALSE(IsAsked());
        // Each round swaps another piece of the bottom row with the top right corner.
        Tap(left, 0);
        Tap(4, 4);
        EXPECT_EQ(game.RemainingTurns(), left);
    }
    // The last swap is spent, but its pieces are still moving, so the question has to wait.
    EXPECT_FALSE(IsAsked());
    WaitForRest();
    child.Wait(0.1);
    EXPECT_TRUE(IsAsked());

    // An answer worth nothing brings one swap. A board that doesn't come to rest can't hold up the question for ever.
    SetFields(game, {{"_maximumBoardStepsWhileQuestionsQueued", 0}});
    Kelvex::Games::Common::Answer answer;
    game.CorrectAnswerLockoutEnded(answer);
    EXPECT_EQ(game.RemainingTurns(), 1);
    // The A in the top right corner is missing from the bottom row, at x = 2. Swapping these two
    // makes one line of three.
    Lay({"....A", ".....", ".....", ".....", "AA.B."});
    int before = The<MatchDetector>().Score;
    Tap(2, 0);
    Tap(4, 4);
    child.Wait(0.2);
    // With no steps allowed while a question is queued, it comes although the board is not at
    // rest.
    EXPECT_TRUE(IsAsked());
    EXPECT_NE(game.State(), MatchGameState::Ready);
    EXPECT_EQ(The<MatchDetector>().Score - before, 1);
    WaitForRest();
    // The cells of the line have been refilled by then: of 25, at most two are empty.
    EXPECT_GE(The<MatchGrid>().PopulationCurrent, 23);
}

TEST_F(ZirizIzuriTest, PiecesAreTappedOrDragged) {
    auto& grid = The<MatchGrid>();
    auto& game = The<MatchTowerGame>();
    auto isSelected = [] { return bool(World::Now().Find("Selected")); };
    Lay({".....", ".....", ".....", ".....", "....."});
    Tap(1, 1);
    EXPECT_TRUE(isSelected());
    Tap(1, 1);
    EXPECT_FALSE(isSelected());
    // The pieces themselves are kept, to see later that they have changed slots and not just
    // types.
    auto first = grid.GetObjectAt(0, 0), other = grid.GetObjectAt(3, 4);
    child.TheHands().Hold(1, PlaceOf(0, 0));
    child.TheHands().Pull(1, PlaceOf(3, 4));
    child.TheHands().LetGo(1);
    // No wait is needed, as the slots change at once and the pieces fly afterwards.
    EXPECT_EQ(grid.GetObjectAt(3, 4), first);
    EXPECT_EQ(grid.GetObjectAt(0, 0), other);
    WaitForRest();
    child.Wait(0.1);

    // Within reach only, and straight.
    SetFields(The<MatchGridCursor>(), {{"DragRange", 1}, {"DragNoDiagonals", true}});
    int turns = game.RemainingTurns();
    Tap(0, 0);
    // Two cells away is out of reach and (3, 1) lies diagonally, so these taps select anew and
    // cost no turn.
    Tap(2, 0);
    Tap(3, 1);
    EXPECT_EQ(game.RemainingTurns(), turns);
    // Straight above the selected (3, 1), so this one swaps.
    Tap(3, 2);
    EXPECT_EQ(game.RemainingTurns(), turns - 1);
}

struct ZirizIzuriMouseTest : ZirizIzuriTest {
    // The mark under the pointer is only shown off mobile platforms, hence the Chromebook.
    ZirizIzuriMouseTest() : ZirizIzuriTest(true) {}
};

TEST_F(ZirizIzuriMouseTest, TheCellUnderTheMouseIsMarkedAndClicksSwap) {
    auto& grid = The<MatchGrid>();
    Lay({".....", ".....", ".....", ".....", "....."});
    auto first = grid.GetObjectAt(1, 0);
    // The click on x = 1 selects and the one on x = 4 swaps.
    for (int x : {1, 4}) {
        // The pointer comes first, without a button, since the mark moves only in frames with
        // neither press nor release.
        Input::FeedPointer(PlaceOf(x, 0));
        child.Wait(0.1);
        EXPECT_LT(glm::distance(World::Now().Find("Target")->LocalPosition(), grid.LocalPosition(x, 0)), 0.01f);
        for (bool down : {true, false}) {
            Input::FeedButton(0, down);
            child.Wait(0.1);
        }
    }
    EXPECT_EQ(grid.GetObjectAt(4, 0), first);
}

TEST_F(ZirizIzuriTest, EveryScreenShowsTheWholeBoard) {
    for (Int2 size : {Int2(1600, 720), Int2(1280, 960), Int2(960, 1280), Int2(720, 1280), Int2(720, 1600)}) {
        SCOPED_TRACE(std::to_string(size.x) + " by " + std::to_string(size.y));
        Screen::Now().Resize(size);
        child.Wait(2);
        // Three corners of the board stand for the whole of it, each with a margin for the half of
        // the cell that lies further out.
        for (auto [x, y] : {std::pair(0, 0), {0, 4}, {4, 4}}) {
            constexpr float halfACell = 56;
            Vec2 place = PlaceOf(x, y);
            EXPECT_GT(std::min(place.x, place.y), halfACell);
            EXPECT_LT(place.x, float(size.x) - halfACell);
            EXPECT_LT(place.y, float(size.y) - halfACell);
        }
    }
}

TEST_F(ZirizIzuriTest, TheLastSettingThatFitsTheScreenCounts) {
    auto& adjuster = The<AspectRatioAdjuster>();
    SetFields(adjuster, {{"Settings",
                          {{{"MinRatio", 1.5}, {"MaxRatio", 2}, {"FieldOfView", 20}},
                           {{"MinRatio", 1}, {"MaxRatio", 2}, {"FieldOfView", 30}},
                           {{"MinRatio", 0}, {"MaxRatio", 1}, {"FieldOfView", 40}}}}});
    // Called again by hand, so that the new settings are applied. The first two ranges overlap
    // from 1.5 to 2, where the later one, with 30, has to win.
    adjuster.OnCreated();
    EXPECT_EQ(Camera::Main()->fieldOfView, 30);
}

TEST_F(ZirizIzuriTest, TheRoofWaitsForWhatIsStillInTheAir) {
    auto& game = The<MatchTowerGame>();
    auto& tower = The<BuildableTower>();
    Lay({"AAA..", ".....", ".....", ".....", "BBBBB"});
    // Three As are worth 1 and five Bs 3.
    EXPECT_EQ(Match(), 4);
    child.Wait(0.1);
    // Comes so soon after the lines that their parts are still flying.
    game.EndGame();
    child.Wait(4);
    auto roof = tower.CurrentTopLevel();
    EXPECT_FALSE(roof->Stackable);
    // Four parts alone would make three metres; the roof adds the fourth.
    EXPECT_EQ(tower.HeightInMetres(), 4);
    // The flag stands on top of the roof, one roof's height above its foot.
    EXPECT_NEAR(World::Now().Find("Flag")->Position().y - roof->Object().Position().y, roof->Height, 0.01f);
    child.WaitToSee("Well played!");
    child.ExpectToSeeIn("4", "Results");
    child.ExpectToSeeIn("4 m", "Results");
    child.ExpectToSeeIn("Nice!", "Results");
    child.ExpectRequest("POST /api/games/zirizizuri/best_scores", {{"score", "4"}});
}

TEST_F(ZirizIzuriTest, NothingCountsAfterTheEnd) {
    Lay({"A....", ".....", ".....", ".....", "AA.B."});
    // Selects the gap that the A from the top left corner would fill to make a line.
    Tap(2, 0);
    // The pieces are on their way.
    child.Tap(PlaceOf(0, 4));
    // Ends the game without the wait that the fixture's own Tap has, so the line is not yet made
    // and must not count later.
    The<MatchTowerGame>().EndGame();
    child.WaitToSee("Well played!");
    child.ExpectRequest("POST /api/games/zirizizuri/best_scores", {{"score", "0"}});
    child.ExpectToSeeIn("0 m", "Results");
    EXPECT_EQ(The<MatchDetector>().Score, 0);
}

}
