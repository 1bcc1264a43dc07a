#pragma once
#include <string>

/// Remembers on the device which learners have seen which game's instructions, so that they open by themselves only
/// the first time.
namespace Common::Components::Instructions::InstructionsLogManager {

inline constexpr const char* INSTRUCTIONS_LOG_KEY = "InstructionsLog";

bool UserHasSeenBefore(const std::string& gameSceneName, int userId);
void UpdateInstructionsLog(const std::string& gameSceneName, int userId);

}
