/*
 * Estimates how far the service's clock is ahead: first from a single word, later from the
 * quickest of the last 60 answers.
 */
#include "engine/network/SharedClock.h"

#include <algorithm>

namespace Engine::Network {

void SharedClock::Begin(double came, double shared) {
    _answers.clear();
    _ahead = shared - came;
}

void SharedClock::Hear(double sent, double came, double shared) {
    // Sent at 10, back at 10.4, showing 110.2: a trip of 0.4 and 100 ahead.
    _answers.push_back({came - sent, shared - (sent + came) / 2});
    if (_answers.size() > kept) _answers.pop_front();
    // The quickest answer leaves the least room for an error.
    auto best = std::min_element(_answers.begin(), _answers.end(), [](auto& a, auto& b) { return a.trip < b.trip; });
    _ahead = best->ahead;
}

}
