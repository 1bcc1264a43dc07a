/*
 * Schedules pings: the first falls due on hearing something, 19 short gaps follow, then whole
 * seconds.
 */
#include "rooms/Line.h"

#include <algorithm>

#include "rooms/Wire.h"

namespace Rooms {

void Pulse::Heard(double now) {
    _heard = now;
    if (!_sent) _next = std::min(_next, now);
}

std::string Pulse::Beat(double now) {
    _next = now + (++_sent < 20 ? 0.1 : 1);
    return Record(ToService::Ping, Body().Real(now));
}

}
