#pragma once
#include "core/log/EditorDebug.h"
#include "core/text/SafeString.h"
#include "games/minigolf/MiniGolfGame.h"

/// Lines for developers, while the game wants them. Their text is put together only then.
namespace Kelvex::Games::MiniGolf::Debug {

template <class... A>
void Log(const char* format, const A&... values) {
    if (MiniGolfGame::EditorDebugLogsEnabled) ::Common::EditorDebug::Log(::Utils::SafeString::Format(format, values...));
}
inline void Warn(const char* line) {
    if (MiniGolfGame::EditorDebugLogsEnabled) ::Common::EditorDebug::LogWarning(line);
}
inline void Error(const char* line) {
    if (MiniGolfGame::EditorDebugLogsEnabled) ::Common::EditorDebug::LogError(line);
}

}
