#pragma once
#include "engine/describe/Type.h"
#include "engine/object/Component.h"

namespace Kelvex::Games::ZazaruDeda {
using namespace Engine;

/// Where in the street the child wants to run: below the mouse, or where a finger was last.
class InputController : public Component {
public:
    static constexpr float MIDDLE_COORD = 0.5f;

    void EnterPlayTime();
    void ExitPlayTime() { _isInPlayTime = false; }
    bool IsInPlayTime() const { return _isInPlayTime; }
    /// From 0 at the left edge of the screen to 1; in the middle while nobody plays.
    float GetHorizontalPosition();

private:
    bool _isInPlayTime = false;
    float _prevX = MIDDLE_COORD;
    DESCRIBE(InputController, (Component))
};

}
