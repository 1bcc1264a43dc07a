#pragma once
#include "engine/ui/Image.h"
#include "games/drive/cars/DriveVehicle.h"

namespace Kelvex::Games::Drive {

/// How far the way to the finish still is.
class Minimap : public Component {
public:
    void Initialise();
    void OnStarted() override { Initialise(); }
    void OnFrame() override;

private:
    Ref<Graphic> ProgressBar, ProgressIndicator;
    /// Of the way that the indicator takes along the bar.
    float IndicatorTrackLength = 0, IndicatorTrackOffset = 0;
    Ref<DriveVehicle> _playerCar;
    DESCRIBE(Minimap, (Component), ProgressBar, ProgressIndicator, IndicatorTrackLength, IndicatorTrackOffset, _playerCar)
};

}
