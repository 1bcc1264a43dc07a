/*
 * Turns the mouse or a finger into a share of the screen's width. The last share is kept, so a
 * frame without a pointer gives the same answer again.
 */
#include "games/zazarudeda/runner/InputController.h"

#include "engine/drawing/Screen.h"
#include "engine/input/Input.h"
#include "framework/exit/MayPlay.h"

namespace Kelvex::Games::ZazaruDeda {

/// A finger that has answered does not steer.
void InputController::EnterPlayTime() {
    _isInPlayTime = true;
    _prevX = MIDDLE_COORD;
}

float InputController::GetHorizontalPosition() {
    if (!_isInPlayTime) return MIDDLE_COORD;
    if (!GamesFramework::MayPlay()) return _prevX;
    std::optional<float> pixel;
    if (Input::HasMouse()) pixel = Input::PointerPosition().x;
    // Touches come after the mouse, so a finger still down overrides it.
    for (auto& touch : Input::Touches())
        if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled) pixel = touch.position.x;
    if (pixel) _prevX = *pixel / float(Screen::Now().Size().x);
    return _prevX;
}

REGISTER_TYPE(InputController)

}
