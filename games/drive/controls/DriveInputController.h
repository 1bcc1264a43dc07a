#pragma once
#include "engine/input/Input.h"
#include "games/drive/cars/DriveVehicle.h"

namespace Kelvex::Games::Drive {

/// Changes lanes: with A and D, with the arrow keys, or by touching that half of the screen.
class DriveInputController : public Component {
public:
    void OnFrame() override;

private:
    void Press(Vec2 place);

    Ref<DriveVehicle> PlayerCar;
    DESCRIBE(DriveInputController, (Component), PlayerCar)
};

}
