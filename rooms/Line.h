#pragma once
#include <limits>
#include <optional>
#include <string>

namespace Rooms {

/// A client's end of a connection, whatever carries it. By itself it asks the service for the time and notices when
/// nothing comes any more, also while a scene loads.
///
///     line->Send(Record(ToService::Say, body));
///     while (auto arrival = line->Take()) Read(arrival->message);
///     if (auto cause = line->Ended(); !cause.empty()) PlayAlone(cause);
class Line {
public:
    struct Arrival {
        std::string message;
        /// When it came, by the line's own clock.
        double at;
    };

    /// Hangs up, after what has been sent.
    virtual ~Line() = default;
    virtual void Send(std::string message) = 0;
    /// What has come, one message a call.
    virtual std::optional<Arrival> Take() = 0;
    /// Why the line has ended, by the name of the cause; empty while it holds.
    virtual std::string Ended() const = 0;
    virtual double Now() const = 0;
};

/// What every line does by itself: pings for the shared time, once the service has said something, and an ear for
/// silence.
class Pulse {
public:
    explicit Pulse(double now) : _heard(now) {}

    void Heard(double now);
    bool IsSilent(double now) const { return now - _heard > longestSilence; }
    /// When the next ping is due: often at first, so that the time is soon right.
    double Next() const { return _next; }
    /// The ping that is due now.
    std::string Beat(double now);

private:
    static constexpr double longestSilence = 5;
    double _heard, _next = std::numeric_limits<double>::infinity();
    int _sent = 0;
};

}
