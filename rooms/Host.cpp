/*
 * Runs the service behind HTTP and WebSocket connections, encrypted or not. Each loop has a thread
 * of its own, and new connections are dealt out to the loops in turn. A session reads its request,
 * then either answers it with the counts or becomes a WebSocket whose messages go to the service.
 * The service is shared by all threads and entered only under the mutex; what it sends is posted
 * to the session's own loop, so a session's queue needs no lock.
 */
#include "rooms/Host.h"

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <deque>
#include <mutex>
#include <optional>
#include <thread>

namespace Rooms {

namespace {

namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
namespace asio = boost::asio;
using asio::ip::tcp;
using Error = beast::error_code;
using Tcp = beast::tcp_stream;
using Tls = beast::ssl_stream<Tcp>;

// Limits the TLS handshake and the request together, then the WebSocket handshake, and last the
// goodbye.
constexpr auto patience = std::chrono::seconds(10);

/// Seconds since 2020. It runs evenly, whatever happens to the machine's date meanwhile.
Service::Clock EvenClock() {
    using namespace std::chrono;
    // The system clock is read once, for the offset; from then on only the steady clock adds to
    // it.
    auto started = steady_clock::now();
    double then = duration<double>(system_clock::now() - sys_days(2020y / 1 / 1)).count();
    return [=] { return then + duration<double>(steady_clock::now() - started).count(); };
}

}

// The order of the members matters. Handlers left in the loops hold sessions that refer to the
// service, the mutex and the TLS context, so the loops are declared after these and destroyed
// before them. Acceptor and timer need their loop and go before it.
struct Host::Inside {
    Inside(Service::TicketCheck check, const Settings& settings)
        : service(EvenClock(), std::move(check), settings.mostPlayers),
          loops(std::size_t(std::max(1, settings.threads))),
          acceptor(loops[0], tcp::endpoint(asio::ip::make_address(settings.address), std::uint16_t(settings.port))),
          timer(loops[0]) {
        if (!settings.certificate.empty()) {
            tls.emplace(asio::ssl::context::tls_server);
            tls->use_certificate_chain_file(settings.certificate);
            tls->use_private_key_file(settings.key, asio::ssl::context::pem);
            // The default takes 5 ms a handshake.
            SSL_CTX_set1_groups_list(tls->native_handle(), "X25519:P-256");
        }
        Accept();
        Tick();
        // Comes last, as handlers may run from here on and use every member.
        for (auto& loop : loops) threads.emplace_back([&loop] { Run(loop); });
    }
    ~Inside() {
        for (auto& loop : loops) loop.stop();
        for (auto& thread : threads) thread.join();
    }

    static void Run(asio::io_context& loop) {
        // Keeps run() from returning while a loop has no connection yet.
        auto work = asio::make_work_guard(loop);
        while (!loop.stopped()) try {
                loop.run();
            } catch (const std::exception& error) {
                // It was one connection's, which ends with it.
                std::fprintf(stderr, "rooms: %s\n", error.what());
            }
    }
    void Accept();
    // The next wait begins after the tick is done, so ticks are at least 250 ms apart.
    void Tick() {
        timer.expires_after(std::chrono::milliseconds(250));
        timer.async_wait([this](Error) {
            {
                std::lock_guard lock(mutex);
                service.Tick();
            }
            Tick();
        });
    }

    /// Guards the service.
    std::mutex mutex;
    Service service;
    // Atomic, because sessions read it without the mutex.
    std::atomic<bool> retired = false;
    std::optional<asio::ssl::context> tls;
    /// Each is run by one thread, and a connection stays with its loop.
    std::deque<asio::io_context> loops;
    // Used only in Accept, which runs first in the constructor and then on the first loop. With
    // three loops, connections go to 0, 1, 2 and 0 again.
    std::size_t next = 0;
    tcp::acceptor acceptor;
    asio::steady_timer timer;
    std::vector<std::thread> threads;
};

namespace {

/// One connection. It lives as long as its loop has something to do for it.
template <class Stream, class Inside>
class Session final : public Link, public std::enable_shared_from_this<Session<Stream, Inside>> {
public:
    // The pack is empty for plain TCP and holds the TLS context otherwise.
    template <class... Context>
    Session(Inside& inside, tcp::socket socket, Context&... tls)
        : _inside(inside), _stream(std::move(socket), tls...) {}

    // Must run on the session's own loop and after a shared_ptr owns it, since Then calls
    // shared_from_this.
    void Begin() {
        Error ignored;
        beast::get_lowest_layer(_stream).socket().set_option(tcp::no_delay(true), ignored);
        beast::get_lowest_layer(_stream).expires_after(patience);
        if constexpr (std::is_same_v<Stream, Tcp>) ReadRequest();
        else
            _stream.next_layer().async_handshake(asio::ssl::stream_base::server, Then([this] { ReadRequest(); }));
    }

    // From the service, on any thread, under its lock.
    void Send(std::string message) override {
        // Counted right here, so that Unread includes messages whose post has not run yet.
        _unread += message.size();
        // Only posts, as the caller holds the mutex and the queue belongs to the loop's thread.
        asio::post(_stream.get_executor(), [self = this->shared_from_this(), message = std::move(message)]() mutable {
            self->_queue.push_back(std::move(message));
            // A message stays in the queue while it is written, so a size of 1 means that no write
            // is under way. The stream allows one at a time.
            if (self->_queue.size() == 1) self->Write();
        });
    }
    void Close() override {
        asio::post(_stream.get_executor(), [self = this->shared_from_this()] {
            self->_closing = true;
            // With messages still queued, Write says goodbye after the last of them.
            if (self->_queue.empty()) self->SayGoodbye();
            // Whoever takes nothing more, not even the goodbye, is cut off.
            self->_deadline.emplace(self->_stream.get_executor(), patience);
            // Resetting the timer cancels this wait, which then ends with an error and closes
            // nothing.
            self->_deadline->async_wait([self](Error error) {
                if (!error) beast::get_lowest_layer(self->_stream).close();
            });
        });
    }
    std::size_t Unread() const override { return _unread; }

private:
    /// Goes on when the last step went well. Otherwise the connection is over.
    template <class Next>
    auto Then(Next next) {
        // Holding self keeps the session alive for the step, which is why the steps may capture a
        // bare this.
        return [self = this->shared_from_this(), next](Error error, auto...) {
            if (!error) next();
            else self->Lost();
        };
    }

    void ReadRequest() {
        http::async_read(_stream.next_layer(), _buffer, _request, Then([this] {
            if (!websocket::is_upgrade(_request) || _inside.retired) return Answer();
            // The WebSocket stream has timeouts of its own, and the one beneath must be off for
            // them. They limit the handshakes but not how long a player may be idle.
            beast::get_lowest_layer(_stream).expires_never();
            _stream.set_option(websocket::stream_base::timeout{patience, websocket::stream_base::none(), false});
            _stream.read_message_max(largestMessage);
            _stream.binary(true);
            _buffer.clear();
            _stream.async_accept(_request, Then([this] {
                {
                    // The service learns of a connection only when the upgrade has succeeded.
                    std::lock_guard lock(_inside.mutex);
                    _connection = _inside.service.Connect(*this);
                }
                Read();
            }));
        }));
    }

    // Writes for example {"players": 3, "rooms": 1} and closes, since Lost follows success as well
    // as failure.
    void Answer() {
        _answer.result(_inside.retired ? http::status::service_unavailable : http::status::ok);
        _answer.set(http::field::content_type, "application/json");
        _answer.keep_alive(false);
        {
            std::lock_guard lock(_inside.mutex);
            _answer.body() = "{\"players\": " + std::to_string(_inside.service.PlayerCount()) +
                             ", \"rooms\": " + std::to_string(_inside.service.RoomCount()) + "}";
        }
        _answer.prepare_payload();
        http::async_write(_stream.next_layer(), _answer, Then([this] { Lost(); }));
    }

    void Read() {
        _stream.async_read(_buffer, Then([this] {
            {
                std::lock_guard lock(_inside.mutex);
                // The service gets a pointer into the buffer, which is cleared only after the
                // call. Clearing matters, because the next read appends.
                _inside.service.Receive(_connection, {static_cast<const char*>(_buffer.data().data()), _buffer.size()});
            }
            _buffer.clear();
            Read();
        }));
    }

    void Write() {
        // The buffer refers to the front message without copying it. Adding to the back of a deque
        // leaves that reference valid.
        _stream.async_write(asio::buffer(_queue.front()), Then([this] {
            _unread -= _queue.front().size();
            _queue.pop_front();
            if (!_queue.empty()) Write();
            else if (_closing) SayGoodbye();
        }));
    }

    void SayGoodbye() {
        _stream.async_close(websocket::close_code::normal,
                            [self = this->shared_from_this()](Error) { self->_deadline.reset(); });
    }

    // May run more than once, when a read and a write both fail. The exchange hands the number to
    // the service once; later calls, and connections that never got one, pass 0.
    void Lost() {
        _deadline.reset();
        beast::get_lowest_layer(_stream).close();
        std::lock_guard lock(_inside.mutex);
        _inside.service.Disconnect(std::exchange(_connection, 0));
    }

    Inside& _inside;
    websocket::stream<Stream> _stream;
    beast::flat_buffer _buffer;
    http::request<http::string_body> _request;
    http::response<http::string_body> _answer;
    std::deque<std::string> _queue;
    std::atomic<std::size_t> _unread = 0;
    std::optional<asio::steady_timer> _deadline;
    int _connection = 0;
    bool _closing = false;
};

}

void Host::Inside::Accept() {
    // The acceptor belongs to the first loop, but the new socket is tied to the chosen one.
    acceptor.async_accept(loops[next++ % loops.size()], [this](Error error, tcp::socket socket) {
        auto begin = [executor = socket.get_executor()](auto session) {
            // This handler runs on the first loop's thread, so the start is posted to the
            // session's own.
            asio::post(executor, [session] { session->Begin(); });
        };
        // When the machine has no more sockets, another try at once would fail too.
        if (error) std::this_thread::sleep_for(std::chrono::milliseconds(10));
        else if (tls) begin(std::make_shared<Session<Tls, Inside>>(*this, std::move(socket), *tls));
        else begin(std::make_shared<Session<Tcp, Inside>>(*this, std::move(socket)));
        Accept();
    });
}

Host::Host(Service::TicketCheck check, const Settings& settings)
    : _inside(std::make_unique<Inside>(std::move(check), settings)) {}
Host::~Host() = default;

// Asks the socket, since the port in the settings may be 0.
int Host::Port() const { return _inside->acceptor.local_endpoint().port(); }
int Host::PlayerCount() const {
    std::lock_guard lock(_inside->mutex);
    return _inside->service.PlayerCount();
}
// Connections are still accepted afterwards, but even a request to upgrade gets the plain answer
// with 503.
void Host::Retire() {
    std::lock_guard lock(_inside->mutex);
    _inside->service.Retire();
    _inside->retired = true;
}

}
