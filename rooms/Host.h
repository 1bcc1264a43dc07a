#pragma once
#include <memory>
#include <string>

#include "rooms/Service.h"

namespace Rooms {

/// Carries a service over WebSockets.
///
///     Host host([&](auto ticket) { return tickets.Check(ticket, now()); });
///     Connect("ws://127.0.0.1:" + std::to_string(host.Port()));
///
/// Whoever only asks with GET is told how many play, with status 200, or 503 when nobody new is let in.
class Host {
public:
    struct Settings {
        std::string address = "127.0.0.1";
        /// 0 takes a free one.
        int port = 0;
        int threads = 1;
        int mostPlayers = 20'000;
        /// Files in PEM form; without them nothing is encrypted.
        std::string certificate = {}, key = {};
    };

    /// Throws when the port is taken or a file is no good. The tickets are checked on any thread, one at a time.
    explicit Host(Service::TicketCheck check, const Settings& settings = Defaults());
    ~Host();

    int Port() const;
    int PlayerCount() const;
    /// Lets nobody new in.
    void Retire();

private:
    static Settings Defaults() { return {}; }
    struct Inside;
    std::unique_ptr<Inside> _inside;
};

}
