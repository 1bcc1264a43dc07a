/*
 * Runs a WebSocket over a connection that libcurl opens. The constructor starts a thread whose Run
 * opens the socket, then loops: it writes what Send has queued, reads whole messages into _arrived
 * for Take, and sleeps until something comes, a beat is due or Send wakes it. The two queues and
 * _ended are shared under _mutex; once the thread runs, the Socket is its own but for Wake and
 * HangUp. A failure inside is thrown as Broken, and its cause becomes what Ended gives.
 */
#include "engine/network/SocketLine.h"

#include <curl/curl.h>
#include <openssl/evp.h>
#include <openssl/sha.h>

#include <atomic>
#include <chrono>
#include <random>

#include "engine/http/Http.h"
#include "engine/http/Url.h"
#include "rooms/Wire.h"

namespace Engine::Network {

namespace {

constexpr double connectSeconds = 15, longestWait = 1;

double Seconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

const unsigned char* Bytes(const std::string& text) { return reinterpret_cast<const unsigned char*>(text.data()); }
unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

// EVP_EncodeBlock also writes a closing zero, hence one byte more: 16 bytes become 24 characters
// in a buffer of 25, cut back to 24.
std::string ToBase64(const std::string& bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(std::size_t(EVP_EncodeBlock(Bytes(text), Bytes(bytes), int(bytes.size()))));
    return text;
}

/// What a service that speaks WebSocket answers to this key.
std::string AnswerTo(const std::string& key) {
    auto text = key + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
    std::string digest(SHA_DIGEST_LENGTH, '\0');
    SHA1(Bytes(text), text.size(), Bytes(digest));
    return ToBase64(digest);
}

// The numbers are WebSocket's own, so Write and Take can put them into the first byte and get them
// out as they are.
struct Frame {
    enum Kind { More = 0, Text = 1, Binary = 2, Close = 8, Ping = 9, Pong = 10 } kind;
    bool last;
    std::string content;
};

/// Thrown when the connection can't go on, with the cause's name.
struct Broken {
    const char* cause;
};

}

/// A connection of libcurl's that speaks WebSocket.
class SocketLine::Socket {
public:
    Socket() : _multi(curl_multi_init()), _curl(curl_easy_init()) {}
    // libcurl wants the connection taken out of the multi handle before either is cleaned up.
    ~Socket() {
        curl_multi_remove_handle(_multi, _curl);
        curl_easy_cleanup(_curl);
        curl_multi_cleanup(_multi);
    }

    // From any thread
    void Wake() { curl_multi_wakeup(_multi); }
    /// Whatever still takes its time is given up.
    void HangUp() {
        _hangingUp = true;
        Wake();
    }
    bool IsHangingUp() const { return _hangingUp; }

    // Also ends when Wake is called. The extra millisecond keeps a wait of 0.0004 seconds from
    // being cut to zero and the loop from spinning; a negative time, from a beat that is overdue,
    // counts as zero.
    void Wait(double seconds, short events = CURL_WAIT_POLLIN) {
        curl_socket_t socket = CURL_SOCKET_BAD;
        curl_easy_getinfo(_curl, CURLINFO_ACTIVESOCKET, &socket);
        curl_waitfd also{socket, events, 0};
        int milliseconds = int(std::clamp(seconds, 0.0, longestWait) * 1000) + 1;
        curl_multi_poll(_multi, &also, socket != CURL_SOCKET_BAD, milliseconds, nullptr);
    }

    // libcurl makes just the connection, with proxy and TLS; the bytes after that are ours to send
    // and read. The host comes apart from the address, because the address may be the one that
    // RealAddress has put in its place.
    void Open(const std::string& address, const std::string& host) {
        auto set = [this](CURLoption option, auto value) { curl_easy_setopt(_curl, option, value); };
        set(CURLOPT_URL, address.c_str());
        set(CURLOPT_CONNECT_ONLY, 1L);
        set(CURLOPT_HTTP_VERSION, long(CURL_HTTP_VERSION_1_1));
        set(CURLOPT_HTTPPROXYTUNNEL, 1L);
        set(CURLOPT_NOSIGNAL, 1L);
        // Hanging up does not wait for a name that is being looked up.
        set(CURLOPT_QUICK_EXIT, 1L);
        set(CURLOPT_CONNECTTIMEOUT, long(connectSeconds));
        curl_multi_add_handle(_multi, _curl);
        for (int running = 1; running;) {
            if (_hangingUp) throw Broken{"DisconnectByClientLogic"};
            curl_multi_perform(_multi, &running);
            if (running) curl_multi_poll(_multi, nullptr, 0, 1000, nullptr);
        }
        int left = 0;
        auto* message = curl_multi_info_read(_multi, &left);
        auto result = message ? message->data.result : CURLE_COULDNT_CONNECT;
        if (result == CURLE_PEER_FAILED_VERIFICATION || result == CURLE_SSL_CACERT_BADFILE)
            throw Broken{"SecurityExceptionOnConnect"};
        if (result != CURLE_OK) throw Broken{"ExceptionOnConnect"};
        Upgrade(address, host);
    }

    // Sends one whole frame: 0x80 in the first byte marks it as the last piece, in the second as
    // scrambled. 300 bytes give a length of 126, then 1 and 44, as 256 + 44 is 300.
    void Write(Frame::Kind kind, std::string_view content) {
        std::string frame{char(0x80 | kind)};
        auto size = content.size();
        if (size < 126) frame += char(0x80 | size);
        else frame += {char(0x80 | 126), char(size >> 8), char(size)};
        // A client has to scramble what it sends.
        char mask[4];
        for (char& byte : mask) frame += byte = char(_random());
        for (std::size_t i = 0; i < size; ++i) frame += char(content[i] ^ mask[i % 4]);
        WriteBytes(frame);
    }

    /// One that has come whole, if any.
    std::optional<Frame> Take() {
        ReadBytes();
        // What came before the end still counts.
        auto nothing = [this]() -> std::optional<Frame> { return _over ? throw Broken{"Exception"} : std::nullopt; };
        // Through an unsigned byte, as a char of 0x80 or more could turn negative and spoil the
        // length.
        auto byte = [this](std::size_t i) { return std::size_t(std::uint8_t(_read[i])); };
        if (_read.size() < 2) return nothing();
        std::size_t size = byte(1) & 127, head = size == 126 ? 4 : size == 127 ? 10 : 2;
        if (_read.size() < head) return nothing();
        // The 126 or 127 was a sign that the length follows, highest byte first: 1 and 44 give 1 *
        // 256 + 44 = 300.
        if (head > 2) size = 0;
        for (std::size_t i = 2; i < head; ++i) size = size << 8 | byte(i);
        // Checked before the content is there, so that a huge length isn't waited for while _read
        // grows.
        if (size > 2 * Rooms::largestMessage) throw Broken{"Exception"};
        // Nothing has been taken from _read yet, so the next call begins again at the same head.
        if (_read.size() < head + size) return nothing();
        Frame frame{Frame::Kind(byte(0) & 15), (byte(0) & 128) != 0, _read.substr(head, size)};
        _read.erase(0, head + size);
        return frame;
    }

private:
    void Upgrade(const std::string& address, const std::string& host) {
        std::string key(16, '\0');
        for (char& byte : key) byte = char(_random());
        key = ToBase64(key);
        auto path = address.find('/', address.find("://") + 3);
        WriteBytes("GET " + (path == address.npos ? "/" : address.substr(path)) + " HTTP/1.1\r\nHost: " + host +
                   "\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Version: 13" +
                   "\r\nSec-WebSocket-Key: " + key + "\r\n\r\n");
        std::size_t end;
        for (double until = Seconds() + connectSeconds; (end = _read.find("\r\n\r\n")) == _read.npos; ReadBytes()) {
            if (_over || _hangingUp || Seconds() > until) throw Broken{"ExceptionOnConnect"};
            Wait(longestWait);
        }
        auto answer = _read.substr(0, end);
        if (!answer.starts_with("HTTP/1.1 101") || answer.find(AnswerTo(key)) == answer.npos)
            throw Broken{"ExceptionOnConnect"};
        // The first frames may have come along with the answer, so what follows the blank line
        // stays.
        _read.erase(0, end + 4);
    }

    void WriteBytes(std::string_view bytes) {
        for (double until = Seconds() + connectSeconds; !bytes.empty();) {
            std::size_t written = 0;
            auto result = curl_easy_send(_curl, bytes.data(), bytes.size(), &written);
            bytes.remove_prefix(written);
            if (result == CURLE_OK) continue;
            // Hanging up counts here just when the line is full, so the last messages and the
            // closing frame still go out if they can.
            if (result != CURLE_AGAIN || _hangingUp || Seconds() > until) throw Broken{"Exception"};
            Wait(longestWait, CURL_WAIT_POLLOUT);
        }
    }

    // Reads until libcurl has no more, since bytes that TLS has already unpacked would not wake a
    // poll on the socket.
    void ReadBytes() {
        char bytes[16 * 1024];
        for (;;) {
            std::size_t count = 0;
            auto result = curl_easy_recv(_curl, bytes, sizeof bytes, &count);
            if (result == CURLE_AGAIN) return;
            _over = result != CURLE_OK || !count;
            if (_over) return;
            _read.append(bytes, count);
        }
    }

    CURLM* _multi;
    CURL* _curl;
    std::atomic<bool> _hangingUp = false;
    std::string _read;
    bool _over = false;
    std::mt19937 _random{std::random_device{}()};
};

SocketLine::SocketLine(const std::string& address) : _socket(std::make_unique<Socket>()) {
    // "ws" and "wss" are "http" and "https" to everybody else.
    auto web = address.starts_with("ws") ? "http" + address.substr(2) : address;
    auto url = Url::Parse(web);
    auto host = url ? url->host + (url->port ? ":" + std::to_string(url->port) : "") : "";
    // Started last, when everything that Run uses is there.
    _thread = std::thread([this, real = Http::RealAddress(web), host] {
        std::string cause;
        try {
            cause = Run(real, host);
        } catch (const Broken& broken) {
            cause = broken.cause;
        }
        std::lock_guard lock(_mutex);
        _ended = cause;
    });
}

SocketLine::~SocketLine() {
    // The thread uses the other members, so it has to end before they go.
    _socket->HangUp();
    _thread.join();
}

void SocketLine::Send(std::string message) {
    {
        std::lock_guard lock(_mutex);
        _sending.push_back(std::move(message));
    }
    _socket->Wake();
}

std::optional<Rooms::Line::Arrival> SocketLine::Take() {
    std::lock_guard lock(_mutex);
    if (_arrived.empty()) return {};
    auto arrival = std::move(_arrived.front());
    _arrived.pop_front();
    return arrival;
}

std::string SocketLine::Ended() const {
    std::lock_guard lock(_mutex);
    return _ended;
}

double SocketLine::Now() const { return Seconds(); }

std::string SocketLine::Run(const std::string& address, const std::string& host) {
    _socket->Open(address, host);
    Rooms::Pulse pulse(Now());
    std::string message;
    for (;;) {
        // Read before the queue is emptied: what was sent before the hanging up is then still in
        // this last round.
        bool last = _socket->IsHangingUp();
        std::deque<std::string> sending;
        {
            std::lock_guard lock(_mutex);
            sending.swap(_sending);
        }
        if (pulse.Next() <= Now()) sending.push_back(pulse.Beat(Now()));
        for (auto& one : sending) _socket->Write(Frame::Binary, one);
        if (last) {
            _socket->Write(Frame::Close, "");
            return "DisconnectByClientLogic";
        }
        while (auto frame = _socket->Take()) {
            pulse.Heard(Now());
            if (frame->kind == Frame::Close) return "Exception";
            if (frame->kind == Frame::Ping) _socket->Write(Frame::Pong, frame->content);
            // Pings and pongs may come between the pieces of a message and must not get into it.
            if (frame->kind > Frame::Binary) continue;
            message += frame->content;
            if (!frame->last) continue;
            std::lock_guard lock(_mutex);
            // The time is noted here, so it doesn't matter how late Take is called.
            _arrived.push_back({std::exchange(message, {}), Now()});
        }
        if (pulse.IsSilent(Now())) return "ClientTimeout";
        _socket->Wait(pulse.Next() - Now());
    }
}

}
