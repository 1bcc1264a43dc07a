#include "online/requests/Request.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/animation/Animate.h"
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
/// After so many seconds whoever waits with others asks for himself: the answer may be lost. The more have gone out, the
/// longer it takes.
double Patience(const Pending& pending) { return 2 * std::pow(2, std::max(0, int(pending.size()) - 2)); }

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
    bool isGet = request.method == "GET";
    if (!isGet && !request.canWait) ++*writes;
    std::string key = isGet ? Key(family, request) : "";
    auto sent = std::make_shared<Request>();
    sent->_asked = Engine::Http::Asked::Now();
    sent->_onSuccess.push_back(std::move(onSuccess));
    sent->_onError.push_back(std::move(onError));
    if (!sent->Joins(key, request)) sent->Go(key, std::move(request));
    return sent;
}

bool Request::Joins(const std::string& key, const Engine::HttpRequest& request) {
    auto found = inFlight->find(key);
    if (found == inFlight->end()) return false;
    auto latest = found->second.back();
    // What the child asked for does not wait with what the app fetches by itself.
    if (_asked && !latest->_asked) return false;
    // Pictures and sounds may take long.
    if (!request.decode) {
        double left = latest->_since + Patience(found->second) - Engine::Time::RealSeconds();
        if (left <= 0) return false;
        Engine::Animate::Call(float(left), [key, request, latest] {
            auto still = inFlight->find(key);
            if (still == inFlight->end() || still->second.back() != latest) return;
            auto again = std::make_shared<Request>();
            again->_asked = latest->_asked;
            again->Go(key, request);
        }, true);
    }
    std::ranges::move(_onSuccess, std::back_inserter(latest->_onSuccess));
    std::ranges::move(_onError, std::back_inserter(latest->_onError));
    return true;
}

void Request::Go(const std::string& key, Engine::HttpRequest request) {
    _since = Engine::Time::RealSeconds();
    if (!key.empty()) (*inFlight)[key].push_back(shared_from_this());
    Engine::Http::Asked asked(_asked);
    _cancel = Engine::Http::Send(std::move(request),
                                 [self = shared_from_this(), key](const Engine::HttpReply& reply) { self->Complete(key, reply); });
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
