/*
 * Turns the table in each frame and keeps its speed alike for all: an answer sends the change to
 * everybody, and a streamed value replaces the local one. Both end in SetSpeed, which keeps the
 * limits.
 */
#include "games/vazurudode/cake/CakeRotation.h"

#include "engine/time/Time.h"

namespace Kelvex::Games::VazuRudode {

REGISTER_TYPE(RotationConfigurationData)
REGISTER_TYPE(CakeRotation)

void CakeRotation::OnCreated() {
    _networkView = Object().Find<Network::NetworkView>();
    _speed = _rotationConfig->InitialSpeed();
}

void CakeRotation::OnFrame() { _pivot->Turn({0, _speed * Time::Step(), 0}); }

void CakeRotation::IncreaseSpeed() { _networkView->Call(Network::To::All, "ApplyIncreaseSpeed"); }
void CakeRotation::DecreaseSpeed() { _networkView->Call(Network::To::All, "ApplyDecreaseSpeed"); }

void CakeRotation::ReadStream(const Network::Values& values, double) {
    // An empty message changes nothing.
    if (auto speed = values.empty() ? std::nullopt : values[0].As<float>()) SetSpeed(*speed);
}

}
