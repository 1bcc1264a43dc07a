#pragma once
#include "engine/ui/Button.h"
#include "games/drive/cars/DriveVehicle.h"

namespace Kelvex::Games::Drive {

/// What the driver sees: how fast the car is, the arrows to change lanes, and why it brakes.
class DriveUIController : public Component {
public:
    static constexpr float MIN_ANGLE = 360, MAX_ANGLE = 99, BONUS_BOOSTING_ANGLE = 45;
    /// In degrees a second.
    static constexpr float ROTATION_SPEED = 150;
    static constexpr float ROTATION_CHECK_TOLERANCE = 2.5f;

    void ShowUI() { _arrows->SetActive(true); }
    void HideUI() { _arrows->SetActive(false); }
    /// Where the needle points at that part of the racing speed.
    static float AngleFor(float speedRatio);

    void OnCreated() override;
    void OnFrame() override;

private:
    void TurnNeedle();
    void TellStopping();
    void HideStopping() { _stoppingText->SetActive(false); }

    Ref<DriveVehicle> _playerCar;
    /// Holds the two buttons.
    Ref<SceneObject> _arrows;
    Ref<SceneObject> _stoppingText;
    /// In seconds.
    float _stoppingTextDuration = 1.5f;
    Ref<Button> _leftArrow, _rightArrow;
    Ref<SceneObject> _needle;

    Common::Timer _timer;
    /// Told once, until the way is free again.
    bool _stopping = false;
    float _needleAngle = MIN_ANGLE;
    DESCRIBE(DriveUIController, (Component), _playerCar, _arrows, _stoppingText, _stoppingTextDuration, _leftArrow, _rightArrow, _needle)
};

}
