#pragma once
#include <deque>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

#include "rooms/Line.h"

namespace Engine::Network {

/// A line over a WebSocket, on a thread of its own. It goes through libcurl, so that proxies, certificates and the
/// table of hosts hold as for every other request.
///
///     std::unique_ptr<Rooms::Line> line = std::make_unique<SocketLine>("wss://rooms.example");
class SocketLine final : public Rooms::Line {
public:
    /// To an address like "wss://rooms.example". It can be used at once.
    explicit SocketLine(const std::string& address);
    ~SocketLine() override;

    void Send(std::string message) override;
    std::optional<Arrival> Take() override;
    std::string Ended() const override;
    double Now() const override;

private:
    class Socket;
    /// Until the line ends; gives the cause.
    std::string Run(const std::string& address, const std::string& host);

    std::unique_ptr<Socket> _socket;
    mutable std::mutex _mutex;
    std::deque<std::string> _sending;
    std::deque<Arrival> _arrived;
    std::string _ended;
    std::thread _thread;
};

}
