/*
 * Times a car by two readings of the real clock: up to now while it runs, up to the stop
 * afterwards.
 */
#include "games/streetracer3d/cars/RaceTimer.h"

#include "engine/time/Time.h"

namespace Kelvex::Games::StreetRacer3D {

void RaceTimer::StartClock() {
    _running = true;
    _startTime = Time::RealSeconds();
}

void RaceTimer::StopClock() {
    _running = false;
    _stopTime = Time::RealSeconds();
}

float RaceTimer::RaceDuration() const { return float((_running ? Time::RealSeconds() : _stopTime) - _startTime); }

REGISTER_TYPE(RaceTimer)

}
