/*
 * Slides an indicator smoothly between an empty and a full position.
 */
#include "games/zezuradev/buildings/FarmSilo.h"

namespace Kelvex::Games::Zezuradev {

void FarmSilo::SetProgress(float progress) {
    if (progress >= _currentProgress) {
        _currentProgress = progress;
        _progressEffect->Play();
    } else if (_resetTime <= 0) {
        _currentProgress = 1;
        // Kept for OnFrame() to apply once the full column has been shown: going from 0.8 to 0
        // aims at 1 for 0.4 seconds, and only then at 0.
        _resettingProgress = progress;
        _resetTime = _smoothTime;
        _resetEffect->Play();
    }
}

void FarmSilo::OnFrame() {
    if (_resetTime > 0) {
        _resetTime -= Time::Step();
        if (_resetTime <= 0) _currentProgress = _resettingProgress;
    }
    Vec3 target = glm::mix(_emptyPosition, _fullPosition, std::clamp(_currentProgress, 0.0f, 1.0f));
    _indicator->SetLocalPosition(Follow(_indicator->LocalPosition(), target, _currentVelocity, _smoothTime, Time::Step()));
}

REGISTER_TYPE(FarmSilo)

}
