#pragma once
#include <string_view>

/// Messages wanted only while developing: nothing is written or kept.
namespace Common::EditorDebug {

inline void Log(std::string_view) {}
inline void LogWarning(std::string_view) {}
inline void LogError(std::string_view) {}

}
