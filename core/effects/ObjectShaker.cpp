/*
 * Shakes an object around a remembered rest position. StartShaking loads _progress with the time
 * left, Shake counts it down while it picks random points, and OnFrame puts the object back once
 * when the time is up.
 */
#include "core/effects/ObjectShaker.h"

#include "engine/random/Random.h"
#include "engine/time/Time.h"

namespace Kelvex::Common::Utilities {

void ObjectShaker::OnCreated() {
    if (!_shakingTransform) _shakingTransform = Object();
}

void ObjectShaker::OnStarted() {
    _originalPosition = _previousShakePosition = _shakingTransform->LocalPosition();
    _liveAmplitude = _amplitude;
}

void ObjectShaker::StartShaking() {
    if (!_shakingTransform) return;
    // One that still shakes is not where it rests.
    if (_progress == 0) _originalPosition = _shakingTransform->LocalPosition();
    _previousShakePosition = _shakingTransform->LocalPosition();
    _returnedToOriginalPositionAfterShaking = false;
    _liveAmplitude = _amplitude;
    _progress = _duration;
}

void ObjectShaker::InvokeWithParameters(float duration, float amplitude) {
    // Both values stay, so a later plain StartShaking uses them too.
    _duration = duration;
    _amplitude = amplitude;
    StartShaking();
}

void ObjectShaker::SetAmplitude(float amplitude) { _amplitude = _liveAmplitude = amplitude; }

void ObjectShaker::OnFrame() {
    if (_alwaysBeShaking || _progress > 0) {
        Shake();
    } else if (!_returnedToOriginalPositionAfterShaking) {
        // The countdown usually ends a little below zero. StartShaking takes exactly 0 to mean at
        // rest, so without this it would not take up a new rest position.
        _progress = 0;
        _shakingTransform->SetLocalPosition(_originalPosition);
        _returnedToOriginalPositionAfterShaking = true;
    }
}

void ObjectShaker::Shake() {
    float now = float(Time::Seconds()), interval = 1 / _shakesPerSecond, passed = now - _previousShakeTime;
    if (passed > interval) {
        _previousShakeTime = now;
        _nextShakePosition = _originalPosition + Random::OnUnitSphere() * _liveAmplitude;
        // Without smoothing both ends are the same point, so the mix below stays on it whatever t
        // is.
        _previousShakePosition = _smoothShaking ? _shakingTransform->LocalPosition() : _nextShakePosition;
    }
    float t = std::clamp(passed / interval, 0.0f, 1.0f);
    _shakingTransform->SetLocalPosition(glm::mix(_previousShakePosition, _nextShakePosition, t));
    // Used for the next point. With an amplitude of 0.5 and half the time left it is 0.25.
    _liveAmplitude = _amplitude * (_degradeAmplitude ? _progress / _duration : 1);
    _progress -= Time::Step();
}

REGISTER_TYPE(ObjectShaker)

}
