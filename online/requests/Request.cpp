#include "online/requests/Request.h"

#include <map>

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/object/Guard.h"
#include "engine/time/Time.h"
#include "online/requests/Cookies.h"

namespace Networking {

namespace {

/// The GETs under way for one address and sign-in, in the order in which they were sent. Most times there is one.
using Pending = std::vector<std::shared_ptr<Request>>;
Engine::ProcessWide<std::map<std::string, Pending>> inFlight;
Engine::ProcessWide<int> writes;
/// After so many seconds an answer may be lost, and it is asked again; then after twice as many, and so on.
constexpr double patience = 2;

std::string Key(const char* family, const Engine::HttpRequest& request) {
    std::string key = std::string(family) + "\n" + request.url;
    for (auto& [name, value] : request.headers)
        if (name == "Cookie") key += "\n" + value;
    // No write changes a picture or sound.
    if (!request.decode) key += "\n" + std::to_string(*writes);
    return key;
}

}

std::shared_ptr<IRequest> Request::Send(const char* family, Engine::HttpRequest request, OnReply onSuccess,
                                        OnReply onError) {
    auto sent = std::make_shared<Request>();
    bool isGet = request.method == "GET";
    if (!isGet && !request.canWait) ++*writes;
    std::string key = isGet ? Key(family, request) : "";
    sent->_asked = Engine::Http::Asked::Now();
    sent->_since = Engine::Time::RealSeconds();
    auto owner = sent;
    if (auto found = inFlight->find(key); found != inFlight->end()) {
        auto& [address, pending] = *found;
        auto& latest = pending.back();
        // Pictures and sounds may take long.
        bool seemsLost = !request.decode && sent->_since - latest->_since > patience * double(1 << (pending.size() - 1));
        // What the child asked for does not wait with what the app fetches by itself.
        if (latest->_asked >= sent->_asked && !seemsLost) owner = latest;
    }
    owner->_onSuccess.push_back(std::move(onSuccess));
    owner->_onError.push_back(std::move(onError));
    if (owner != sent) return sent;
    if (isGet) (*inFlight)[key].push_back(sent);
    sent->_cancel = Engine::Http::Send(std::move(request),
                                       [sent, key](const Engine::HttpReply& reply) { sent->Complete(key, reply); });
    return sent;
}

void Request::Complete(const std::string& key, const Engine::HttpReply& reply) {
    Pending served = {shared_from_this()};
    if (auto found = inFlight->find(key); found != inFlight->end()) {
        auto& pending = found->second;
        // Where one fails, another may still get an answer.
        if (reply.Succeeded()) served = std::exchange(pending, {});
        else std::erase(pending, served.front());
        if (pending.empty()) inFlight->erase(found);
    }
    for (auto& other : served)
        if (other.get() != this) other->_cancel();
    if (reply.Succeeded()) KeepXsrfToken(reply.Header("Set-Cookie").value_or(""));
    else Engine::Log::Error(reply.error + " : " + reply.url);
    for (auto& request : served) request->Tell(reply);
}

void Request::Tell(const Engine::HttpReply& reply) {
    _reply = &reply;
    if (reply.Succeeded()) _headers = reply.headers;
    for (auto& callback : reply.Succeeded() ? _onSuccess : _onError)
        Engine::Guard("answer of " + reply.url.substr(0, reply.url.find('?')), nullptr, [&] { callback(reply); });
    _reply = nullptr;
}

}
