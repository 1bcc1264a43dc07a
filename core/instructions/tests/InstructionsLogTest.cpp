/*
 * Walks the log of seen instructions through its stored text: nobody yet, several visits, then
 * text that is not JSON.
 */
#include <gtest/gtest.h>

#include "core/instructions/InstructionsLogManager.h"
#include "engine/base/ProcessWide.h"
#include "engine/storage/Preferences.h"

namespace {

using namespace Common::Components::Instructions::InstructionsLogManager;
using Engine::Preferences;

TEST(InstructionsLogTest, KnowsWhoHasSeenWhichGame) {
    auto& kept = Preferences::Now();
    kept.Delete(INSTRUCTIONS_LOG_KEY);
    EXPECT_FALSE(UserHasSeenBefore("golf", 7));
    // The empty game name leaves no entry, and the second visit of 7 to golf is appended again,
    // giving [7,7].
    for (auto [game, user] : std::vector<std::pair<const char*, int>>{{"golf", 7}, {"", 7}, {"golf", 7}, {"race", 8}})
        UpdateInstructionsLog(game, user);
    EXPECT_EQ(kept.GetText(INSTRUCTIONS_LOG_KEY), R"({"golf":{"userIDs":[7,7]},"race":{"userIDs":[8]}})");
    EXPECT_TRUE(UserHasSeenBefore("golf", 7));
    EXPECT_FALSE(UserHasSeenBefore("golf", 8));
    EXPECT_FALSE(UserHasSeenBefore("Golf", 7));

    // Unreadable text counts as nobody having seen anything, and the next update is still
    // recorded.
    kept.SetText(INSTRUCTIONS_LOG_KEY, "{golf: what?");
    EXPECT_FALSE(UserHasSeenBefore("golf", 7));
    UpdateInstructionsLog("golf", 9);
    EXPECT_TRUE(UserHasSeenBefore("golf", 9));
    kept.Delete(INSTRUCTIONS_LOG_KEY);
}

}
