/*
 * Fingerprints of bytes: two as text, the checksum as a plain number.
 */
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace Engine {

/// In lower-case hexadecimal digits.
std::string Sha256(std::string_view bytes);
std::string Md5(std::string_view bytes);
std::uint32_t Crc32(std::string_view bytes);

}
