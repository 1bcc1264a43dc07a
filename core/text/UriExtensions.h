#pragma once
#include <map>
#include <string>
#include <string_view>

namespace Kelvex::GamesFramework::Utils::UriExtensions {

/// Orders ASCII texts without regard to the letters' case.
struct IgnoringCase {
    using is_transparent = void;
    bool operator()(std::string_view a, std::string_view b) const;
};
using Query = std::map<std::string, std::string, IgnoringCase>;

/// The query of an absolute address, still percent-encoded. Throws std::invalid_argument for a piece without
/// "=" and for a key that comes twice: whoever reads addresses from outside catches that.
Query ParseQueryString(std::string_view url);

}
