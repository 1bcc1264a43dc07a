#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Dozeved {
using namespace Engine;

/// Shows where to pull, to whoever has not done so after a while.
class HintArrow : public Component {
public:
    void ShowAfter(float seconds);
    void Hide();

private:
    Animation _wait;
    DESCRIBE(HintArrow, (Component))
};

}
