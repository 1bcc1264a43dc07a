#include "games/drive/controls/DriveUIController.h"

#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::Drive {

void DriveUIController::OnCreated() { HideStopping(); }

void DriveUIController::OnFrame() {
    _timer.Tick(Time::Step());
    TurnNeedle();
    _leftArrow->SetInteractable(_playerCar->CanMoveLeft());
    _rightArrow->SetInteractable(_playerCar->CanMoveRight());
    TellStopping();
}

float DriveUIController::AngleFor(float speedRatio) {
    if (speedRatio < 0) return MIN_ANGLE;
    if (speedRatio <= 1) return std::lerp(MIN_ANGLE, MAX_ANGLE, speedRatio);
    return MAX_ANGLE + speedRatio - BONUS_BOOSTING_ANGLE * std::floor(speedRatio);
}

void DriveUIController::TurnNeedle() {
    float target = AngleFor(_playerCar->SpeedRatio());
    if (std::abs(_needleAngle - target) < ROTATION_CHECK_TOLERANCE) return;
    _needleAngle = MoveTowards(_needleAngle, target, ROTATION_SPEED * Time::Step());
    _needle->SetLocalEuler({0, 0, _needleAngle});
}

void DriveUIController::TellStopping() {
    if (!_playerCar->EmergencyStopping()) _stopping = false;
    else if (_playerCar->EngineRunning && !_playerCar->Cruising && !std::exchange(_stopping, true)) {
        _stoppingText->SetActive(true);
        _timer.AddEvent(_stoppingTextDuration, {this, &DriveUIController::HideStopping});
    }
}

REGISTER_TYPE(DriveUIController)

}
