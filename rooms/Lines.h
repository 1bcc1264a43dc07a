#pragma once
#include <deque>
#include <memory>
#include <random>
#include <vector>

#include "rooms/Line.h"
#include "rooms/Service.h"

namespace Rooms {

/// Joins any number of clients to one service inside a test, on the test's clock.
///
///     Lines lines;
///     auto line = lines.Open();
///     line->Send(…);
///     lines.Pass(0.1);                    // time passes, messages arrive
///     lines.Of(*line).silent = true;      // neither end hears the other any more
///
/// A ticket is a text like "102@17": user 102 of organisation 17. One from a learning server is believed unchecked. In
/// a line order always holds.
class Lines {
public:
    /// What is wrong with one line. Delays are in seconds; each message gets up to `jitter` more.
    struct Troubles {
        double up = 0, down = 0, jitter = 0;
        bool silent = false;
        /// The client's own clock: so much ahead, and so much too quick.
        double ahead = 0, drift = 0;
    };

    Lines();
    ~Lines();

    /// Also while new connections are refused: the line has then ended.
    std::unique_ptr<Line> Open();
    Troubles& Of(const Line& line);
    /// Both ends learn it.
    void Cut(const Line& line);
    void Pass(double seconds);
    double Now() const { return _now; }

    bool refuse = false;
    Service service;

private:
    class Client;
    struct Wire;
    static constexpr double step = 0.01;
    void Carry(Wire& wire);

    /// Whole seconds and a bit since 2020, as the service counts.
    double _now = 220'000'000.25, _due = 0;
    std::mt19937 _random{1};
    std::vector<std::shared_ptr<Wire>> _wires;
};

}
