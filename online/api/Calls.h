#pragma once
// What the files behind WebAPI share: addresses, checks after errors, and bodies.
#include <string>

#include "online/api/WebAPI.h"
#include "online/config/GlobalConfiguration.h"
#include "online/requests/NetworkingUtil.h"

namespace Synchronisation::Calls {

using Kelvex::GamesFramework::App::GlobalConfiguration;
using Networking::NetworkingUtil;
using Networking::NetworkingUtilDetailed;

/// Time-out of the learning server's writes, in seconds.
inline constexpr int writeTimeout = 3;

/// The site's address followed by the pieces, numbers as decimal digits.
template <class... Piece>
std::string Url(const Piece&... pieces) {
    std::string url = GlobalConfiguration::Now().BaseUrl;
    auto add = [&](const auto& piece) {
        if constexpr (std::is_arithmetic_v<std::decay_t<decltype(piece)>>)
            url += std::to_string(piece);
        else
            url += piece;
    };
    (add(pieces), ...);
    return url;
}

/// The id of the signed-in user; throws when there is none.
int CurrentUserId();

/// The caller's error callback, then the standard check.
WebAPI::OnError ThenCheck(WebAPI::OnError caller);
WebAPI::OnErrorDetailed ThenCheck(WebAPI::OnErrorDetailed caller);

/// A text callback that reads the answer leniently and hands the record on, or logs what is wrong with it and
/// hands nothing on.
template <class T>
WebAPI::OnText ExtractFromResponse(WebAPI::On<T> callback) {
    return [callback](const std::string& body) {
        T record{};
        if (Networking::ReadTolerant(body, &record, Engine::KindOf<T>())) callback(record);
    };
}

/// The same for a list; a single object counts as a list of one.
template <class T>
WebAPI::OnText ExtractArrayFromResponse(WebAPI::OnList<T> callback) {
    return [callback](const std::string& body) {
        std::vector<T> list;
        if (Networking::ReadArray(body, &list, Engine::KindOf<std::vector<T>>())) callback(list);
    };
}

/// A described record as JSON text.
template <class T>
std::string ToJson(const T& record) {
    return Engine::KindOf<T>().Write(&record, {}).dump();
}

}
