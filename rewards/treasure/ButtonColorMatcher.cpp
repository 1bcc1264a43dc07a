/*
 * Fades a graphic from the colour it has to the chosen one, over tweenDuration.
 */
#include "rewards/treasure/ButtonColorMatcher.h"

#include "engine/animation/Animate.h"

namespace Kelvex::Core::Achievements {

void ButtonColorMatcher::ButtonHandler() {
    Animate::Value(*targetImage, &Graphic::GetColour, &Graphic::SetColour, color, tweenDuration);
}

REGISTER_TYPE(ButtonColorMatcher)

}
