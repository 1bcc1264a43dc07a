#pragma once
#include <cstdint>
#include <string_view>

namespace Engine {

/// The same number for the same text on every device: error codes, state ids, seeds.
std::int32_t StringHash(std::string_view text);

}
