#include "engine/http/Http.h"

#include <curl/curl.h>

#include <atomic>
#include <condition_variable>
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

constexpr long connectSeconds = 15, silentSeconds = 30;

bool EqualIgnoringCase(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](unsigned char x, unsigned char y) {
        return std::tolower(x) == std::tolower(y);
    });
}

/// One request under way. It belongs to the client's thread until its reply is posted.
struct Exchange {
    HttpRequest request;
    std::shared_ptr<Http::OnReply> onReply;
    HttpReply reply;
    std::shared_ptr<std::atomic<bool>> cancelled = std::make_shared<std::atomic<bool>>(false);
    std::string sentUrl;
    curl_slist* headers = nullptr;
    char error[CURL_ERROR_SIZE] = "";

    ~Exchange() { curl_slist_free_all(headers); }
};

std::size_t TakeBody(char* bytes, std::size_t size, std::size_t count, void* exchange) {
    static_cast<Exchange*>(exchange)->reply.body.append(bytes, size * count);
    return size * count;
}

std::size_t TakeHeader(char* bytes, std::size_t size, std::size_t count, void* exchange) {
    std::string_view line(bytes, size * count);
    auto& headers = static_cast<Exchange*>(exchange)->reply.headers;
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

int TakeProgress(void* progress, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
    if (total > 0) *static_cast<std::atomic<float>*>(progress) = float(double(now) / double(total));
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

/// Runs all exchanges on a thread of its own and posts the replies to the inbox.
class HttpClient {
public:
    HttpClient() : _multi(curl_multi_init()), _thread([this] { Run(); }) {
#ifndef KELVEX_RELEASE
        if (const char* hosts = std::getenv("KELVEX_HOSTS")) ReadHosts(hosts);
#endif
    }
    ~HttpClient() {
        _ending = true;
        curl_multi_wakeup(_multi);
        _thread.join();
        curl_multi_cleanup(_multi);
    }

    Http::Cancel Send(HttpRequest request, Http::OnReply onReply) {
        if (_watcher) _watcher(request);
        auto exchange = std::make_unique<Exchange>();
        exchange->reply.url = request.url;
        exchange->sentUrl = Route(request.url);
        if (!request.jar) request.jar = _sharedJar;
        exchange->request = std::move(request);
        auto answer = exchange->onReply = std::make_shared<Http::OnReply>(std::move(onReply));
        auto cancelled = exchange->cancelled;
        auto url = exchange->reply.url;
        int timeout = exchange->request.timeout;
        ++_outstanding;
        {
            std::lock_guard lock(_mutex);
            _waiting.push_back(std::move(exchange));
        }
        curl_multi_wakeup(_multi);
        if (timeout > 0) _deadlines.push_back({Time::RealSeconds() + timeout, answer, url, cancelled});
        return [cancelled] { *cancelled = true; };
    }

    void ClearCookies() { _sharedJar->Clear(); }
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
        auto path = std::min(clean.find_first_of("/?#", clean.find("://") + 3), clean.size());
        return "http://" + mapped->second + clean.substr(path);
    }
    int Outstanding() const { return _outstanding; }

    void CheckTimeouts() {
        std::vector<Deadline> over;
        std::erase_if(_deadlines, [&](Deadline& deadline) {
            if (*deadline.cancelled) return true;
            if (Time::RealSeconds() < deadline.until) return false;
            over.push_back(deadline);
            return true;
        });
        for (auto& deadline : over) {
            HttpReply reply;
            reply.url = deadline.url;
            reply.error = "Request timeout";
            if (!deadline.cancelled->exchange(true)) Guard("reply", nullptr, [&] { (*deadline.onReply)(reply); });
        }
    }
    void Watch(std::function<void(const HttpRequest&)> watcher) { _watcher = std::move(watcher); }

private:
    struct Deadline {
        double until;
        std::shared_ptr<Http::OnReply> onReply;
        std::string url;
        std::shared_ptr<std::atomic<bool>> cancelled;
    };

    void ReadHosts(std::string_view text) {
        while (!text.empty()) {
            auto end = std::min(text.find(','), text.size());
            auto pair = text.substr(0, end);
            if (auto equals = pair.find('='); equals != pair.npos)
                MapHost(std::string(pair.substr(0, equals)), std::string(pair.substr(equals + 1)));
            text.remove_prefix(std::min(end + 1, text.size()));
        }
    }

    void Begin(std::unique_ptr<Exchange> exchange) {
        auto& request = exchange->request;
        CURL* curl = curl_easy_init();
        auto set = [curl](CURLoption option, auto value) { curl_easy_setopt(curl, option, value); };
        set(CURLOPT_URL, exchange->sentUrl.c_str());
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 20L);
        set(CURLOPT_CONNECTTIMEOUT, connectSeconds);
        // An answer that has stopped coming.
        set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        set(CURLOPT_LOW_SPEED_TIME, silentSeconds);
        set(CURLOPT_ACCEPT_ENCODING, "");
        set(CURLOPT_ERRORBUFFER, exchange->error);
        set(CURLOPT_WRITEFUNCTION, TakeBody);
        set(CURLOPT_WRITEDATA, exchange.get());
        set(CURLOPT_HEADERFUNCTION, TakeHeader);
        set(CURLOPT_HEADERDATA, exchange.get());
        if (request.progress) {
            set(CURLOPT_NOPROGRESS, 0L);
            set(CURLOPT_XFERINFOFUNCTION, TakeProgress);
            set(CURLOPT_XFERINFODATA, request.progress.get());
        }

        bool ownCookies = false;
        auto add = [&](const std::string& line) { exchange->headers = curl_slist_append(exchange->headers, line.c_str()); };
        for (auto& [name, value] : request.headers) {
            ownCookies |= EqualIgnoringCase(name, "Cookie");
            add(value.empty() ? name + ";" : name + ": " + value);
        }
        if (exchange->sentUrl != CleanUrl(request.url))
            if (auto real = Url::Parse(CleanUrl(request.url))) add("Host: " + real->host);
        add("Expect:");
        if (!ownCookies) {
            set(CURLOPT_SHARE, request.jar->_share);
            set(CURLOPT_COOKIEFILE, "");
        }
        if (request.method != "GET") {
            set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
            if (!request.body.empty() || request.method != "DELETE") {
                set(CURLOPT_POSTFIELDSIZE, long(request.body.size()));
                set(CURLOPT_POSTFIELDS, request.body.data());
                if (request.body.empty()) add("Content-Type:");
            }
        }
        set(CURLOPT_HTTPHEADER, exchange->headers);
        set(CURLOPT_PRIVATE, exchange.get());
        curl_multi_add_handle(_multi, curl);
        _running[curl] = std::move(exchange);
    }

    static void Decode(Exchange& exchange) {
        auto& reply = exchange.reply;
        try {
            reply.decoded = exchange.request.decode(reply.body);
        } catch (const std::exception& error) {
            reply.outcome = HttpReply::Outcome::DataError;
            reply.error = error.what();
        }
    }

    void Finish(CURL* curl, CURLcode code) {
        std::shared_ptr<Exchange> exchange = std::move(_running[curl]);
        _running.erase(curl);
        auto& reply = exchange->reply;
        long status = 0;
        curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
        if (code != CURLE_OK) {
            reply.error = code == CURLE_COULDNT_RESOLVE_HOST ? "Cannot resolve destination host"
                          : code == CURLE_OPERATION_TIMEDOUT ? "Request timeout"
                          : *exchange->error                 ? exchange->error
                                                             : curl_easy_strerror(code);
        } else {
            reply.status = int(status);
            reply.outcome = status >= 400 ? HttpReply::Outcome::ProtocolError : HttpReply::Outcome::Success;
            if (status >= 400) reply.error = "HTTP/1.1 " + std::to_string(status) + " " + StatusText(status);
            else if (exchange->request.decode) Decode(*exchange);
        }
        curl_multi_remove_handle(_multi, curl);
        curl_easy_cleanup(curl);
        // Handed over whole: what its callback holds counts its holders without locks.
        Inbox::Post([exchange = std::move(exchange)] {
            if (!exchange->cancelled->exchange(true))
                Guard("reply", nullptr, [&] { (*exchange->onReply)(exchange->reply); });
        });
        --_outstanding;
    }

    void Run() {
        while (!_ending) {
            std::vector<std::unique_ptr<Exchange>> waiting;
            {
                std::lock_guard lock(_mutex);
                waiting.swap(_waiting);
            }
            for (auto& exchange : waiting) Begin(std::move(exchange));
            int running = 0, left = 0;
            curl_multi_perform(_multi, &running);
            while (CURLMsg* message = curl_multi_info_read(_multi, &left))
                if (message->msg == CURLMSG_DONE) Finish(message->easy_handle, message->data.result);
            for (auto entry = _running.begin(); entry != _running.end();) {
                auto& [curl, exchange] = *entry;
                if (!*exchange->cancelled) {
                    ++entry;
                    continue;
                }
                curl_multi_remove_handle(_multi, curl);
                curl_easy_cleanup(curl);
                // The callback ends where it began.
                Inbox::Post([ended = std::shared_ptr<Exchange>(std::move(exchange))] {});
                entry = _running.erase(entry);
                --_outstanding;
            }
            curl_multi_poll(_multi, nullptr, 0, 1000, nullptr);
        }
        for (auto& [curl, exchange] : _running) {
            curl_multi_remove_handle(_multi, curl);
            curl_easy_cleanup(curl);
        }
        _running.clear();
    }

    CURLM* _multi;
    std::vector<Deadline> _deadlines;
    std::shared_ptr<CookieJar> _sharedJar = std::make_shared<CookieJar>();
    std::map<std::string, std::string> _hosts;
    std::function<void(const HttpRequest&)> _watcher;
    std::mutex _mutex;
    std::vector<std::unique_ptr<Exchange>> _waiting;
    std::map<CURL*, std::unique_ptr<Exchange>> _running;
    std::atomic<int> _outstanding = 0;
    std::atomic<bool> _ending = false;
    std::thread _thread;
};

namespace {
ProcessWide<HttpClient> client;
}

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
CookieJar::~CookieJar() { curl_share_cleanup(static_cast<CURLSH*>(_share)); }

void CookieJar::Clear() {
    CURL* curl = curl_easy_init();
    curl_easy_setopt(curl, CURLOPT_SHARE, _share);
    curl_easy_setopt(curl, CURLOPT_COOKIELIST, "ALL");
    curl_easy_cleanup(curl);
}

std::optional<std::string> HttpReply::Header(std::string_view name) const {
    std::optional<std::string> joined;
    for (auto& [header, value] : headers)
        if (EqualIgnoringCase(header, name)) joined = joined ? *joined + "," + value : value;
    return joined;
}

Http::Cancel Http::Send(HttpRequest request, OnReply onReply) { return client->Send(std::move(request), std::move(onReply)); }
void Http::ClearCookies() { client->ClearCookies(); }
void Http::MapHost(const std::string& host, const std::string& address) { client->MapHost(host, address); }
std::string Http::RealAddress(const std::string& address) { return client->Route(address); }
void Http::CheckTimeouts() {
    if (client.InUse()) client->CheckTimeouts();
}
int Http::Outstanding() { return client.InUse() ? client->Outstanding() : 0; }
void Http::Watch(std::function<void(const HttpRequest&)> watcher) { client->Watch(std::move(watcher)); }

}
