#pragma once
#include "engine/ui/Graphic.h"

namespace Kelvex::Core::Achievements {
using namespace Engine;

/// Gives something the colour that goes with a button, when that button is pressed.
class ButtonColorMatcher : public Component {
public:
    void ButtonHandler();

private:
    Ref<Graphic> targetImage;
    Colour color;
    float tweenDuration = 0.3f;
    DESCRIBE(ButtonColorMatcher, (Component), targetImage, color, tweenDuration, ButtonHandler)
};

}
