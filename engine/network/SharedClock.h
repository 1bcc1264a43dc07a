#pragma once
#include <deque>

namespace Engine::Network {

/// The time that all players of a room share, worked out from answers to pings.
///
///     clock.Begin(came, shared);                 // the service's first word
///     clock.Hear(sent, came, shared);            // an answer: by the line's clock, by the line's, by the service's
///     double now = clock.At(line.Now());
class SharedClock {
public:
    void Begin(double came, double shared);
    void Hear(double sent, double came, double shared);
    double At(double now) const { return now + _ahead; }

private:
    static constexpr std::size_t kept = 60;
    struct Answer {
        double trip, ahead;
    };
    std::deque<Answer> _answers;
    double _ahead = 0;
};

}
