/*
 * Keeps a flag that pointer enter and exit events switch, for others to read.
 */
#pragma once
#include "engine/describe/Type.h"
#include "engine/input/PointerHooks.h"

namespace Kelvex::Games::Garden {
using namespace Engine;

/// Knows whether a pointer rests on its element.
class PointerOverDetector : public Component, public IPointerEnter, public IPointerExit {
public:
    bool PointerOverItem = false;
    // An exit may not be reported while the component is disabled, so a flag left from before is
    // cleared.
    void OnEnabled() override { PointerOverItem = false; }
    void OnPointerEnter(PointerEvent&) override { PointerOverItem = true; }
    void OnPointerExit(PointerEvent&) override { PointerOverItem = false; }
    DESCRIBE(PointerOverDetector, (Component))
};

}
