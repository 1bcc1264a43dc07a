#pragma once
// What the files behind WebAPI share: addresses, checks after errors, and bodies.
#include <functional>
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

/// Tells one sign-in from the next: the answer to an earlier child must not touch the present one.
std::string Session();
/// An expired session leads back to signing in.
void LeaveForSignIn();

/// The caller's error callback, then the standard check, if the same child still plays.
WebAPI::OnError ThenCheck(WebAPI::OnError caller);
WebAPI::OnErrorDetailed ThenCheck(WebAPI::OnErrorDetailed caller);

/// For calls that read their answer by themselves: `handOn` gets the text and says whether it could be read. When not, it
/// is a failure like any other.
template <class Error>
WebAPI::OnText OrFail(Error onError, std::function<bool(const std::string&)> handOn) {
    return [onError, handOn](const std::string& body) {
        if (!handOn(body)) Networking::ReportUnreadable(onError, body);
    };
}

/// Reads the answer leniently as one record.
template <class T, class Error>
WebAPI::OnText ExtractFromResponse(WebAPI::On<T> callback, Error onError) {
    return OrFail(onError, [callback](const std::string& body) {
        T record{};
        if (!Networking::ReadTolerant(body, &record, Engine::KindOf<T>())) return false;
        callback(record);
        return true;
    });
}

/// The same for a list; a single object counts as a list of one.
template <class T, class Error>
WebAPI::OnText ExtractArrayFromResponse(WebAPI::OnList<T> callback, Error onError) {
    return OrFail(onError, [callback](const std::string& body) {
        std::vector<T> list;
        if (!Networking::ReadArray(body, &list, Engine::KindOf<std::vector<T>>())) return false;
        callback(list);
        return true;
    });
}

/// Hands on the answer as a JSON object.
template <class Error>
WebAPI::OnText AsObject(WebAPI::On<Engine::Json> callback, Error onError) {
    return OrFail(onError, [callback](const std::string& body) {
        Engine::Json json;
        if (!Networking::ReadTolerant(body, &json, Engine::KindOf<Engine::Json>()) || !json.is_object()) return false;
        callback(json);
        return true;
    });
}

/// A described record as JSON text.
template <class T>
std::string ToJson(const T& record) {
    return Engine::KindOf<T>().Write(&record, {}).dump();
}

}
