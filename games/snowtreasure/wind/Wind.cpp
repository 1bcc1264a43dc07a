/*
 * Lets things in a scene move with one shared wind. The source holds the force and fades it to new
 * values; what is blown finds the source on a slow tick, keeps it, and reads the force afresh at
 * each use. Animator numbers and the return to rest are handled on that tick, the movement itself
 * on each frame. The anemometer stands apart and is told its speed directly.
 */
#include "games/snowtreasure/wind/Wind.h"

#include "core/clock/Ticker.h"
#include "engine/maths/Numbers.h"
#include "engine/maths/Rotation.h"
#include "engine/object/World.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::SnowTreasure {

REGISTER_TYPE(WindSource)
REGISTER_TYPE(AnimatedTree)
REGISTER_TYPE(WindShaker)
REGISTER_TYPE(Anemometer)

using ::Common::Components::Ticker;

void WindSource::SetNewWindForce(float desiredWindForce, float duration) {
    // Otherwise two fades would write the same force.
    _change.Stop();
    _change = Animate::Value(*this, &WindSource::WindForce, &WindSource::Set, desiredWindForce, duration);
}

void WindBlown::OnEnabled() { Ticker::OnTickAction_100().Add({this, &WindBlown::Look}); }
void WindBlown::OnDisabled() { Ticker::OnTickAction_100().Remove({this, &WindBlown::Look}); }
void WindBlown::Look() {
    if (!_source) _source = World::Now().Find<WindSource>();
    if (_source) OnTick();
    else SetOn(false);
}

void AnimatedTree::OnStarted() {
    constexpr float least = 0.8f;
    _variation = Random::Float(least, 1);
    if (animator) animator->SetNumber("WindForce", 0);
}

void AnimatedTree::OnTick() {
    if (AreNear(Force(), _previousWindForce)) return;
    _previousWindForce = Force();
    if (animator) animator->SetNumber("WindForce", Force() * _variation);
}

void AnimatedTree::OnFrame() {
    float force = Force() * _variation;
    if (!shouldShake || force <= 0) return;
    // The sine is a rate of turning, not an angle. At a steady force the steps add up to about 50
    // / 50 = 1 degree to either side, so more wind makes the swaying quicker, not wider.
    Object().Turn({0, Time::Step() * force * MAX_SHAKE_AMOUNT * std::sin(float(Time::Seconds()) * force * MAX_SHAKE_SPEED), 0});
}

void WindShaker::OnCreated() { _initialAngles = Angles(); }

void WindShaker::OnFrame() {
    constexpr float length = 100;
    if (Force() <= 0 || Time::Scale() == 0) return;
    // As quick on every device.
    _phase += Force() * maxSpeed * Time::Step() * 30;
    Vec3 angles = Angles();
    // The phase runs to 100 and back: 150 gives 50, which is halfway from -3 to 3, so 0 degrees.
    angles[int(axis)] = std::lerp(minAngle, maxAngle, PingPong(_phase, length) / length);
    isLocal ? Object().SetLocalEuler(angles) : Object().SetEuler(angles);
}

// The way back starts once in each lull: the flag is set as it starts, and only wind clears it.
void WindShaker::OnTick() {
    if (Time::Scale() == 0) return;
    if (Force() > 0) {
        _isReset = false;
    } else if (!std::exchange(_isReset, true)) {
        _reset.Stop();
        auto rotation = FromEuler(_initialAngles);
        _reset = isLocal ? Animate::LocalRotation(Object(), rotation, RESET_DURATION) : Animate::Rotation(Object(), rotation, RESET_DURATION);
    }
}

void Anemometer::SetWindSpeed(float rpm, float accelerationDuration) {
    _change.Stop();
    _change = Animate::Value(*this, [this] { return _currentRpm; }, [this](float now) { _currentRpm = now; }, rpm, accelerationDuration);
}

void Anemometer::OnFrame() {
    // A round is 360 degrees and a minute 60 seconds.
    constexpr float degreesPerRpm = 6;
    if (_currentRpm != 0) pivot->Turn({0, (clockwise ? 1 : -1) * _currentRpm * degreesPerRpm * Time::Step(), 0});
}

}
