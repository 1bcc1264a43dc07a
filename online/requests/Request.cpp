#include "online/requests/Request.h"

#include <map>

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/object/Guard.h"
#include "online/requests/Cookies.h"

namespace Networking {

namespace {

/// The GETs under way, by family, address and sign-in.
Engine::ProcessWide<std::map<std::string, std::shared_ptr<Request>>> inFlight;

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
    // What the child asked for does not wait with what the app fetches by itself.
    bool joins = pending != inFlight->end() && pending->second->_asked >= sent->_asked;
    auto& owner = joins ? pending->second : sent;
    owner->_onSuccess.push_back(std::move(onSuccess));
    owner->_onError.push_back(std::move(onError));
    if (owner != sent) return sent;
    if (!key.empty()) (*inFlight)[key] = sent;
    Engine::Http::Send(std::move(request),
                       [sent, key](const Engine::HttpReply& reply) { sent->Complete(key, reply); });
    return sent;
}

void Request::Complete(const std::string& key, const Engine::HttpReply& reply) {
    if (auto entry = inFlight->find(key); entry != inFlight->end() && entry->second.get() == this) inFlight->erase(entry);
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
