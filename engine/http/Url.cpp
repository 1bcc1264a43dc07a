/*
 * Takes addresses apart and converts their percent escapes. `Parse` is the strict part and gives
 * nothing for an address it cannot read, while `CleanUrl` repairs any text so that it may be sent.
 * All of it works byte by byte, so a letter of several bytes becomes several escapes.
 */
#include "engine/http/Url.h"

#include <algorithm>
#include <charconv>

namespace Engine {

namespace {

bool IsHex(char c) { return std::isxdigit(static_cast<unsigned char>(c)); }
bool IsWordLetter(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '-' || c == '.' || c == '_' || c == '~'; }
// `at` must lie within the text. A "%" with fewer than two characters after it is no escape.
bool IsEscape(std::string_view text, std::size_t at) {
    return text[at] == '%' && at + 2 < text.size() && IsHex(text[at + 1]) && IsHex(text[at + 2]);
}

void AppendEscaped(std::string& to, char c) {
    auto byte = static_cast<unsigned char>(c);
    // The high half of the byte comes first: "/" is 0x2F and becomes "%2F".
    to += {'%', "0123456789ABCDEF"[byte >> 4], "0123456789ABCDEF"[byte & 15]};
}

std::string Lower(std::string_view text) {
    std::string lower(text);
    for (char& c : lower) c = char(std::tolower(static_cast<unsigned char>(c)));
    return lower;
}

}

// The query and fragment are cut off before parsing, and user and port are left out of the result,
// so none of them reach the log.
std::string UrlForLog(std::string_view address) {
    auto url = Url::Parse(address.substr(0, address.find_first_of("?#")));
    return url ? url->scheme + "://" + url->host + url->path : "(unreadable)";
}

// For a single part of an address: "/" and "%" are escaped too, so a second pass turns "%20" into
// "%2520".
std::string EscapeUrl(std::string_view text) {
    std::string escaped;
    for (char c : text)
        if (IsWordLetter(c))
            escaped += c;
        else
            AppendEscaped(escaped, c);
    return escaped;
}

// Broken escapes stay as they are, and "+" is not turned into a space: "a%20b+%" gives "a b+%".
std::string UnescapeUrl(std::string_view text) {
    std::string plain;
    for (std::size_t at = 0; at < text.size(); ++at) {
        if (!IsEscape(text, at)) {
            plain += text[at];
            continue;
        }
        unsigned value = 0;
        std::from_chars(&text[at + 1], &text[at + 1] + 2, value, 16);
        plain += char(value);
        at += 2;
    }
    return plain;
}

// Proper escapes and the marks that divide an address are kept, so cleaning twice changes nothing.
// "a b%2" becomes "a%20b%252".
std::string CleanUrl(std::string_view address) {
    static constexpr std::string_view allowed = "-._~:/?#[]@!$&'()*+,;=";
    std::string clean;
    for (std::size_t at = 0; at < address.size(); ++at) {
        char c = address[at];
        if (std::isalnum(static_cast<unsigned char>(c)) || allowed.find(c) != allowed.npos || IsEscape(address, at))
            clean += c;
        else
            AppendEscaped(clean, c);
    }
    return clean;
}

std::optional<Url> Url::Parse(std::string_view text) {
    Url url;
    auto colon = text.find("://");
    if (colon == text.npos || colon == 0) return {};
    url.scheme = Lower(text.substr(0, colon));
    for (char c : url.scheme)
        if (!std::isalnum(static_cast<unsigned char>(c)) && c != '+' && c != '-' && c != '.') return {};
    text.remove_prefix(colon + 3);

    // Shortens `text` to what lies before the mark and returns what follows it. The fragment must
    // be cut first, since a "?" behind "#" belongs to it.
    auto cut = [&text](char mark) {
        auto at = text.find(mark);
        auto rest = at == text.npos ? std::string_view() : text.substr(at + 1);
        text = text.substr(0, at);
        return rest;
    };
    url.fragment = cut('#');
    auto query = cut('?');
    auto slash = std::min(text.find('/'), text.size());
    url.path = text.substr(slash);
    auto host = text.substr(0, slash);
    if (auto at = host.rfind('@'); at != host.npos) host.remove_prefix(at + 1);
    // A colon with a "]" after it is part of an address in brackets: "[::1]" has no port,
    // "[::1]:80" has 80.
    if (auto at = host.rfind(':'); at != host.npos && host.find(']', at) == host.npos) {
        auto port = host.substr(at + 1);
        auto [end, error] = std::from_chars(port.data(), port.data() + port.size(), url.port);
        // The whole rest must be a number, so "host:" and "host:80x" are refused.
        if (error != std::errc() || end != port.data() + port.size() || url.port < 1 || url.port > 65535) return {};
        host = host.substr(0, at);
    }
    url.host = Lower(host);
    if (url.host.empty() || url.host.find_first_of(" \t\r\n") != url.host.npos) return {};

    while (!query.empty()) {
        auto amp = std::min(query.find('&'), query.size());
        auto part = query.substr(0, amp);
        auto equals = std::min(part.find('='), part.size());
        // One broken escape in the query makes the whole address unreadable.
        for (std::size_t i = 0; i < part.size(); ++i)
            if (part[i] == '%' && !IsEscape(part, i)) return {};
        // Unescaped only after the split, so "%26" and "%3D" can stand in a value. "a=1&&b" gives
        // "a" with "1" and "b" with an empty value.
        if (!part.empty())
            url.query.emplace_back(UnescapeUrl(part.substr(0, equals)),
                                   UnescapeUrl(part.substr(std::min(equals + 1, part.size()))));
        query.remove_prefix(std::min(amp + 1, query.size()));
    }
    return url;
}

}
