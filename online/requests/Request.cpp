#include "online/requests/Request.h"

#include <map>

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/object/Guard.h"
#include "engine/time/Time.h"
#include "online/requests/Cookies.h"

namespace Networking {

namespace {

struct Pending {
    std::shared_ptr<Request> request;
    /// In real seconds.
    double since;
};
/// The GETs under way, by family, address and sign-in.
Engine::ProcessWide<std::map<std::string, Pending>> inFlight;
/// A child who asks once more after so many seconds does not wait for an answer that may be lost.
constexpr double patience = 2;

std::string Key(const char* family, const Engine::HttpRequest& request) {
    std::string key = std::string(family) + "\n" + request.url;
    for (auto& [name, value] : request.headers)
        if (name == "Cookie") key += "\n" + value;
    return key;
}

}

std::shared_ptr<IRequest> Request::Send(const char* family, Engine::HttpRequest request, OnReply onSuccess,
                                        OnReply onError) {
    auto sent = std::make_shared<Request>();
    std::string key = request.method == "GET" ? Key(family, request) : "";
    sent->_asked = Engine::Http::Asked::Now();
    auto pending = inFlight->find(key);
    // What the child asked for does not wait with what the app fetches by itself. Pictures and sounds may take long.
    auto fits = [&](const Pending& other) {
        bool seemsLost = sent->_asked && !request.decode && Engine::Time::RealSeconds() - other.since > patience;
        return other.request->_asked >= sent->_asked && !seemsLost;
    };
    auto& owner = pending != inFlight->end() && fits(pending->second) ? pending->second.request : sent;
    owner->_onSuccess.push_back(std::move(onSuccess));
    owner->_onError.push_back(std::move(onError));
    if (owner != sent) return sent;
    if (!key.empty()) (*inFlight)[key] = {sent, Engine::Time::RealSeconds()};
    Engine::Http::Send(std::move(request),
                       [sent, key](const Engine::HttpReply& reply) { sent->Complete(key, reply); });
    return sent;
}

void Request::Complete(const std::string& key, const Engine::HttpReply& reply) {
    if (auto entry = inFlight->find(key); entry != inFlight->end() && entry->second.request.get() == this) inFlight->erase(entry);
    _reply = &reply;
    if (reply.Succeeded()) {
        _headers = reply.headers;
        KeepXsrfToken(reply.Header("Set-Cookie").value_or(""));
    } else {
        Engine::Log::Error(reply.error + " : " + reply.url);
    }
    for (auto& callback : reply.Succeeded() ? _onSuccess : _onError)
        Engine::Guard("answer of " + reply.url.substr(0, reply.url.find('?')), nullptr, [&] { callback(reply); });
    _reply = nullptr;
}

}
