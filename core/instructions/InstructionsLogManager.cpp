/*
 * Remembers which users have seen the instructions of which game, as one JSON text in the
 * preferences that maps scene names to user numbers. Nothing is kept in memory: each call reads
 * the whole log, and an update writes it back whole.
 */
#include "core/instructions/InstructionsLogManager.h"

#include "engine/describe/Type.h"
#include "engine/json/JsonText.h"
#include "engine/storage/Preferences.h"

namespace Common::Components::Instructions {

using namespace Engine;

/// Who has seen the instructions of one game.
struct InstructionsLog {
    // May hold a user twice, since updates append without looking; the search only asks whether
    // the number occurs.
    std::vector<int> userIDs;
    DESCRIBE(InstructionsLog, (), userIDs)
};
REGISTER_TYPE(InstructionsLog)

namespace {

using SeenBy = OrderedMap<std::string, InstructionsLog>;

/// What can't be read counts as not seen.
SeenBy ReadLog() {
    auto text = Preferences::Now().GetText(InstructionsLogManager::INSTRUCTIONS_LOG_KEY);
    return text.empty() ? SeenBy() : TolerantJson::Read<SeenBy>(text).value_or(SeenBy());
}

}

bool InstructionsLogManager::UserHasSeenBefore(const std::string& gameSceneName, int userId) {
    if (gameSceneName.empty()) return false;
    auto log = ReadLog();
    auto* game = log.Find(gameSceneName);
    return game && std::ranges::find(game->userIDs, userId) != game->userIDs.end();
}

void InstructionsLogManager::UpdateInstructionsLog(const std::string& gameSceneName, int userId) {
    if (gameSceneName.empty()) return;
    auto log = ReadLog();
    log[gameSceneName].userIDs.push_back(userId);
    // If the old text could not be read, the log began empty and this replaces that text.
    Preferences::Now().SetText(INSTRUCTIONS_LOG_KEY, StrictJson::Write(log));
}

}
