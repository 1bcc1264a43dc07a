#pragma once
#include <string>
#include <string_view>

namespace Engine {

/// Bytes as text: letters, digits, "+" and "/", filled up with "=".
std::string ToBase64(std::string_view bytes);
/// Throws std::invalid_argument for any other text. Its message tells nothing of the text.
std::string FromBase64(std::string_view text);

}
