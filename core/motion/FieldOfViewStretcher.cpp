/*
 * Blends the camera's angle over real seconds. A stretch or a reset only notes where to start and
 * when to end, and the frame step does the rest. It writes the camera each frame, even at rest, so
 * an angle set there by other code doesn't last.
 */
#include "core/motion/FieldOfViewStretcher.h"

#include "engine/time/Time.h"

namespace Kelvex::GamesFramework::Utils {

void FieldOfViewStretcher::OnCreated() {
    _camera = Object().FindBelow<Camera>();
    _originalFieldOfView = _camera->fieldOfView;
    _originalPortraitFieldOfView = _camera->portraitFieldOfView;
}

void FieldOfViewStretcher::Begin(float duration) {
    _stretchApplyDuration = duration;
    _stretchTime = Time::RealSeconds() + duration;
}

void FieldOfViewStretcher::StretchFieldOfView(float amount, float applyDuration, float effectDuration) {
    if (!_stretching) {
        _stretching = true;
        _unstretchedFieldOfView = _camera->fieldOfView;
        // Counts from the original angle, not the present one, so stretches don't pile up: with 35
        // and an amount of 10, one begun at 40 on the way back still ends at 45.
        _stretchedFieldOfView = _originalFieldOfView + amount;
        Begin(applyDuration);
    }
    _timeout = Time::RealSeconds() + effectDuration;
}

void FieldOfViewStretcher::ResetFieldOfView(float applyDuration) {
    if (!_stretching) return;
    _stretching = false;
    // The way back starts from what the camera shows now, so a reset in mid-stretch doesn't jump.
    _stretchedFieldOfView = _camera->fieldOfView;
    Begin(applyDuration);
}

/// On an upright screen the other angle counts: it changes along.
void FieldOfViewStretcher::Show(float degrees) {
    _camera->fieldOfView = degrees;
    if (_originalPortraitFieldOfView > 0)
        _camera->portraitFieldOfView = _originalPortraitFieldOfView + degrees - _originalFieldOfView;
}

void FieldOfViewStretcher::OnFrame() {
    double now = Time::RealSeconds(), left = _stretchTime - now;
    // A duration of 0 has nothing left, so it gives 1 here and is never divided by.
    float part = left <= 0 ? 1 : std::max(0.0f, 1 - float(left) / _stretchApplyDuration);
    if (!_stretching) return Show(glm::mix(_stretchedFieldOfView, _originalFieldOfView, part));
    Show(glm::mix(_unstretchedFieldOfView, _stretchedFieldOfView, part));
    if (now >= _timeout) ResetFieldOfView(_stretchApplyDuration);
}

REGISTER_TYPE(FieldOfViewStretcher)

}
