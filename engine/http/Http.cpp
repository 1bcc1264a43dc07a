/*
 * Carries out HTTP requests with libcurl and brings the replies back to the main thread. `Send`
 * queues an exchange by rank, `BeginWhatMay` starts it when its host has room, and `SendNext`
 * passes its transfer to the client's thread. That thread runs curl, decodes the body and posts a
 * `Delivery` to the inbox, which leads to `Arrived` and the callback. The threads meet in
 * `_toBegin` under a mutex and in a few atomics; a transfer's reply is written by the client's
 * thread until it is posted, and read by the main thread afterwards.
 */
#include "engine/http/Http.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <deque>
#include <limits>
#include <mutex>
#include <thread>

#include "engine/base/ProcessWide.h"
#include "engine/frame/Inbox.h"
#include "engine/http/Url.h"
#include "engine/log/Log.h"
#include "engine/object/Guard.h"
#include "engine/time/Time.h"

namespace Engine {

namespace {

constexpr long connectSeconds = 15;
// In seconds of the app's own clock, for requests without a timeout.
constexpr double longestSilence = 30;
/// In bytes. What never ends would take all memory.
constexpr std::size_t largestAnswer = 64 * 1024 * 1024;
/// To one host at a time. The last two are kept for what the child asks for.
constexpr int mostAtOnce = 8, mostUnasked = 6;
// The rank above every clock value. `MayBegin` also compares with it to see who may use the last
// two places.
constexpr double first = std::numeric_limits<double>::infinity();

bool EqualIgnoringCase(std::string_view a, std::string_view b) {
    // With both ends given, texts of different length are unequal. The letters are taken as
    // unsigned because `tolower` is undefined for negative values.
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](unsigned char x, unsigned char y) {
        return std::tolower(x) == std::tolower(y);
    });
}

/// The part of an exchange that belongs to the client's thread until the reply is posted.
struct Transfer {
    // Not changed after `Send`, so both threads may read it without a lock. Curl reads the body
    // straight from here.
    HttpRequest request;
    std::string sentUrl;
    HttpReply reply;
    curl_slist* headers = nullptr;
    char error[CURL_ERROR_SIZE] = "";
    /// Bytes sent and received: what grows is alive.
    std::atomic<std::int64_t> moved = 0;
    /// Nobody wants the reply any more.
    std::atomic<bool> stopped = false;

    // Curl does not copy the list, so it has to live until the handle is cleaned up; `End` drops
    // the transfer after that.
    ~Transfer() { curl_slist_free_all(headers); }
};

/// One request, from `Send` to its callback. It never leaves the main thread.
struct Exchange {
    std::shared_ptr<Transfer> transfer;
    Http::OnReply onReply;
    // Empty when the address cannot be parsed; such exchanges count as going to one host.
    std::string host;
    bool asked = false, isWrite = false;
    /// The higher goes first: what the child asked for and writes, then the newest, as older ones may belong to a screen
    /// that was left, and last what can wait.
    double rank = 0;
    double sentAt = 0, heardAt = 0;
    std::int64_t heard = 0;

    // With a timeout of 10 and a start at 5 it is over at 15, even while bytes still come. Without
    // one, any change of `moved` since the last look sets `heardAt`, and 30 seconds without a
    // change end it. It is a change and not a growth that counts, as the counters may begin anew
    // after a redirect.
    bool IsOver(double now) {
        if (std::int64_t moved = transfer->moved; moved != std::exchange(heard, moved)) heardAt = now;
        int limit = transfer->request.timeout;
        return limit > 0 ? now - sentAt >= limit : now - heardAt >= longestSilence;
    }
};
using ExchangeRef = std::shared_ptr<Exchange>;

std::size_t TakeBody(char* bytes, std::size_t size, std::size_t count, void* transfer) {
    auto& body = static_cast<Transfer*>(transfer)->reply.body;
    // What was not taken ends the transfer.
    if (body.size() + size * count > largestAnswer) return 0;
    body.append(bytes, size * count);
    return size * count;
}

// Called by curl for one line at a time, with the status line and the closing blank line among
// them; those normally have no colon and leave no entry. The full size must be returned although
// the line end is cut off, or curl would end the transfer.
std::size_t TakeHeader(char* bytes, std::size_t size, std::size_t count, void* transfer) {
    std::string_view line(bytes, size * count);
    auto& headers = static_cast<Transfer*>(transfer)->reply.headers;
    while (!line.empty() && (line.back() == '\n' || line.back() == '\r')) line.remove_suffix(1);
    // A new status line begins the headers of the answer after a redirect.
    if (line.starts_with("HTTP/")) headers.clear();
    if (auto colon = line.find(':'); colon != line.npos) {
        auto value = line.substr(colon + 1);
        while (value.starts_with(' ')) value.remove_prefix(1);
        headers.emplace_back(line.substr(0, colon), value);
    }
    return size * count;
}

int TakeProgress(void* self, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t sent) {
    auto& transfer = *static_cast<Transfer*>(self);
    transfer.moved = now + sent;
    // The total is 0 as long as the size of the answer is unknown; the progress then stays as it
    // is.
    if (auto& progress = transfer.request.progress; progress && total > 0) *progress = float(double(now) / double(total));
    return 0;
}

const char* StatusText(long status) {
    switch (status) {
        case 400: return "Bad Request";
        case 401: return "Unauthorized";
        case 403: return "Forbidden";
        case 404: return "Not Found";
        case 422: return "Unprocessable Entity";
        case 429: return "Too Many Requests";
        case 500: return "Internal Server Error";
        default: return "Error";
    }
}

}

/// Decides on the main thread which requests are under way, and runs their transfers on a thread of its own, which posts
/// the replies to the inbox.
class HttpClient {
public:
    HttpClient() : _multi(curl_multi_init()), _thread([this] { Run(); }) {
#ifndef KELVEX_RELEASE
        if (const char* hosts = std::getenv("KELVEX_HOSTS")) ReadHosts(hosts);
#endif
    }
    // The flag is set before the wakeup, so the thread sees it as soon as its poll returns.
    // `_multi` may only go after the join, since the thread ends its remaining transfers with it.
    ~HttpClient() {
        _ending = true;
        curl_multi_wakeup(_multi);
        _thread.join();
        curl_multi_cleanup(_multi);
    }

    ExchangeRef Send(HttpRequest request, Http::OnReply onReply) {
        auto exchange = std::make_shared<Exchange>();
        exchange->onReply = std::move(onReply);
        exchange->asked = Http::Asked::Now();
        // A write that can wait is left out here, so it neither waits for other writes nor holds
        // them up.
        exchange->isWrite = request.method != "GET" && !request.canWait;
        // A plain request sent at clock 12.5 goes before one from 3, as its rank is higher; one
        // that can wait has -1 and goes behind both. Being asked for outweighs `canWait`.
        exchange->rank = exchange->asked || exchange->isWrite ? first : request.canWait ? -1 : _clock;
        auto url = Url::Parse(CleanUrl(request.url));
        exchange->host = url ? url->host : "";
        auto& transfer = *(exchange->transfer = std::make_shared<Transfer>());
        transfer.reply.url = request.url;
        transfer.sentUrl = Route(request.url);
        if (!request.jar) request.jar = _sharedJar;
        transfer.request = std::move(request);
        auto higher = [](double rank, auto& other) { return rank > other->rank; };
        // `_waiting` is sorted from high to low, and a newcomer goes behind its equals: a 9 put
        // into infinity, 9, 4, -1 lands before the 4. As all ordered writes have the same rank,
        // they keep the order in which they were sent.
        _waiting.insert(std::upper_bound(_waiting.begin(), _waiting.end(), exchange->rank, higher), exchange);
        BeginWhatMay();
        return exchange;
    }

    // One that still waits is simply dropped. One under way gives up its place at once, while its
    // transfer is ended by the client's thread when that sees the flag. As it is no longer in
    // `_underWay`, a reply that was already posted finds nobody.
    void Stop(const ExchangeRef& exchange) {
        std::erase(_waiting, exchange);
        if (!std::erase(_underWay, exchange)) return;
        exchange->transfer->stopped = true;
        curl_multi_wakeup(_multi);
        BeginWhatMay();
    }

    void ClearCookies() { _sharedJar->Clear(); }
    // `Route` looks up the host as `Url::Parse` gives it, in small letters, so the key must be
    // written that way.
    void MapHost(const std::string& host, const std::string& address) { _hosts[host] = address; }
    /// The address with the host's stand-in, if it has one. The stand-in sees the real host in the Host header.
    std::string Route(const std::string& address) const {
        auto clean = CleanUrl(address);
        auto url = Url::Parse(clean);
        if (!url || _hosts.empty()) return clean;
        auto mapped = _hosts.find(url->host);
        // What is on this machine already needs no stand-in.
        if (mapped == _hosts.end() && url->host != "127.0.0.1") mapped = _hosts.find("*");
        if (mapped == _hosts.end()) return clean;
        // Scheme, user, host and port are all replaced; what follows from the first of these marks
        // is kept. Without a mark the search gives `npos`, which becomes the size, and nothing is
        // appended.
        auto path = std::min(clean.find_first_of("/?#", clean.find("://") + 3), clean.size());
        return "http://" + mapped->second + clean.substr(path);
    }
    bool IsConnected() const { return _isConnected; }
    int Outstanding() const { return _outstanding; }
    void HoldBack() { _holdsBack = true; }
    /// Hands the next transfer to the client's thread.
    bool SendNext() {
        // Stopped ones are removed before they count as outstanding.
        std::erase_if(_toSend, [](auto& transfer) { return transfer->stopped.load(); });
        if (_toSend.empty()) return false;
        // Before the transfer is handed over, as the client's thread counts down again in `End`.
        ++_outstanding;
        {
            std::lock_guard lock(_mutex);
            _toBegin.push_back(std::move(_toSend.front()));
        }
        _toSend.pop_front();
        curl_multi_wakeup(_multi);
        return true;
    }

    void CheckTimeouts() {
        // The clock moves only here, once per call, so all times of exchanges are as fine as a
        // frame.
        _clock += Time::RealStep();
        // Gathered first, because `Stop` and the callbacks change `_underWay`.
        std::vector<ExchangeRef> over;
        for (auto& exchange : _underWay)
            if (exchange->IsOver(_clock)) over.push_back(exchange);
        for (auto& exchange : over) {
            // The callback of another may have stopped it.
            if (exchange->transfer->stopped) continue;
            Stop(exchange);
            // A fresh reply, since the client's thread may still be writing to the transfer's own.
            // Its outcome stays at the default, a connection error.
            HttpReply reply;
            reply.url = exchange->transfer->request.url;
            reply.error = "Request timeout";
            Tell(*exchange, reply);
        }
    }

    // A transfer that is not found was stopped or timed out while its reply lay in the inbox; its
    // callback is not called.
    void Arrived(const std::shared_ptr<Transfer>& transfer) {
        auto found = std::find_if(_underWay.begin(), _underWay.end(),
                                  [&](auto& exchange) { return exchange->transfer == transfer; });
        if (found == _underWay.end()) return;
        // The copy keeps the exchange alive during the callback. It leaves `_underWay` before
        // that, so a write sent from the callback need not wait for this one.
        auto exchange = *found;
        _underWay.erase(found);
        Tell(*exchange, transfer->reply);
        BeginWhatMay();
    }

private:
    void Tell(const Exchange& exchange, const HttpReply& reply) {
        // An answer of 404 or a body that cannot be decoded still proves a connection. Requests
        // that can wait have no say.
        if (!exchange.transfer->request.canWait) _isConnected = reply.outcome != HttpReply::Outcome::ConnectionError;
        // Requests sent in the callback inherit whether this one was asked for.
        Http::Asked asked(exchange.asked);
        Guard("reply", nullptr, [&] { exchange.onReply(reply); });
    }

    // Walks the queue from the highest rank down. One that may not begin is passed over, not
    // waited for, so that a full host does not hold up the others. After a removal the index
    // stays, as the next one has moved into its place.
    void BeginWhatMay() {
        for (std::size_t i = 0; i < _waiting.size();) {
            auto exchange = _waiting[i];
            if (!MayBegin(*exchange, i)) {
                ++i;
                continue;
            }
            _waiting.erase(_waiting.begin() + std::ptrdiff_t(i));
            // The time limits run from here, also while `HoldBack` keeps the transfer in
            // `_toSend`.
            exchange->sentAt = exchange->heardAt = _clock;
            _underWay.push_back(exchange);
            _toSend.push_back(exchange->transfer);
            if (!_holdsBack) SendNext();
        }
    }
    // A write needs all writes to its host that stand before it in the queue to have begun, and
    // those under way to be over. The limits count everything under way to the host: with six
    // there, a seventh plain load waits, while a tap's request may still begin until there are
    // eight.
    bool MayBegin(const Exchange& exchange, std::size_t place) const {
        auto toSameHost = [&](auto& other) { return other->host == exchange.host; };
        auto writesBefore = [&](auto& other) { return other->isWrite && toSameHost(other); };
        if (exchange.isWrite && (std::any_of(_underWay.begin(), _underWay.end(), writesBefore) ||
                                 std::any_of(_waiting.begin(), _waiting.begin() + std::ptrdiff_t(place), writesBefore)))
            return false;
        return std::count_if(_underWay.begin(), _underWay.end(), toSameHost) <
               (exchange.rank == first ? mostAtOnce : mostUnasked);
    }

    // Reads pairs such as "a=x:1,b=y:2". A part without "=" is skipped, and the last needs no
    // comma.
    void ReadHosts(std::string_view text) {
        while (!text.empty()) {
            auto end = std::min(text.find(','), text.size());
            auto pair = text.substr(0, end);
            if (auto equals = pair.find('='); equals != pair.npos)
                MapHost(std::string(pair.substr(0, equals)), std::string(pair.substr(equals + 1)));
            text.remove_prefix(std::min(end + 1, text.size()));
        }
    }

    // From here on: the client's thread

    void Begin(std::shared_ptr<Transfer> transfer) {
        auto& request = transfer->request;
        CURL* curl = curl_easy_init();
        // Curl takes its options as variable arguments and reads numbers as `long`, so a plain
        // `int` must not be passed here.
        auto set = [curl](CURLoption option, auto value) { curl_easy_setopt(curl, option, value); };
        set(CURLOPT_URL, transfer->sentUrl.c_str());
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 20L);
        set(CURLOPT_CONNECTTIMEOUT, connectSeconds);
        set(CURLOPT_ACCEPT_ENCODING, "");
        set(CURLOPT_ERRORBUFFER, transfer->error);
        set(CURLOPT_WRITEFUNCTION, TakeBody);
        set(CURLOPT_WRITEDATA, transfer.get());
        set(CURLOPT_HEADERFUNCTION, TakeHeader);
        set(CURLOPT_HEADERDATA, transfer.get());
        set(CURLOPT_NOPROGRESS, 0L);
        set(CURLOPT_XFERINFOFUNCTION, TakeProgress);
        set(CURLOPT_XFERINFODATA, transfer.get());

        bool ownCookies = false;
        auto add = [&](const std::string& line) { transfer->headers = curl_slist_append(transfer->headers, line.c_str()); };
        for (auto& [name, value] : request.headers) {
            ownCookies |= EqualIgnoringCase(name, "Cookie");
            // For curl "Name:" without a value removes a header; "Name;" sends it empty.
            add(value.empty() ? name + ";" : name + ": " + value);
        }
        if (transfer->sentUrl != CleanUrl(request.url))
            if (auto real = Url::Parse(CleanUrl(request.url))) add("Host: " + real->host);
        // Removes the header with which curl asks for leave before it sends a larger body, and so
        // the wait for the answer to it.
        add("Expect:");
        if (!ownCookies) {
            set(CURLOPT_SHARE, request.jar->_share);
            set(CURLOPT_COOKIEFILE, "");
        }
        // The body of a GET is not sent.
        if (request.method != "GET") {
            set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
            // A DELETE without a body is sent without a length or type; an empty POST still says
            // that its length is 0. The size is given because a body may contain zero bytes.
            if (!request.body.empty() || request.method != "DELETE") {
                set(CURLOPT_POSTFIELDSIZE, long(request.body.size()));
                set(CURLOPT_POSTFIELDS, request.body.data());
                if (request.body.empty()) add("Content-Type:");
            }
        }
        set(CURLOPT_HTTPHEADER, transfer->headers);
        set(CURLOPT_PRIVATE, transfer.get());
        curl_multi_add_handle(_multi, curl);
        // Curl holds bare pointers to the transfer, its body and its headers; from here on this
        // entry keeps them alive.
        _running[curl] = std::move(transfer);
    }

    // Runs between curl's steps on the client's thread, so a slow `decode` holds up the other
    // transfers too.
    static void Decode(Transfer& transfer) {
        auto& reply = transfer.reply;
        try {
            reply.decoded = transfer.request.decode(reply.body);
        } catch (const std::exception& error) {
            reply.outcome = HttpReply::Outcome::DataError;
            reply.error = error.what();
        }
    }

    void Finish(CURL* curl, CURLcode code) {
        auto transfer = _running[curl];
        auto& reply = transfer->reply;
        long status = 0;
        curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
        // After a failure the status stays 0 and the outcome a connection error, as they were at
        // first. Curl's own message is used when it wrote one, else the general text for the code.
        if (code != CURLE_OK) {
            reply.error = code == CURLE_COULDNT_RESOLVE_HOST ? "Cannot resolve destination host"
                          : code == CURLE_OPERATION_TIMEDOUT ? "Request timeout"
                          : *transfer->error                 ? transfer->error
                                                             : curl_easy_strerror(code);
        } else {
            reply.status = int(status);
            reply.outcome = status >= 400 ? HttpReply::Outcome::ProtocolError : HttpReply::Outcome::Success;
            if (status >= 400) reply.error = "HTTP/1.1 " + std::to_string(status) + " " + StatusText(status);
            else if (transfer->request.decode) Decode(*transfer);
        }
        // Posted before `End` counts down, so that once `Outstanding` is 0 the replies are already
        // in the inbox.
        Inbox::Post(Delivery{transfer});
        End(curl);
    }

    // The order matters: curl wants the handle out of the multi handle before its cleanup, and the
    // transfer it points to must outlast both. For a stopped transfer this is all that happens,
    // without a reply.
    void End(CURL* curl) {
        curl_multi_remove_handle(_multi, curl);
        curl_easy_cleanup(curl);
        _running.erase(curl);
        --_outstanding;
    }

    void Run() {
        while (!_ending) {
            std::vector<std::shared_ptr<Transfer>> toBegin;
            {
                std::lock_guard lock(_mutex);
                // Taken out in one go, so the main thread never waits for the work in `Begin`.
                toBegin.swap(_toBegin);
            }
            for (auto& transfer : toBegin) Begin(std::move(transfer));
            int running = 0, left = 0;
            curl_multi_perform(_multi, &running);
            while (CURLMsg* message = curl_multi_info_read(_multi, &left))
                if (message->msg == CURLMSG_DONE) Finish(message->easy_handle, message->data.result);
            // Gathered first, as `End` erases from the map that is being walked.
            std::vector<CURL*> stopped;
            for (auto& [curl, transfer] : _running)
                if (transfer->stopped) stopped.push_back(curl);
            for (auto* curl : stopped) End(curl);
            // Sleeps until a socket has something, a wakeup comes or a second is over. A wakeup
            // sent before the poll begins is not lost, it makes the poll return at once.
            curl_multi_poll(_multi, nullptr, 0, 1000, nullptr);
        }
        while (!_running.empty()) End(_running.begin()->first);
    }

    struct Delivery {
        std::shared_ptr<Transfer> transfer;
        void operator()() const;
    };

    // Of the main thread
    std::vector<ExchangeRef> _waiting, _underWay;
    std::deque<std::shared_ptr<Transfer>> _toSend;
    bool _holdsBack = false, _isConnected = true;
    /// Real seconds in which the app was awake, as of this frame.
    double _clock = 0;
    std::shared_ptr<CookieJar> _sharedJar = std::make_shared<CookieJar>();
    std::map<std::string, std::string> _hosts;

    CURLM* _multi;
    // Guards `_toBegin` alone.
    std::mutex _mutex;
    std::vector<std::shared_ptr<Transfer>> _toBegin;
    // Touched by the client's thread only.
    std::map<CURL*, std::shared_ptr<Transfer>> _running;
    std::atomic<int> _outstanding = 0;
    std::atomic<bool> _ending = false;
    // Must stay the last member: it starts in the constructor and uses the ones above, which have
    // to exist by then.
    std::thread _thread;
};

namespace {
ProcessWide<HttpClient> client;
bool askedNow = false;
}

void HttpClient::Delivery::operator()() const {
    if (client.InUse()) client->Arrived(transfer);
}

// Keeps the earlier value for the destructor, so that nested ones work if they end in reverse
// order.
Http::Asked::Asked(bool asked) : _before(std::exchange(askedNow, asked)) {}
Http::Asked::~Asked() { askedNow = _before; }
bool Http::Asked::Now() { return askedNow; }

CookieJar::CookieJar() : _share(curl_share_init()) {
    // The client's thread and the main thread both reach it.
    auto set = [this](CURLSHoption option, auto value) {
        curl_share_setopt(static_cast<CURLSH*>(_share), option, value);
    };
    set(CURLSHOPT_USERDATA, &_mutex);
    set(CURLSHOPT_LOCKFUNC, +[](CURL*, curl_lock_data, curl_lock_access, void* mutex) {
        static_cast<std::mutex*>(mutex)->lock();
    });
    set(CURLSHOPT_UNLOCKFUNC, +[](CURL*, curl_lock_data, void* mutex) { static_cast<std::mutex*>(mutex)->unlock(); });
    set(CURLSHOPT_SHARE, CURL_LOCK_DATA_COOKIE);
}
// No handle may use the share any more. A transfer holds its jar through its request, and `End`
// cleans up the handle before it lets the transfer go.
CookieJar::~CookieJar() { curl_share_cleanup(static_cast<CURLSH*>(_share)); }

void CookieJar::Clear() {
    // Curl reaches the cookies of a share only through a handle, so a short-lived one is attached
    // to it.
    CURL* curl = curl_easy_init();
    curl_easy_setopt(curl, CURLOPT_SHARE, _share);
    curl_easy_setopt(curl, CURLOPT_COOKIELIST, "ALL");
    curl_easy_cleanup(curl);
}

// Gives nothing when the header is missing, but an empty text when it came without a value. Lines
// "Vary: a" and "vary: b" give "a,b".
std::optional<std::string> HttpReply::Header(std::string_view name) const {
    std::optional<std::string> joined;
    for (auto& [header, value] : headers)
        if (EqualIgnoringCase(header, name)) joined = joined ? *joined + "," + value : value;
    return joined;
}

Http::Cancel Http::Send(HttpRequest request, OnReply onReply) {
    // Holds the exchange weakly: a kept `Cancel` does not keep the callback and what it captured
    // alive, and does nothing once the exchange is gone.
    return [exchange = std::weak_ptr(client->Send(std::move(request), std::move(onReply)))] {
        if (auto wanted = exchange.lock(); wanted && client.InUse()) client->Stop(wanted);
    };
}
void Http::ClearCookies() { client->ClearCookies(); }
bool Http::IsConnected() { return client->IsConnected(); }
void Http::MapHost(const std::string& host, const std::string& address) { client->MapHost(host, address); }
std::string Http::RealAddress(const std::string& address) { return client->Route(address); }
void Http::CheckTimeouts() {
    if (client.InUse()) client->CheckTimeouts();
}
int Http::Outstanding() { return client.InUse() ? client->Outstanding() : 0; }
void Http::HoldBack() { client->HoldBack(); }
bool Http::SendNext() { return client.InUse() && client->SendNext(); }

}
