#pragma once
#include "engine/random/Digest.h"

namespace Kelvex::GamesFramework::Comms::StringUtils {

/// In lower-case hexadecimal digits.
inline std::string GetMD5Hash(std::string_view text) { return Engine::Md5(text); }

}
