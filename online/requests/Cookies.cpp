/*
 * Cuts cookie values out of a joined header by splitting at semicolons and commas, and unescapes
 * them.
 */
#include "online/requests/Cookies.h"

#include "engine/http/Url.h"
#include "online/api/WebAPI.h"

namespace Networking {

std::string ExtractCookie(const std::string& setCookie, const std::string& name) {
    for (std::size_t from = 0; from < setCookie.size();) {
        auto to = std::min(setCookie.find_first_of(";,", from), setCookie.size());
        auto piece = setCookie.substr(from, to - from);
        auto equals = piece.find('=');
        // Without an equals sign the whole piece is searched as a name. A part of the name is
        // enough: "session" also finds "my_session=1".
        if (piece.substr(0, equals).find(name) != piece.npos)
            return equals == piece.npos ? "" : Engine::UnescapeUrl(piece.substr(equals + 1));
        from = to + 1;
    }
    return "";
}

void KeepXsrfToken(const std::string& setCookie) {
    static const std::string start = "XSRF-TOKEN=";
    auto at = setCookie.find(start);
    // An answer without a token leaves the one kept so far in place.
    if (at == setCookie.npos) return;
    at += start.size();
    // A comma inside the token arrives escaped, so a plain one begins the next cookie.
    auto end = setCookie.find_first_of(";,", at);
    ::Synchronisation::WebAPI::SetXsrfToken(Engine::UnescapeUrl(setCookie.substr(at, end - at)));
}

}
