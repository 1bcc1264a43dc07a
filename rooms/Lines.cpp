/*
 * Simulates connections between clients and one service on an artificial clock. Either end's Send
 * puts a message into a queue of its wire with the time it is due, and Pass advances the clock in
 * fixed steps. In each step Carry delivers what is due, first towards the service and then towards
 * the client, before the service ticks. Client and Lines share each open wire, so a client may
 * hang up while messages are still under way.
 */
#include "rooms/Lines.h"

#include <charconv>
#include <utility>

namespace Rooms {

namespace {

Ticket ReadTicket(std::string_view text) {
    if (text.find('.') != text.npos) return Tickets::Believe(text);
    // "102@17" splits at 3 into user "102" and organisation 17. Without an "@" the whole text is
    // the user, and a number that cannot be read leaves the organisation 0.
    auto at = text.find('@');
    Ticket ticket{.user = std::string(text.substr(0, at))};
    if (at != text.npos) std::from_chars(text.data() + at + 1, text.data() + text.size(), ticket.organisation);
    if (text.empty()) ticket.state = Ticket::Invalid;
    return ticket;
}

struct Travelling {
    double due;
    std::string message;
};

}

/// Both ends of one line, and what is on its way.
struct Lines::Wire : Link {
    explicit Wire(Lines& l) : lines(l) {}

    /// Sends a message on its way; it overtakes none.
    void Put(std::deque<Travelling>& way, double delay, std::string message) {
        double due = lines._now + delay + troubles.jitter * std::uniform_real_distribution<>(0, 1)(lines._random);
        // Less jitter must not let a message overtake: after one due at 5.08, one computed for
        // 5.03 is also due at 5.08.
        way.push_back({way.empty() ? due : std::max(due, way.back().due), std::move(message)});
    }
    void Send(std::string message) override { Put(down, troubles.down, std::move(message)); }
    void Close() override { connection = 0; }
    std::size_t Unread() const override {
        std::size_t bytes = 0;
        for (auto& travelling : down) bytes += travelling.message.size();
        return bytes;
    }
    // Drift scales the whole reading, not just the time since the start: at 220,000,000 a drift of
    // 0.000001 already puts the clock 220 seconds ahead.
    double ClientNow() const { return (lines._now + troubles.ahead) * (1 + troubles.drift); }

    Lines& lines;
    Troubles troubles;
    /// At the service; 0 once that has closed the line or the client has hung up.
    int connection = 0;
    bool hungUp = false;
    std::string ended;
    std::deque<Travelling> up, down;
    std::deque<Line::Arrival> arrived;
    std::optional<Pulse> pulse;
};

class Lines::Client : public Line {
public:
    explicit Client(std::shared_ptr<Wire> wire) : _wire(std::move(wire)) {}
    // Only marks the wire. Carry disconnects it once `up` is empty, so the last messages still
    // reach the service.
    ~Client() override { _wire->hungUp = true; }

    void Send(std::string message) override { _wire->Put(_wire->up, _wire->troubles.up, std::move(message)); }
    std::optional<Arrival> Take() override {
        if (_wire->arrived.empty()) return {};
        auto arrival = std::move(_wire->arrived.front());
        _wire->arrived.pop_front();
        return arrival;
    }
    std::string Ended() const override { return _wire->ended; }
    double Now() const override { return _wire->ClientNow(); }

    const std::shared_ptr<Wire> _wire;
};

// The service is built before _now, which works because its constructor stores the clock without
// calling it.
Lines::Lines() : service([this] { return _now; }, ReadTicket) { service.Seed(1); }
Lines::~Lines() = default;

std::unique_ptr<Line> Lines::Open() {
    auto wire = std::make_shared<Wire>(*this);
    if (refuse) wire->ended = "ExceptionOnConnect";
    else _wires.push_back(wire), wire->connection = service.Connect(*wire);
    return std::make_unique<Client>(wire);
}

// The cast is unchecked: the line must come from Open.
Lines::Troubles& Lines::Of(const Line& line) { return static_cast<const Client&>(line)._wire->troubles; }

void Lines::Cut(const Line& line) {
    auto& wire = *static_cast<const Client&>(line)._wire;
    wire.ended = "Exception";
    service.Disconnect(std::exchange(wire.connection, 0));
}

// What is less than a step stays in _due: Pass(0.025) takes two steps and keeps 0.005 for the next
// call.
void Lines::Pass(double seconds) {
    // A hair of tolerance: sums of steps must not lose one to rounding.
    for (_due += seconds; _due > step - 1e-9; _due -= step) {
        _now += step;
        // A line may be opened or closed while others are carried.
        for (std::size_t i = 0; i < _wires.size(); ++i) Carry(*std::shared_ptr(_wires[i]));
        service.Tick();
        // A wire that the service has closed stays until its client has hung up or has been given
        // the end.
        std::erase_if(_wires, [](auto& wire) { return !wire->connection && (wire->hungUp || !wire->ended.empty()); });
    }
}

void Lines::Carry(Wire& wire) {
    bool silent = wire.troubles.silent;
    auto arrive = [&](std::deque<Travelling>& way, const auto& deliver) {
        // Silence holds messages back without losing them; those overdue arrive together when it
        // ends.
        while (!silent && !way.empty() && way.front().due <= _now) {
            auto message = std::move(way.front().message);
            way.pop_front();
            deliver(std::move(message));
        }
    };
    arrive(wire.up, [&](std::string message) {
        // An earlier message of the same step may have closed the connection; the rest is then
        // dropped.
        if (wire.connection) service.Receive(wire.connection, message);
    });
    if (wire.hungUp && wire.up.empty() && !silent) service.Disconnect(std::exchange(wire.connection, 0));
    if (wire.hungUp || !wire.ended.empty()) return;

    double now = wire.ClientNow();
    if (!wire.pulse) wire.pulse.emplace(now);
    arrive(wire.down, [&](std::string message) {
        wire.pulse->Heard(now);
        wire.arrived.push_back({std::move(message), now});
    });
    // A close ends the line only once `down` is empty, so that the service's last words still
    // arrive. Beats take the same delayed way as other messages.
    if (wire.pulse->IsSilent(now)) wire.ended = "ClientTimeout";
    else if (!wire.connection && wire.down.empty()) wire.ended = "Exception";
    else if (wire.pulse->Next() <= now) wire.Put(wire.up, wire.troubles.up, wire.pulse->Beat(now));
}

}
