#pragma once
#include <atomic>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <utility>
#include <vector>

/// HTTP exchanges. The reply arrives on the main thread in the input stage of a later frame, also when the caller's
/// scene is gone; callers that mind check that themselves.
///
///     Http::Send({.url = "https://school.example/api/coins"}, [](const HttpReply& reply) {
///         if (reply.Succeeded()) Show(reply.body);
///     });
///
/// At most eight requests at a time are under way to one host. What the child asked for by a tap goes before what the
/// app fetches by itself, and writes go one after the other, in their order, also when one fails.
namespace Engine {

/// Cookies kept between requests. All requests share one jar unless they bring their own.
class CookieJar {
public:
    CookieJar();
    ~CookieJar();
    void Clear();

private:
    friend class HttpClient;
    std::mutex _mutex;
    void* _share;
};

struct HttpRequest {
    std::string url;
    std::string method = "GET";
    /// Sent in this order. An explicit "Cookie" stands in for the jar's cookies.
    std::vector<std::pair<std::string, std::string>> headers;
    std::string body;
    /// In whole seconds from when it is really sent. With 0 it may take long, but gives up after half a minute without
    /// a byte.
    int timeout = 0;
    /// Nobody waits for it, and its place among other writes does not matter: it goes when nothing else wants to.
    bool canWait = false;
    std::shared_ptr<CookieJar> jar;
    /// When given: how much of the answer has come, from 0 to 1.
    std::shared_ptr<std::atomic<float>> progress;
    /// Makes a picture or sound of a good answer's body, off the main thread. What it throws makes a data error.
    std::function<std::shared_ptr<void>(const std::string& body)> decode;
};

struct HttpReply {
    enum class Outcome { Success, ConnectionError, ProtocolError, DataError };

    Outcome outcome = Outcome::ConnectionError;
    /// 0 when no answer came.
    int status = 0;
    /// Empty after a success.
    std::string error;
    std::string body;
    /// What the request's `decode` made of it.
    std::shared_ptr<void> decoded;
    /// As the caller wrote it.
    std::string url;
    std::vector<std::pair<std::string, std::string>> headers;

    bool Succeeded() const { return outcome == Outcome::Success; }
    /// Whatever the letters' case; several lines of a name are joined by ",".
    std::optional<std::string> Header(std::string_view name) const;
};

namespace Http {

using OnReply = std::function<void(const HttpReply&)>;
/// Stops an exchange; its reply never comes. Harmless when it is over.
using Cancel = std::function<void()>;

Cancel Send(HttpRequest request, OnReply onReply);
void ClearCookies();
/// Whether the latest request that somebody waited for got an answer, good or bad.
bool IsConnected();

/// While one lives, requests are what the child asked for, and so are those that their answers lead to. Taps have one.
class Asked {
public:
    explicit Asked(bool asked = true);
    ~Asked();
    static bool Now();

private:
    bool _before;
};

/// Where a host's requests really go in development builds: "127.0.0.1:8080", in plain HTTP. The host "*" stands for
/// all others but 127.0.0.1 itself. Callers still see the real address. `KELVEX_HOSTS` (host=address:port, …) fills the
/// table at start.
void MapHost(const std::string& host, const std::string& address);
/// Where an address leads by that table.
std::string RealAddress(const std::string& address);

/// Ends the exchanges whose time is over, by the app's real clock; for the frame loop.
void CheckTimeouts();
/// Exchanges that are under way and not answered yet: a test lets the next frame wait for them.
int Outstanding();
/// For tests that shall go alike each time: from now on requests stay here until `SendNext` lets them go, one with each
/// call, in their order. It says whether there was one.
void HoldBack();
bool SendNext();

}

}
