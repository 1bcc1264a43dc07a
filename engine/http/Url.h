#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Engine {

/// An absolute address in its parts.
///
///     if (auto link = Url::Parse(text); link && link->host == "www.school.example") Open(link->path);
struct Url {
    std::string scheme, host;
    /// 0 when the address names none.
    int port = 0;
    std::string path, fragment;
    /// Decoded, in order.
    std::vector<std::pair<std::string, std::string>> query;

    /// None for a text that is no absolute address, or whose query can't be decoded.
    static std::optional<Url> Parse(std::string_view text);
};

/// An address as logs may show it: its query may hold passwords.
std::string UrlForLog(std::string_view address);

/// Percent-encodes all but letters, digits and "-._~".
std::string EscapeUrl(std::string_view text);
/// Decodes percent escapes; broken ones stay as they are.
std::string UnescapeUrl(std::string_view text);
/// Escapes what may not stand in an address, such as blanks, and keeps present escapes.
std::string CleanUrl(std::string_view address);

}
