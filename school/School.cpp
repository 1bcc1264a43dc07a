/*
 * Answers the app's requests on loopback ports, either from the registered routes or as a test has
 * ordered. Files add their routes before main runs; OpenDoor turns each HTTP request into a Visit,
 * and Serve looks for an order, waits if it must, picks the best fitting route and logs the
 * exchange. `_mutex` guards the orders, the log, the clock and the list of delayed requests, while
 * `_routes` lets one route run at a time and is not held during a wait. A delayed answer passes
 * between WaitFor, AnswerDue and Serve through `_clockMoved`.
 */
#include "school/School.h"

#include <httplib.h>
#include <poll.h>
#include <sys/socket.h>

#include <atomic>
#include <charconv>

#include "engine/http/Http.h"
#include "engine/http/Url.h"

namespace School {

namespace {

struct Known {
    std::string method;
    std::vector<std::string> parts;
    Route route;
};
// The list lives inside the function because routes are added while other files' globals are being
// set up, in no fixed order; a plain global might not exist yet.
std::vector<Known>& Routes() {
    static std::vector<Known> routes;
    return routes;
}

/// In seconds since 1970; 0 while the device's clock counts.
std::atomic<std::time_t> testsNow = 0;

// Empty parts are dropped, so "/api//error/" gives "api" and "error", and slashes at either end
// make no difference to a route.
std::vector<std::string> Split(std::string_view text, char mark) {
    std::vector<std::string> parts;
    while (!text.empty()) {
        auto end = std::min(text.find(mark), text.size());
        if (end) parts.emplace_back(text.substr(0, end));
        // Without the min, the last part would take the view one past its end, which is undefined.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return parts;
}

bool IsPlace(const std::string& part) { return part.starts_with('{') && part.ends_with('}'); }

/// Fills the places when the route fits; the more fixed parts, the better it fits.
int Fit(const Known& known, const Visit& visit, const std::vector<std::string>& parts,
        std::map<std::string, std::string>& places) {
    // -1 means no fit; 0 is still a fit, of a route made of places alone.
    if (known.method != visit.method || known.parts.size() != parts.size()) return -1;
    int fixed = 0;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        // "{id}" is kept under "id". Places may be filled before a later part fails to fit, so the
        // caller hands in a fresh map for each route.
        if (IsPlace(known.parts[i])) places[known.parts[i].substr(1, known.parts[i].size() - 2)] = Engine::UnescapeUrl(parts[i]);
        else if (known.parts[i] == parts[i]) ++fixed;
        else return -1;
    }
    // "/api/activities/available" fits its own route with 3 and "/api/activities/{id}" with 2, so
    // the order of registration does not matter there.
    return fixed;
}

/// Our end of the connection from that port: the server library does not tell it.
int SocketTo(int port) {
    // 0 to 2 are the standard streams. getpeername fails for whatever is not a connected socket,
    // and those are passed over.
    for (int socket = 3; socket < 4096; ++socket) {
        sockaddr_in other{};
        socklen_t size = sizeof other;
        if (!getpeername(socket, reinterpret_cast<sockaddr*>(&other), &size) && other.sin_family == AF_INET && ntohs(other.sin_port) == port)
            return socket;
    }
    return -1;
}

// Looks without waiting. poll passes over a negative descriptor, so a socket that SocketTo did not
// find counts as still connected.
bool HasHungUp(int socket) {
    pollfd end{socket, POLLRDHUP, 0};
    return poll(&end, 1, 0) > 0;
}

}

std::time_t Now() {
    // Read once, so that the test and the result see the same value even if SetClock runs in
    // between.
    auto now = testsNow.load();
    return now ? now : std::time(nullptr);
}

// The result is there only so that ROUTE can initialise a constant with it, which makes the call
// happen at start-up.
bool AddRoute(const char* method, const char* path, Route route) {
    Routes().push_back({method, Split(path, '/'), std::move(route)});
    return true;
}

std::string Visit::Text(const std::string& name) const {
    // A place of the path wins over a query value of the same name.
    if (auto place = places.find(name); place != places.end()) return place->second;
    auto value = query.find(name);
    return value == query.end() ? "" : value->second;
}

int Visit::Number(const std::string& name) const {
    auto text = Text(name);
    int number = 0;
    // Reads the leading digits: "12ab" gives 12. Without digits, or when the number is too big for
    // an int, the 0 stays.
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

Json Visit::Sent() const {
    auto json = Json::parse(body, nullptr, false);
    return json.is_discarded() ? Json::object() : json;
}

Answer Visit::Reply(const Json& json, int status) const {
    // Bytes that are not valid UTF-8 become replacement characters; by default dump would throw.
    return {status, json.dump(-1, ' ', false, Json::error_handler_t::replace)};
}

struct Server::Door {
    httplib::Server http;
    int port = 0;
    std::thread thread;
};

Server::Server(std::string content) : _content(std::move(content)) {
    // The clock is shared by the whole program, so one set for an earlier server must not live on
    // in this one.
    testsNow = 0;
    OpenDoor();
}

int Server::OpenDoor() {
    // Each door is on the heap because its handler and thread keep references to it, which must
    // hold when the vector grows.
    auto& door = *_doors.emplace_back(std::make_unique<Door>());
    auto& http = door.http;
    // Otherwise each answer waits for 40 ms.
    http.set_tcp_nodelay(true);
    // A delayed request keeps its thread for as long as it waits, so there must be more threads
    // than requests held back at once. The library deletes the pool.
    http.new_task_queue = [] { return new httplib::ThreadPool(48); };
    auto serve = [this, &door](const httplib::Request& request, httplib::Response& response) {
        Visit visit;
        visit.school = this;
        visit.port = request.remote_port;
        visit.door = door.port;
        visit.method = request.method;
        visit.path = request.path;
        visit.body = request.body;
        for (auto& [name, value] : request.params) visit.query.emplace(name, value);
        for (auto& [name, value] : request.headers) visit.headers.emplace(name, value);
        visit.host = request.get_header_value("Host");
        for (auto& cookie : Split(request.get_header_value("Cookie"), ';')) {
            // In "a=1; b=2" the second part starts with a space: from is 1, equals is 2, and it
            // gives "b" with the value "2".
            auto from = cookie.find_first_not_of(' '), equals = cookie.find('=');
            if (equals != cookie.npos) visit.cookies[cookie.substr(from, equals - from)] = cookie.substr(equals + 1);
        }
        auto answer = Serve(visit);
        response.status = answer.status;
        for (auto& [name, value] : answer.headers) response.headers.emplace(name, value);
        response.set_content(answer.body, answer.type.c_str());
    };
    http.Get(".*", serve);
    http.Post(".*", serve);
    http.Put(".*", serve);
    http.Patch(".*", serve);
    http.Delete(".*", serve);
    // Bound before the thread starts, so the port is known to the caller and to the handler from
    // the first request.
    door.port = http.bind_to_any_port("127.0.0.1");
    door.thread = std::thread([&http] { http.listen_after_bind(); });
    return door.port;
}

Server::~Server() {
    {
        // Set under the lock so that no waiting request can miss it between its check and its
        // sleep. Requests held back are then answered; otherwise join would wait for them for
        // ever.
        std::lock_guard lock(_mutex);
        _ending = true;
    }
    _clockMoved.notify_all();
    // A stop before the server listens would have no effect, and join would never return; hence
    // the wait for is_running.
    for (auto& door : _doors) {
        while (!door->http.is_running()) std::this_thread::yield();
        door->http.stop();
        door->thread.join();
    }
}

int Server::Port() const { return _doors.front()->port; }
void Server::TakeAllHosts() const { Engine::Http::MapHost("*", "127.0.0.1:" + std::to_string(Port())); }

Answer Server::Serve(Visit& visit) {
    auto order = OrderFor(visit);
    // Waits before `_routes` is taken, so other requests go on meanwhile. A sender who has gone
    // gets no route run and no entry in the log.
    if (order && order->delay != 0 && !WaitFor(visit, order->delay)) return {503};

    Answer answer{404, "{}"};
    // Neither an ordered failure nor an ordered body runs a route, so the school's state stays as
    // it was.
    if (order && order->status && *order->status >= 400 && !order->body) {
        answer.status = *order->status;
    } else if (order && order->body) {
        answer = {order->status.value_or(200), *order->body};
        if (answer.body.starts_with("<")) answer.type = "text/html";
    } else {
        std::lock_guard lock(_routes);
        auto parts = Split(visit.path, '/');
        const Known* best = nullptr;
        int bestFit = -1;
        for (auto& known : Routes()) {
            std::map<std::string, std::string> places;
            int fit = Fit(known, visit, parts, places);
            // Of routes that fit equally well, the first registered stays.
            if (fit <= bestFit) continue;
            bestFit = fit;
            best = &known;
            visit.places = std::move(places);
        }
        try {
            if (best) answer = best->route(visit);
            for (auto& cookie : visit.setCookies) answer.headers.emplace_back("Set-Cookie", cookie);
        } catch (const Answer& refusal) {
            // Thrown by a route to refuse; other exceptions, such as JSON of the wrong type,
            // become a 500 with their text.
            answer = refusal;
        } catch (const std::exception& error) {
            answer = {500, Json{{"error", error.what()}}.dump()};
        }
        if (order && !order->change.is_null()) {
            auto changed = Json::parse(answer.body, nullptr, false);
            // A null in the change takes that key out of the answer; other keys are added or
            // replaced.
            changed.merge_patch(order->change);
            answer.body = changed.dump();
        }
    }
    std::lock_guard lock(_mutex);
    _log.push_back({visit.method, visit.host, visit.path, visit.body, visit.query, visit.headers, answer.status,
                    answer.body});
    // Only now may AnswerDue return, so a test finds the entry in the log as soon as it does.
    if (order && order->delay != 0) {
        _isAnswering = false;
        _clockMoved.notify_all();
    }
    return answer;
}

bool IsMeant(const std::string& which, const std::string& request) {
    if (!which.ends_with("*")) return which == request;
    return request.starts_with(std::string_view(which).substr(0, which.size() - 1));
}

std::optional<Order> Server::OrderFor(const Visit& visit) {
    std::lock_guard lock(_mutex);
    // The newest order counts.
    for (auto order = _orders.rbegin(); order != _orders.rend(); ++order) {
        if (order->times == 0 || (!IsMeant(order->which, visit.path) && !IsMeant(order->which, visit.method + " " + visit.path))) continue;
        // With times 2, two requests bring it to 0, and the order is then passed over but stays in
        // the list. -1 is never counted down.
        if (order->times > 0) --order->times;
        return *order;
    }
    return {};
}

bool Server::WaitFor(const Visit& visit, double delay) {
    std::unique_lock lock(_mutex);
    // With the clock at 10, a delay of 2.5 is due at 12.5. Infinity is never reached, so AnswerDue
    // never picks such a request.
    double until = delay < 0 ? std::numeric_limits<double>::infinity() : _clock + delay;
    auto own = _delayed.insert(_delayed.end(), {until, SocketTo(visit.port), visit.door});
    // Hanging up wakes nobody; it is noticed at the next notify, such as that of SetClock.
    _clockMoved.wait(lock, [&] { return _ending || own->isDue || (delay < 0 && HasHungUp(own->socket)); });
    bool answers = _ending || own->isDue;
    _delayed.erase(own);
    return answers;
}

int Server::Waiting(int port) const {
    std::lock_guard lock(_mutex);
    return int(std::ranges::count_if(_delayed, [&](auto& one) { return one.door == port && !HasHungUp(one.socket); }));
}

// Lets exactly one request go, the earliest due, and returns once Serve has logged it. The caller
// must not hold `_routes`, as inside Look, because Serve may need it to finish.
bool Server::AnswerDue(int port) {
    std::unique_lock lock(_mutex);
    Delayed* next = nullptr;
    for (auto& one : _delayed)
        if (one.door == port && one.until <= _clock && (!next || one.until < next->until)) next = &one;
    if (!next) return false;
    next->isDue = _isAnswering = true;
    _clockMoved.notify_all();
    _clockMoved.wait(lock, [this] { return !_isAnswering; });
    return true;
}

void Server::Obey(Order order) {
    std::lock_guard lock(_mutex);
    _orders.push_back(std::move(order));
}
std::vector<Order> Server::Orders() const {
    std::lock_guard lock(_mutex);
    return _orders;
}

void Server::ForgetOrders() {
    std::lock_guard lock(_mutex);
    _orders.clear();
}
std::vector<Entry> Server::Log() const {
    std::lock_guard lock(_mutex);
    return _log;
}
void Server::ClearLog() {
    std::lock_guard lock(_mutex);
    _log.clear();
}
void Server::SetClock(double seconds, Engine::DateTime now) {
    {
        std::lock_guard lock(_mutex);
        _clock = seconds;
    }
    // Moving the clock answers nothing by itself; AnswerDue does that. Exactly the start of 1970
    // would give 0 and so bring back the device's clock.
    testsNow = std::time_t((now - Engine::DateTime(1970, 1, 1)).TotalSeconds());
    // Who waits for ever looks whether anybody still does.
    _clockMoved.notify_all();
}

}
