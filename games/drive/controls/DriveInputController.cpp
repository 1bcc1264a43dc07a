#include "games/drive/controls/DriveInputController.h"

#include "engine/drawing/Screen.h"
#include "engine/input/PointerHooks.h"
#include "framework/exit/MayPlay.h"

namespace Kelvex::Games::Drive {

void DriveInputController::OnFrame() {
    if (!GamesFramework::MayPlay()) return;
    if (Input::KeyWentDown(Key::A) || Input::KeyWentDown(Key::Left)) PlayerCar->MoveLeft();
    else if (Input::KeyWentDown(Key::D) || Input::KeyWentDown(Key::Right)) PlayerCar->MoveRight();
    if (Input::HasMouse()) {
        if (Input::ButtonWentDown(0) && !Pointers::IsOverInterface()) Press(Input::PointerPosition());
        return;
    }
    for (auto& touch : Input::Touches())
        if (touch.phase == TouchPhase::Began && !Pointers::IsOverInterface(touch.finger)) Press(touch.position);
}

/// The middle is left.
void DriveInputController::Press(Vec2 place) {
    if (place.x <= float(Screen::Now().Size().x) / 2) PlayerCar->MoveLeft();
    else PlayerCar->MoveRight();
}

REGISTER_TYPE(DriveInputController)

}
