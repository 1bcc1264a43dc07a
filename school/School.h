#pragma once
#include <any>
#include <condition_variable>
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <typeindex>
#include <vector>

#include "engine/describe/Kind.h"
#include "engine/time/DateTime.h"

/// A small learning server for playing and testing on one machine. It answers every host of the product on one
/// loopback port, with state as believable as life: what a pupil buys is paid and owned while it runs.
///
/// Each area of calls has a file of its own under school/, which registers its routes by itself:
///
///     ROUTE("GET", "/api/v2/users/{id}/coins", [](Visit& visit) {
///         auto& pupil = visit.Part<People>().Get(visit.Number("id"));
///         return visit.Answer({{"coins", pupil.coins}});
///     })
///
/// `Part<T>()` is the area's own state, made afresh for each run. Routes run one at a time, beside the app: they touch
/// nothing of it. A route may throw an Answer to refuse.
namespace School {

using Engine::Json;

struct Answer {
    int status = 200;
    std::string body;
    std::string type = "application/json";
    std::vector<std::pair<std::string, std::string>> headers;
};

class Server;

/// One request, as a route sees it.
class Visit {
public:
    std::string method, host, path, body;
    std::map<std::string, std::string> query, headers, cookies;
    /// What stands for the {names} of the route.
    std::map<std::string, std::string> places;
    /// Sent along with the answer, unless it is a refusal.
    std::vector<std::string> setCookies;

    /// A part of the path or of the query as a number; 0 when it is none.
    int Number(const std::string& name) const;
    std::string Text(const std::string& name) const;
    /// The body as JSON; an empty object when it is none.
    Json Sent() const;

    Answer Reply(const Json& json, int status = 200) const;
    Answer Refuse(int status, const Json& json = Json::object()) const { return Reply(json, status); }

    template <class T>
    T& Part();

    /// The sender's end of the connection, and ours.
    int port = 0, door = 0;
    Server* school = nullptr;
};

using Route = std::function<Answer(Visit&)>;
bool AddRoute(const char* method, const char* path, Route route);
#define ROUTE(Method, Path, ...) SCHOOL_ROUTE_AT(Method, Path, __COUNTER__, __VA_ARGS__)
#define SCHOOL_ROUTE_AT(Method, Path, Number, ...) SCHOOL_ROUTE_NAMED(Method, Path, Number, __VA_ARGS__)
#define SCHOOL_ROUTE_NAMED(Method, Path, Number, ...) \
    namespace {                                       \
    [[maybe_unused]] const bool route##Number = ::School::AddRoute(Method, Path, __VA_ARGS__); \
    }

/// A request that came in, with what was answered.
struct Entry {
    std::string method, host, path, body;
    std::map<std::string, std::string> query, headers;
    int status = 0;
    std::string answer;
};

/// Seconds since 1970, by the device's clock or the one that a test has set.
std::time_t Now();

/// Whether a request is meant by "GET /api/avatar"; a "*" at the end stands for anything.
bool IsMeant(const std::string& which, const std::string& request);

/// What a test tells the school to do with some requests: "GET /api/avatar", or "/api/avatar" for any method.
struct Order {
    std::string which;
    /// How many requests it holds for; -1 for all.
    int times = -1;
    std::optional<int> status = {};
    /// In place of the usual answer, or merged into it.
    std::optional<std::string> body = {};
    Json change = {};
    /// In seconds of the test's clock; below 0 for never.
    double delay = 0;
};

class Server {
public:
    /// `content` is the folder with the packed bundles.
    explicit Server(std::string content = "");
    ~Server();

    int Port() const;
    /// One more port, for a friend's app: what waits there is counted by itself.
    int OpenDoor();
    /// Sends all of the app's requests here.
    void TakeAllHosts() const;

    void Obey(Order order);
    void ForgetOrders();
    std::vector<Order> Orders() const;
    std::vector<Entry> Log() const;
    void ClearLog();
    /// Moves the clock by which delayed answers wait, and sets the universal time that the school writes down.
    void SetClock(double seconds, Engine::DateTime now);
    /// Requests that wait for that clock, of those that came by this port. One whose sender has gone waits no more.
    int Waiting(int port) const;
    /// Answers the one that has been due for longest; false when none is.
    bool AnswerDue(int port);

    /// Lets a test ask an area's state something.
    template <class T, class Question>
    auto Look(const Question& question) {
        std::lock_guard lock(_routes);
        auto& state = StateOf(typeid(T));
        if (!state.has_value()) state = std::make_shared<T>();
        return question(*std::any_cast<std::shared_ptr<T>>(state));
    }

    const std::string& ContentFolder() const { return _content; }
    std::any& StateOf(std::type_index type) { return _parts[type]; }

private:
    struct Door;
    Answer Serve(Visit& visit);
    std::optional<Order> OrderFor(const Visit& visit);
    /// False when the sender gave up an answer that would never have come.
    bool WaitFor(const Visit& visit, double delay);

    std::string _content;
    std::vector<std::unique_ptr<Door>> _doors;
    mutable std::mutex _mutex;
    std::recursive_mutex _routes;
    std::condition_variable _clockMoved;
    double _clock = 0;
    bool _ending = false, _isAnswering = false;
    struct Delayed {
        double until;
        int socket, door;
        bool isDue = false;
    };
    std::list<Delayed> _delayed;
    std::vector<Order> _orders;
    std::vector<Entry> _log;
    std::map<std::type_index, std::any> _parts;
};

template <class T>
T& Visit::Part() {
    auto& state = school->StateOf(typeid(T));
    if (!state.has_value()) state = std::make_shared<T>();
    return *std::any_cast<std::shared_ptr<T>>(state);
}

}
