#pragma once
#include <functional>
#include <memory>

#include "engine/http/Http.h"
#include "online/requests/Callbacks.h"

namespace Networking {

/// A request on its way, as its sender sees it.
class IRequest {
public:
    virtual ~IRequest() = default;
    /// Those of a successful answer; empty before it and for a request that joined another.
    virtual const Headers& ResponseHeaders() const = 0;
    /// The answer, readable until the callbacks have returned; null before it.
    virtual const Engine::HttpReply* WebRequest() const = 0;
};

/// One exchange with a server. A GET of an address that is already being fetched by the same family of requests, for
/// the same learner, is not sent again: it joins the pending one and gets its result. When that one takes long, its
/// answer may be lost: then the new one goes out as well, and the first answer serves all. What is asked after a write
/// never gets an answer from before it. Every successful answer may bring a new anti-forgery token.
class Request : public IRequest, public std::enable_shared_from_this<Request> {
public:
    using OnReply = std::function<void(const Engine::HttpReply&)>;

    /// The family keeps apart requests whose callbacks get different things.
    static std::shared_ptr<IRequest> Send(const char* family, Engine::HttpRequest request, OnReply onSuccess,
                                          OnReply onError);

    const Headers& ResponseHeaders() const override { return _headers; }
    const Engine::HttpReply* WebRequest() const override { return _reply; }

private:
    /// Whether it waits with one that is under way.
    bool Joins(const std::string& key, const Engine::HttpRequest& request);
    void Go(const std::string& key, Engine::HttpRequest request);
    void Complete(const std::string& key, const Engine::HttpReply& reply);
    void Tell(const Engine::HttpReply& reply);

    /// The child asked for it.
    bool _asked = false;
    /// When it was sent, in real seconds.
    double _since = 0;
    std::function<void()> _cancel;
    std::vector<OnReply> _onSuccess, _onError;
    Headers _headers;
    const Engine::HttpReply* _reply = nullptr;
};

}
