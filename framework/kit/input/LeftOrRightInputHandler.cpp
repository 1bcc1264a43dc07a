/*
 * Boils held keys, the held mouse button and the first touch down to one call a frame: turn right,
 * turn left or stop.
 */
#include "framework/kit/input/LeftOrRightInputHandler.h"

#include <algorithm>

#include "engine/drawing/Screen.h"
#include "framework/exit/MayPlay.h"

namespace Kelvex::Games::Common {

void LeftOrRightInputHandler::OnCreated() {
    _leftCodes.insert(_leftCodes.end(), {Key::A, Key::Left});
    _rightCodes.insert(_rightCodes.end(), {Key::D, Key::Right});
}

void LeftOrRightInputHandler::HandleLeftOrRightInput() {
    // Stops on each such frame, so that a turn already begun doesn't go on.
    if (!GamesFramework::MayPlay()) return StopTurning();
    auto isHeld = [](const std::vector<Key>& keys) { return std::any_of(keys.begin(), keys.end(), Input::KeyIsDown); };
    std::optional<float> at;
    // A pointer overrules the keys: pressed at 300 on a screen 800 wide, it steers left even with
    // D held.
    if (Input::ButtonIsDown(0)) at = Input::PointerPosition().x;
    else if (!Input::Touches().empty()) at = Input::Touches()[0].position.x;
    // The middle is left; of two keys the right one counts.
    bool right = at ? *at > float(Screen::Now().Size().x) / 2 : isHeld(_rightCodes);
    if (right) TurnRight();
    else if (at || isHeld(_leftCodes)) TurnLeft();
    else StopTurning();
}

}
