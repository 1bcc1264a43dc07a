/*
 * Feeds scores, dropouts and a removal to a scoreboard made from its real template, and checks the
 * rows after each stage. Order turns the rows into a short text that the expectations compare.
 */
#include "framework/together/EndScoreboard.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/content/Assets.h"
#include "engine/ui/tests/UiFixture.h"

namespace {

struct EndScoreboardTest : UiTest {
    Multiplayer::EndScoreboard* board;

    void SetUp() override {
        UiTest::SetUp();
        Assets::Open();
        board = Copy(*Assets::FindTemplate("together/Scoreboard"), canvas).Find<Multiplayer::EndScoreboard>().Get();
    }
    /// The players from the top down; those who are not shown in brackets.
    std::string Order() {
        std::map<int, std::string> rows;
        // Sorted by the row's position among its siblings, so joining the values reads from top to
        // bottom.
        for (int slot = 0; slot < 4; ++slot) {
            auto& row = board->Row(slot).Object();
            rows[row.Index()] = row.IsActive() ? std::to_string(slot) : "(" + std::to_string(slot) + ")";
        }
        std::string all;
        for (auto& [place, slot] : rows) all += slot;
        return all;
    }
};

TEST_F(EndScoreboardTest, PutsPlayersInOrderAsScoresArrive) {
    board->UpdatePlayer(0, 12, "12 s");
    EXPECT_EQ(Order(), "0(1)(2)(3)");
    board->UpdatePlayer(2, 10, "10 s");
    board->AddPlayer("Challenger", 1, -1);
    board->DnfPlayer(1);
    board->DnfPlayer(3);
    EXPECT_EQ(Order(), "201(3)") << "nobody has the last place";
    board->UpdatePlayer(3, 10, "10 s");
    // Slots 2 and 3 share 10, slot 0 follows with 12, and slot 1 has no score.
    EXPECT_EQ(Order(), "2301");
    board->DnfPlayer(3);
    EXPECT_EQ(board->Row(3).Score, 10) << "who has a score has finished";
    board->RemovePlayer(0);
    EXPECT_EQ(Order(), "23(0)1");
    // Pairs of score and place: the two tens make one entry.
    EXPECT_THAT(board->ReturnPlacesForScores(), testing::ElementsAre(testing::Pair(12, 1), testing::Pair(10, 2)));
}

}
