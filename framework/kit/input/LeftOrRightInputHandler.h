#pragma once
#include <vector>

#include "engine/describe/Type.h"
#include "engine/input/Input.h"

namespace Kelvex::Games::Common {
using namespace Engine;

/// Steers to the left or right: with A and D, with the arrows, or by touching that half of the screen.
///
///     class Skier : public LeftOrRightInputHandler {
///         void TurnLeft() override { _lean = -1; }
class LeftOrRightInputHandler : public Component {
public:
    /// Adds the keys.
    void OnCreated() override;
    void OnFrame() override { HandleLeftOrRightInput(); }
    /// For those that decide by themselves when to steer.
    void HandleLeftOrRightInput();

protected:
    virtual void TurnLeft() {}
    virtual void TurnRight() {}
    virtual void StopTurning() {}

    std::vector<Key> _leftCodes, _rightCodes;
    DESCRIBE(LeftOrRightInputHandler, (Component))
};

}
