#pragma once
#include <optional>
#include <string>

namespace Engine {

class Picture;

/// The text of the first QR code in a picture; none when there is none.
std::optional<std::string> ReadQrCode(const Picture& picture);
/// A picture of a QR code, `size` pixels wide.
Picture MakeQrCode(const std::string& text, int size);

}
