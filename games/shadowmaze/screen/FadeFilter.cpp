/*
 * Blends between two opacities by its own clock; Fade starts it and switches the component on, and
 * OnFrame switches it off at the end.
 */
#include "games/shadowmaze/screen/FadeFilter.h"

#include "engine/maths/Colours.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::ShadowMaze {

void FadeFilter::Fade(float from, float to, float seconds) {
    _startColour = _endColour = _image->GetColour();
    _startColour.a = from;
    _endColour.a = to;
    _progress = 0;
    _duration = seconds;
    SetOn(true);
}

void FadeFilter::OnFrame() {
    _progress += Time::Step();
    bool isOver = _progress >= _duration;
    // The end is tested first, so a fade of 0 seconds never divides by zero.
    _image->SetColour(isOver ? _endColour : Mix(_startColour, _endColour, _progress / _duration));
    if (isOver) SetOn(false);
}

REGISTER_TYPE(FadeFilter)

}
