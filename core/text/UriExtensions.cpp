/*
 * Cuts the query out of an address and splits it at "&" into a map whose keys are found in any
 * case. Values are kept as written, up to a second "=".
 */
#include "core/text/UriExtensions.h"

#include <algorithm>
#include <stdexcept>

namespace Kelvex::GamesFramework::Utils::UriExtensions {

namespace {
char Lower(char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; }
}

bool IgnoringCase::operator()(std::string_view a, std::string_view b) const {
    return std::lexicographical_compare(a.begin(), a.end(), b.begin(), b.end(),
                                        [](char x, char y) { return Lower(x) < Lower(y); });
}

Query ParseQueryString(std::string_view url) {
    Query result;
    // The fragment goes first, so a "?" behind "#" starts no query.
    url = url.substr(0, url.find('#'));
    auto mark = url.find('?');
    if (mark == url.npos || mark + 1 == url.size()) return result;
    auto query = url.substr(mark + 1);
    // The end itself is still a valid begin: "a=1&" leaves an empty last piece, which throws for
    // want of "=".
    for (std::size_t begin = 0; begin <= query.size();) {
        auto end = std::min(query.find('&', begin), query.size());
        auto piece = query.substr(begin, end - begin);
        begin = end + 1;
        auto equals = piece.find('=');
        if (equals == piece.npos) throw std::invalid_argument("A piece of the query has no '='");
        std::string key(piece.substr(0, equals)), value(piece.substr(equals + 1));
        std::transform(key.begin(), key.end(), key.begin(), Lower);
        // Keys are lowered by now, so "a=1&A=2" fails here.
        if (!result.emplace(key, value.substr(0, value.find('='))).second)
            throw std::invalid_argument("A key comes twice in the query");
    }
    return result;
}

}
